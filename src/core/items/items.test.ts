/*
 * Checks item lookup, its memory of recent props, the sort order, the contents of drops and the
 * merging of amounts. Tables are fakes that are set anew before each test, and the configs read
 * them through TableReader. Expected ids and counts below follow from those few rows.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { TableReader } from '../tables/TableReader.ts';
import { mergeAward, mergeAward2 } from './awards.ts';
import { DropConfig } from './DropConfig.ts';
import { ItemConfig } from './ItemConfig.ts';

/**
 * Keys rows by id, as a lookup by id needs.
 */
const rows = (list: { id: number }[]) => new Map(list.map((row) => [row.id, row]));

beforeEach(() => {
  TableReader.setData({
    item_base: rows(Array.from({ length: 60 }, (_, i) => ({ id: 1000 + i }))),
    item_resource: rows([{ id: 2 }]),
    hero_base: rows([{ id: 21001 }]),
    drop_base: rows([
      { id: 1, id1: 2001, num1: 3, id2: 2001, num2: 4, id3: 7, num3: '', isg3: 1 } as { id: number },
    ]),
    drop_group: new Map([[1, { id: 2002, gid: 7, num: 5 }], [2, { id: 2003, gid: 7, num: 6 }]]),
  });
  // Must follow setData, since it works on the tables set there.
  ItemConfig.load();
});

test('an id is found in the table of its range, else among the props, else among the heroes', () => {
  const error = vi.spyOn(console, 'error').mockImplementation(() => {});
  ItemConfig.regLoader(32001, 39999, (id) => ({ id, name: 'equipment' }));
  expect([2, '1001', 21001, 32005].map((id) => ItemConfig.getData(id)?.id)).toEqual([2, 1001, 21001, 32005]);
  // Id 9 is in no table; the second lookup reports an error again, so a miss isn't remembered.
  expect([ItemConfig.getData(9), ItemConfig.getData(9)]).toEqual([undefined, undefined]);
  expect(error).toHaveBeenCalledTimes(2);
  error.mockRestore();
});

test('the last fifty props are remembered', () => {
  for (let id = 1000; id < 1050; id++) ItemConfig.getData(id);
  // Fifty props fill the memory. Reading 1000 again makes 1001 the oldest, so 1050 pushes out
  // 1001.
  ItemConfig.getData(1000);
  ItemConfig.getData(1050);
  expect([1000, 1001, 1050].map((id) => ItemConfig._cache.has(id))).toEqual([true, false, true]);
});

test.each([
  ['the higher sequence', { id: 1, sequence: 5 }, { id: 2, sequence: 3 }],
  ['the better quality where one has no sequence', { id: 1, sequence: 0, quality: 4 }, { id: 2, sequence: 5, quality: 3 }],
  ['the higher id where all is equal', { id: 9, quality: 3 }, { id: 2, quality: 3 }],
])('first comes %s', (_name, first, second) => {
  // The expected loser goes in first: the sort is stable, so a comparator that returned 0 would
  // fail.
  expect([second, first].toSorted((a, b) => ItemConfig.sortItem(a, b))).toEqual([first, second]);
});

test('a drop has one entry an item, groups in their order', () => {
  const drops = DropConfig.getInstance();
  // Item 2001 stands in two slots, 3 + 4 = 7. The third slot is marked as a group by isg3, so its
  // 7 is a gid that brings 2002 and 2003.
  expect(drops.getDropItems('1')).toEqual([{ id: 2001, c: 7 }, { id: 2002, c: '5' }, { id: 2003, c: '6' }]);
  expect(drops.getDropItems(404)).toEqual([]);
});

test('merged amounts stay exact', () => {
  expect(mergeAward([{ id: 5, c: 2 }, { id: 7, c: 1 }, { id: 5, c: '3' }])).toEqual([{ id: 5, c: 5 }, { id: 7, c: 1 }]);
  // Above 2^53, where a number would lose the last digit.
  const large = '123456789012345678901';
  expect(mergeAward2([{ k: 2, v: large }, { k: 2, v: '1' }])).toEqual([{ k: 2, v: '123456789012345678902' }]);
});
