import type { UiImage } from '../../engine/components/UiImage.ts';
import { renew } from '../../engine/display/taps.ts';
import { registerSkinClass } from '../../engine/skins/theme.ts';
import { i18n } from '../../core/i18n.ts';
import type { AwardEntry } from '../../core/items/Item.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { Button } from '../../framework/widgets/Button.ts';
import { ItemUtils } from '../items/ItemUtils.ts';

const ICON_WIDTH = 30;
const GROUND = { now: 'com_btn_yellow_png', later: 'com_btn_blue_png', money: 'com_btn_green_png' };
const Text = { claim: 12, money: 13, soldOut: 2064, over: 7093 } as const;
const INK = 0x17100b;
/** Of the price. On gold only a deep red can be read. */
const PRICE = {
  plain: { textColor: 0xfff3d6, strokeColor: INK }, short: { textColor: 0xff9c8c, strokeColor: INK }, shortOnGold: { textColor: 0xa3120a, strokeColor: 0xffe9b8 },
};
const PRECIOUS = [1, 21];
/** Diamonds and the currency of gifts: what they buy is worth a second look. */
export const isPrecious = (currency: number | string): boolean => PRECIOUS.includes(Number(currency));

/** An item or a currency; real money; nothing; there is none left; or the sale has ended, of which a tap tells. */
export type Price = AwardEntry | { money: number | string } | 'free' | 'soldOut' | 'over';

export const isMoney = (price: Price | undefined): price is { money: number | string } => typeof price === 'object' && 'money' in price;

/** A button that shows what a tap costs: an icon before its label. */
export class CostButton extends Button {
  declare imgCost: UiImage;

  #isShort = false;

  constructor() {
    super();
    this.skinName = 'skins.CostButtonSkin';
  }

  /** For prices that are written by hand: `showPrice` sees to it by itself. */
  set isShort(value: boolean) {
    this.#isShort = value;
    this.#colourLabel();
  }

  override get isOff(): boolean {
    return super.isOff;
  }

  override set isOff(value: boolean) {
    super.isOff = value;
    this.#colourLabel();
  }

  /** In the colour that such a price has everywhere, or golden for the larger of two offers; red when the player hasn't got as much. */
  showPrice(price: Price, isLarger = false): void {
    if (price === 'free') this.#show(GROUND.now, i18n(Text.claim));
    else if (price === 'soldOut') this.#show(GROUND.later, i18n(Text.soldOut));
    else if (price === 'over') this.#show(GROUND.later, i18n(Text.over));
    else if (isMoney(price)) this.#show(GROUND.money, i18n(Text.money, price.money));
    else {
      const ground = isLarger || isPrecious(price.k) ? GROUND.now : GROUND.later;
      this.#show(ground, BigNumUtils.format(price.v), ItemConfig.getData(price.k)?.icon, !ItemUtils.isEnough(price.k, price.v));
    }
    this.enabled = price !== 'soldOut';
    this.isDone = price === 'soldOut' || price === 'over';
  }

  /** Words, perhaps with an icon: golden for what can be done now, blue for what leads on. */
  showLabel(label: string, isNow = true, icon = ''): void {
    this.#show(isNow ? GROUND.now : GROUND.later, label, icon);
    this.enabled = true;
    this.isDone = false;
  }

  /** The same for a gift: as soon as it can be taken, fast taps take one after the other. */
  showGift(label: string, isDue: boolean): void {
    this.showLabel(label, isDue);
    this.taps = isDue ? 'claim' : 'once';
  }

  /** Bought, taken, chosen: nothing is left to do, but a tap may still tell more. */
  showDone(label: string): void {
    this.showLabel(label, false);
    this.isDone = true;
  }

  /** An empty key leaves no room for the icon. */
  setCostImg(key: string): void {
    Object.assign(this.imgCost, { source: key, width: key ? ICON_WIDTH : 0, inLayout: key !== '' });
  }

  setLabSize(size: number): void {
    this.size = this.labelDisplay!.size = size;
  }

  #show(ground: string, label: string, icon = '', isShort = false) {
    if (icon !== (this.imgCost.source ?? '')) renew(this);
    this.bgStr = ground;
    this.label = label;
    this.setCostImg(icon);
    this.isShort = isShort;
  }

  #colourLabel() {
    const short = this.bgStr === GROUND.now ? PRICE.shortOnGold : PRICE.short;
    // grey says already that it can't be had, and no red can be read on it
    Object.assign(this.labelDisplay!, this.#isShort && !this.isOff ? short : PRICE.plain);
  }
}

registerSkinClass('CostButton', CostButton);
