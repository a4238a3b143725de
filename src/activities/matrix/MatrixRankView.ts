import { i18n } from '../../core/i18n.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { user } from '../../core/user.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { pageRanking } from '../../ui/lists/pageRanking.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { CommonUtils } from '../../ui/popups/CommonUtils.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { openTabs } from '../../ui/tabs/openTabs.ts';
import { rankPrizes, showOwnPlace } from '../framework/rankPlaces.ts';
import { ScratchCardRankItem } from '../scratchCard/ScratchCardRankItem.ts';
import { MatrixViewModel } from './MatrixViewModel.ts';

const Text = { ownScore: 7826, byMail: 7611 } as const;
const PRIZE_GAP = 4;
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
    pageRanking(this.#list, () => this.#type);
    this.rewardBtn.onclick = () => CommonUtils.showCommonRankRewardView(
      rankPrizes(this.#model.getRankShowListByType(this.#type), PRIZE_GAP), i18n(Text.byMail),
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
    const { remainCountdown } = this.#model.getModel();
    this.timeTxt.visible = remainCountdown > 0;
    this.timeTxt.start(remainCountdown * 1000);
  }

  @observer protected updateView(): void {
    this.valueTxt.text = i18n(Text.ownScore, this.#model.curScore);
  }

  @observer protected updateRank(): void {
    const type = this.#type;
    this.#list.setListData(this.#model.getRankShowList(type));
    showOwnPlace(this, type, this.#model.getRankShowListByType(type));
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
