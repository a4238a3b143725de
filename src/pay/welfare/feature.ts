import type { Routes } from '../../core/Feature.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { tellUnbuilt, Unbuilt } from '../../ui/Unbuilt.ts';

class DailyWelfareModel extends Unbuilt {}
class DailySignModel extends Unbuilt {}
class VideoLotteryModel extends Unbuilt {}
class FlopGiftModel extends Unbuilt {}
const welfareManager = {
  isShow: () => false, getAllReds: () => false, openWelfare: tellUnbuilt, openWelfareView: tellUnbuilt,
};

export const stores = {
  dailyWelfare: DailyWelfareModel,
  dailysign: DailySignModel,
  videolottery: VideoLotteryModel,
  flopgift: FlopGiftModel,
};
export const offers = {
  welfare: () => welfareManager,
};
export const atOpening = {
  27: () => user.dailyWelfare,
  39: () => user.dailysign,
  53: () => user.flopgift,
};
export const routes: Routes = {
  801: () => services.welfare.openWelfare(),
  3602: () => services.welfare.openWelfareView(53),
  3603: () => services.welfare.openWelfareView(27),
  4302: () => services.welfare.openWelfareView(56),
  4303: () => services.welfare.openWelfareView(58),
  4304: () => services.welfare.openWelfareView(79),
};
