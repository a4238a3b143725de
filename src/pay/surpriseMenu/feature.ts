import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { notBuilt, Unbuilt } from '../../ui/Unbuilt.ts';

class SurGiftMenuModel extends Unbuilt {}

const surGiftMenuViewModel = {
  reddot: false,
  oPenGiftIsShow: false,
  minTime: 0,
  getLeftTime: (_seconds: number) => '',
  updateTime(_seconds: number) {},
};

export const stores = {
  surgiftMenu: SurGiftMenuModel,
};
export const offers = {
  surGiftMenu: () => surGiftMenuViewModel,
};
export const tick = (ms: number) => services.surGiftMenu.updateTime(ms / 1000);
export const views = {
  SurGiftMenuPopView: notBuilt,
  SurGiftMenuView: notBuilt,
};
export const atOpening = {
  85: () => user.surgiftMenu,
};
