import type { Routes } from '../../core/Feature.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { notBuilt, tellUnbuilt, Unbuilt } from '../../ui/Unbuilt.ts';

class LegionScienceModel extends Unbuilt {
  helpFriSpeedScienstudy(_request?: number) {}
}

const legionScienceViewModel = {
  updateRemaTime(_ms: number) {},
  jumpToView: tellUnbuilt,
  /** Research can begin or end; a comrade's wants help. */
  legionScienAllRed: false,
  isCanHelpStudyScinRed: false,
  /** Research of the legion's members that wants help; `b` tells that this player has given it. */
  scienHelpDatas: [] as { b: number | boolean }[],
};

export const stores = {
  legionScience: LegionScienceModel,
};
export const offers = {
  legionScience: () => legionScienceViewModel,
};
export const atLogin = () => [user.legionScience];
export const tick = (ms: number) => services.legionScience.updateRemaTime(ms);
/** Screens of the research, which headquarters opens. */
export const views = {
  LegionScienceHelpView: notBuilt,
  LegionScienceView: notBuilt,
};
export const routes: Routes = {
  1704: () => services.legionScience.jumpToView(),
};
