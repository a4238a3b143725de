import { i18n, tr1 } from '../../core/i18n.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { RewardState } from '../../core/kinds/RewardState.ts';
import { services } from '../../core/services.ts';
import { keyValues } from '../../core/tables/keyValues.ts';
import { user } from '../../core/user.ts';
import { ColorUtils } from '../../core/values/ColorUtils.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { TileLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { CommonUtils } from '../../ui/popups/CommonUtils.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { Fragment } from '../../ui/views/Fragment.ts';
import { RechargeTabType } from '../recharge/RechargeDefine.ts';
import type { LegionOrder } from './LegionOrderModel.ts';

const Text = {
  none: 26, go: 413, joined: 7350, discount: 7351, next: 7352, first: 7353, isIn: 7354, join: 7355, sure: 7356, rule: 7357, price: 7358,
  needsLegion: 7360, needsCard: 7361, offersCard: 7362, settled: 7363, lowest: 7364, noDiscount: 7365,
} as const;
/** "0.7" of the price is "7 折". */
const TENTHS = 10;

const hasCard = () => [services.monthCard.monthCardState, services.monthCard.foreverCardState].some((state) => state !== RewardState.NOTATTAIN);

export interface LegionOrderView extends Skins.LegionOrderSkin {}

/** Orders that legions place together: the more join, the less it costs. */
@UIDef(['skins.LegionOrderSkin', 'skins.LegionOrderItemSkin'])
export class LegionOrderView extends Fragment {
  #list!: ListBind<LegionOrderItem>;

  override onCreateView(): void {
    super.onCreateView();
    this.lbgoto.addComponent(Click).trigger = () => services.recharge.jumpToView(RechargeTabType.MONTHCARD);
    this.#list = this.grpContent.addComponent(ListBind).initialize({
      render: LegionOrderItem, layout: new TileLayout({ columns: 2, gapH: 12, gapV: 8 }), tileDist: 1, arrowShow: true,
    });
  }

  @observer protected drawOrders(): void {
    this.#list.setListData(user.legionOrder.orderData);
  }

  @observer protected drawHint(): void {
    const isAllowed = hasCard();
    this.lbgoto.text = isAllowed ? '' : i18n(Text.go);
    this.lbTIp.text = i18n(isAllowed ? Text.settled : Text.offersCard);
  }
}

interface LegionOrderItem extends Skins.LegionOrderItemSkin {}

class LegionOrderItem extends ListRow<LegionOrder> {
  constructor() {
    super();
    this.skinName = 'skins.LegionOrderItemSkin';
  }

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.lbCostTip.text = i18n(Text.price);
    this.btnShare.onclick = () => ask(this.data);
  }

  protected override dataChanged(): void {
    const { row, num, disCount, next, isJionOrder } = this.data;
    const award = keyValues.str2kv1(row.item);
    const price = keyValues.str2kv1(row.price);
    const item = ItemConfig.getData(award.k);
    this.awards.showAwards([award]);
    this.lbName.text = item?.name;
    if (item) ColorUtils.setTextItemColor(this.lbName, item);
    this.imgCost.source = ItemConfig.getData(price.k)?.icon;
    this.lbCost.text = String(price.v);
    this.lbShareNum.textFlow = tr1(Text.joined, num);
    this.lbDiscount.textFlow = disCount ? tr1(Text.discount, TENTHS * disCount) : tr1(Text.noDiscount, i18n(Text.none));
    this.lbOpenDisc.textFlow = next ? tr1(Text.next, next.num - num, TENTHS * next.disCount) : tr1(Text.lowest);
    this.btnShare.showLabel(i18n(!num ? Text.first : isJionOrder ? Text.isIn : Text.join));
    this.btnShare.enabled = !isJionOrder;
  }
}

/** The price is taken when the day ends: the player should know before they join. */
function ask({ row: { id }, disCount, next }: LegionOrder) {
  CommonUtils.showCommonTipView({
    tipStr: i18n(Text.rule, TENTHS * (next?.disCount ?? disCount)), tipAlign: 'center', tipStrVc: 0, midBtnStr: i18n(Text.sure),
    midCallBack: () => join(id),
  });
}

function join(id: number) {
  if (!user.legion.hasLegion()) ToastUtils.show(Text.needsLegion);
  else if (!hasCard()) ToastUtils.show(Text.needsCard);
  else return user.legionOrder.legionOrderReq(id);
  return undefined;
}
