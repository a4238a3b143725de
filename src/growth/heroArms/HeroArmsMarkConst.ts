/** How marks show their quality: a letter, and the colour of their texts. */
export const HeroArmsMarkConst = {
  qualitySource: { 7: 'mz_fonts_s_png', 6: 'mz_fonts_a_png', 5: 'mz_fonts_b_png', 4: 'mz_fonts_c_png' } as Record<number, string>,
  qualityTxtColor: { 7: 0xfecb00, 6: 0xf33737, 5: 0xf39e37, 4: 0xf56df3 } as Record<number, number>,
};
