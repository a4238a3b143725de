import { expect, test } from 'vitest';
import { itemFlow } from './itemFlow.ts';
import { type Row, table } from './tables.ts';

const last = Object.keys(table('dragon_base')).length;
const rowsOf = (names: readonly string[]) => names.flatMap((name) => Object.entries(table(name)).map(([id, row]) => ({ at: `${name} ${id}`, row })));
const shops = rowsOf(Object.values(table('shop_page')).map(({ page }) => `shop_${page}`));

test('what is needed comes from somewhere, and what comes is good for something', () => {
  const lacking = [...itemFlow()].filter(([, { from, to }]) => !from.size || !to.size);
  expect(lacking.map(([id]) => `${id} ${table('item_base')[id].name}`)).toEqual([]);
});

/** The price of one, by goods and currency. */
function priceOf({ item, price }: Row) {
  const [[id, count], [currency, sum]] = [item, price].map((pair) => String(pair).split(':').map(Number));
  return { goods: `${id} for ${currency}`, each: sum / count };
}

test('a discount is one: no other shop sells the same for less without it', () => {
  const full = new Map<string, number>();
  for (const { row } of shops) {
    const { goods, each } = priceOf(row);
    if (!row.discount) full.set(goods, Math.min(each, full.get(goods) ?? Infinity));
  }
  const dear = shops.filter(({ row }) => row.discount && priceOf(row).each > (full.get(priceOf(row).goods) ?? Infinity));
  expect(dear.map(({ at }) => at)).toEqual([]);
});

test('a gold supply is an hour of what the level being fought brings', () => {
  const hours = Object.entries(table('goldsupply_goldawards')).map(([passed, { goldawards }]) => [Number(passed), goldawards]);
  const levels = table('dragon_base');
  expect(hours).toEqual(Array.from({ length: last + 1 }, (_, passed) => [passed, `2:${levels[Math.min(last, passed + 1)].basecoin * 60}`]));
});
