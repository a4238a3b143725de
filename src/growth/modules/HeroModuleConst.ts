import { HeroCamp } from '../../core/kinds/heroKinds.ts';

/** Pages of the module window. */
export const HeroModuleTab = { RESEARCH: 0, MODULE: 1, BAG: 2, BREAK: 3, IMPART: 4, RESOLVE: 5 } as const;
/** Pages of the window of camp suits. */
export const HeroModuleSuitTab = { CURSUIT: 0, SUITPREVIEW: 1 } as const;
/** What a module is chosen for. */
export const ModuleChooseType = { USE: 1, BREAK: 2, IMPART: 3 } as const;
/** The two modules that exchange an attribute. */
export const ImpartSide = { SOURCE: 1, TARGET: 2 } as const;

const { EMPIRE, FEDERATION, BIOCHEMISTRY, ALIEN_RACE } = HeroCamp;
type Places = Readonly<Record<number, readonly [x: number, y: number]>>;
type Pictures = Readonly<Record<number, string>>;

/** The six places of a body: hand, heart, waist on the left, head, chest, leg on the right. */
export const HeroModuleConst = {
  sumPosition: 6,
  sumCamp: 4,
  modulePos: { 1: [57, 172], 2: [105, 270], 3: [57, 369], 4: [575, 172], 5: [527, 270], 6: [576, 369] } as Places,
  modulePosSmall: { 1: [57, 162], 2: [105, 242], 3: [57, 322], 4: [585, 162], 5: [537, 242], 6: [586, 322] } as Places,
  /** Parts of the figure that are still its own, and those that a module has taken the place of. */
  modulePosAnImg: {
    1: 'mz_img_shouan_png', 2: 'mz_img_xinzangan_png', 3: 'mz_img_yaodaian_png',
    4: 'mz_img_touan_png', 5: 'mz_img_xiongjiaan_png', 6: 'mz_img_tuian_png',
  } as Pictures,
  modulePosLImg: {
    1: 'mz_img_shoul_png', 2: 'mz_img_xinzangl_png', 3: 'mz_img_yaodail_png',
    4: 'mz_img_toul_png', 5: 'mz_img_xiongjial_png', 6: 'mz_img_tuil_png',
  } as Pictures,
  campSuitSource: {
    [EMPIRE]: 'mz_fonts_dgtz_png', [FEDERATION]: 'mz_fonts_lbtz_png', [BIOCHEMISTRY]: 'mz_fonts_shtz_png', [ALIEN_RACE]: 'mz_fonts_yztz_png',
  } as Pictures,
};
