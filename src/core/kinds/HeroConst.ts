/*
 * Maps the numbers of camps, careers, tabs and attributes to picture names, text codes, system ids
 * and attribute lists. All tables are constants keyed by the values from heroKinds.ts, and are
 * handed out together in one object. They differ in which camps they cover: GLOBAL has a text code
 * and camp pictures, but no entry in countrySource, recruitSource or bossShowTitleSource.
 */
import { HeroAttrId, HeroCamp, HeroCareer, HeroViewTab } from './heroKinds.ts';

/**
 * Any number passes as a key for the type, so the compiler doesn't point out a missing entry;
 * reading one gives undefined.
 */
type Table<T> = Readonly<Record<number, T>>;

const { EMPIRE, FEDERATION, BIOCHEMISTRY, ALIEN_RACE, GLOBAL } = HeroCamp;
const { VANGUARD, SPECIAL, ASSASSIN } = HeroCareer;
/**
 * GRADE is 0, so a tab must not be tested for truth before it is looked up.
 */
const { GRADE, STAR, BREAK, DEGREE, INFO } = HeroViewTab;

/**
 * From an attribute to its base, percent and total percent parts: 100 leads to 101, 102 and 103.
 */
const herpSpecialAttrIdMap: Table<readonly number[]> = {
  [HeroAttrId.Attack]: [HeroAttrId.BaseAttack, HeroAttrId.PercentAttack, HeroAttrId.TotalPercentAttack],
  [HeroAttrId.Defense]: [HeroAttrId.BaseDefense, HeroAttrId.PercentDefense, HeroAttrId.TotalPercentDefense],
  [HeroAttrId.Hp]: [HeroAttrId.BaseHp, HeroAttrId.PercentHp, HeroAttrId.TotalPercentHp],
};
const countrySource: Table<string> = {
  [EMPIRE]: 'zr_fonts_dg_png',
  [FEDERATION]: 'zr_fonts_lb_png',
  [BIOCHEMISTRY]: 'zr_fonts_zy_png',
  [ALIEN_RACE]: 'zr_fonts_yz_png',
};
/**
 * Codes are texts, not numbers, and run on with the camps: 1 gives '253', 5 gives '257'.
 */
const countryI18Code: Table<string> = {
  [EMPIRE]: '253', [FEDERATION]: '254', [BIOCHEMISTRY]: '255', [ALIEN_RACE]: '256', [GLOBAL]: '257',
};
const locationSource: Table<string> = {
  [VANGUARD]: 'zr_fonts_xf_png', [SPECIAL]: 'zr_fonts_tz_png', [ASSASSIN]: 'zr_fonts_ck_png',
};
/** The system that opens each tab of the hero window. */
const sysIdCorrPondTabtype: Table<number> = { [GRADE]: 29, [STAR]: 30, [BREAK]: 31, [DEGREE]: 32, [INFO]: 28 };
const recruitSource: Table<string> = {
  [EMPIRE]: 'tj_bg_jhcgda1_jpg',
  [FEDERATION]: 'tj_bg_jhcgda2_jpg',
  [BIOCHEMISTRY]: 'tj_bg_jhcgda3_jpg',
  [ALIEN_RACE]: 'tj_bg_jhcgda4_jpg',
};
const campSmallSource: Table<string> = {
  [EMPIRE]: 'zy_img_s_dg_png',
  [FEDERATION]: 'zy_img_s_lb_png',
  [BIOCHEMISTRY]: 'zy_img_s_sh_png',
  [ALIEN_RACE]: 'zy_img_s_yx_png',
  [GLOBAL]: 'zy_img_s_all_png',
};
const campBigSource: Table<string> = {
  [EMPIRE]: 'zy_img_b_dg_png',
  [FEDERATION]: 'zy_img_b_lb_png',
  [BIOCHEMISTRY]: 'zy_img_b_sh_png',
  [ALIEN_RACE]: 'zy_img_b_yx_png',
  [GLOBAL]: 'zy_img_b_all_png',
};
/** The word of a camp's boss. */
const bossShowTitleSource: Table<string> = {
  [EMPIRE]: 'bosszs_fonts_lb_png',
  [FEDERATION]: 'bosszs_fonts_jj_png',
  [BIOCHEMISTRY]: 'bosszs_fonts_sh_png',
  [ALIEN_RACE]: 'bosszs_fonts_yz_png',
};

/** Pictures, names and attributes of heroes, by camp, career and tab. */
export const HeroConst = {
  herpSpecialAttrIdMap,
  countrySource,
  countryI18Code,
  locationSource,
  sysIdCorrPondTabtype,
  recruitSource,
  campSmallSource,
  campBigSource,
  bossShowTitleSource,
};
