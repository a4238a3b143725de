import type { AwardEntry } from '../../core/items/Item.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { ItemId } from '../../core/items/ItemId.ts';

const qualityOf = ({ k }: AwardEntry) => (Number(k) === ItemId.gold ? -1 : ItemConfig.getData(k)?.quality ?? 0);

export const RecruitUtils = {
  /** The best first, coins last. */
  sortAward: (awards: AwardEntry[]): AwardEntry[] => awards.sort((a, b) => qualityOf(b) - qualityOf(a)),
};
