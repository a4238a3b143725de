/** What the task window shows beside each page, by `TaskKind`. */
export const TaskConst = {
  bgImgs: ['xsrw_img_bjt_png', 'rc_img_bg_png', 'cj_bg_cj_png', 'zyzh_img_dt_png'],
  titleCodes: [7302, 362, 363, 3920],
  tipCodes: [7303, 7301, 368, 3921],
} as const;
