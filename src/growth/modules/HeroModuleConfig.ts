import { type KeyValue, keyValues } from '../../core/tables/keyValues.ts';
import { TableReader } from '../../core/tables/TableReader.ts';

export type ModuleRow = Tables['module_module'];

type Setting = keyof Tables['module_init'];

const setting = (name: Setting): string => TableReader.getInit('module_init')[name] ?? '';
const pairOf = (name: Setting) => keyValues.str2kv1(setting(name));
const mapOf = (name: Setting) => keyValues.str2kvmap(setting(name));

/** "4,2924:2;5,2924:4": the cost of a key. */
const costOf = (name: Setting, key: number): KeyValue | undefined => {
  const part = setting(name).split(';').find((one) => Number(one.split(',')[0]) === key);
  return part ? keyValues.str2kv1(part.split(',')[1]) : undefined;
};

/** "0:1065;3:429": choices of a filter and the texts that name them, in the order in which they stand. */
const choicesOf = (name: Setting): ReadonlyMap<number, number> =>
  new Map(keyValues.str2kv(setting(name)).map(({ k, v }) => [k, v]));

/** The tables of the hero modules. */
export const HeroModuleConfig = {
  getMaxPlan: () => Number(setting('planMax')),
  getUpgradeRatio: () => mapOf('upgradeRatio'),
  getMaxLevel: () => mapOf('maxLevel'),
  getPlanCost: (plan: number) => costOf('planCost', plan),
  getImpartCostInfoByQuaty: (colour: number) => costOf('inheritCost', colour),
  getScreen1Kv: () => choicesOf('screen1'),
  getScreen2Kv: () => choicesOf('screen2'),
  getScreen3Kv: () => choicesOf('screen3'),
  getScreen4Kv: () => choicesOf('screen4'),
  getScreencolorKv: () => choicesOf('screenColor'),
  getResetLv: () => Number(setting('resetLv')),
  getResetOpen: () => Number(setting('resetOpen')),
  getDrawItemOneCost: () => pairOf('drawItemCost'),
  getDrawItemTenCost: () => pairOf('drawItemTenCost'),
  getDrawOnceCost: () => pairOf('drawOnceCost'),
  getDrawTenCost: () => pairOf('drawTenCost'),
  getDiscountOnceCost: () => pairOf('discountOnceCost'),
  getDiscountTenCost: () => pairOf('discountTenCost'),
  getNormalMoney: () => pairOf('normalMoney'),
  getCountryMoney: () => pairOf('countryMoney'),
  getChangeCost: () => pairOf('changeCost'),
  getBreachTxt: (colour: number) => setting(`breachTxt${colour}` as Setting),

  getModuleConfById: (id: number) => TableReader.row('module_module', id),
  getModuleUpGradeConf: () => TableReader.rows('module_upgrade'),
  getModuleUpGradeConfById: (level: number) => TableReader.row('module_upgrade', level),
  getModuleAttrConfById: (id: number) => TableReader.row('module_attribute', id),
  getModuleSuitConfById: (id: number) => TableReader.row('module_suit', id),
  getModuleDecomposeConf: () => TableReader.rows('module_decompose'),
  getModuleSuitTxtConf: () => TableReader.rows('module_suittxt'),

  /** What a module becomes by a break-through. */
  getBreakAfterConfByModuleId: (id: number) => TableReader.row('module_breach', id),

  /** What a module needs to reach each colour, the lowest first. */
  getBreakNeeds: () => [...new Map(TableReader.rows('module_breach').map(({ target, item, level }) => {
    const colour = HeroModuleConfig.getModuleConfById(target)!.color;
    return [colour, { colour, cost: keyValues.str2kv1(item), level }];
  })).values()].sort((a, b) => a.colour - b.colour),

  /** What two modules of each colour need to exchange an attribute. */
  getImpartNeeds: () => [...HeroModuleConfig.getScreencolorKv().keys()].flatMap((colour) => {
    const cost = HeroModuleConfig.getImpartCostInfoByQuaty(colour);
    return cost ? { colour, cost } : [];
  }),

  /** Colour -1 stands for what a camp's suit does at all. */
  getEffDesByCampAndSuitNum: (ofCamp: number, pieces: number, ofColour = -1): string =>
    HeroModuleConfig.getModuleSuitTxtConf()
      .find(({ camp, num, color }) => camp === ofCamp && num === pieces && color === ofColour)?.suittxt ?? '',
};
