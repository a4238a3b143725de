/*
 * Answers for recharging, gifts, cards and VIP as if nothing were on offer: lists are empty, ids
 * are 0, dots are off and timers do nothing. Screens that the player asks for call tellUnbuilt.
 * limitGiftModel is an Unbuilt instance cast to a type with loadData, so what that call does is
 * decided in Unbuilt and not here.
 */
import { tellUnbuilt, Unbuilt } from './Unbuilt.ts';

export class RechargeModel extends Unbuilt {}
export class CoinSupplyModel extends Unbuilt {}
export class DailyWelfareModel extends Unbuilt {}
export class DailySignModel extends Unbuilt {}
export class VideoLotteryModel extends Unbuilt {}
export class FlopGiftModel extends Unbuilt {}
export class EveryDayLimitBuyModel extends Unbuilt {}
export class SingleRepayModel extends Unbuilt {}
/**
 * updateLuxuDatas takes no data and changes no field, so it may be called at any time and in any
 * order.
 */
export class LuxuryFundModel extends Unbuilt {
  updateLuxuDatas() {}
}
export class LegionOrderModel extends Unbuilt {}
export class SurGiftMenuModel extends Unbuilt {}
export class HookGfitModel extends Unbuilt {
  update() {}
}
export class SuperRepayModel extends Unbuilt {
  update() {}
}
export class LimitRecharModel extends Unbuilt {}
export class SuperVipModel extends Unbuilt {}

export const surGiftMenuViewModel = {
  reddot: false,
  oPenGiftIsShow: false,
  minTime: 0,
  // Empty text for any number of seconds, so a label filled from it shows no time left.
  getLeftTime: (_seconds: number) => '',
  updateTime(_seconds: number) {},
};
export const limitRecharViewModel = { updateLimitRechRemaT(_seconds: number) {} };
/** The gifts for passed levels, of which none is on offer. */
export const limitGiftModel = new Unbuilt() as { loadData(_body?: unknown): Promise<unknown> };
export const limitGiftViewModel = {
  ShowGiftData: [] as object[],
  isRed: false,
  limitWidgtData: undefined as { id: number } | undefined,
  // ShowGiftData isn't counted down or filtered here, so entries that a caller put there stay.
  updateGiftTime(_seconds: number) {},
};
/** The gifts of the idle battle, of which none is on offer. */
export const hookGiftViewModel = {
  isShowIcon: false,
  curHookGiftId: 0,
  cdObserver: 0,
  oldHookGifts: new Map<number, number>(),
  updateMax() {},
  // The gifts may be undefined as well as an empty record, so callers needn't check before they
  // pass them on.
  updateHookGiftShows(_gifts: Record<string, number> | undefined) {},
  checkHookGiftTimer() {},
  // Takes the old gifts as an argument and doesn't touch `oldHookGifts`; keeping that map current
  // is not part of this call.
  showHookGiftTips(_gifts: Record<string, number> | undefined, _old: Map<number, number>) {},
  // Gives -1 for each id, which differs from a countdown that has just reached 0.
  getCdTimeById: (_id: number) => -1,
};
export const rechargeViewModel = { hasAllRed: false, jumpToView: tellUnbuilt };
export const vipPrivilegeViewModel = { hasVipRed: false };
export const coinSupplyViewModel = { isRed: false };
export const monthCardViewModel = { activityId: 0 };
export const membershipCardViewModel = { activityId: 0 };
export const welfareManager = { openWelfare: tellUnbuilt, openWelfareView: tellUnbuilt };
export const superVipManager = { openView: tellUnbuilt, showViewPop() {} };
