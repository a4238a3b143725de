import { i18n } from '../../core/i18n.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { keyValues } from '../../core/tables/keyValues.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { CommonUtils } from '../../ui/popups/CommonUtils.ts';
import { CommRow, type CommRowData } from '../../ui/screen/CommRow.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { Fragment } from '../../ui/views/Fragment.ts';
import { offerRow } from '../framework/rows.ts';
import type { MatrixGift } from './MatrixModel.ts';
import { MatrixViewModel } from './MatrixViewModel.ts';

const Pay = { item: 1, money: 2 } as const;
const LACKS = 2070;

export interface MatrixGiftView extends Skins.MatrixGiftViewSkin {}

/** Packs: free, for items, for money. */
@UIDef(['skins.MatrixGiftViewSkin', 'skins.CommRowSkin'])
export class MatrixGiftView extends Fragment {
  readonly #model = MatrixViewModel.getInst();
  #list!: ListBind;

  override onCreateView(): void {
    super.onCreateView();
    this.#list = this.grpList.addComponent(ListBind).initialize({ render: CommRow, layout: new VerticalLayout({ gap: 6 }), arrowShow: true });
  }

  override open(): void {
    super.open();
    this.#list.itemList.scrollToTop();
  }

  @observer protected drawTime(): void {
    this.page.showTime(this.#model.getModel().remainCountdown * 1000);
  }

  @observer protected drawGifts(): void {
    this.#list.setListData(this.#model.getGiftShowList(true).map((gift) => this.#rowOf(gift)));
  }

  #rowOf({ id, t, ti, n, pid }: MatrixGift): CommRowData {
    const [cost] = t === Pay.item ? keyValues.str2kv(String(pid)) : [];
    const offer = offerRow(this.#model.getModel(), {
      pid: t === Pay.money ? Number(pid) : undefined, cost, had: this.#model.getHsGotCount(id), limit: ti, claim: () => this.#model.bugItemGift(id),
    });
    const onTap = () => {
      const isShort = cost && !this.#model.isClose && this.#model.getHsGotCount(id) < ti && !CommonUtils.computedGoods(cost.k, cost.v, false);
      const result = offer.onTap();
      if (isShort) ToastUtils.showTipsDownToUp(i18n(LACKS, ItemConfig.getData(cost.k)?.name));
      return result;
    };
    return { ...offer, title: n, awards: this.#model.getGiftRewardList(id), onTap };
  }
}
