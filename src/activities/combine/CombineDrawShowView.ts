import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { RewardState } from '../../core/kinds/RewardState.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { GoodsCell, shelves } from '../../ui/events/GoodsCell.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { CombineDrawViewModel } from './CombineDrawViewModel.ts';

export interface CombineDrawShowView extends Skins.CombineDrawShowViewSkin {}

/** What can be drawn, the best first, and how often it is. */
@UIDef(['skins.CombineDrawShowViewSkin', 'skins.GoodsCellSkin'], 'UI_Popup_Top')
export class CombineDrawShowView extends PopupView {
  #list!: ListBind;

  protected override init(): void {
    super.init();
    this.#list = this.itemGrp.addComponent(ListBind).initialize({ render: GoodsCell, layout: shelves(), tileDist: 1, arrowShow: true });
  }

  override open(): void {
    super.open();
    this.#list.itemList.scrollToTop();
  }

  @observer protected updateView(): void {
    this.#list.setListData(CombineDrawViewModel.getInst().getItemShowList(true).map(({ pair, value }) => (
      { title: ItemConfig.getData(pair.k)?.name ?? '', text: value, awards: [pair], state: RewardState.NOTATTAIN }
    )));
  }
}
