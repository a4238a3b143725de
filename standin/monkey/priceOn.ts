import type { DisplayObject } from '../../src/engine/display/DisplayObject.ts';
import { ItemConfig } from '../../src/core/items/ItemConfig.ts';
import { BigNumUtils } from '../../src/core/values/BigNumUtils.ts';
import { CostButton } from '../../src/ui/widgets/CostButton.ts';

/** What stands on a button; nothing where it has words alone. */
export function priceOn(button: DisplayObject): string | undefined {
  if (!(button instanceof CostButton)) return undefined;
  const { label, imgCost: { source, width } } = button;
  return /^¥\d+/.exec(label ?? '')?.[0] ?? (width && source ? `${String(source)} ${label}` : undefined);
}

/** As buttons show it. */
export const asPrice = (id: number, count: number) => `${ItemConfig.getData(id)?.icon} ${BigNumUtils.format(count)}`;
