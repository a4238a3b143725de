import { i18n } from '../../core/i18n.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { keyValues } from '../../core/tables/keyValues.ts';
import { user } from '../../core/user.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { CommonUtils } from '../../ui/popups/CommonUtils.ts';
import type { CommRowData } from '../../ui/screen/CommRow.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { EventListPage } from '../framework/EventListPage.ts';
import { offerRow } from '../framework/rows.ts';
import type { MatrixGift } from './MatrixModel.ts';
import { MatrixViewModel } from './MatrixViewModel.ts';

const Pay = { item: 1, money: 2 } as const;
const LACKS = 2070;

export interface MatrixGiftView extends Skins.MatrixGiftViewSkin {}

/** Packs: free, for items, for money. */
@UIDef(['skins.MatrixGiftViewSkin', 'skins.CommRowSkin'])
export class MatrixGiftView extends EventListPage {
  protected override readonly model = user.activity.models[10039];
  readonly #shown = MatrixViewModel.getInst();

  protected override rows(): CommRowData[] {
    return this.#shown.getGiftShowList(true).map((gift) => this.#rowOf(gift));
  }

  #rowOf({ id, t, ti, n, pid }: MatrixGift): CommRowData {
    const had = this.#shown.getHsGotCount(id);
    const [cost] = t === Pay.item ? keyValues.str2kv(String(pid)) : [];
    const offer = offerRow(this.model, {
      pid: t === Pay.money ? Number(pid) : undefined, cost, had, limit: ti, claim: () => this.#shown.bugItemGift(id),
    });
    const onTap = () => {
      const isShort = cost && !this.model.isClose && had < ti && !CommonUtils.computedGoods(cost.k, cost.v, false);
      const result = offer.onTap();
      if (isShort) ToastUtils.showTipsDownToUp(i18n(LACKS, ItemConfig.getData(cost.k)?.name));
      return result;
    };
    return { ...offer, title: n, awards: this.#shown.getGiftRewardList(id), onTap };
  }
}
