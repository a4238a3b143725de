/*
 * Keeps the places of shop, bag, equipment and workshop with stores, services and views that
 * answer neutrally, so that the rest of the program can ask them without special cases. Lookups
 * give undefined or empty lists, and marks stay false. The routes at the end do carry decisions of
 * their own: they check gates, compare qualities or look something up before they open a view.
 * They reach the objects above through services and user, so with the answers given here several
 * of them stop before opening anything.
 */
import type { BaseUiView } from '../framework/views/BaseUiView.ts';
import type { Routes } from '../core/Feature.ts';
import { BagPage } from '../core/items/Item.ts';
import { CommonUtils } from '../ui/popups/CommonUtils.ts';
import { checkSystemOpenCondition } from '../core/gates/gates.ts';
import { closeView, openView, viewOf } from '../core/views.ts';
import { i18n } from '../core/i18n.ts';
import { services } from '../core/services.ts';
import { user } from '../core/user.ts';
import type { BagItemVo, ItemCount, ItemRow } from '../core/items/Item.ts';
import { notBuilt, tellUnbuilt, Unbuilt } from '../ui/Unbuilt.ts';

interface EquipRecord {
  config: { quality: number };
}

class ShopModel extends Unbuilt {
  update(_seconds: number) {}
}

class Equip extends Unbuilt {
  /** What each hero wears: place to piece. */
  readonly hpo = new Map<number, Record<number, string | number>>();

  /**
   * compareEquip reads undefined as quality 0, so two pieces without a record count as equal and
   * no question is asked.
   */
  of(_uid: string | number): EquipRecord | undefined {
    return undefined;
  }

  castBagItem(): (BagItemVo & { uid: string | number })[] {
    return [];
  }

  isNewEquipRed(_uid: string | number): BagItemVo | undefined {
    return undefined;
  }
}
class WorkModel extends Unbuilt {}

const shopViewModel = { getShopUpdateHourRed: false };
const workViewModel = { isShowRed: false, jumpToView: tellUnbuilt };
const buildViewModel = { isRed: false, openSuitView: tellUnbuilt };

type Shop = { opensystemid: number };
const shopConfig = {
  // Without a shop both shop functions below end after the lookup and open nothing.
  ofSystemId(_system: number): Shop | undefined {
    tellUnbuilt();
    return undefined;
  },
  getShopItem: (_page: number, _key: number): object | undefined => undefined,
};
const equipConfig = {
  judeEquipFramePosById: (_fragment: number) => 0,
  // No finite quality reaches Infinity, so replaceEquip never opens its view with this answer.
  getSubstituteConfig: () => ({ quality: Infinity, cost: undefined }),
};
/**
 * Undefined means that there are no star suits, and showStarSuit then leaves the suit view alone.
 */
const equipSuit = { getStarSuits: (_suit: number): object[] | undefined => undefined };
const watchEquip = tellUnbuilt;
/** The bag's window. Until it is there, no dot leads to it. */
const bagViewModel = {
  closeVideo: true,
  isShowHcMini: false,
  composeObserver: 0,
  composeNotify() {},
  heroComposeList: [] as object[],
  videoLessNum: 0,
  canHeroCompose: false,
  canHeroArmsCompose: false,
  resTabRed: false,
  itemTabRed: false,
  fraTabRed: false,
  equipTabRed: false,
  updateHeroCompose(_counts: readonly ItemCount[]) {},
  updateHeroComposeList() {},
  loadHeroCompose() {},
  // A max of 0 says that nothing can be put together from the fragments, however many there are.
  parseCompose: (_fragment: ItemRow, _count: string) => ({ max: 0 }),
};
const equipViewModel = { getHidWear: (_hero: number): { id: number }[] => [] };

// Tabs and sections of the places that routes lead to.
const EquipBuildTab = { star: 1, smelt: 2 };
const EquipSuitKind = { star: 1, smelt: 2 };

/** Entrances of the shop, and which of its shops shows first. */
const SHOPS: Readonly<Record<number, [entrance: number, shop?: number]>> = {
  3901: [11001], 3902: [1001], 3903: [3001], 3904: [5001, 5001], 3905: [5001, 5002], 3906: [6001, 6001], 3907: [8001],
  3908: [4001], 3909: [12001], 3910: [9001], 3911: [3001, 3002], 3912: [13101], 3913: [3001, 3003], 3914: [6001, 6002],
};

/**
 * The open view is closed before the lookup, so it goes even if the entrance has no shop.
 */
