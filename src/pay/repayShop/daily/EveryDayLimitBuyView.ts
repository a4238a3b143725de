import { i18n } from '../../../core/i18n.ts';
import { ItemConfig } from '../../../core/items/ItemConfig.ts';
import { RewardState } from '../../../core/kinds/RewardState.ts';
import { services } from '../../../core/services.ts';
import { keyValues } from '../../../core/tables/keyValues.ts';
import { user } from '../../../core/user.ts';
import { observer } from '../../../engine/state.ts';
import { UIDef } from '../../../framework/views/UIDef.ts';
import { GoodsCell, shelves } from '../../../ui/events/GoodsCell.ts';
import { ListBind } from '../../../ui/lists/ListBind.ts';
import { CommonUtils } from '../../../ui/popups/CommonUtils.ts';
import type { CommRowData } from '../../../ui/screen/CommRow.ts';
import { ToastUtils } from '../../../ui/tips/ToastUtils.ts';
import { Fragment } from '../../../ui/views/Fragment.ts';
import type { DailyGood } from './EveryDayLimitBuyViewModel.ts';

const Text = { soldOut: 570, limit: 1618, discount: 1878, renewal: 1879, left: 2091 } as const;

export interface EveryDayLimitBuyView extends Skins.EveryDayLimitBuySkin {}

/** The goods of the day, on the shopkeeper's counter. */
@UIDef(['skins.EveryDayLimitBuySkin', 'skins.GoodsCellSkin'])
export class EveryDayLimitBuyView extends Fragment {
  #list!: ListBind<GoodsCell>;

  override onCreateView(): void {
    super.onCreateView();
    this.labUpdateT.text = i18n(Text.renewal);
    this.#list = this.grpShop.addComponent(ListBind).initialize(
      { render: GoodsCell, layout: shelves(), tileDist: 1, arrowShow: true }, ({ state }: CommRowData) => state === RewardState.NOGOODS && ToastUtils.show(Text.soldOut),
    );
  }

  @observer protected drawGoods(): void {
    this.#list.setListData(services.everyDayLimBuy.shopDatas.map(cellOf));
  }
}

function cellOf(good: DailyGood): CommRowData {
  const { confData: { item, price, limitnum, discount }, remaBuyNum } = good;
  const award = keyValues.str2kv1(item);
  return {
    title: ItemConfig.getData(award.k)?.name ?? '', text: i18n(Text.limit, Math.max(0, remaBuyNum), limitnum), awards: [award],
    tag: discount > 0 ? i18n(Text.discount, discount) : undefined, price: keyValues.str2kv1(price),
    state: remaBuyNum > 0 ? RewardState.NOTATTAIN : RewardState.NOGOODS, onTap: () => choose(good),
  };
}

/** How many? */
function choose({ confData: { id, item, price }, remaBuyNum }: DailyGood) {
  const award = keyValues.str2kv1(item);
  const cost = keyValues.str2kv1(price);
  CommonUtils.showBuyItem({
    itemId: award.k, onceBuyNum: award.v, costId: cost.k, price: cost.v, maxCount: remaBuyNum, limDes: i18n(Text.left, remaBuyNum),
    buyCallFunc: (count) => (CommonUtils.computedGoods(cost.k, cost.v * count) ? user.everyDayLimBuy.reqBuyShop(id, count) : undefined),
  });
}
