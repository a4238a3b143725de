/** The formation's places and the camps that its heroes are filtered by. */
export const CampHeroIconConst = {
  /** Positions; the second takes no hero. */
  CampHeroCount: 6,
  battelPosArr: [1, 3, 4, 5, 6],
  /** Pictures of the filter buttons: all camps, then each. */
  imgHeroEmbattle: ['qbs_fonts_qb_png', 'qbs_fonts_lb_png', 'qbs_fonts_jj_png', 'qbs_fonts_sh_png', 'qbs_fonts_yz_png'],
} as const;
