import { i18n } from '../../core/i18n.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { user } from '../../core/user.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { pageRanking } from '../../ui/lists/pageRanking.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { CommonUtils } from '../../ui/popups/CommonUtils.ts';
import { openTabs } from '../../ui/tabs/openTabs.ts';
import { Fragment } from '../../ui/views/Fragment.ts';
import { rankPrizes, showOwnPlace } from '../framework/rankPlaces.ts';
import { showTimeLeft } from '../framework/showTimeLeft.ts';
import { ScratchCardRankItem } from './ScratchCardRankItem.ts';
import { ScratchCardViewModel } from './ScratchCardViewModel.ts';

const Text = { ownScore: 3311, byMail: 7611, server: 7809, allServers: 7810 } as const;
const SERVER = 19;
const TABS = 330;

export interface ScratchCardRankView extends Skins.ScratchCardRankViewSkin {}

/** Who has scored the most, on this server and on all, and what the places win. */
@UIDef(['skins.ScratchCardRankViewSkin', 'skins.ScratchCardRankItemSkin', 'skins.HeadPortraitSkin'])
export class ScratchCardRankView extends Fragment {
  readonly #model = ScratchCardViewModel.getInst();
  #list!: ListBind;

  override onCreateView(): void {
    super.onCreateView();
    this.#list = this.itemGrp.addComponent(ListBind).initialize({
      render: ScratchCardRankItem, renderSkin: 'skins.ScratchCardRankItemSkin', layout: new VerticalLayout({ gap: 4 }), arrowShow: true,
    });
    pageRanking(this.#list, () => this.#type);
    this.rewardBtn.onclick = () => CommonUtils.showCommonRankRewardView(
      rankPrizes(this.#model.getRankShowListByType(this.#type)), i18n(Text.byMail),
    );
  }

  override open(): void {
    super.open();
    const types = this.#model.rankTypeList;
    this.tabGrp.visible = types.length > 1;
    this.tabGrp.checkSuccess = (index) => this.checkChangeView(index);
    openTabs(this, this.tabGrp, types.map((type, id) => ({ id, name: this.getTabNameByType(type) })), TABS);
  }

  override close(): void {
    super.close();
    this.tabGrp.dispose();
  }

  getTabNameByType = (type: number) => i18n(type === SERVER ? Text.server : Text.allServers);

  checkChangeView(index: number): boolean {
    const type = this.#model.rankTypeList[index];
    user.rank.openViewRankData(type, TableReader.row('rank_ranklist', type)?.showlimit).catch(() => {});
    this.#list.itemList.scrollToTop();
    return true;
  }

  @observer protected updateCountDown(): void {
    showTimeLeft(this.page, this.#model.getModel());
  }

  @observer protected updateRank(): void {
    const type = this.#type;
    this.#list.setListData(this.#model.getRankShowList(type));
    showOwnPlace(this, type, this.#model.getRankShowListByType(type));
  }

  @observer protected updateView(): void {
    this.valueTxt.text = i18n(Text.ownScore, this.#model.curValue);
  }

  get #type(): number {
    return this.#model.rankTypeList[this.tabGrp.currentIndex] ?? 0;
  }
}
