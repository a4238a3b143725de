import { activityConf } from '../framework/activityConf.ts';
import { DiscountModel } from './DiscountModel.ts';

/** Of the dice board. */
export class MonoPolyDisModel extends DiscountModel {
  constructor() {
    super(2131, 2132);
  }
}

/** Of the lucky draw. */
export class LuckDrawDisModel extends DiscountModel {
  constructor() {
    super(2133, 2134);
  }
}

/** Of the hero capsules. */
export class HeroGashaponDisModel extends DiscountModel {
  constructor() {
    super(2149, 2148);
  }
}

/** Of the cards that are turned. */
export class FlopGiftDisModel extends DiscountModel {
  constructor() {
    super(2152, 2151);
  }
}

/** Of the study of modules. */
export class ModuleDisModel extends DiscountModel {
  constructor() {
    super(2161);
  }
}

export const MonoPolyDisConf = activityConf(10017, MonoPolyDisModel);
export const LuckDrawDisConf = activityConf(10018, LuckDrawDisModel);
export const HeroGashaponDisConf = activityConf(10020, HeroGashaponDisModel);
export const FlopGiftDisConf = activityConf(10026, FlopGiftDisModel);
export const ModuleDisConf = activityConf(10030, ModuleDisModel);
