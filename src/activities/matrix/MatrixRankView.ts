import { i18n, tr1 } from '../../core/i18n.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { user } from '../../core/user.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { CommonUtils } from '../../ui/popups/CommonUtils.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { openTabs } from '../../ui/tabs/openTabs.ts';
import { ScratchCardRankItem } from '../scratchCard/ScratchCardRankItem.ts';
import { MatrixViewModel } from './MatrixViewModel.ts';

const Text = { ownRank: 3208, unranked: 1523, ownScore: 7826, byMail: 7611 } as const;
const COLOUR = '#FFF7D9';
const AWARDS = { itemGap: 4, itemScale: 0.85 };
const TABS = 360;

export interface MatrixRankView extends Skins.MatrixRankViewSkin {}

/** Who has scored the most, on this server and on all, and what the places win. */
@UIDef(['skins.MatrixRankViewSkin', 'skins.ScratchCardRankItemSkin', 'skins.HeadPortraitSkin'], 'UI_Popup_Top')
export class MatrixRankView extends PopupView {
  readonly #model = MatrixViewModel.getInst();
  #list!: ListBind;

  protected override init(): void {
    super.init();
    this.#list = this.grpList.addComponent(ListBind).initialize({
      render: ScratchCardRankItem, renderSkin: 'skins.ScratchCardRankItemSkin', layout: new VerticalLayout({ gap: 4 }), arrowShow: true,
    });
    this.#list.itemList.setListEndCallback(() => {
      const { contentHeight, height } = this.#list.itemList.itemList;
      if (contentHeight > height) user.rank.scrollBottomRankData(this.#type).catch(() => {});
    });
    this.rewardBtn.onclick = () => CommonUtils.showCommonRankRewardView(
      this.#model.getRankShowListByType(this.#type).map(({ n: { k, v }, rw }) => ({ firstRank: k, rearRank: Number(v), awards: rw, ...AWARDS })),
      i18n(Text.byMail),
    );
  }

  override open(): void {
    super.open();
    this.tabGrp.checkSuccess = (index) => this.#choose(this.#model.rankTypeList[index]);
    openTabs(this, this.tabGrp, this.#model.rankTypeList.map((type, id) => ({ id, name: this.#model.getTabNameByType(type) })), TABS);
  }

  override close(): void {
    super.close();
    this.tabGrp.dispose();
  }

  @observer protected updateCountDown(): void {
    this.timeTxt.start(this.#model.getModel().remainCountdown * 1000);
  }

  @observer protected updateView(): void {
    this.valueTxt.text = i18n(Text.ownScore, this.#model.curScore);
  }

  @observer protected updateRank(): void {
    const type = this.#type;
    this.#list.setListData(this.#model.getRankShowList(type));
    const rank = user.rank.ranking(type)?.me?.r ?? 0;
    this.rankTxt.textFlow = tr1(Text.ownRank, COLOUR, rank || i18n(Text.unranked));
    this.rewardGrp.showAwards(rank ? this.#model.getRewardByRank(rank, type)?.rw : []);
  }

  get #type(): number {
    return this.#model.rankTypeList[this.tabGrp.currentIndex] ?? this.#model.rankTypeList[0];
  }

  #choose(type: number) {
    user.rank.openViewRankData(type, TableReader.row('rank_ranklist', type)?.showlimit).catch(() => {});
    this.#list.itemList.scrollToTop();
    return true;
  }
}
