import type { Routes } from '../../core/Feature.ts';
import type { ItemRow } from '../../core/items/Item.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { tellUnbuilt, Unbuilt } from '../../ui/Unbuilt.ts';

class HeroArmsModel extends Unbuilt {
  heroArmsCompose(_piece: number, _count: number): Promise<unknown> {
    return Promise.resolve();
  }
}
const heroArmsViewModel = {
  jumpToView: tellUnbuilt,
  heroArmsVo: (_id: number): (ItemRow & { compose: number }) | undefined => undefined,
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
