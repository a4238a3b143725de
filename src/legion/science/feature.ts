import type { Routes } from '../../core/Feature.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import type { ScienceSteps } from '../LegionConfig.ts';
import { notBuilt, tellUnbuilt, Unbuilt } from '../../ui/Unbuilt.ts';

class LegionScienceModel extends Unbuilt {
  /** Research by its id, each with its level. */
  readonly scienceVoMap = new Map<number, { scienLv: number }>();
  /** What each level needs of other research: kept by `getScienceUpCondt` of `LegionConfig`. */
  readonly scienceUpData = new Map<number, ScienceSteps | undefined>();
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
