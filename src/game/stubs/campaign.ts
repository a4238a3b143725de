import type { DisplayObject } from '../../engine/display/DisplayObject.ts';
import { tellUnbuilt, Unbuilt } from './Unbuilt.ts';

export class ExpeditionModel extends Unbuilt {
  updateShopT(_ms: number) {}
}
export class ForbidAreaModel extends Unbuilt {
  getFightCountryAddAttr(_camp: number, _attribute: number) {
    return 0;
  }
}

class Ticking extends Unbuilt {
  update(_elapsed: number) {}
}
export const braveTrialsModel = new Ticking();

export const forbidAreaViewModel = {
  updateRemaTime(_ms: number) {},
  jumpToView: tellUnbuilt,
  setCurSelCamp(_camp: number) {},
};

export const dungeonsViewModel = { reddot: false };

/** Stages of the expedition, as the screen of their battles shows them. */
export const expeditionViewModel = {
  expedtAllReds: false,
  /** The stage that was challenged last, and its name. */
  lastCusId: 0,
  getCurChallCusDes: () => '',
  /** What earns each star, by the stage's task. */
  getThreeStarDes: (_task: number | undefined): Record<number, string> => ({}),
  /** The buffs of both sides at a stage; -1 mirrors them. */
  createBuffs: (_stage: number, _direction = 1): DisplayObject | undefined => undefined,
};
