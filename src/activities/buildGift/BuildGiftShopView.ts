import { user } from '../../core/user.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { GoodsCell, shelves } from '../../ui/events/GoodsCell.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { Fragment } from '../../ui/views/Fragment.ts';
import { currencyLine, shopCell } from '../framework/shopCell.ts';
import { BuildGiftViewModel } from './BuildGiftViewModel.ts';

export interface BuildGiftShopView extends Skins.BuildGiftShopViewSkin {}

/** What the machine's spare parts buy. */
@UIDef(['skins.BuildGiftShopViewSkin', 'skins.GoodsCellSkin'])
export class BuildGiftShopView extends Fragment {
  readonly #model = BuildGiftViewModel.getInst();
  #list!: ListBind;

  override onCreateView(): void {
    super.onCreateView();
    this.#list = this.itemGrp.addComponent(ListBind).initialize({ render: GoodsCell, layout: shelves(), tileDist: 1, arrowShow: true });
  }

  override open(): void {
    super.open();
    this.#list.itemList.scrollToTop();
    this.#model.reqEnterShop().catch(() => {});
  }

  @observer protected drawGoods(): void {
    void user.bag.observer;
    this.#list.setListData(this.#model.limShopDatas.map((good) => shopCell(good)));
    this.costTxt.text = currencyLine(this.#model.currencies);
  }
}
