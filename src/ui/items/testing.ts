import { vi } from 'vitest';
import type { AwardEntry } from '../../core/items/Item.ts';
import { ItemUtils } from './ItemUtils.ts';

/** For tests: what floats up as lines from now on, list by list. Many pushes bring no awards; these don't count. */
export function floatedAwards() {
  const floated = vi.fn<(awards: AwardEntry[]) => void>();
  vi.spyOn(ItemUtils, 'showItems').mockImplementation((awards) => {
    if (awards?.length) floated(awards);
  });
  return floated;
}
