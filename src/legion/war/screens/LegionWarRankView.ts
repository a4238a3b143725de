import { user } from '../../../core/user.ts';
import { observable } from 'mobx';
import { VerticalLayout } from '../../../engine/layout/layouts.ts';
import { observer } from '../../../engine/state.ts';
import { UIDef } from '../../../framework/views/UIDef.ts';
import { ListBind } from '../../../ui/lists/ListBind.ts';
import { PopupView } from '../../../ui/popups/PopupView.ts';
import { Layer } from '../../../ui/views/Layer.ts';
import { LegionWarViewModel } from '../LegionWarViewModel.ts';
import { type LegionWarRankData, LegionWarRankItem, rewardedRanks } from './LegionWarRankItem.ts';

export interface LegionWarRankView extends Skins.LegionWarRankViewSkin {}

/** What ranks win (type 1), or how the members of the legion stand in this war (type 2). */
@UIDef(['skins.LegionWarRankViewSkin', 'skins.LegionWarRankItemSkin'], Layer.UI_Popup_Top)
export class LegionWarRankView extends PopupView {
  @observable accessor type: 1 | 2 = 1;
  #list!: ListBind<LegionWarRankItem>;

  protected override init(): void {
    this.#list = this.itemGrp.addComponent(ListBind).initialize({
      render: LegionWarRankItem, renderSkin: 'skins.LegionWarRankItemSkin', arrowShow: true, layout: new VerticalLayout({ gap: 8 }), waits: true,
    });
  }

  override open({ type }: { type: 1 | 2 }): void {
    super.open();
    this.type = type;
    if (type === 2) LegionWarViewModel.getInst().legionWarCheckRank();
  }

  @observer protected updateView(): void {
    this.scoreImg.visible = this.type === 2;
    this.#list.setListData(this.type === 1 ? rewardedRanks() : (user.legionWar.ranks ?? []).map(
      (dataVo, index): LegionWarRankData => ({ type: 2, dataVo, index }),
    ));
  }
}
