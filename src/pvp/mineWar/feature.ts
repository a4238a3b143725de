import type { Routes } from '../../core/Feature.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { tellUnbuilt, Unbuilt } from '../../ui/Unbuilt.ts';

class MineWarModel extends Unbuilt {}
class LocalMineWarModel extends Unbuilt {}
const mineWarViewModel = { Red: false, touchEnabled: false, update(_seconds: number) {}, openMineWarView: tellUnbuilt };
const localMineWarViewModel = { Red: false, update(_seconds: number) {}, openMineWarView: tellUnbuilt };

export const stores = {
  minewar: MineWarModel,
  localMinewar: LocalMineWarModel,
};
export const offers = {
  localMineWar: () => localMineWarViewModel,
  mineWar: () => mineWarViewModel,
};
export const tick = (ms: number) => {
  services.mineWar.update(ms / 1000);
  services.localMineWar.update(ms / 1000);
};
export const atOpening = {
  25: () => user.minewar,
  88: () => user.localMinewar,
};
export const routes: Routes = {
  3201: () => services.mineWar.openMineWarView(),
  3202: () => services.localMineWar.openMineWarView(),
};
