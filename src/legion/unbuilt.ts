/*
 * Keeps the places of legion features that are not built, so that other code can read their
 * models, call their view models and follow their routes without asking whether they exist. Models
 * carry a few fields with neutral values, and the jumps all end in tellUnbuilt. Routes go through
 * services to the offers, which return the same object on every call.
 */
import type { Routes } from '../core/Feature.ts';
import { services } from '../core/services.ts';
import { user } from '../core/user.ts';
import { missing, notBuilt, tellUnbuilt, Unbuilt } from '../ui/Unbuilt.ts';

class LegionModel extends Unbuilt {
  legionContribute = '0';
  /** The player's legion. */
  lvo: object | undefined;
}
class LegionScienceModel extends Unbuilt {
  /**
   * Accepts the call and does nothing, as update and updateRemaTime below do, so callers need no
   * check of their own.
   */
  helpFriSpeedScienstudy(_request?: number) {}
}
class LegionDungeonModel extends Unbuilt {}
class LegionSupportModel extends Unbuilt {}
class LegionWarModel extends Unbuilt {
  /** Battles that have tired the own legion and the opponent's. */
  fvp: { k: number; v: number } | undefined;
  update(_seconds: number) {}
}

/**
 * Nothing here sets isRed, so it reads false unless a caller changes it.
 */
const legionViewModel = { isRed: false, openLegionMainView: tellUnbuilt, jumpLegionActivityViewFirst: tellUnbuilt };
const legionSupportViewModel = { jumpLegionSupportViewFirst: tellUnbuilt };
const legionScienceViewModel = {
  updateRemaTime(_ms: number) {},
  jumpToView: tellUnbuilt,
  /** Research of the legion's members that wants help; `b` tells that this player has given it. */
  scienHelpDatas: [] as { b: number | boolean }[],
};
const legionWarViewModel = {
  isInLeionWarScene: false,
  jumpToView: tellUnbuilt,
  // The answer is 0 for every count, so no number of battles brings fatigue.
  getFatigueValue: (_count: number) => 0,
};

export const stores = {
  legion: LegionModel,
  legionScience: LegionScienceModel,
  legionDungeon: LegionDungeonModel,
  legionSupport: LegionSupportModel,
  legionWar: LegionWarModel,
};
export const offers = {
  legion: () => legionViewModel,
  legionScience: () => legionScienceViewModel,
  legionSupport: () => legionSupportViewModel,
  legionWar: () => legionWarViewModel,
};
export const views = {
  LegionWarSceneView: missing,
  LegionJoinView: notBuilt,
};
export const atOpening = {
  // The model is looked up when the entry is called, since user may not be filled yet while this
  // module loads.
  17: () => user.legion,
  20: () => user.legionDungeon,
  87: () => user.legionWar,
};
export const routes: Routes = {
  1701: () => services.legion.openLegionMainView(),
  1702: () => services.legionSupport.jumpLegionSupportViewFirst(),
  1703: () => services.legion.jumpLegionActivityViewFirst(),
  1704: () => services.legionScience.jumpToView(),
  5801: () => services.legionWar.jumpToView(),
  20016: 'LegionJoinView',
};
