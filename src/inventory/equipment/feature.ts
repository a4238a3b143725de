import type { Routes } from '../../core/Feature.ts';
import { CommonUtils } from '../../ui/popups/CommonUtils.ts';
import { openView } from '../../core/views.ts';
import { i18n } from '../../core/i18n.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import type { BagItemVo, ItemRow } from '../../core/items/Item.ts';
import type { IconExtra } from '../../ui/icons/CommIconData.ts';
import { notBuilt, tellUnbuilt, Unbuilt } from '../../ui/Unbuilt.ts';

interface EquipRecord {
  config: { quality: number };
  createItemIconExtra(): IconExtra;
}
/** What a piece is by its table. */
interface EquipRow extends ItemRow {
  compose: number;
  description: string;
}

/** A piece that the player owns: what the server tells of it is in `vo`. */
interface EquipPiece {
  id: number;
  uid: string | number;
  epos: number;
  config: ItemRow;
  vo: { s?: number; star?: number; sl?: number };
}

class Equip extends Unbuilt {
  /** What each hero wears: place to piece. */
  readonly hpo = new Map<number, Record<number, string | number>>();

  of(_uid: string | number): EquipRecord | undefined {
    return undefined;
  }

  castBagItem(): (BagItemVo & { uid: string | number })[] {
    return [];
  }

  getOffWear(_position: number): EquipPiece[] {
    return [];
  }

  isNewEquipRed(_uid: string | number): BagItemVo | undefined {
    return undefined;
  }

  setIsClick(_uid: string | number) {}

  compose(_piece: number, _count: number): Promise<unknown> {
    return Promise.resolve();
  }
}

const buildViewModel = { isRed: false, openSuitView: tellUnbuilt };

const equipConfig = {
  of: (_id: number): EquipRow | undefined => undefined,
  judeEquipFramePosById: (_fragment: number) => 0,
  getSubstituteConfig: () => ({ quality: Infinity, cost: undefined }),
};

const equipSuit = { getStarSuits: (_suit: number): object[] | undefined => undefined };
const watchEquip = tellUnbuilt;
const equipViewModel = { getHidWear: (_hero: number): EquipPiece[] => [] };

// Tabs and sections of the places that routes lead to.
const EquipBuildTab = { star: 1, smelt: 2 };

const EquipSuitKind = { star: 1, smelt: 2 };

/** Asks back when the second piece is better than the first. */
function compareEquip({ uid, uid_2: other }: { uid: string; uid_2: string }) {
  const qualityOf = (piece: string) => user.equip.of(piece)?.config.quality ?? 0;
  if (qualityOf(other) <= qualityOf(uid)) return;
  CommonUtils.showCommonTipView({
    tipStr: i18n(895), leftBtnStr: i18n(143) + i18n(896), rightBtnStr: i18n(896),
    tipStrVc: -10, tipStrLineH: 10, tipAlign: 'center',
  });
}

function replaceEquip(argument: { equip: { config: { quality: number } } }) {
  const { quality } = services.equipConfig.getSubstituteConfig();
  if (argument.equip.config.quality >= quality) void openView('EquipReplaceView', argument);
}

function showStarSuit(equip: { config: { equipsuitid: number } }) {
  if (services.equipSuit.getStarSuits(equip.config.equipsuitid)) services.build.openSuitView(equip, EquipSuitKind.star);
}

export const stores = {
  equip: Equip,
};
export const offers = {
  build: () => buildViewModel,
  equipConfig: () => equipConfig,
  equipView: () => equipViewModel,
  equipSuit: () => equipSuit,
  watchEquip: () => watchEquip,
};
export const views = {
  EquipMainView: notBuilt,
  EquipReplaceView: notBuilt,
  EquipWearPanelView: notBuilt,
};
export const routes: Routes = {
  1101: ['EquipMainView', 10],
  1201: () => openView('EquipMainView', { tabIndex: EquipBuildTab.smelt }),
  1301: () => openView('EquipMainView', { tabIndex: EquipBuildTab.star }),
  20010: (equip) => services.watchEquip(equip),
  20011: 'EquipWearPanelView',
  20012: compareEquip,
  20013: replaceEquip,
  20014: showStarSuit,
  20015: (equip) => services.build.openSuitView(equip, EquipSuitKind.smelt),
};
