import { user } from '../../core/user.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ShopConfig } from '../../inventory/shop/ShopConfig.ts';
import { GoodsCell, shelves } from '../../ui/events/GoodsCell.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { Fragment } from '../../ui/views/Fragment.ts';
import { currencyLine, shopCell } from '../framework/shopCell.ts';
import { BackConfig } from './BackConfig.ts';
import { BackViewModel } from './BackViewModel.ts';

const NOT_ACTIVE = 141;

export interface BackShopView extends Skins.BackShopViewSkin {}

/** Sells to returning players who stay. */
@UIDef(['skins.BackShopViewSkin', 'skins.GoodsCellSkin'])
export class BackShopView extends Fragment {
  readonly #model = BackViewModel.getInst();
  #list!: ListBind;

  override onCreateView(): void {
    super.onCreateView();
    this.#list = this.itemGrp.addComponent(ListBind).initialize({ render: GoodsCell, layout: shelves(), tileDist: 1, arrowShow: true });
  }

  override open(): void {
    super.open();
    this.#list.itemList.scrollToTop();
  }

  @observer protected updateView(): void {
    void user.bag.observer;
    const refusal = () => (this.#model.isActiveOldAct ? undefined : NOT_ACTIVE);
    this.#list.setListData(this.#model.shopShowList.map((good) => shopCell(good, refusal)));
    const { resource = '' } = ShopConfig.getPage(BackConfig.showPageId) ?? {};
    this.costTxt.text = currencyLine(resource.split(',').filter(Boolean).map(Number));
  }
}
