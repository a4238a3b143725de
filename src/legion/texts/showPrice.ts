import { ItemConfig } from '../../core/items/ItemConfig.ts';
import type { KeyValue } from '../../core/tables/keyValues.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import type { CostLabItemRenderer } from '../../framework/widgets/CostLabItemRenderer.ts';

const SIZE = 20;

/** What founding or renaming a legion takes, without an outline; in the other colour if the player hasn't got as much. */
export function showPrice(line: CostLabItemRenderer, { k, v }: KeyValue, colour: number, lacking: number): void {
  line.icon = ItemConfig.getData(k)?.icon ?? '';
  line.setContent(String(v), SIZE, ItemUtils.isEnough(k, v) ? colour : lacking, 0);
}
