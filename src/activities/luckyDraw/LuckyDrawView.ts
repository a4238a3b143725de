import { EventMgr } from '../../boot/EventMgr.ts';
import { GameEvent } from '../../core/GameEvent.ts';
import { i18n, tr2 } from '../../core/i18n.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { keyValues } from '../../core/tables/keyValues.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { ColorUtils } from '../../core/values/ColorUtils.ts';
import { openView } from '../../core/views.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { escapeMarkup } from '../../engine/text/markup.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { GoodsCell, shelves } from '../../ui/events/GoodsCell.ts';
import '../../ui/events/skinClasses.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { openTabs } from '../../ui/tabs/openTabs.ts';
import { UIUtils } from '../../ui/UIUtils.ts';
import { Fragment } from '../../ui/views/Fragment.ts';
import { DiscountHost } from '../discounts/DiscountHost.ts';
import { shopCell } from '../framework/shopCell.ts';
import { LuckyDrawConfig, POOL_SLOT } from './LuckyDrawConfig.ts';
import type { LuckyWin } from './LuckyDrawModel.ts';
import { LuckyTab } from './LuckyDrawViewModel.ts';

const DISCOUNT = 10018;
const Text = { one: 7100, ten: 7101, name: 7102, gift: 7106, skip: 7108, amount: 7109 } as const;
/** Three full turns and the last one; a wheel that rests elsewhere than at its start takes one more. */
const SPIN = { turns: 3, ms: 4500, extra: 1000 };
/** The wheel is as large as the bar of a discount event lets it be. */
const WHEEL = { alone: { bottom: 158, scale: 0.96 }, withBar: { bottom: 320, scale: 0.77 } };

/** A tap on its picture buys, as one on its price does. */
class LuckyGoods extends GoodsCell {
  protected override childrenCreated(): void {
    super.childrenCreated();
    Object.assign(this.awards, { touchEnabled: true, touchChildren: false });
    this.awards.addComponent(Click).trigger = () => this.data?.onTap?.();
  }
}

export interface LuckyDrawView extends Skins.LuckyDrawViewSkin {}

/** The wheel, who has won of late, and the shop for its coins. */
@UIDef(['skins.LuckyDrawViewSkin', 'skins.LuckyDrawLogItemSkin', 'skins.GoodsCellSkin'])
export class LuckyDrawView extends Fragment {
  readonly #model = services.luckyDraw;
  readonly #discount = new DiscountHost(DISCOUNT, i18n(Text.name), () => this.drawPrices());
  #log!: ListBind<LuckyDrawLogItem>;
  #shop!: ListBind<LuckyGoods>;
  /** Coins when the page opened, and when they last changed. */
  #hasCount = '0';
  #lastCount = '0';

