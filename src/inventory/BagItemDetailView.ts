import { EventMgr } from '../boot/EventMgr.ts';
import { GameEvent } from '../core/GameEvent.ts';
import { i18n } from '../core/i18n.ts';
import { ItemEffect, type ItemRow } from '../core/items/Item.ts';
import { ItemConfig } from '../core/items/ItemConfig.ts';
import { services } from '../core/services.ts';
import { TableReader } from '../core/tables/TableReader.ts';
import { user } from '../core/user.ts';
import { BigNumUtils } from '../core/values/BigNumUtils.ts';
import { ColorUtils } from '../core/values/ColorUtils.ts';
import { observer } from '../engine/state.ts';
import { UIDef } from '../framework/views/UIDef.ts';
import { PopupView } from '../ui/popups/PopupView.ts';
import { UIUtils } from '../ui/UIUtils.ts';
import type { ItemTap } from './BagRoute.ts';
import { actionOf, type ShownButton } from './itemButtons.ts';

const Text = { held: 401, price: 13, limit: 420, locked: 411 } as const;
/** With something to do, with only a way to more of it, and with neither. */
const Height = { full: 498, ways: 382, least: 288 } as const;

/** What pop-ups on one item have in common. */
type ItemParts = Pick<Skins.BagItemDetailSkin, 'labName' | 'labCount' | 'labDes'>;

const heldText = ({ id, uncounted }: ItemRow) => (uncounted ? '' : i18n(Text.held) + BigNumUtils.format(user.bag.getCount(id)));

export function describe({ labName, labCount, labDes }: ItemParts, item: ItemRow): void {
  ColorUtils.setTextColorByQuality(labName, item.name, item.quality);
  labCount.text = heldText(item);
  labDes.text = item.desc ?? '';
}

export interface BagItemDetailView extends Skins.BagItemDetailSkin {}

/** What an item is, how many the player holds, and where more come from. */
@UIDef('skins.BagItemDetailSkin', 'UI_Popup_Top')
export class BagItemDetailView extends PopupView {
  #item: ItemRow | undefined;
  #isForSale = false;

  protected override init(): void {
    super.init();
    this.btnUse.onclick = () => actionOf(this.#item!).shows?.(this.#item!).tap();
    this.btnBuy.onclick = () => this.#onBtnBuy();
  }

  override open({ data, from, isShowBuy = false }: ItemTap): void {
    super.open();
    this.#item = data;
    describe(this, data);
    this.grpIcon.show({ itemData: data, count: data.effecttype === ItemEffect.minutes ? 1 : undefined, isClick: false });
    services.bag.setLinks(data.get, data.linked, this.grpLink);
    EventMgr.inst.on(GameEvent.BAG_GET_LINK_CALLBACK, this.closeWidget, this);
    this.#drawUse(from === GameEvent.FROM_BAG ? actionOf(data).shows?.(data) : undefined);
    this.#isForSale = isShowBuy && from !== GameEvent.FROM_BAG;
    this.updateBuy();
  }

  override close(): void {
    EventMgr.inst.remove(GameEvent.BAG_GET_LINK_CALLBACK, this.closeWidget, this);
    services.bag.releaseLinkListener(this.grpLink);
    super.close();
  }

  /** Who lacks an item may buy it for money, so often a day. */
  @observer protected updateBuy(): void {
    const { gb } = user.bag;
    const offer = this.#isForSale ? TableReader.row('item_buy', this.#item?.buyid || 0) : undefined;
    const left = offer ? offer.bnumber - (gb[offer.id] ?? 0) : 0;
    this.grpBuy.visible = left > 0 && user.rechargeAvaiable;
    this.#fit();
    if (!offer || !this.grpBuy.visible) return;
    const { id, anumber, bnumber, pid, condition } = offer;
    const { name = '', price = 0 } = services.rechargeConfig.getRechargeByid(pid) ?? {};
    this.grpOffer.show({ itemData: ItemConfig.getData(id), count: anumber, isClick: false });
    this.labOffer.text = name;
    this.btnBuy.label = i18n(Text.price, price);
    const isOpen = user.levels.passLevel >= condition;
    this.labOfferLimit.text = isOpen ? i18n(Text.limit, left, bnumber) : i18n(Text.locked, condition);
    UIUtils.setBtnTouchEnable(this.btnBuy, isOpen);
  }

  /** More may come while the player reads. */
  @observer protected updateCount(): void {
    if (this.#item) this.labCount.text = heldText(this.#item);
  }

  @observer protected updateRoot(): void {
    this.grpRoot.visible = user.rechargeAvaiable;
  }

  #fit() {
    const hasWays = this.grpLink.numChildren > 0;
    this.labFrom.visible = hasWays;
    if (this.grpUse.visible || this.grpBuy.visible) this.grpPanel.height = Height.full;
    else this.grpPanel.height = hasWays ? Height.ways : Height.least;
  }

  #drawUse(button: ShownButton | undefined) {
    this.grpUse.visible = Boolean(button);
    if (!button) return;
    this.btnUse.label = i18n(button.text);
    UIUtils.setGrayFilter(this.btnUse, Boolean(button.isGrey));
  }

  #onBtnBuy() {
    const offer = TableReader.row('item_buy', this.#item?.buyid || 0);
    return offer && services.recharge.rechargeReqId(offer.pid);
  }
}
