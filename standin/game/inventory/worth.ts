import { table } from '../../tables.ts';
import { type Amount, amountOf } from '../bag.ts';

const DIAMONDS = 1;
/** Diamonds that one yuan buys. */
const RATE = 10;

let cheapest: Map<number, number> | undefined;

/** Diamonds for one of each thing, where any shop sells it for them. */
function prices(): Map<number, number> {
  if (cheapest) return cheapest;
  cheapest = new Map([[DIAMONDS, 1]]);
  for (const { page } of Object.values(table('shop_page'))) {
    for (const { item, price } of Object.values(table(`shop_${page}`))) {
      const [goods, cost] = [amountOf(String(item)), amountOf(String(price))];
      if (cost.k !== DIAMONDS) continue;
      const each = Number(cost.v) / Number(goods.v);
      cheapest.set(goods.k, Math.min(each, cheapest.get(goods.k) ?? Infinity));
    }
  }
  return cheapest;
}

/** What players would pay for it in the shops at least. An event says what its own things cost there. */
export function diamondsFor(awards: readonly Amount[], own: Record<number, number> = {}): number {
  return Math.floor(awards.reduce((sum, { k, v }) => sum + Number(v) * (own[k] ?? prices().get(k) ?? 0), 0));
}

/** The same in yuan. */
export const worthOf = (awards: readonly Amount[], own?: Record<number, number>): number => Math.floor(diamondsFor(awards, own) / RATE);
