import { HeroCamp } from '../../core/kinds/heroKinds.ts';

type Table = Readonly<Record<number, string>>;

const { EMPIRE, FEDERATION, BIOCHEMISTRY, ALIEN_RACE } = HeroCamp;
const nameColors: Table = {
  [EMPIRE]: '#61E781', [FEDERATION]: '#42BAFF', [BIOCHEMISTRY]: '#FF4242', [ALIEN_RACE]: '#D942FF',
};
/** By quality, as all that follow unless they say otherwise. */
const recruitSource: Table = {
  1: 'zb_img_hui_png', 2: 'zb_img_lv_png', 3: 'zb_img_lan_png', 4: 'zb_img_zi_png',
  5: 'zb_img_cheng_png', 6: 'zb_img_hong_png', 7: 'zb_img_huang_png',
};
const recruitDiZuoSource: Table = {
  1: 'zb_img_jsdzz_png', 2: 'zb_img_jsdzz_png', 3: 'zb_img_jsdzz_png', 4: 'zb_img_jsdzz_png',
  5: 'zb_img_jsdzc_png', 6: 'zb_img_jsdzh1_png', 7: 'zb_img_jsdzh_png',
};
const heroIconEffects: Table = { 4: 'zbzm_mc_zspz', 5: 'zbzm_mc_cspz', 6: 'zbzm_mc_hspz' };
const recruitEff: Table = {
  1: 'hdyb_mc_zsfz', 2: 'hdyb_mc_zsfz', 3: 'hdyb_mc_zsfz', 4: 'hdyb_mc_zsfz',
  5: 'hdyb_mc_csfz', 6: 'hdyb_mc_hsfz', 7: 'hdyb_mc_jsfz',
};
/** By camp. */
const selCampSource: Table = {
  [EMPIRE]: 'zr_btn_lb_png', [FEDERATION]: 'zr_btn_jj_png', [BIOCHEMISTRY]: 'zr_btn_sh_png', [ALIEN_RACE]: 'zr_btn_yz_png',
};
const selCampBgSource: Table = {
  [EMPIRE]: 'zr_img_lbdt_jpg', [FEDERATION]: 'zr_img_jjdt_jpg',
  [BIOCHEMISTRY]: 'zr_img_shdt_jpg', [ALIEN_RACE]: 'zr_img_yzdt_jpg',
};

/** Pictures, effects and colours of recruiting, and the event that a new hero has been looked at. */
export const RecruitConst = {
  RECRUITGETITEM: 'recruitget.item',
  nameColors, recruitSource, recruitDiZuoSource, heroIconEffects, recruitEff, selCampSource, selCampBgSource,
} as const;
