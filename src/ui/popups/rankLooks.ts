import { TextColor } from '../../core/values/TextColor.ts';

/** How lists show the first three: their badges, the grounds of their rows, and the colours of their names. */
export const rankSources = ['jt_img_ph1_png', 'jt_img_ph2_png', 'jt_img_ph3_png'];
export const rankGrounds = ['jt_img_dymk_png', 'jt_img_demk_png', 'jt_img_dsmk_png'];
export const rankColours = [0xfdb101, 0x8bbcf8, 0xd69e97];
/** The same for all who follow. */
export const ORDINARY_RANK = { ground: 'jt_img_ptk_png', colour: TextColor.YELLOW_LIGHT } as const;
