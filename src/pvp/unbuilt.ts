import type { Routes } from '../core/Feature.ts';
import { openView } from '../core/views.ts';
import { services } from '../core/services.ts';
import { user } from '../core/user.ts';
import { missing, notBuilt, tellUnbuilt, Unbuilt } from '../ui/Unbuilt.ts';

class Ticking extends Unbuilt {
  update(_ms: number) {}
}
class ArenaModel extends Ticking {}
class GunFightModel extends Ticking {}
class MineWarModel extends Unbuilt {}
class LocalMineWarModel extends Unbuilt {}
class RankModel extends Unbuilt {}

const crossServerUtils = { getEntranceAllRed: () => false };
const rankViewModel = { allReddot: false };
const mineWarViewModel = { update(_seconds: number) {}, openMineWarView: tellUnbuilt };
const localMineWarViewModel = { update(_seconds: number) {}, openMineWarView: tellUnbuilt };
const gunFightViewModel = { isInGunFightScene: false, openMainView: tellUnbuilt };

export const stores = {
  arena: ArenaModel,
  gunFight: GunFightModel,
  minewar: MineWarModel,
  localMinewar: LocalMineWarModel,
  rank: RankModel,
};
export const offers = {
  crossServer: () => crossServerUtils,
  gunFight: () => gunFightViewModel,
  rank: () => rankViewModel,
  localMineWar: () => localMineWarViewModel,
  mineWar: () => mineWarViewModel,
};
export const views = {
  GunFightSceneView: missing,
  ArenaView: notBuilt,
  CrossServerHallView: notBuilt,
  RankListView: notBuilt,
};
export const atOpening = {
  5: () => user.arena,
  25: () => user.minewar,
  88: () => user.localMinewar,
  95: () => user.gunFight,
};
export const routes: Routes = {
  2101: (openType) => openView('RankListView', { openType }),
  3201: () => services.mineWar.openMineWarView(),
  3202: () => services.localMineWar.openMineWarView(),
  3701: 'ArenaView',
  3703: 'CrossServerHallView',
  5901: () => services.gunFight.openMainView(),
};
