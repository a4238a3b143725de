import { i18n } from '../../core/i18n.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { CommRow, type CommRowData } from '../../ui/screen/CommRow.ts';
import { CombineDrawViewModel } from './CombineDrawViewModel.ts';

const Text = { claim: 12, closed: 1630, draws: 3851 } as const;

export interface CombineDrawRewardView extends Skins.CombineDrawRewardViewSkin {}

/** What many draws bring besides. */
@UIDef(['skins.CombineDrawRewardViewSkin', 'skins.CommRowSkin'], 'UI_Popup_Top')
export class CombineDrawRewardView extends PopupView {
  readonly #model = CombineDrawViewModel.getInst();
  #list!: ListBind;

  protected override init(): void {
    super.init();
    this.#list = this.itemGrp.addComponent(ListBind).initialize({ render: CommRow, layout: new VerticalLayout({ gap: 8 }), arrowShow: true });
  }

  override open(): void {
    super.open();
    this.#list.itemList.scrollToTop();
  }

  @observer protected updateView(): void {
    this.#list.setListData(this.#model.getRewardShowList().map(({ targetValue, curValue, rewards, state }): CommRowData => ({
      title: i18n(Text.draws, targetValue), text: `${curValue}/${targetValue}`, awards: rewards, state,
      label: i18n(curValue >= targetValue ? Text.claim : Text.closed), onTap: () => this.#model.getReward(targetValue),
    })));
  }
}
