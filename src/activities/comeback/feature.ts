import type { Routes } from '../../core/Feature.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { tellUnbuilt, Unbuilt } from '../../ui/Unbuilt.ts';

class BackModel extends Unbuilt {
  update(_ms: number) {}
}

const backViewModel = {
  isOpenBackAct: false, isShowBackRed: false, openBackView: tellUnbuilt, showBakcViewPop() {},
};

export const stores = {
  back: BackModel,
};
export const offers = {
  back: () => backViewModel,
};
export const atLogin = () => [user.back];
export const tick = (ms: number) => user.back.update(ms);
export const routes: Routes = {
  6601: () => services.back.openBackView(),
};