function openShop(entrance: number, childShopId: number | undefined) {
  closeView('ShopMainView');
  const shop = services.shopConfig.ofSystemId(entrance);
  if (shop) void openView('ShopMainView', { shop, childShopId });
}

/** The caller may want to be called back. */
function openShopOfSystem({ sysId, ...wishes }: { sysId: number; childShopId?: number; backFunc?: unknown }) {
  // A closed gate makes this false without a lookup; a missing shop makes it undefined. Either way
  // nothing opens, and a shop already on screen stays.
  const shop = checkSystemOpenCondition(sysId) && services.shopConfig.ofSystemId(sysId);
  if (shop) void openView('ShopMainView', { shop, ...wishes });
}

/**
 * A bag that is on screen just turns to the page; otherwise it is opened with the page as its
 * argument. Without an argument the page is BagPage.Res.
 */
function openBag(pageId: number = BagPage.Res) {
  const bag = viewOf('BagView') as (BaseUiView & { selectView(page: number): void }) | undefined;
  // a change of scene may have taken it off the screen
  if (bag?.parent) bag.selectView(pageId);
  else void openView('BagView', { pageId });
}

/** Asks back when the second piece is better than the first. */
function compareEquip({ uid, uid_2: other }: { uid: string; uid_2: string }) {
  const qualityOf = (piece: string) => user.equip.of(piece)?.config.quality ?? 0;
  // Equal quality is not better: 5 against 5 ends here, 6 against 5 goes on to the question.
  if (qualityOf(other) <= qualityOf(uid)) return;
  CommonUtils.showCommonTipView({
    tipStr: i18n(895), leftBtnStr: i18n(143) + i18n(896), rightBtnStr: i18n(896),
    tipStrVc: -10, tipStrLineH: 10, tipAlign: 'center',
  });
}

function replaceEquip(argument: { equip: { config: { quality: number } } }) {
  const { quality } = services.equipConfig.getSubstituteConfig();
  // The threshold itself counts: a piece of exactly that quality opens the view.
  if (argument.equip.config.quality >= quality) void openView('EquipReplaceView', argument);
}

function showStarSuit(equip: { config: { equipsuitid: number } }) {
  // The list is only tested for being there, so an empty one would open the suit view too.
  if (services.equipSuit.getStarSuits(equip.config.equipsuitid)) services.build.openSuitView(equip, EquipSuitKind.star);
}

export const stores = {
  shop: ShopModel,
  equip: Equip,
  work: WorkModel,
};
export const offers = {
  work: () => workViewModel,
  shop: () => shopViewModel,
  bag: () => bagViewModel,
  build: () => buildViewModel,
  equipConfig: () => equipConfig,
  equipView: () => equipViewModel,
  equipSuit: () => equipSuit,
  shopConfig: () => shopConfig,
  watchEquip: () => watchEquip,
};
/**
 * The views share one placeholder, but each name needs its own entry so that openView and the
 * routes can refer to it.
 */
export const views = {
  BagBoxQuickUseView: notBuilt,
  BagView: notBuilt,
  EquipMainView: notBuilt,
  EquipReplaceView: notBuilt,
  EquipWearPanelView: notBuilt,
  ShopCartView: notBuilt,
  ShopMainView: notBuilt,
  WorkMainView: notBuilt,
};
export const atOpening = {
  26: () => user.work,
};
export const routes: Routes = {
  ...Object.fromEntries(Object.entries(SHOPS).map(([id, [entrance, shop]]) => [id, () => openShop(entrance, shop)])),
  106: openBag,
  1101: ['EquipMainView', 10],
  // The tab travels as an argument, so 1201 and 1301 lead to the same view but to different tabs.
  1201: () => openView('EquipMainView', { tabIndex: EquipBuildTab.smelt }),
  1301: () => openView('EquipMainView', { tabIndex: EquipBuildTab.star }),
  2601: 'WorkMainView',
  20006: ['ShopMainView', 61],
  20007: 'ShopCartView',
  20008: openShopOfSystem,
  // Wrapped in a function so that the service is looked up when the route is taken, not while this
  // module loads.
  20010: (equip) => services.watchEquip(equip),
  20011: 'EquipWearPanelView',
  20012: compareEquip,
  20013: replaceEquip,
  20014: showStarSuit,
  // Unlike 20014, this opens the suit view without asking first whether there are suits.
  20015: (equip) => services.build.openSuitView(equip, EquipSuitKind.smelt),
  20026: 'BagBoxQuickUseView',
};
