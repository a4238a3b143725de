import { i18n } from '../../core/i18n.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { keyValues } from '../../core/tables/keyValues.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import type { CostLabItemRenderer } from '../../framework/widgets/CostLabItemRenderer.ts';
import { BraveTrialsConfig } from './BraveTrialsConfig.ts';

const PER_PERIOD = 2577;

/** What a period brings, as "item amount/minutes". */
export function showIncome(line: CostLabItemRenderer, pair: string, size: number): void {
  const { k, v } = keyValues.toPair(pair);
  line.icon = ItemConfig.getData(k)?.icon ?? '';
  line.setContent(i18n(PER_PERIOD, BigNumUtils.format(v), BraveTrialsConfig.showOutputIncome), size);
}
