const frame = (name: string, fallback: number) => (quality?: number) => `${name}${quality || fallback}_png`;

/** Frames and overlays by quality. */
export const qualityFrames = {
  getFrameByQuality: frame('zjm_img_pzk', 1),
  equipGetFrameByQuality: frame('jj_img_equipf', 1),
  getDeployFrameByQuality: frame('zhbs_img_jnd', 4),
  getMechaFrameByQuality: frame('jj_img_jjpz', 1),
  getHeroArmsFrameByQuality: frame('yxwz_img_wzk', 1),
  getSuiPianFrameByQuality: frame('zjm_img_spk', 2),
};
