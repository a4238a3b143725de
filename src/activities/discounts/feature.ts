import { FlopGiftDisConf, HeroGashaponDisConf, LuckDrawDisConf, ModuleDisConf, MonoPolyDisConf } from './discounts.ts';

export const activities = {
  10017: MonoPolyDisConf,
  10018: LuckDrawDisConf,
  10020: HeroGashaponDisConf,
  10026: FlopGiftDisConf,
  10030: ModuleDisConf,
};
