import { i18n } from '../../core/i18n.ts';
import { openView } from '../../core/views.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { GoodsCell, shelves } from '../../ui/events/GoodsCell.ts';
import { showCost, tellPrice } from '../../ui/items/showCost.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { Fragment } from '../../ui/views/Fragment.ts';
import { shopCell } from '../framework/shopCell.ts';
import { showTimeLeft } from '../framework/showTimeLeft.ts';
import { CombineShopViewModel } from './CombineShopViewModel.ts';

const Text = { refresh: 557, free: 3910 } as const;

export interface CombineShopView extends Skins.CombineShopViewSkin {}

/** The shop of the merged servers: a page of the general one. */
@UIDef(['skins.CombineShopViewSkin', 'skins.GoodsCellSkin'])
export class CombineShopView extends Fragment {
  readonly #model = CombineShopViewModel.getInst();
  #list!: ListBind<GoodsCell>;

  override onCreateView(): void {
    super.onCreateView();
    this.#list = this.itemGrp.addComponent(ListBind).initialize({ render: GoodsCell, layout: shelves(), tileDist: 1, arrowShow: true });
    this.btn.showLabel(i18n(Text.refresh), false);
    this.btn.onclick = () => this.#model.refresh();
    this.page.showDiscs([{ look: 'award', onTap: () => openView('CombineShopRewardView') }]);
  }

  override open(): void {
    super.open();
    this.#list.itemList.scrollToTop();
  }

  @observer protected updateCountDown(): void {
    showTimeLeft(this.page, this.#model.getModel());
  }

  @observer protected updateView(): void {
    const { page, record, isPaid, refreshCost, shopShowList } = this.#model;
    this.#list.setListData(shopShowList.map((good) => shopCell(good)));
    const isFree = Boolean(page?.reset) && record !== undefined && !isPaid;
    this.countTxt.text = isFree ? i18n(Text.free, page!.reset - (record.rn ?? 0), page!.reset) : '';
    this.skinState = isPaid ? 'costs' : 'free';
    this.cost.visible = Boolean(page?.reset) && isPaid && refreshCost !== undefined;
    if (refreshCost) showCost(this.cost, { k: refreshCost[0], v: refreshCost[1] });
    tellPrice(this.btn, isPaid ? Number(refreshCost?.[1]) : 0);
  }
}
