import type { UiImage } from '../../engine/components/UiImage.ts';
import { HeroModuleConst } from './HeroModuleConst.ts';
import type { ModulePositionData } from './HeroModuleModel.ts';

type Body = { [Part in `imgPos${1 | 2 | 3 | 4 | 5 | 6}`]: UiImage };

/** A body in which the places with a module are lit. */
export function lightBody(body: Body, positions: readonly ModulePositionData[]): void {
  for (const { posiId, moduleVo } of positions) {
    const pictures = moduleVo ? HeroModuleConst.modulePosLImg : HeroModuleConst.modulePosAnImg;
    body[`imgPos${posiId}` as keyof Body].source = pictures[posiId];
  }
}
