import { i18n } from '../../core/i18n.ts';
import { RewardState } from '../../core/kinds/RewardState.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { type CommRowData, TallRow } from '../../ui/screen/CommRow.ts';
import { ListPage } from '../framework/ListPage.ts';
import type { RankingViewModel } from './RankingViewModel.ts';

const Text = { rank: 3204, after: 3206 } as const;
const MEDALS = 3;

/** All six fit on a low phone. */
class PrizeRow extends TallRow {
  constructor() {
    super(134);
  }
}

export interface RankingRewardPage extends Skins.RankingRewardViewSkin {}

/** What the places win. */
@UIDef(['skins.RankingRewardViewSkin', 'skins.CommRowSkin'])
export abstract class RankingRewardPage extends ListPage {
  protected abstract readonly model: RankingViewModel;
  protected override readonly row = PrizeRow;

  protected override rows(): CommRowData[] {
    const { texts, rewardShowList } = this.model;
    return rewardShowList.map(({ firstRank, rearRank, reward, extraCount, extraReward }) => ({
      title: this.#ranks(firstRank, rearRank), text: extraReward && i18n(texts.extra, extraCount),
      awards: extraReward ? [...reward, extraReward] : reward, state: RewardState.NOTATTAIN,
    }));
  }

  #ranks(first: number, last: number): string {
    if (last < 0 || (first <= MEDALS && first !== last)) return i18n(Text.after, first - 1);
    return i18n(Text.rank, first === last ? first : `${first}-${last}`);
  }
}
