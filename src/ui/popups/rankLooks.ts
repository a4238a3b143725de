import { TextColor } from '../../core/values/TextColor.ts';
import type { UiImage } from '../../engine/components/UiImage.ts';
import type { Label } from '../../engine/text/Label.ts';

/** How lists show the first three: their badges, the grounds of their rows, and the colours of their names. */
export const rankSources = ['jt_img_ph1_png', 'jt_img_ph2_png', 'jt_img_ph3_png'];
export const rankGrounds = ['jt_img_dymk_png', 'jt_img_demk_png', 'jt_img_dsmk_png'];
export const rankColours = [0xfdb101, 0x8bbcf8, 0xd69e97];
/** The same for all who follow. */
export const ORDINARY_RANK = { ground: 'jt_img_ptk_png', colour: TextColor.YELLOW_LIGHT } as const;

/** Whose awards a row tells: a badge for one of the first three, else words on a plate. */
export function showRanks(row: { imgGround: UiImage; rankImg: UiImage; bgImg: UiImage }, label: Label, ranks: number | string, hasBadge = true): void {
  const place = Number(ranks) - 1;
  const badge = hasBadge ? rankSources[place] : undefined;
  row.imgGround.source = rankGrounds[place] ?? ORDINARY_RANK.ground;
  row.rankImg.visible = badge !== undefined;
  row.rankImg.source = badge;
  label.text = ranks;
  label.visible = row.bgImg.visible = badge === undefined;
}

/** A range of ranks in figures. */
export const ranksOf = (first: number, last: number): string => (first === last ? String(first) : `${first}-${last}`);
