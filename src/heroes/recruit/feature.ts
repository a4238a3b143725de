import type { Routes } from '../../core/Feature.ts';
import { services } from '../../core/services.ts';
import { missing, notBuilt, tellUnbuilt, Unbuilt } from '../../ui/Unbuilt.ts';

class RecruitModel extends Unbuilt {
  updateTime(_ms: number) {}
}

const recruitViewModel = { isRed: false, jumpToView: tellUnbuilt, openRecruitShowView(_heroes: number[]) {} };

export const stores = {
  recruit: RecruitModel,
};
export const offers = {
  recruit: () => recruitViewModel,
};
export const views = {
  RecruitResultPopView: missing,
  RecruitMainView: notBuilt,
};
export const routes: Routes = {
  1401: () => services.recruit.jumpToView(),
};
