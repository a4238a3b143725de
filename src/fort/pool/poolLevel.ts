import { i18n, tr1 } from '../../core/i18n.ts';
import type { UiImage } from '../../engine/components/UiImage.ts';
import type { Label } from '../../engine/text/Label.ts';
import type { ProgressBar } from '../../ui/widgets/ProgressBar.ts';
import { FortConfig } from '../FortConfig.ts';
import { FortUtils } from '../FortUtils.ts';

const Text = { level: 2139, top: 2140, number: 2141, full: 2142 } as const;

/** A pool by how full it is. */
export function poolPicture(level: number, exp: number): string {
  const most = FortConfig.getPrayExp(level);
  return most ? FortUtils.getPraySourceByExp(exp, most) : FortUtils.getPraySourceByExp();
}

/** How far a pool has come. Answers whether it can get no further. */
export function showPoolLevel(
  { labLv, barExp, imgBuild }: { labLv: Label; barExp: ProgressBar; imgBuild: UiImage }, { lv = 0, exp = 0 }: { lv?: number; exp?: number },
): boolean {
  const most = FortConfig.getPrayExp(lv);
  labLv.textFlow = tr1(Text.level, most ? i18n(Text.number, lv) : i18n(Text.top));
  imgBuild.source = poolPicture(lv, exp);
  if (most) barExp.setProgressValue(exp, most);
  else barExp.setMax(i18n(Text.full));
  return !most;
}
