import { i18n, tr1 } from '../../core/i18n.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { user } from '../../core/user.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { pageRanking } from '../../ui/lists/pageRanking.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { CommonUtils } from '../../ui/popups/CommonUtils.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { rankPrizes, showOwnPlace } from '../framework/rankPlaces.ts';
import { ScratchCardRankItem } from '../scratchCard/ScratchCardRankItem.ts';
import { PromoteViewModel } from './PromoteViewModel.ts';

const Text = { ownScore: 7826, period: 4033, byMail: 7611 } as const;
const PRIZE_GAP = 4;

export interface PromoteDrawRankView extends Skins.PromoteDrawRankViewSkin {}

/** Who has drawn the most, and what the places win. */
@UIDef(['skins.PromoteDrawRankViewSkin', 'skins.ScratchCardRankItemSkin', 'skins.HeadPortraitSkin'], 'UI_Popup_Top')
export class PromoteDrawRankView extends PopupView {
  readonly #model = PromoteViewModel.getInst();
  #list!: ListBind;

  protected override init(): void {
    super.init();
    this.#list = this.grpList.addComponent(ListBind).initialize({
      render: ScratchCardRankItem, renderSkin: 'skins.ScratchCardRankItemSkin', layout: new VerticalLayout({ gap: 4 }), arrowShow: true,
    });
    pageRanking(this.#list, () => this.#model.rankType);
    this.rewardBtn.onclick = () => CommonUtils.showCommonRankRewardView(rankPrizes(this.#model.rankBaseShowList, PRIZE_GAP), i18n(Text.byMail));
  }

  override open(): void {
    super.open();
    const { rankType } = this.#model;
    user.rank.openViewRankData(rankType, TableReader.row('rank_ranklist', rankType)?.showlimit).catch(() => {});
  }

  @observer protected drawRanking(): void {
    const { rankShowList, rankBaseShowList, rankType, initVo, dataVo } = this.#model;
    this.#list.setListData(rankShowList);
    showOwnPlace(this, rankType, rankBaseShowList);
    this.valueTxt.text = i18n(Text.ownScore, dataVo?.sc ?? 0);
    this.timeTxt.textFlow = tr1(Text.period, ...(initVo?.st.split(',') ?? []));
  }
}
