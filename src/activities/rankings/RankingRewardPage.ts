import { i18n } from '../../core/i18n.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { App } from '../../framework/App.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { OPEN_END, PageRankRewardItem } from '../../ui/popups/CommonRankRewardItem.ts';
import { Fragment } from '../../ui/views/Fragment.ts';
import type { RankingViewModel } from './RankingViewModel.ts';

const TITLE = 3204;
const MEDALS = 3;
/** All six fit on a low phone, and share what a taller one has more. */
const ROW = { count: 6, height: 112, from: 1280 };

class PrizeRow extends PageRankRewardItem {
  constructor() {
    super();
    const more = App.StageUtils.getHeight() - App.StageUtils.above - ROW.from;
    this.height = ROW.height + Math.max(0, Math.floor(more / ROW.count));
  }
}

export interface RankingRewardPage extends Skins.RankingRewardViewSkin {}

/** What the places win. */
@UIDef(['skins.RankingRewardViewSkin', 'skins.CommonRankRewardItemSkin'])
export abstract class RankingRewardPage extends Fragment {
  protected abstract readonly model: RankingViewModel;
  #list!: ListBind;

  override onCreateView(): void {
    super.onCreateView();
    this.#list = this.itemGrp.addComponent(ListBind).initialize({
      render: PrizeRow, renderSkin: 'skins.CommonRankRewardItemSkin', layout: new VerticalLayout({ gap: 8 }), arrowShow: true,
    });
  }

  override open(): void {
    super.open();
    this.#list.itemList.scrollToTop();
  }

  @observer protected drawRows(): void {
    const { texts, rewardShowList } = this.model;
    this.#list.setListData(rewardShowList.map(({ firstRank, rearRank, reward, extraCount, extraReward }) => ({
      ...this.#ranks(firstRank, rearRank), isShowRank: true,
      text: extraReward ? `${i18n(TITLE)}\n${i18n(texts.extra, extraCount)}` : i18n(TITLE),
      awards: extraReward ? [...reward, extraReward] : reward,
    })));
  }

  /** Rows that are open to the end name the last rank that wins more. */
  #ranks(firstRank: number, rearRank: number) {
    const isOpen = rearRank < 0 || (firstRank <= MEDALS && firstRank !== rearRank);
    return isOpen ? { firstRank: firstRank - 1, rearRank: OPEN_END } : { firstRank, rearRank };
  }
}
