/** Pictures of the recharge window. */
export const RechargeConst = {
  /** By tab. */
  recharSubBg: ['', 'tqk_img_tqy_png', 'tqk_img_syd_png', ''],
  monthImgBg: ['tqk_img_tqyktc_png', 'tqk_img_zsktc_png'],
};
