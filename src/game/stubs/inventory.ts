/*
 * Answers for equipment, shops and the bag as if the player owned no pieces and had nothing to
 * compose. Lookups of one thing give undefined, lists are empty and the dots are off. Most calls
 * are silent; those that would lead to a window, and the shop lookup by system id, call
 * tellUnbuilt.
 */
import type { BagItemVo, ItemCount, ItemRow } from '../../core/items/Item.ts';
import { tellUnbuilt, Unbuilt } from './Unbuilt.ts';

interface EquipRecord {
  config: { quality: number };
}

export class ShopModel extends Unbuilt {
  update(_seconds: number) {}
}

export class Equip extends Unbuilt {
  /** What each hero wears: place to piece. */
  readonly hpo = new Map<number, Record<number, string | number>>();

  /**
   * No uid has a record, so callers must check the result before they read `config.quality`.
   */
  of(_uid: string | number): EquipRecord | undefined {
    return undefined;
  }

  /**
   * A new array on each call, so the caller owns it and may sort or filter it in place.
   */
  castBagItem(): (BagItemVo & { uid: string | number })[] {
    return [];
  }

  isNewEquipRed(_uid: string | number): BagItemVo | undefined {
    return undefined;
  }
}
export class WorkModel extends Unbuilt {}

export const shopViewModel = { getShopUpdateHourRed: false };
export const workViewModel = { isShowRed: false, jumpToView: tellUnbuilt };
export const buildViewModel = { isRed: false, openSuitView: tellUnbuilt };

type Shop = { opensystemid: number };
export const shopConfig = {
  // Tells the player as well as returning undefined, so it suits a tap and not a check that runs
  // on each frame. getShopItem below returns undefined silently.
  ofSystemId(_system: number): Shop | undefined {
    tellUnbuilt();
    return undefined;
  },
  getShopItem: (_page: number, _key: number): object | undefined => undefined,
};
export const equipConfig = {
  judeEquipFramePosById: (_fragment: number) => 0,
  // Infinity lies above each finite quality, so a test that a piece reaches it fails: 6 >=
  // Infinity is false.
  getSubstituteConfig: () => ({ quality: Infinity, cost: undefined }),
};
export const equipSuit = { getStarSuits: (_suit: number): object[] | undefined => undefined };
export const watchEquip = tellUnbuilt;
/** The bag's window. Until it is there, no dot leads to it. */
export const bagViewModel = {
  closeVideo: true,
  isShowHcMini: false,
  composeObserver: 0,
  // Leaves composeObserver at its value, so whoever watches that number sees no change from this
  // call.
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
  // A maximum of 0 means that nothing can be composed, whatever count is passed in.
  parseCompose: (_fragment: ItemRow, _count: string) => ({ max: 0 }),
};
export const equipViewModel = { getHidWear: (_hero: number): { id: number }[] => [] };
