import { ItemConfig } from '../../core/items/ItemConfig.ts';
import type { KeyValue } from '../../core/tables/keyValues.ts';
import type { CostLabItemRenderer } from '../../framework/widgets/CostLabItemRenderer.ts';

const SIZE = 20;

/** What founding or renaming a legion takes, without an outline. */
export function showPrice(line: CostLabItemRenderer, { k, v }: KeyValue, colour: number): void {
  line.icon = ItemConfig.getData(k)?.icon ?? '';
  line.setContent(String(v), SIZE, colour, 0);
}
