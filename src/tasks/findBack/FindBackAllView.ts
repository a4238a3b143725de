import { i18n } from '../../core/i18n.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { services } from '../../core/services.ts';
import { TileLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { showCost } from '../../ui/items/showCost.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { AwardCell } from '../AwardCell.ts';

const Text = { find: 3922, price: 3927, cost: 506 } as const;

export interface FindBackAllView extends Skins.FindBackAllViewSkin {}

/** Finds everything back that is left, by both ways at once. */
@UIDef('skins.FindBackAllViewSkin', 'UI_Popup_Top')
export class FindBackAllView extends PopupView {
  #list!: ListBind<AwardCell>;

  protected override init(): void {
    super.init();
    this.btn.label = i18n(Text.find);
    this.btn.addComponent(Click).trigger = () => services.findBack.getAllBack();
    this.cost.setDes(i18n(Text.cost));
    this.#list = this.itemGrp.addComponent(ListBind)
      .initialize({ render: AwardCell, tileDist: 1, layout: new TileLayout({ columns: 5, gapH: 16, gapV: 16 }) });
  }

  override open(): void {
    super.open();
    this.#list.itemList.scrollToTop();
  }

  @observer protected updateView(): void {
    const { findBack } = services;
    if (!findBack.canFindAll) {
      this.closeWidget();
      return;
    }
    const { totalCost: cost } = findBack;
    this.tipsTxt.visible = this.cost.visible = cost !== undefined;
    if (cost) {
      this.tipsTxt.text = i18n(Text.price, `${cost.v}${ItemConfig.getData(cost.k)?.name}`);
      showCost(this.cost, cost);
    }
    this.#list.setListData(findBack.itemShowList.flatMap((id) => findBack.getReward(id)));
  }
}
