import { i18n } from '../core/i18n.ts';
import { ItemConfig } from '../core/items/ItemConfig.ts';
import type { CostLabItemRenderer } from '../framework/widgets/CostLabItemRenderer.ts';

/** A line of a caption, an item's picture, and how much of it there is or has to be. */
export function showAmount(
  line: CostLabItemRenderer, { caption, item, amount, size, colour }:
  { caption?: number; item: number; amount: string; size: number; colour?: number },
): void {
  line.setDes(caption === undefined ? '' : i18n(caption), size);
  line.icon = ItemConfig.getData(item)?.icon ?? '';
  line.setContent(amount, size, colour);
}
