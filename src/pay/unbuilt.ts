import type { Routes } from '../core/Feature.ts';
import { RechargeTabType } from '../core/kinds/featureKinds.ts';
import { openView } from '../core/views.ts';
import { services } from '../core/services.ts';
import { user } from '../core/user.ts';
import { missing, notBuilt, tellUnbuilt, Unbuilt } from '../ui/Unbuilt.ts';

class RechargeModel extends Unbuilt {}
class CoinSupplyModel extends Unbuilt {}
class DailyWelfareModel extends Unbuilt {}
class DailySignModel extends Unbuilt {}
class VideoLotteryModel extends Unbuilt {}
class FlopGiftModel extends Unbuilt {}
class EveryDayLimitBuyModel extends Unbuilt {}
class SingleRepayModel extends Unbuilt {}
class LuxuryFundModel extends Unbuilt {
  updateLuxuDatas() {}
}
class LegionOrderModel extends Unbuilt {}
class SurGiftMenuModel extends Unbuilt {}
class HookGfitModel extends Unbuilt {
  update() {}
}
class SuperRepayModel extends Unbuilt {
  update() {}
}
class LimitRecharModel extends Unbuilt {}
class SuperVipModel extends Unbuilt {}

const surGiftMenuViewModel = {
  reddot: false,
  oPenGiftIsShow: false,
  minTime: 0,
  getLeftTime: (_seconds: number) => '',
  updateTime(_seconds: number) {},
};
const limitRecharViewModel = { updateLimitRechRemaT(_seconds: number) {} };
/** The gifts for passed levels, of which none is on offer. */
const limitGiftModel = new Unbuilt() as { loadData(_body?: unknown): Promise<unknown> };
const limitGiftViewModel = {
  ShowGiftData: [] as object[],
  isRed: false,
  limitWidgtData: undefined as { id: number } | undefined,
  updateGiftTime(_seconds: number) {},
};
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
const rechargeViewModel = { hasAllRed: false, jumpToView: tellUnbuilt };
const vipPrivilegeViewModel = { hasVipRed: false };
const coinSupplyViewModel = { isRed: false };
const monthCardViewModel = { activityId: 0 };
const membershipCardViewModel = { activityId: 0 };
const welfareManager = { openWelfare: tellUnbuilt, openWelfareView: tellUnbuilt };
const superVipManager = { openView: tellUnbuilt, showViewPop() {} };

const SUPER_VIP = 100;

export const stores = {
  rechargeModel: RechargeModel,
  coinSupply: CoinSupplyModel,
  dailyWelfare: DailyWelfareModel,
  dailysign: DailySignModel,
  videolottery: VideoLotteryModel,
  flopgift: FlopGiftModel,
  everyDayLimBuy: EveryDayLimitBuyModel,
  sinRepay: SingleRepayModel,
  luxuryFund: LuxuryFundModel,
  legionOrder: LegionOrderModel,
  surgiftMenu: SurGiftMenuModel,
  hookGift: HookGfitModel,
  superRepay: SuperRepayModel,
  limitRechar: LimitRecharModel,
  superVip: SuperVipModel,
};
export const offers = {
  hookGift: () => hookGiftViewModel,
  limitGift: () => limitGiftViewModel,
  limitGiftModel: () => limitGiftModel,
  limitRechar: () => limitRecharViewModel,
  recharge: () => rechargeViewModel,
  membershipCard: () => membershipCardViewModel,
  monthCard: () => monthCardViewModel,
  coinSupply: () => coinSupplyViewModel,
  vip: () => vipPrivilegeViewModel,
  superVip: () => superVipManager,
  surGiftMenu: () => surGiftMenuViewModel,
  welfare: () => welfareManager,
};
export const views = {
  VipProtEffectView: missing,
  FirstChargeView: notBuilt,
  HookGfitView: notBuilt,
  LimitGiftView: notBuilt,
  RepayShopMainView: notBuilt,
  SurGiftMenuPopView: notBuilt,
  VipPrivilegeView: notBuilt,
};
export const atOpening = {
  22: () => user.coinSupply,
  27: () => user.dailyWelfare,
  39: () => user.dailysign,
  40: () => user.everyDayLimBuy,
  41: () => user.sinRepay,
  49: () => user.luxuryFund,
  53: () => user.flopgift,
  59: () => user.legionOrder,
  63: () => user.superRepay,
  64: () => user.limitRechar,
  85: () => user.surgiftMenu,
  100: () => user.superVip,
};
export const routes: Routes = {
  105: () => services.recharge.jumpToView(),
  107: () => services.recharge.jumpToView(RechargeTabType.MONTHCARD),
  108: () => services.recharge.jumpToView(RechargeTabType.GIFTCION),
  109: () => services.recharge.jumpToView(RechargeTabType.MEMBERSHIP_CARD),
  801: () => services.welfare.openWelfare(),
  3501: 'RepayShopMainView',
  3502: () => openView('RepayShopMainView', 49),
  3503: () => openView('RepayShopMainView', 40),
  3504: () => openView('RepayShopMainView', 41),
  3602: () => services.welfare.openWelfareView(53),
  3603: () => services.welfare.openWelfareView(27),
  4302: () => services.welfare.openWelfareView(56),
  4303: () => services.welfare.openWelfareView(58),
  4304: () => services.welfare.openWelfareView(79),
  20024: 'FirstChargeView',
  20028: () => services.superVip.openView(SUPER_VIP),
};
