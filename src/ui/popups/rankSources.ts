/** Badges of the first three ranks. */
export const rankSources = ['jt_img_ph1_png', 'jt_img_ph2_png', 'jt_img_ph3_png'];
