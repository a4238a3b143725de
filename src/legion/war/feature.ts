import type { Routes } from '../../core/Feature.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import type { TextFlow } from '../../engine/text/markup.ts';
import { missing, tellUnbuilt, Unbuilt } from '../../ui/Unbuilt.ts';

class LegionWarModel extends Unbuilt {
  /** Battles that have tired the own legion and the opponent's. */
  fvp: { k: number; v: number } | undefined;
  update(_seconds: number) {}
}

const legionWarViewModel = {
  isInLeionWarScene: false,
  isRed: false,
  /** When the next war begins. */
  entranceDesc: [] as TextFlow,
  jumpToView: tellUnbuilt,
  getFatigueValue: (_count: number) => 0,
};

export const stores = {
  legionWar: LegionWarModel,
};
export const offers = {
  legionWar: () => legionWarViewModel,
};
export const tick = (ms: number) => user.legionWar.update(ms / 1000);
export const views = {
  LegionWarSceneView: missing,
};
export const atOpening = {
  87: () => user.legionWar,
};
export const routes: Routes = {
  5801: () => services.legionWar.jumpToView(),
};
