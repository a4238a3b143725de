import { tellUnbuilt, Unbuilt } from './Unbuilt.ts';

export class RechargeModel extends Unbuilt {}
export class CoinSupplyModel extends Unbuilt {}
export class DailyWelfareModel extends Unbuilt {}
export class DailySignModel extends Unbuilt {}
export class VideoLotteryModel extends Unbuilt {}
export class FlopGiftModel extends Unbuilt {}
export class EveryDayLimitBuyModel extends Unbuilt {}
export class SingleRepayModel extends Unbuilt {}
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

export const surGiftMenuViewModel = { updateTime(_seconds: number) {} };
export const limitRecharViewModel = { updateLimitRechRemaT(_seconds: number) {} };
export const limitGiftViewModel = { updateGiftTime(_seconds: number) {} };
export const rechargeViewModel = { jumpToView: tellUnbuilt };
export const welfareManager = { openWelfare: tellUnbuilt, openWelfareView: tellUnbuilt };
export const superVipManager = { openView: tellUnbuilt };
