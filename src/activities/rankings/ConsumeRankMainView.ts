import { UIDef } from '../../framework/views/UIDef.ts';
import { ConsumeRankViewModel } from './ConsumeRankViewModel.ts';
import { RankingMainView } from './RankingMainView.ts';
import { RankingPage } from './RankingPage.ts';
import { RankingRewardPage } from './RankingRewardPage.ts';

class ConsumeRankView extends RankingPage {
  protected override readonly model = ConsumeRankViewModel.getInst();
}

class ConsumeRankRewardView extends RankingRewardPage {
  protected override readonly model = ConsumeRankViewModel.getInst();
}

@UIDef(['skins.ConsumeRankMainViewSkin', 'skins.RankingViewSkin', 'skins.RankingRewardViewSkin', 'skins.ScratchCardRankItemSkin'])
export class ConsumeRankMainView extends RankingMainView {
  protected override readonly model = ConsumeRankViewModel.getInst();
  protected override readonly views = [ConsumeRankView, ConsumeRankRewardView] as const;
}
