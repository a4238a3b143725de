import { i18n } from '../../core/i18n.ts';
import { RewardState } from '../../core/kinds/RewardState.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { CommRow, type CommRowData } from '../../ui/screen/CommRow.ts';
import { Fragment } from '../../ui/views/Fragment.ts';
import type { RankingViewModel } from './RankingViewModel.ts';

const Text = { rank: 3204, after: 3206 } as const;
const MEDALS = 3;

export interface RankingRewardPage extends Skins.RankingRewardViewSkin {}

/** What the places win. */
@UIDef(['skins.RankingRewardViewSkin', 'skins.CommRowSkin'])
export abstract class RankingRewardPage extends Fragment {
  protected abstract readonly model: RankingViewModel;
  #list!: ListBind;

  override onCreateView(): void {
    super.onCreateView();
    this.#list = this.itemGrp.addComponent(ListBind).initialize({ render: CommRow, layout: new VerticalLayout({ gap: 8 }), arrowShow: true });
  }

  override open(): void {
    super.open();
    this.#list.itemList.scrollToTop();
  }

  @observer protected drawRows(): void {
    const { texts, rewardShowList } = this.model;
    this.#list.setListData(rewardShowList.map(({ firstRank, rearRank, reward, extraCount, extraReward }): CommRowData => ({
      title: this.#ranks(firstRank, rearRank), text: extraReward && i18n(texts.extra, extraCount),
      awards: extraReward ? [...reward, extraReward] : reward, state: RewardState.NOTATTAIN,
    })));
  }

  #ranks(first: number, last: number): string {
    if (last < 0 || (first <= MEDALS && first !== last)) return i18n(Text.after, first - 1);
    return i18n(Text.rank, first === last ? first : `${first}-${last}`);
  }
}
