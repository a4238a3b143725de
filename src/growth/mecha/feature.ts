import type { Routes } from '../../core/Feature.ts';
import { user } from '../../core/user.ts';
import { notBuilt, tellUnbuilt } from '../../ui/Unbuilt.ts';
import { MechaConfig } from './MechaConfig.ts';
import { MechaModel } from './MechaModel.ts';
import { MechaUtils } from './MechaUtils.ts';

/** The mecha window. */
const mechaViewModel = {
  isShowMechaRedDots: false,
  jumpToView: tellUnbuilt,
  learnState: 0,
  resetViewState(_isRemoved: boolean) {},
  openComposeShowView(_shown: object) {},
  setFirstMechaId() {},
  closeSkillView() {},
  clearInheritData() {},
  setSelectMechaSkillId(_mecha: number) {},
};

export const stores = { mecha: MechaModel };
export const offers = { mechaUtils: () => MechaUtils, mecha: () => mechaViewModel };
export const views = { MechaMainView: notBuilt };
export const atOpening = { 9: () => user.mecha };
export const readTables = { mechas: () => MechaConfig.load() };
export const routes: Routes = { 3101: 'MechaMainView' };
