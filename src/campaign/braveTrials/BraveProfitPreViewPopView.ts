import { i18n } from '../../core/i18n.ts';
import { DropConfig } from '../../core/items/DropConfig.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { BagItemView, rowsOf } from '../../inventory/bag/BagItemView.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { BraveTrialsConfig } from './BraveTrialsConfig.ts';
import { BraveTrialsModel } from './BraveTrialsModel.ts';

const Text = { period: 2583, about: 2596 } as const;
const A_ROW = 4;
const SPACE = { itemWidth: 110, itemGap: 35, itemOffset: 35 };

export interface BraveProfitPreViewPopView extends Skins.BraveProfitPreViewPopSkin {}

/** All that the income of the barrier passed last can hold. */
@UIDef('skins.BraveProfitPreViewPopSkin', 'UI_Popup_Top')
export class BraveProfitPreViewPopView extends PopupView {
  #list!: ListBind<BagItemView>;

  protected override init(): void {
    super.init();
    this.labTips1.text = i18n(Text.period, BraveTrialsConfig.getInit().outputIncome);
    this.labTips2.text = i18n(Text.about);
    this.#list = this.grpList.addComponent(ListBind).initialize({ render: BagItemView, layout: new VerticalLayout({ gap: 46 }) });
  }

  @observer protected updateProfit(): void {
    const barrier = BraveTrialsConfig.getBarrierLevelData(BraveTrialsModel.getInstance().data.o);
    if (!barrier) return;
    const drops = barrier.randomrewards.split(';').filter(Boolean).flatMap((entry) => DropConfig.getInstance().getDropItems(entry.split(',')[0]));
    const ids = [barrier.baserewards.split(':')[0], ...drops.map(({ id }) => id)];
    this.#list.setListData(rowsOf(ids.map((id) => ({ itemData: ItemConfig.getData(id), isBottom: true })), A_ROW, SPACE));
  }
}
