import { i18n } from '../../core/i18n.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { RankConfig } from '../../core/kinds/RankConfig.ts';
import { RankConst } from '../../core/kinds/RankConst.ts';
import { user } from '../../core/user.ts';
import { showsChosen } from '../../engine/display/subjects.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { Reddot } from '../../framework/behaviors/Reddot.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { Layer } from '../../ui/views/Layer.ts';
import { UIView } from '../../ui/views/UIView.ts';
import type { RankData } from './RankData.ts';
import { pageRanking } from '../../ui/lists/pageRanking.ts';
import { RankListItemRenderer } from './RankListItemRenderer.ts';
import { RankTopItemRenderer } from './RankTopItemRenderer.ts';
import { RankViewModel } from './RankViewModel.ts';

const Text = { updates: 601, ownRank: 602, likes: 603, like: 604, award: 605, notRanked: 606, toLike: 608, liked: 611 } as const;
/** Room for the first tab's red dot above it. */
const TABS = { gap: 15, paddingTop: 8 };
/** Above the first one stands its player's honour. */
const ROWS = { gap: 8, paddingTop: 8 };
const DOT = { x: 29, y: -11 };
const FIRST_TYPE = 1;

export interface RankListView extends Skins.RankListViewSkin {}

/** The rankings of the game: the first three on their podium, then all others. */
@UIDef(['skins.RankListViewSkin', 'skins.RankTopItemRendererSkin', 'skins.RankListItemRendererSkin'], Layer.UI_Popup_Top)
export class RankListView extends UIView {
  readonly #podium = RankConst.threeTopPos.map((place) => Object.assign(new RankTopItemRenderer(), place, { visible: false }));
  /** The player, whatever rows show. */
  readonly #own = Object.assign(new RankListItemRenderer(), { skinName: 'skins.RankListItemRendererSkin', left: 0, right: 0 });
  readonly #viewModel = RankViewModel.getInstance();
  #list!: ListBind<RankListItemRenderer>;

  override hasShade(): boolean {
    return true;
  }

  override open({ openType = FIRST_TYPE }: { openType?: number } = {}): void {
    super.open();
    const tabs = RankConfig.getRankTabDatas();
    this.tabs.setBtnHashData(tabs, new VerticalLayout(TABS));
    this.#choose(openType);
  }

  override reopen({ openType }: { openType?: number }): void {
    if (openType !== undefined) this.#choose(openType);
  }

  override close(...given: Parameters<UIView['close']>): void {
    super.close(...given);
    this.tabs.dispose();
    this.#viewModel.clearData();
  }

  protected override init(): void {
    showsChosen(this, () => this.#viewModel.currRankType);
    this.labUpdateTips.text = i18n(Text.updates);
    // the winner stands before the others
    for (const place of this.#podium.toReversed()) this.grpTop.addChild(place);
    this.grpOwn.addChild(this.#own);
    this.#list = this.grpRank.addComponent(ListBind).initialize({
      render: RankListItemRenderer, renderSkin: 'skins.RankListItemRendererSkin', layout: new VerticalLayout(ROWS), waits: true,
    });
    pageRanking(this.#list, () => this.#viewModel.currRankType);
    this.btnLike.addComponent(Click).trigger = () => this.#like();
    Object.assign(this.btnLike.addComponent(Reddot), DOT, { listener: () => this.#viewModel.isBtnTabReddot });
  }

  @observer protected updateTab(): void {
    const type = this.tabs.currentId;
    if (type === undefined) return;
    this.#viewModel.currRankType = type;
    this.#list.itemList.scrollToTop();
    user.rank.openViewRankData(type).catch(() => {
      if (type === this.tabs.currentId && !this.#ranking()) this.imgTip.visible = true;
    });
    const [item, count] = RankConfig.getLikeGiftData(type).split(':');
    this.labLike.text = i18n(Text.like);
    this.imgLike.source = ItemConfig.getData(item)?.icon;
    this.labLikeCount.text = i18n(Text.award, count);
  }

  @observer protected updateRanking(): void {
    const ranking = this.#ranking();
    this.#show(ranking ?? { as: [], me: undefined });
    // nobody knows yet whether it is empty, or who stands there
    if (!ranking) this.imgTip.visible = this.labOwnRank.visible = false;
  }

  #show({ as, me }: Pick<RankData, 'as' | 'me'>) {
    this.#podium.forEach((place, index) => {
      place.visible = index < as.length;
      // a further page leaves the figures as they move
      if (as[index] && as[index] !== place.data) place.data = as[index];
    });
    this.#list.setListData(as);
    this.grpOwn.visible = me !== undefined;
    if (me) this.#own.data = me;
    this.imgTip.visible = !as.length;
    this.labOwnRank.visible = true;
    this.labOwnRank.text = i18n(Text.ownRank, me?.r || i18n(Text.notRanked));
  }

  @observer protected updateLikes(): void {
    void user.rank.likeObserver;
    const ranking = this.#ranking();
    if (ranking) this.labLikes.text = i18n(Text.likes, ranking.firstLikeNum);
  }

  @observer protected updateButton(): void {
    const isDone = !this.#viewModel.isBtnTabReddot;
    Object.assign(this.btnLike, { isDone, label: i18n(isDone ? Text.liked : Text.toLike) });
  }

  @observer protected updateReds(): void {
    void this.tabs.dataList;
    this.tabs.showReddotTab(user.rank.rankReds);
  }

  #ranking(): RankData | undefined {
    return user.rank.ranking(this.#viewModel.currRankType ?? 0);
  }

  #choose(type: number) {
    this.tabs.onButtonClick(Math.max(0, this.tabs.dataList.findIndex(({ id }) => id === type)));
  }

  /** Then on to the next ranking that may be liked, unless players have chosen one themselves. */
  async #like() {
    const liked = this.#viewModel.currRankType!;
    await user.rank.reqLike(liked);
    const [next] = user.rank.rankReds;
    if (next !== undefined && this.#viewModel.currRankType === liked) this.#choose(next);
  }
}
