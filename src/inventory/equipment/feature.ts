/*
 * Declares what equipment contributes to the program: its store, its services, its views, its red
 * dot and the numbered routes by which other places reach it. Models are handed out through
 * functions and views through dynamic imports, so they are created or fetched when first asked
 * for. Some routes name a view directly; others go through small functions that look at the piece
 * first and may do nothing.
 */
import type { Routes } from '../../core/Feature.ts';
import { i18n } from '../../core/i18n.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { openView } from '../../core/views.ts';
import { CommonUtils } from '../../ui/popups/CommonUtils.ts';
import { BuildViewModel } from './BuildViewModel.ts';
import { Equip } from './Equip.ts';
import { EquipConfig } from './EquipConfig.ts';
import { EquipBuildTab, EquipSuitKind } from './EquipConst.ts';
import { EquipSuit } from './EquipSuit.ts';
import { EquipViewModel } from './EquipViewModel.ts';
import type { EquipVo, Uid } from './EquipVo.ts';
import { watchEquip } from './watchEquip.ts';

export const stores = { equip: Equip };
/**
 * One pair for each piece, without adding up: two pieces of the same id give two pairs of `[id,
 * 1]`.
 */
export const owns = () => user.equip.equipments.map(({ id }) => [id, 1] as const);
export const offers = {
  build: () => BuildViewModel.getInst(),
  equipConfig: () => EquipConfig,
  equipView: () => EquipViewModel.getInst(),
  watchEquip: () => watchEquip,
};
export const atLogin = () => [user.equip];
export const readTables = { equipment: () => EquipConfig.load() };
/**
 * The store counts in seconds, the caller in milliseconds.
 */
export const tick = (ms: number) => user.equip.update(ms / 1000);
export const views = {
  EquipChooseView: () => import('./wear/EquipChooseView.ts'),
  EquipComposeView: () => import('./compose/EquipComposeView.ts'),
  EquipMainView: () => import('./main/EquipMainView.ts'),
  EquipReplaceView: () => import('./wear/EquipReplaceView.ts'),
  EquipSetRedView: () => import('./compose/EquipSetRedView.ts'),
  EquipSuitActiveView: () => import('./suits/EquipSuitActiveView.ts'),
  EquipSuitMainView: () => import('./suits/EquipSuitMainView.ts'),
  EquipWearPanelView: () => import('./wear/EquipWearPanelView.ts'),
  EquipmentDetailView: () => import('./EquipmentDetailView.ts'),
  StarExtraView: () => import('./main/StarExtraView.ts'),
};
export const raises = { 1101: () => services.build.isRed };
export const routes: Routes = {
  1101: ['EquipMainView', 10],
  1201: () => openView('EquipMainView', { tabIndex: EquipBuildTab.smelt }),
  1301: () => openView('EquipMainView', { tabIndex: EquipBuildTab.star }),
  20010: watchEquip,
  20011: 'EquipWearPanelView',
  20012: compareEquip,
  20013: replaceEquip,
  20014: showStarSuit,
  20015: (piece) => services.build.openSuitView(piece, EquipSuitKind.smelt),
};

/** Asks back when the second piece is better than the first. */
function compareEquip({ uid, uid_2: other }: { uid: Uid; uid_2: Uid }) {
  // A piece that is not found counts as quality 0, so a missing second piece never leads to a
  // question.
  const qualityOf = (piece: Uid) => user.equip.of(piece)?.config.quality ?? 0;
  // Equal quality does not ask either: 4 against 4 returns, 5 against 4 goes on.
  if (qualityOf(other) <= qualityOf(uid)) return;
  CommonUtils.showCommonTipView({
    tipStr: i18n(895), leftBtnStr: i18n(143) + i18n(896), rightBtnStr: i18n(896),
    tipStrVc: -10, tipStrLineH: 10, tipAlign: 'center',
  });
}

function replaceEquip(argument: { equip: EquipVo }) {
  // For a piece that cannot be replaced the route does nothing and shows no message.
  if (argument.equip.isCanReplace) void openView('EquipReplaceView', argument);
}

function showStarSuit(piece: EquipVo) {
  // Opens the suit window on stars only if the piece's suit has star suits.
  if (EquipSuit.getStarSuits(piece.config.equipsuitid)) services.build.openSuitView(piece, EquipSuitKind.star);
}
