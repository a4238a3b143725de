import BigNumber from 'bignumber.js';
import { on, part, push, refuse, type Role } from './game.ts';

/** An award or a cost as replies carry it: item and amount, the amount as decimal text. */
export interface Amount {
  k: number;
  v: string | number;
}

/** An amount as the tables write it: "1001:20". */
export function amountOf(pair: string): Amount {
  const [k, v] = pair.split(':').map(Number);
  return { k, v };
}

const NOT_ENOUGH = 1002;

/** What the role owns, by item id; resources (gold, diamonds, ...) among them. */
export const bag = part('bag', (): Record<number, string> => ({}));

/** Items whose counts belong to the role's resources: they are pushed under a key of their own. */
export const resourceIds = new Set([1, 2, 8]);

export const owned = (role: Role, id: number) => bag(role)[id] ?? '0';

/** Puts awards into the bag, tells the client the new counts, and returns the awards. */
export function grant(role: Role, awards: Amount[]): Amount[] {
  change(role, awards, 1);
  return awards.map(({ k, v }) => ({ k, v: String(v) }));
}

/** Takes the costs, or refuses when the role lacks any of them. */
export function pay(role: Role, costs: Amount[]) {
  if (costs.some(({ k, v }) => BigNumber(owned(role, k)).lt(v))) refuse(NOT_ENOUGH);
  change(role, costs, -1);
}

function change(role: Role, amounts: Amount[], sign: 1 | -1) {
  const items = bag(role);
  const ui = new Map<number, string>();
  const ur = new Map<number, string>();
  for (const { k, v } of amounts) {
    items[k] = BigNumber(items[k] ?? 0).plus(BigNumber(v).times(sign)).toFixed();
    (resourceIds.has(k) ? ur : ui).set(k, items[k]);
  }
  const rows = (counts: Map<number, string>) =>
    counts.size ? [...counts].map(([id, c]) => ({ id, c })) : undefined;
  push(role, 3001, { ui: rows(ui), ur: rows(ur) });
}

on(3002, (role) => ({
  il: Object.entries(bag(role))
    .filter(([id, c]) => !resourceIds.has(Number(id)) && c !== '0')
    .map(([id, c]) => ({ id: Number(id), c })),
  sr: {},
}));
on(3006, () => ({ gb: {}, vn: 0 }));
