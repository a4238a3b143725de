/*
 * Checks how data from the server are merged into objects, models, maps, observables and lists.
 * The cases differ in what null, absent fields and unknown names do, and in whether an object is
 * changed in place or replaced. Identity matters here, since whoever holds a row sees later
 * changes only if it stays the same object.
 */
import { autorun, observable, runInAction } from 'mobx';
import { expect, test, vi } from 'vitest';
import { mapUpdate, optUpdate, updateArray, updateModel, updateObject, updateObservableObject } from './merge.ts';

test('null is a value, what is absent is not', () => {
  const target = { a: 1, b: 2 };
  updateObject(target, { a: null, b: undefined, c: 3 });
  expect(target).toEqual({ a: null, b: 2, c: 3 });
});

test('a model takes what it has fields for', () => {
  const model = { level: 1, name: 'a', load: () => 7 };
  // Null leaves the name, a method is not overwritten, and a name that the model lacks is dropped.
  updateModel(model, { level: 2, name: null, load: 3, other: 4 });
  expect([model, model.load()]).toEqual([{ level: 2, name: 'a', load: model.load }, 7]);
});

test('a map is replaced or added to, under numbers or texts', () => {
  const map = new Map<number | string, string>([[1, 'old']]);
  expect(mapUpdate(map, { 12: 'a', 7: 'b' })).toEqual(new Map([[7, 'b'], [12, 'a']]));
  // Without clearing, and with text keys: '7' becomes an entry beside the number 7, as a Map tells
  // them apart.
  mapUpdate(map, { x: 'c', 7: 'd' }, false, true);
  expect(map).toEqual(new Map<number | string, string>([[7, 'b'], [12, 'a'], ['7', 'd'], ['x', 'c']]));
});

test('observers see new fields, and run once for a whole change', () => {
  const target: Record<string, number> = observable({ a: 1 });
  const seen: string[] = [];
  const stop = autorun(() => seen.push(JSON.stringify(target)));
  runInAction(() => updateObservableObject(target, { a: 2, b: 3 }));
  // With addNew off, c is dropped because the target has no such field.
  runInAction(() => updateObservableObject(target, { a: 4, c: 5 }, false));
  stop();
  expect(seen).toEqual(['{"a":1}', '{"a":2,"b":3}', '{"a":4,"b":3}']);
});

test('changed rows keep their objects, new ones are appended', () => {
  const known = { id: 5, n: 1 };
  const list: object[] = [known];
  const added = { id: 6, n: 2 };
  // The text '5' finds the number 5 by loose equality and then replaces it; extra is dropped, as
  // known has no such field.
  updateArray(list, [{ id: '5', n: 9, extra: 1 } as object, added]);
  expect(list[0]).toBe(known);
  expect(known).toEqual({ id: '5', n: 9 });
  expect(list[1]).toBe(added);
  // A matcher of one's own: n 3 looks for n 2, finds the added row and overwrites even its id.
  updateArray(list, [{ id: 8, n: 3 }], (row) => (element) => element.n === row.n - 1);
  expect(added).toEqual({ id: 8, n: 3 });
});

test('single changes from the server', () => {
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
  const list = [{ id: 1, n: 1 }, { id: 2, n: 2 }];
  const [first, second] = list;
  optUpdate(list, { o: 1, v: { id: 3 } });
  optUpdate(list, { o: 2, v: { id: '2' } });
  // No row has this id, so nothing happens.
  optUpdate(list, { o: 2, v: { id: 99 } });
  optUpdate(list, { o: 4, v: { id: 1, n: 7 } });
  expect(list).toEqual([{ id: 1, n: 7 }, { id: 3 }]);
  expect(list[0]).toBe(first);
  // Covering puts a new object in the list, so first keeps its n of 7, whereas the change before
  // went into first itself.
  optUpdate(list, { o: 3, v: { id: 1, n: 8 } });
  expect(list[0]).toEqual({ id: 1, n: 8 });
  expect([first.n, second.n]).toEqual([7, 2]);

  const record = { n: 1 };
  optUpdate(record, { o: 4, v: { n: 2 } });
  // An object takes field changes only; adding warns and leaves n at 2.
  optUpdate(record, { o: 1, v: { n: 3 } });
  expect(record).toEqual({ n: 2 });
  expect(warn).toHaveBeenCalledWith('不支持的操作');
});
