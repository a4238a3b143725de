import type { Routes } from '../../core/Feature.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { tellUnbuilt, Unbuilt } from '../../ui/Unbuilt.ts';

class ForbidAreaModel extends Unbuilt {
  getFightCountryAddAttr(_camp: number, _attribute: number) {
    return 0;
  }
}

const forbidAreaViewModel = {
  updateRemaTime(_ms: number) {},
  jumpToView: tellUnbuilt,
  setCurSelCamp(_camp: number) {},
  isActiveFriend: (_fetter: object) => false,
};

export const stores = {
  forbidArea: ForbidAreaModel,
};
export const offers = {
  forbidArea: () => forbidAreaViewModel,
};
export const atOpening = {
  42: () => user.forbidArea,
};
export const routes: Routes = {
  4501: () => services.forbidArea.jumpToView(),
};
