/*
 * Plugs the shop into the program: its store, the services it offers, its tables, its views and
 * the routes that lead into it. The views are imported only when they are asked for. The entrances
 * in SHOPS and route 20008 both end in openShop, which turns a system id into a shop and hands it
 * to the main view.
 */
import type { Routes, ViewName } from '../../core/Feature.ts';
import { checkSystemOpenCondition } from '../../core/gates/gates.ts';
import { user } from '../../core/user.ts';
import { closeView, openView } from '../../core/views.ts';
import { ShopLimit } from './goods.ts';
import { ShopConfig } from './ShopConfig.ts';
import type { ShopOpening } from './ShopMainView.ts';
import { ShopModel } from './ShopModel.ts';
import { ShopViewModel } from './ShopViewModel.ts';

/** Entrances of the shop, and which of its pages shows first. */
const SHOPS: Readonly<Record<number, [system: number, page?: number]>> = {
  3901: [11001], 3902: [1001], 3903: [3001], 3904: [5001, 5001], 3905: [5001, 5002], 3906: [6001, 6001], 3907: [8001],
  3908: [4001], 3909: [12001], 3910: [9001], 3911: [3001, 3002], 3912: [13101], 3913: [3001, 3003], 3914: [6001, 6002],
};

function openShop(system: number, opening: ShopOpening) {
  // The old view goes first, so the new one starts with its own shop; it goes even when the system
  // turns out to have none.
  closeView('ShopMainView');
  const shop = ShopConfig.ofSystemId(system);
  if (shop) void openView('ShopMainView', { ...opening, shop });
}

export const stores = { shop: ShopModel };
export const offers = { shop: () => ShopViewModel.getInst(), shopConfig: () => ShopConfig, shopLimit: () => ShopLimit };
export const atLogin = () => [user.shop];
export const tick = (ms: number) => user.shop.update(ms / 1000);
export const readTables = { shops: () => ShopConfig.load() };
export const views = {
  ShopCartView: () => import('./ShopCartView.ts'),
  ShopMainView: () => import('./ShopMainView.ts'),
};
export const counters: readonly ViewName[] = ['ShopCartView'];
export const routes: Routes = {
  ...Object.fromEntries(Object.entries(SHOPS).map(([id, [system, page]]) => [id, () => openShop(system, { childShopId: page })])),
  20006: ['ShopMainView', 61],
  20007: 'ShopCartView',
  // A closed gate ends this before the view on screen is touched.
  20008: ({ sysId, ...opening }) => checkSystemOpenCondition(sysId) && openShop(sysId, opening),
};
