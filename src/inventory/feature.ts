import type { Routes } from '../core/Feature.ts';
import { ItemConfig } from '../core/items/ItemConfig.ts';
import { route } from '../core/route.ts';
import { services } from '../core/services.ts';
import { user } from '../core/user.ts';
import { Bag } from './Bag.ts';
import { BagRoute } from './BagRoute.ts';
import { BagUpdate } from './BagUpdate.ts';

export const stores = { bag: Bag };
export const offers = { bagRoute: () => BagRoute, bagUpdate: () => BagUpdate.instance };
export const atLogin = () => [user.bag];
export const owns = () => user.bag.itemCounter;
export const views = {
  BagDropBoxView: () => import('./BagDropBoxView.ts'),
  BagItemDetailView: () => import('./BagItemDetailView.ts'),
};
export const routes: Routes = {
  20000: (item) => services.bagRoute.openItemDetail(item),
  20005: showItemSource,
};

/** Where an item comes from: the shop that sells it, or what its detail says. */
function showItemSource(id: number | string) {
  const data = ItemConfig.getData(id);
  // an item that only newer tables know leads nowhere
  if (!data) return;
  if (!data.buy) {
    route(20000, { data });
    return;
  }
  const [page, key] = data.buy.split(':').map(Number);
  route(20007, { item: services.shopConfig.getShopItem(page, key), pageId: page });
}
