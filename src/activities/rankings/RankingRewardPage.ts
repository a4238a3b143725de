import { i18n } from '../../core/i18n.ts';
import type { AwardEntry } from '../../core/items/Item.ts';
import type { ListRow } from '../../engine/components/ListRow.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { App } from '../../framework/App.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { CommonRankRewardItem, OPEN_END, type RankRewardRow } from '../../ui/popups/CommonRankRewardItem.ts';
import { Fragment } from '../../ui/views/Fragment.ts';
import type { RankingViewModel } from './RankingViewModel.ts';

const NO_EXTRA = 3202;
const MEDALS = 3;
/** All six fit on a low phone, and share what a taller one has more. */
const ROW = { count: 6, height: 132, from: 1280 };
const ICONS = { itemGap: 10, itemScale: 0.73 };

interface PrizeData extends RankRewardRow {
  /** More for who has reached a total. */
  extra?: AwardEntry;
  extraText: string;
}

interface PrizeRow extends Skins.RankingRewardItemSkin {}

class PrizeRow extends CommonRankRewardItem {
  protected override readonly side = 'left';

  constructor() {
    super();
    const more = App.StageUtils.getHeight() - App.StageUtils.above - ROW.from;
    this.height = ROW.height + Math.max(0, Math.floor(more / ROW.count));
  }

  protected override dataChanged(): void {
    super.dataChanged();
    const { extra, extraText } = this.data as PrizeData;
    this.labExtra.text = extraText;
    this.extra.showAwards(extra && [extra]);
    this.noneTxt.visible = !extra;
  }
}

export interface RankingRewardPage extends Skins.RankingRewardViewSkin {}

/** What the places win. */
@UIDef(['skins.RankingRewardViewSkin', 'skins.RankingRewardItemSkin'])
export abstract class RankingRewardPage extends Fragment {
  protected abstract readonly model: RankingViewModel;
  #list!: ListBind<ListRow<PrizeData>>;

  override onCreateView(): void {
    super.onCreateView();
    this.#list = this.itemGrp.addComponent(ListBind).initialize({
      render: PrizeRow, renderSkin: 'skins.RankingRewardItemSkin', layout: new VerticalLayout({ gap: 8 }), arrowShow: true,
    });
  }

  override open(): void {
    super.open();
    this.#list.itemList.scrollToTop();
  }

  @observer protected drawRows(): void {
    const { texts, rewardShowList } = this.model;
    this.#list.setListData(rewardShowList.map(({ firstRank, rearRank, reward, extraCount, extraReward }): PrizeData => ({
      ...this.#ranks(firstRank, rearRank), ...ICONS, isShowRank: true, awards: reward,
      extra: extraReward, extraText: extraReward ? i18n(texts.extra, extraCount) : i18n(NO_EXTRA),
    })));
  }

  /** Rows that are open to the end name the last rank that wins more. */
  #ranks(firstRank: number, rearRank: number) {
    const isOpen = rearRank < 0 || (firstRank <= MEDALS && firstRank !== rearRank);
    return isOpen ? { firstRank: firstRank - 1, rearRank: OPEN_END } : { firstRank, rearRank };
  }
}
