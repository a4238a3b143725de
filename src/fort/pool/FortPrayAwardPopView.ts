import { i18n } from '../../core/i18n.ts';
import { RewardState } from '../../core/kinds/RewardState.ts';
import { services } from '../../core/services.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { CommRow, type CommRowData } from '../../ui/screen/CommRow.ts';
import { Layer } from '../../ui/views/Layer.ts';

const Text = { claim: 2152, level: 2153 } as const;
const GAP = 8;

export interface FortPrayAwardPopView extends Skins.FortPrayAwardPopSkin {}

/** What each level of the pool brings. */
@UIDef(['skins.FortPrayAwardPopSkin', 'skins.CommRowSkin'], Layer.UI_Popup_Top)
export class FortPrayAwardPopView extends PopupView {
  #list!: ListBind<CommRow>;

  protected override init(): void {
    super.init();
    this.#list = this.grpList.addComponent(ListBind).initialize({ render: CommRow, layout: new VerticalLayout({ gap: GAP }), arrowShow: true });
  }

  @observer protected updateList(): void {
    this.#list.setListData(services.fort.prayLvAwardItemDatas.map(({ lv, awards, isFinish, isGet }): CommRowData => ({
      title: i18n(Text.level, lv), awards, label: i18n(Text.claim), isEarly: !isFinish, onTap: () => services.fort.getPrayLvAward(lv),
      state: isGet ? RewardState.HASGET : isFinish ? RewardState.NOTGET : RewardState.NOTATTAIN,
    }))).startAt(0);
  }
}
