import { i18n } from '../../core/i18n.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { RewardState } from '../../core/kinds/RewardState.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { GoodsCell, shelves } from '../../ui/events/GoodsCell.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import type { CommRowData } from '../../ui/screen/CommRow.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { UIUtils } from '../../ui/UIUtils.ts';
import { Fragment } from '../../ui/views/Fragment.ts';
import { limitLine, untilEnd } from '../framework/rows.ts';
import { showTimeLeft } from '../framework/showTimeLeft.ts';
import type { TreasureGoods } from './SevenTreasureModel.ts';
import { SevenTreasureViewModel } from './SevenTreasureViewModel.ts';
import { SevenTreausreItem } from './SevenTreausreItem.ts';
import { TreasureWay } from './TreasureWay.ts';

const Text = { bought: 342, noneLeft: 2602, lacks: 2603, later: 2604, day: 1605 } as const;
const PLACES = [[15, 425], [110, 305], [1, 236], [141, 129], [307, 211], [487, 254], [484, 56]];
const TAB = { width: 341, height: 62 };
const SHOP = 1;
/** The map fills its beach; the shop's treasure stands by the sea. */
const SCENES = {
  map: { scene: 'ev_beach_jpg', beside: 'ev_beach_beside_jpg', sceneBottom: 0 }, shop: { scene: 'ev_cove_jpg', beside: '', sceneBottom: 620 },
};

export interface SevenTreausreView extends Skins.SevenTreausreViewSkin {}

/** The treasure map, and the shop at its end. */
@UIDef(['skins.SevenTreausreViewSkin', 'skins.SevenTreausreItemSkin', 'skins.GoodsCellSkin'])
export class SevenTreausreView extends Fragment {
  readonly #model = SevenTreasureViewModel.getInst();
  readonly #slots = PLACES.map(([x, y], i) => Object.assign(new SevenTreausreItem(i + 1), { x, y }));
  readonly #way = new TreasureWay(PLACES);
  #shop!: ListBind<GoodsCell>;

  override onCreateView(): void {
    super.onCreateView();
    for (const part of [this.#way, ...this.#slots]) this.treasureGrp.addChild(part);
    this.#shop = this.itemGrp.addComponent(ListBind).initialize({ render: GoodsCell, layout: shelves(), tileDist: 1, arrowShow: true });
    this.btn.onclick = () => this.#buyGift();
    this.tabView.setBtnHashData(this.#model.btnTabDatas.map((tab) => ({ ...tab, tabBtnData: TAB })));
    this.tabView.checkSuccess = (tab) => {
      if (tab === SHOP) this.#model.lookAtShop();
      return true;
    };
  }

  override open(): void {
    super.open();
    this.#model.setCanBuyGiftId();
    this.tabView.onButtonClick(0);
  }

  override close(): void {
    this.#model.clearData();
    super.close();
  }

  @observer protected showTab(): void {
    const isShop = this.tabView.currentIndex === SHOP;
    this.mapGrp.visible = !isShop;
    this.shopGrp.visible = isShop;
    Object.assign(this.page, isShop ? SCENES.shop : SCENES.map).arrange();
  }

  @observer protected drawReds(): void {
    for (const { id, redFlag } of this.#model.btnTabReds) this.tabView.updateReddotTab(id, redFlag);
  }

  @observer protected drawTime(): void {
    showTimeLeft(this.page, this.#model.getModel());
  }

  @observer protected drawMap(): void {
    const gifts = this.#model.giftVos;
    for (const [i, slot] of this.#slots.entries()) slot.show(gifts[i]);
    this.#way.show(gifts.map(({ tid }) => this.#model.getGiftVoHasBuy(tid)));
    const at = gifts.findIndex(({ tid }) => tid === this.#model.giftId);
    const gift = gifts[at];
    this.giftGrp.visible = gift !== undefined;
    if (!gift) return;
    const { isClose } = this.#model;
    const isNow = this.#model.canBuyGift(gift.tid);
    const isBought = this.#model.getGiftVoHasBuy(gift.tid);
    this.dayTxt.text = i18n(Text.day, at + 1);
    this.beiTxt.text = `${gift.w}%`;
    this.rewards.showAwards(gift.rw);
    this.limitTxt.text = isNow || isBought ? '' : i18n(Text.later, at + 1);
    if (isBought) this.btn.showDone(i18n(Text.bought));
    else this.btn.showPrice(isClose ? 'over' : services.recharge.priceOf(gift.pid));
    UIUtils.setBtnTouchEnable(this.btn, isNow || isClose);
  }

  @observer protected drawShop(): void {
    const goods = this.#model.shopVos;
    this.#shop.setListData(goods.map((one) => this.#cellOf(one)));
    const [first] = goods;
    this.hasTxt.text = first ? `${ItemConfig.getData(first.p.k)?.name}：${BigNumUtils.format(user.bag.getCount(first.p.k))}` : '';
  }

  #cellOf(goods: TreasureGoods): CommRowData {
    const { i, l, item, p } = goods;
    const had = this.#model.getShopVoBuyCount(i);
    return untilEnd(this.#model, {
      title: ItemConfig.getData(item.k)?.name ?? '', flow: limitLine(Math.max(0, l - had), l), awards: [item], price: p,
      state: had < l ? RewardState.NOTATTAIN : RewardState.NOGOODS, onTap: () => this.#buy(goods, had),
    });
  }

  #buy({ i, l, p }: TreasureGoods, had: number): unknown {
    if (had >= l) return ToastUtils.show(Text.noneLeft);
    return ItemUtils.isEnough(p.k, p.v) ? this.#model.buyItem(i, 1) : ToastUtils.show(Text.lacks);
  }

  #buyGift(): unknown {
    if (this.#model.isOver()) return undefined;
    const gift = this.#model.giftVos.find(({ tid }) => tid === this.#model.giftId);
    return gift && this.#model.canBuyGift(gift.tid) && services.recharge.buyOffer(gift.pid);
  }
}
