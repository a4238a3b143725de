import { expect, test } from 'vitest';
import { ItemButton } from '../src/core/items/Item.ts';
import './game/all.ts';
import { isUsable } from './game/inventory/itemUse.ts';
import { itemFlow } from './itemFlow.ts';
import { type Row, table } from './tables.ts';

const last = Object.keys(table('dragon_base')).length;
const rowsOf = (names: readonly string[]) => names.flatMap((name) => Object.entries(table(name)).map(([id, row]) => ({ at: `${name} ${id}`, row })));
const shops = rowsOf(Object.values(table('shop_page')).map(({ page }) => `shop_${page}`));

test('what is needed comes from somewhere, and what comes is good for something', () => {
  const lacking = [...itemFlow()].filter(([, { from, to }]) => !from.size || !to.size);
  expect(lacking.map(([id, { from }]) => `${id} ${table('item_base')[id].name}: nothing ${from.size ? 'needs' : 'brings'} it`)).toEqual([]);
});

test('what players can use in the bag the server knows how to use', () => {
  const unknown = Object.values(table('item_base')).filter(({ button, effecttype }) => button === ItemButton.use && !isUsable(Number(effecttype)));
  expect(unknown.map(({ id, name, effecttype }) => `${id} ${name}: itemEffect(${effecttype}, ...) is missing`)).toEqual([]);
});

test('the campaign is long enough for all that waits for one of its levels', () => {
  const first = (range: unknown) => Number(String(range).split(',')[0]);
  const ofShops = shops.flatMap(({ at, row }) => {
    const [mode, level] = String(row.condition).split(':').map(Number);
    return mode === 101 ? [[at, level]] as const : [];
  });
  const funds = Object.values(table('repayshop_luxuryfund')).filter(({ type }) => type === 1)
    .flatMap(({ id, condition }) => String(condition).split(';').map((level) => [`fund ${id}`, Number(level)] as const));
  const chests = rowsOf(['herogashapon_mainline', 'videolottery_mainline']).map(({ at, row }) => [at, first(row.mainline)] as const);
  const boxes = Object.values(table('item_base')).filter(({ effecttype }) => effecttype === 1)
    .map(({ id, param }) => [`box ${id}`, Number(String(param).split(',')[1])] as const);
  const gifts = rowsOf(['dragon_victorygift']).map(({ at, row }) => [at, Number(row.level)] as const);
  const systems = rowsOf(['open_system']).map(({ at, row }) => [at, Number(row.paper)] as const);
  const all = [...ofShops, ...funds, ...chests, ...boxes, ...gifts, ...systems];
  expect(all.length).toBeGreaterThan(150);
  expect(all.filter(([, level]) => !(level <= last))).toEqual([]);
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
