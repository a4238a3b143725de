import type { Routes } from '../../core/Feature.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { FlopGiftModel } from './cards/FlopGiftModel.ts';
import { DailyWelfareModel } from './daily/DailyWelfareModel.ts';
import { DailyWelfareViewModel } from './daily/DailyWelfareViewModel.ts';
import { DailySignModel } from './sign/DailySignModel.ts';
import { DailySignViewModel } from './sign/DailySignViewModel.ts';
import { VideoLotteryModel } from './lottery/VideoLotteryModel.ts';
import { WelfareManager } from './WelfareManager.ts';

export const stores = {
  dailyWelfare: DailyWelfareModel,
  dailysign: DailySignModel,
  videolottery: VideoLotteryModel,
  flopgift: FlopGiftModel,
};
export const offers = {
  welfare: () => WelfareManager.getInst(),
  dailyWelfare: () => DailyWelfareViewModel.getInst(),
  dailySign: () => DailySignViewModel.getInst(),
};
export const views = {
  WelfarePanelView: () => import('./WelfarePanelView.ts'),
  DailySignView: () => import('./sign/DailySignView.ts'),
  DailyWelfareView: () => import('./daily/DailyWelfareView.ts'),
  FlopGiftView: () => import('./cards/FlopGiftView.ts'),
  FlopGiftPopView: () => import('./cards/FlopGiftPopView.ts'),
  FlopGiftTipView: () => import('./cards/FlopGiftTipView.ts'),
  VideoLotteryView: () => import('./lottery/VideoLotteryView.ts'),
  VideoLotteryPopView: () => import('./lottery/VideoLotteryPopView.ts'),
};
export const atLogin = () => [user.videolottery];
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
