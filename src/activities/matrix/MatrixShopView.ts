import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { user } from '../../core/user.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ShopConfig } from '../../inventory/shop/ShopConfig.ts';
import { GoodsCell, shelves } from '../../ui/events/GoodsCell.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { Fragment } from '../../ui/views/Fragment.ts';
import { shopCell } from '../framework/shopCell.ts';
import { MatrixViewModel } from './MatrixViewModel.ts';

export interface MatrixShopView extends Skins.MatrixShopViewSkin {}

/** What the badges from the map buy. */
@UIDef(['skins.MatrixShopViewSkin', 'skins.GoodsCellSkin'])
export class MatrixShopView extends Fragment {
  readonly #model = MatrixViewModel.getInst();
  #list!: ListBind;

  override onCreateView(): void {
    super.onCreateView();
    this.#list = this.grpList.addComponent(ListBind).initialize({ render: GoodsCell, layout: shelves(), tileDist: 1, arrowShow: true });
  }

  override open(): void {
    super.open();
    this.#list.itemList.scrollToTop();
  }

  @observer protected drawTime(): void {
    this.page.showTime(this.#model.getModel().remainCountdown * 1000);
  }

  @observer protected updateView(): void {
    void user.shop.observer;
    void user.bag.observer;
    this.#list.setListData(this.#model.shopShowList.map((good) => shopCell(good)));
  }

  @observer protected updateCost(): void {
    const [currency] = String(ShopConfig.getPage(this.#model.showPageId)?.resource ?? '').split(',').map(Number);
    const item = ItemConfig.getData(currency);
    this.costImg.source = item?.icon;
    this.costTxt.text = `${item?.name ?? ''}：${BigNumUtils.format(user.bag.getCount(currency))}`;
  }
}
