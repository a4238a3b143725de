import { i18n } from '../../core/i18n.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { CommRow } from '../../ui/screen/CommRow.ts';
import { claimState } from '../framework/rewards.ts';
import { PromoteViewModel } from './PromoteViewModel.ts';

const Text = { claim: 12, closed: 1630 } as const;

export interface PromoteDrawRewardView extends Skins.PromoteDrawRewardViewSkin {}

/** Awards for many draws. */
@UIDef(['skins.PromoteDrawRewardViewSkin', 'skins.CommRowSkin'], 'UI_Popup_Top')
export class PromoteDrawRewardView extends PopupView {
  #list!: ListBind;

  protected override init(): void {
    super.init();
    this.#list = this.grpList.addComponent(ListBind).initialize({ render: CommRow, layout: new VerticalLayout({ gap: 6 }), arrowShow: true });
  }

  override open(): void {
    super.open();
    this.#list.itemList.scrollToTop();
  }

  @observer protected drawSteps(): void {
    this.#list.setListData(PromoteViewModel.getInst().getRewardShowList(true).map(({ name, rewards, curValue, targetValue, hasGet, callBack }) => ({
      title: name, text: `${curValue}/${targetValue}`, progress: [curValue, targetValue], awards: rewards, state: claimState(curValue >= targetValue, hasGet),
      label: i18n(curValue >= targetValue ? Text.claim : Text.closed), onTap: callBack,
    })));
  }
}
