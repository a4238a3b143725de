import { i18n } from '../../../core/i18n.ts';
import { ItemConfig } from '../../../core/items/ItemConfig.ts';
import type { KeyValue } from '../../../core/tables/keyValues.ts';
import { user } from '../../../core/user.ts';
import { BigNumUtils } from '../../../core/values/BigNumUtils.ts';
import { TextColor } from '../../../core/values/TextColor.ts';
import type { Button } from '../../../framework/widgets/Button.ts';
import type { CostLabItemRenderer } from '../../../framework/widgets/CostLabItemRenderer.ts';

const ENOUGH = '#46D87D';
const HELD_OF_COST = 250;

/** The coloured count of what the player has, and what is needed. Boxes don't count. */
export function heldOfNeed({ k, v }: KeyValue): { text: string; isEnough: boolean } {
  const held = user.bag.getCount(k);
  const isEnough = BigNumUtils.isGreaterThanOrEqualTo(held, v);
  return { isEnough, text: i18n(HELD_OF_COST, isEnough ? ENOUGH : TextColor._RED, BigNumUtils.format(held), BigNumUtils.format(v)) };
}

/** The cost above a button of the equipment screen. */
export function drawCost(line: CostLabItemRenderer, button: Button, cost: KeyValue): void {
  const { text, isEnough } = heldOfNeed(cost);
  button.isOff = !isEnough;
  line.icon = ItemConfig.getData(cost.k)?.icon ?? '';
  line.setContent(text);
}

/** What the player has of it. */
export function drawHeld(line: CostLabItemRenderer, item: number): void {
  line.icon = ItemConfig.getData(item)?.icon ?? '';
  line.setContent(BigNumUtils.format(user.bag.getCount(item)));
}
