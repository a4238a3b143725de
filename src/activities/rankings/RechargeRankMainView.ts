import { UIDef } from '../../framework/views/UIDef.ts';
import { RechargeRankViewModel } from './RechargeRankViewModel.ts';
import { RankingMainView } from './RankingMainView.ts';
import { RankingPage } from './RankingPage.ts';
import { RankingRewardPage } from './RankingRewardPage.ts';

class RechargeRankView extends RankingPage {
  protected override readonly model = RechargeRankViewModel.getInst();
}

class RechargeRankRewardView extends RankingRewardPage {
  protected override readonly model = RechargeRankViewModel.getInst();
}

@UIDef(['skins.RechargeRankMainViewSkin', 'skins.RankingViewSkin', 'skins.RankingRewardViewSkin', 'skins.ScratchCardRankItemSkin'])
export class RechargeRankMainView extends RankingMainView {
  protected override readonly model = RechargeRankViewModel.getInst();
  protected override readonly views = [RechargeRankView, RechargeRankRewardView] as const;
}
