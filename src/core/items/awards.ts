import { BigNumUtils } from '../values/BigNumUtils.ts';
import type { AwardEntry, ItemCount } from './Item.ts';

/** One entry an item, in the order of their first. Sums stay exact; small ones are numbers. */
export function mergeAward(list: readonly ItemCount[]): ItemCount[] {
  const merged = new Map<number, ItemCount>();
  for (const { id, c } of list) {
    const first = merged.get(id);
    if (first) first.c = asNumber(BigNumUtils.plus(first.c, c));
    else merged.set(id, { id, c });
  }
  return [...merged.values()];
}

/** As `mergeAward` for award lists: the amounts of merged entries are whole decimal texts. */
export function mergeAward2(list: readonly AwardEntry[]): AwardEntry[] {
  const merged = new Map<number, AwardEntry>();
  for (const { k, v } of list) {
    const first = merged.get(k);
    if (first) first.v = BigNumUtils.plus(BigNumUtils.integerValue(first.v), BigNumUtils.integerValue(v));
    else merged.set(k, { k, v });
  }
  return [...merged.values()];
}

function asNumber(amount: string) {
  return Number.isSafeInteger(Number(amount)) ? Number(amount) : amount;
}
