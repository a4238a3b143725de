import type { Routes } from '../core/Feature.ts';
import { openView } from '../core/views.ts';
import { services } from '../core/services.ts';
import { user } from '../core/user.ts';
import type { DisplayObject } from '../engine/display/DisplayObject.ts';
import { notBuilt, tellUnbuilt, Unbuilt } from '../ui/Unbuilt.ts';

class ExpeditionModel extends Unbuilt {
  updateShopT(_ms: number) {}
}
class ForbidAreaModel extends Unbuilt {
  getFightCountryAddAttr(_camp: number, _attribute: number) {
    return 0;
  }
}

class Ticking extends Unbuilt {
  update(_elapsed: number) {}
}
const braveTrialsModel = new Ticking();

const forbidAreaViewModel = {
  updateRemaTime(_ms: number) {},
  jumpToView: tellUnbuilt,
  setCurSelCamp(_camp: number) {},
};

const dungeonsViewModel = { reddot: false };

/** Stages of the expedition, as the screen of their battles shows them. */
const expeditionViewModel = {
  expedtAllReds: false,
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
  forbidArea: ForbidAreaModel,
};
export const offers = {
  braveTrials: () => braveTrialsModel,
  dungeons: () => dungeonsViewModel,
  expedition: () => expeditionViewModel,
  forbidArea: () => forbidAreaViewModel,
};
export const views = {
  BraveTrialsMainView: notBuilt,
  DungeonsHallMainView: notBuilt,
  ExpeditionMainView: notBuilt,
};
export const atOpening = {
  42: () => user.forbidArea,
  50: () => user.expedition,
};
export const routes: Routes = {
  3302: () => openView('ExpeditionMainView', ExpeditionMode.normal),
  3303: () => openView('ExpeditionMainView', ExpeditionMode.difficult),
  3702: 'DungeonsHallMainView',
  4501: () => services.forbidArea.jumpToView(),
  5401: 'BraveTrialsMainView',
  20021: 'ExpeditionMainView',
};
