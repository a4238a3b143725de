import type { Routes } from '../../core/Feature.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { tellUnbuilt, Unbuilt } from '../../ui/Unbuilt.ts';

class SpaceTimeModel extends Unbuilt {
  update() {}
}

const spaceTimeViewModel = {
  isShowSpaceTimeRed: false, touchEnabled: false, curEntranceStr: '',
  getSpaceTimeBattleHp: (_hp: number, _total: number) => '', jumpToView: tellUnbuilt, addWorldBossBullet(_message: object) {},
};

export const stores = {
  spaceTime: SpaceTimeModel,
};
export const offers = {
  spaceTime: () => spaceTimeViewModel,
};
export const tick = () => user.spaceTime.update();
export const atOpening = {
  55: () => user.spaceTime,
};
export const routes: Routes = {
  5701: () => services.spaceTime.jumpToView(),
};
