import type { Routes } from '../../core/Feature.ts';
import { checkSystemOpenCondition } from '../../core/gates/gates.ts';
import { closeView, openView } from '../../core/views.ts';
import { services } from '../../core/services.ts';
import { notBuilt, tellUnbuilt, Unbuilt } from '../../ui/Unbuilt.ts';

class ShopModel extends Unbuilt {
  update(_seconds: number) {}
}

const shopViewModel = { getShopUpdateHourRed: false };
type Shop = { opensystemid: number };

const shopConfig = {
  ofSystemId(_system: number): Shop | undefined {
    tellUnbuilt();
    return undefined;
  },
  getShopItem: (_page: number, _key: number): object | undefined => undefined,
};

/** Entrances of the shop, and which of its shops shows first. */
const SHOPS: Readonly<Record<number, [entrance: number, shop?: number]>> = {
  3901: [11001], 3902: [1001], 3903: [3001], 3904: [5001, 5001], 3905: [5001, 5002], 3906: [6001, 6001], 3907: [8001],
  3908: [4001], 3909: [12001], 3910: [9001], 3911: [3001, 3002], 3912: [13101], 3913: [3001, 3003], 3914: [6001, 6002],
};

function openShop(entrance: number, childShopId: number | undefined) {
  closeView('ShopMainView');
  const shop = services.shopConfig.ofSystemId(entrance);
  if (shop) void openView('ShopMainView', { shop, childShopId });
}

/** The caller may want to be called back. */
function openShopOfSystem({ sysId, ...wishes }: { sysId: number; childShopId?: number; backFunc?: unknown }) {
  const shop = checkSystemOpenCondition(sysId) && services.shopConfig.ofSystemId(sysId);
  if (shop) void openView('ShopMainView', { shop, ...wishes });
}

export const stores = {
  shop: ShopModel,
};
export const offers = {
  shop: () => shopViewModel,
  shopConfig: () => shopConfig,
};
export const views = {
  ShopCartView: notBuilt,
  ShopMainView: notBuilt,
};
export const routes: Routes = {
  ...Object.fromEntries(Object.entries(SHOPS).map(([id, [entrance, shop]]) => [id, () => openShop(entrance, shop)])),
  20006: ['ShopMainView', 61],
  20007: 'ShopCartView',
  20008: openShopOfSystem,
};