  override onCreateView(): void {
    this.#log = this.logGrp.addComponent(ListBind).initialize({ render: LuckyDrawLogItem, layout: new VerticalLayout({ gap: 2 }), arrowShow: false });
    this.#shop = this.listGrp.addComponent(ListBind).initialize({ render: LuckyGoods, layout: shelves(), tileDist: 1, arrowShow: true });
    this.oneBtn.onTap = () => this.#draw(1);
    this.tenBtn.onTap = () => this.#draw(10);
    this.rlueBtn.addComponent(Click).trigger = () => openView('LuckyDrawTipView');
    this.skipItem.updateName(i18n(Text.skip));
    this.skipItem.addComponent(Click).trigger = () => {
      this.#model.isSkipTween = !this.#model.isSkipTween;
      this.skipItem.updateSelect(this.#model.isSkipTween);
      if (this.#model.isSkipTween) this.wheel.skip();
    };
    this.wheel.hasPointer = true;
    this.wheel.onPrize = (slot) => ItemUtils.showDetail(prizeOf(LuckyDrawConfig.luckDraws[slot]).k);
    super.onCreateView();
  }

  override open(): void {
    EventMgr.inst.on(GameEvent.LUCKYDRAW_ITEM_TAP, this.#spin, this);
    this.#discount.open(this.discountGrp);
    this.#lastCount = this.#hasCount = this.#held();
    this.wheel.showPrizes(LuckyDrawConfig.luckDraws.map(prizeOf));
    this.wheel.light(-1);
    this.wheel.angle = 0;
    this.skipItem.updateSelect(this.#model.isSkipTween);
    openTabs(this, this.tabView, this.#model.btnTabDatas, this.tabView.width);
    this.tabView.checkSuccess = (tab) => {
      if (tab === LuckyTab.shop) this.#model.setAddRed(false);
      return true;
    };
  }

  override close(): void {
    EventMgr.inst.remove(GameEvent.LUCKYDRAW_ITEM_TAP, this.#spin, this);
    this.#discount.close();
    this.tabView.dispose();
    this.wheel.skip();
  }

  @observer protected updateView(): void {
    const isShop = this.tabView.currentIndex === LuckyTab.shop;
    this.luckyGrp.visible = !isShop;
    this.shopGrp.visible = isShop;
    this.bitTxt.text = (user.luckyDraw.j ?? 0).toLocaleString('en');
    this.#log.setListData(user.luckyDraw.rs.toReversed());
    this.#shop.setListData(this.#model.shopShowList.map((good) => shopCell(good)));
  }

  @observer protected updateReds(): void {
    for (const { id, redFlag } of this.#model.btnTabReds) this.tabView.updateReddotTab(id, redFlag);
  }

  @observer protected updateCount(): void {
    const { currency } = this.#model;
    const held = this.#held();
    this.hasTxt.text = currency ? `${ItemConfig.getData(currency)?.name}：${BigNumUtils.format(held)}` : '';
    if (held === this.#lastCount) return;
    this.#lastCount = held;
    if (BigNumUtils.isGreaterThan(held, this.#hasCount)) this.#model.setAddRed(true);
  }

  #held() {
    const { currency } = this.#model;
    return currency ? String(user.bag.getCount(currency)) : '0';
  }

  @observer protected drawPrices(): void {
    const isCheaper = this.#discount.isOpen;
    const { bottom, scale } = isCheaper ? WHEEL.withBar : WHEEL.alone;
    this.wheelGrp.bottom = bottom;
    this.wheel.zoom = scale;
    for (const [button, count, label, coins] of [
      [this.oneBtn, 1, Text.one, 'normalMoney'], [this.tenBtn, 10, Text.ten, 'countryMoney'],
    ] as const) {
      const { k, v } = LuckyDrawConfig.amount(coins);
      const bought = i18n(Text.amount, BigNumUtils.format(v), ItemConfig.getData(k)?.name);
      button.showWords(i18n(label), `${bought}　${i18n(Text.gift, count)}`);
      const cost = this.#model.getCostByNum(count);
      const lower = isCheaper ? this.#model.getCostByNum(count, true) : undefined;
      const paid = lower ?? cost;
      button.showPrice({ cost, lower, colour: ItemUtils.isEnough(paid.k, paid.v) ? undefined : ColorUtils._cc.lack });
    }
  }

  @UIUtils.oneAtATime async #draw(count: number) {
    await this.#model.luckDraw(count, this.#discount.isOpen);
  }

  async #spin() {
    const { isSkipTween, stopSlot = 1 } = this.#model;
    if (!isSkipTween) {
      const isTurned = this.wheel.angle % 360 !== 0;
      await this.wheel.turn(stopSlot - 1, SPIN.ms + (isTurned ? SPIN.extra : 0), SPIN.turns + (isTurned ? 1 : 0));
    }
    this.#model.showFinalReward();
  }
}

/** A share of the pool bears a picture that says how large it is. */
function prizeOf({ type, awards }: (typeof LuckyDrawConfig.luckDraws)[number]) {
  const { k, v } = keyValues.str2kv1(awards);
  return type === POOL_SLOT ? { k, v: 1, mark: `xycj_img_jc${v}_png` } : { k, v };
}

interface LuckyDrawLogItem extends Skins.LuckyDrawLogItemSkin {}

class LuckyDrawLogItem extends ListRow<LuckyWin> {
  constructor() {
    super();
    this.skinName = 'skins.LuckyDrawLogItemSkin';
  }

  protected override dataChanged(): void {
    const { n, id, per = 0 } = this.data;
    this.txt.textFlow = tr2(LuckyDrawConfig.text('rewardsText'), escapeMarkup(n), ItemConfig.getData(id)?.name, per);
  }
}
