import type { AwardEntry } from '../../core/items/Item.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';

const FREE = 'good_supply_png';
const ALONE = 'good_crate_png';
const CHESTS = [
  'good_chest_bronze_png', 'good_chest_silver_png', 'good_chest_green_png', 'good_chest_blue_png', 'good_chest_purple_png', 'good_chest_gold_png', 'good_chest_red_png',
];
/** Lie in nearly all packs, and say nothing about them. */
const DIAMONDS = 1;

/** What a pack comes in: a free one in a case, a thing alone in a crate, all else in a chest of the colour of its best thing. */
export function caseOf(awards: readonly AwardEntry[] = [], isFree = false): string {
  if (isFree) return FREE;
  if (awards.length === 1) return ALONE;
  const qualities = awards.filter(({ k }) => Number(k) !== DIAMONDS).map(({ k }) => ItemConfig.getData(k)?.quality ?? 0);
  return CHESTS[Math.min(Math.max(0, ...qualities), CHESTS.length - 1)];
}
