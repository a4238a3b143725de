import { notBuilt, Unbuilt } from '../../ui/Unbuilt.ts';

class HookGfitModel extends Unbuilt {
  update() {}
}

/** The gifts of the idle battle, of which none is on offer. */
const hookGiftViewModel = {
  isShowIcon: false,
  curHookGiftId: 0,
  cdObserver: 0,
  oldHookGifts: new Map<number, number>(),
  updateMax() {},
  updateHookGiftShows(_gifts: Record<string, number> | undefined) {},
  checkHookGiftTimer() {},
  showHookGiftTips(_gifts: Record<string, number> | undefined, _old: Map<number, number>) {},
  getCdTimeById: (_id: number) => -1,
};

export const stores = {
  hookGift: HookGfitModel,
};
export const offers = {
  hookGift: () => hookGiftViewModel,
};
export const views = {
  HookGfitView: notBuilt,
};
