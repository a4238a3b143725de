import type { Routes } from '../../core/Feature.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { tellUnbuilt, Unbuilt } from '../../ui/Unbuilt.ts';

class DefenseModel extends Unbuilt {
  updateTime(_seconds: number) {}
}

const defenseViewModel = {
  isRed: false, touchEnabled: false, entraceDesc: '', jumpToView: tellUnbuilt, pushChatData(_message: object) {},
};

export const stores = {
  defense: DefenseModel,
};
export const offers = {
  defense: () => defenseViewModel,
};
export const atLogin = () => [user.defense];
export const tick = (ms: number) => user.defense.updateTime(ms / 1000);
export const routes: Routes = {
  4801: () => services.defense.jumpToView(),
};
