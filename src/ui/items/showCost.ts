import { i18n } from '../../core/i18n.ts';
import type { AwardEntry } from '../../core/items/Item.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { user } from '../../core/user.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { ColorUtils } from '../../core/values/ColorUtils.ts';
import type { DisplayObject } from '../../engine/display/DisplayObject.ts';
import { renew } from '../../engine/display/taps.ts';
import type { CostLabItemRenderer } from '../../framework/widgets/CostLabItemRenderer.ts';
import { ItemUtils } from './ItemUtils.ts';

const ENOUGH = 0x53dc74;
/** Boxes in the bag hold the rest, and a tap opens them. */
const IN_BOXES = 0xffdc94;
const LACKING = 0xf43839;
const HELD_OF_COST = 250;

const prices = new WeakMap<DisplayObject, number>();

/** What a button costs now. The next time it often costs more: whoever taps on has a second to read that. */
export function tellPrice(button: DisplayObject, price: number): void {
  if (price > (prices.get(button) ?? 0)) renew(button);
  prices.set(button, price);
}

/** What the player has of something, in the colour of what a tap can do, and the cost. */
export function heldOf({ k, v }: AwardEntry): string {
  const colour = ItemUtils.isEnough(k, v) ? ENOUGH : ItemUtils.isInReach(k, v) ? IN_BOXES : LACKING;
  return i18n(HELD_OF_COST, colour, BigNumUtils.format(user.bag.getCount(k)), BigNumUtils.format(v));
}

/** Of a price that stands alone: red if the player hasn't got as much, else the usual one. */
export const priceColour = ({ k, v }: AwardEntry, usual?: number): number | undefined => (ItemUtils.isEnough(k, v) ? usual : ColorUtils._cc.lack);

/** The cost line below a button. Answers whether the bag holds as much. */
export function showCost(line: CostLabItemRenderer, cost: AwardEntry): boolean {
  line.icon = ItemConfig.getData(cost.k)?.icon ?? '';
  line.setContent(heldOf(cost));
  return ItemUtils.isEnough(cost.k, cost.v);
}
