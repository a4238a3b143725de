import { TableReader } from '../../core/tables/TableReader.ts';
import { loadView } from '../../core/views.ts';
import { tolerate } from '../../engine/faults.ts';
import { resources } from '../../engine/resources/resources.ts';
import { HeroConfig } from '../HeroConfig.ts';
import { RecruitConst } from './RecruitConst.ts';

/** What the reveal of new heroes shows comes while the gate still gathers power: none of them arrives after his name. */
export function fetchReveals(heroes: readonly number[] = []): void {
  if (heroes.length) loadView('RecruitResultPopView').catch(tolerate);
  for (const id of heroes) {
    const { skin, quality } = HeroConfig.getHeroBaseConfig(id);
    const pictures = [TableReader.row('skin_base', Number(skin))?.bodypic, RecruitConst.recruitSource[quality], RecruitConst.recruitDiZuoSource[quality]];
    for (const picture of pictures) if (picture) void resources.load(picture);
  }
}
