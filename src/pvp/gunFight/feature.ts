import type { Routes } from '../../core/Feature.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { missing, tellUnbuilt, Unbuilt } from '../../ui/Unbuilt.ts';

class GunFightModel extends Unbuilt {
  update(_ms: number) {}
}

const gunFightViewModel = { isInGunFightScene: false, touchEnabled: false, openMainView: tellUnbuilt };

export const stores = {
  gunFight: GunFightModel,
};
export const offers = {
  gunFight: () => gunFightViewModel,
};
export const tick = (ms: number) => user.gunFight.update(ms);
export const views = {
  GunFightSceneView: missing,
};
export const atOpening = {
  95: () => user.gunFight,
};
export const routes: Routes = {
  5901: () => services.gunFight.openMainView(),
};
