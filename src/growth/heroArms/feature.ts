import type { Routes } from '../../core/Feature.ts';
import type { ItemRow } from '../../core/items/Item.ts';
import { services } from '../../core/services.ts';
import type { KeyValue } from '../../core/tables/keyValues.ts';
import { user } from '../../core/user.ts';
import { tellUnbuilt, Unbuilt } from '../../ui/Unbuilt.ts';

interface HeroArm {
  uid: number | string;
  data: { tid: number; hid?: number; lv?: number; step?: number; mlv?: number };
}

class HeroArmsModel extends Unbuilt {
  heroArmsCompose(_piece: number, _count: number): Promise<unknown> {
    return Promise.resolve();
  }
}
const heroArmsViewModel = {
  jumpToView: tellUnbuilt,
  heroArmsVo: (_id: number): (ItemRow & { compose: number }) | undefined => undefined,
  curHasHeroArms: [] as HeroArm[],
  getStepCostBefore: (_piece: number, _step: number): KeyValue[] => [],
  getLevelCost: (_piece: number, _level: number, _levels: number): KeyValue => ({ k: 0, v: 0 }),
  getMarkLevelCost: (_piece: number, _level: number, _levels: number): KeyValue[] => [],
  deleteHeroArms(_uids: readonly (number | string)[]) {},
  canHeroArmsComposeByOne: (_fragment: ItemRow) => false,
};
const watchHeroArms = tellUnbuilt;

export const stores = {
  heroArms: HeroArmsModel,
};
export const offers = {
  heroArms: () => heroArmsViewModel,
  watchHeroArms: () => watchHeroArms,
};
export const atOpening = {
  65: () => user.heroArms,
  98: () => user.heroArms,
};
export const routes: Routes = {
  5601: () => services.heroArms.jumpToView(),
  20025: (arms) => services.watchHeroArms(arms),
};
