import type { Routes } from '../../core/Feature.ts';
import { openView } from '../../core/views.ts';
import { user } from '../../core/user.ts';
import type { DisplayObject } from '../../engine/display/DisplayObject.ts';
import { notBuilt, Unbuilt } from '../../ui/Unbuilt.ts';

class ExpeditionModel extends Unbuilt {
  updateShopT(_ms: number) {}
}

/** Stages of the expedition, as the screen of their battles shows them. */
const expeditionViewModel = {
  expedtAllReds: false,
  getSumStarInMode: (_mode: number) => 0,
  /** The stage that was challenged last, and its name. */
  lastCusId: 0,
  getCurChallCusDes: () => '',
  /** What earns each star, by the stage's task. */
  getThreeStarDes: (_task: number | undefined): Record<number, string> => ({}),
  /** The buffs of both sides at a stage; -1 mirrors them. */
  createBuffs: (_stage: number, _direction = 1): DisplayObject | undefined => undefined,
};

const ExpeditionMode = { normal: 1, difficult: 2 };

export const stores = {
  expedition: ExpeditionModel,
};
export const offers = {
  expedition: () => expeditionViewModel,
};
export const views = {
  ExpeditionMainView: notBuilt,
};
export const atOpening = {
  50: () => user.expedition,
};
export const routes: Routes = {
  3302: () => openView('ExpeditionMainView', ExpeditionMode.normal),
  3303: () => openView('ExpeditionMainView', ExpeditionMode.difficult),
  20021: 'ExpeditionMainView',
};
