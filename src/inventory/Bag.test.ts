import { expect, test } from 'vitest';
import { login } from '../../standin/login.ts';
import { grant, pay } from '../../standin/game/bag.ts';
import { user } from '../core/user.ts';
import { advance } from '../engine/testing.ts';
import { Bag } from './Bag.ts';

/** What the tests deal with: events on the calendar hand out things of their own at a login. */
const OWN = [1001, 1002, 1101];
const ids = (page: number) => user.bag.getCategoryMap(page)!.map(({ id }) => id).filter((id) => OWN.includes(id));

test('counts, pages and new marks follow the server', async () => {
  const { role } = await login({ bag: { 2: '500', 1001: '3', 1101: '1' } });
  const { bag } = user;
  expect([2, 1001, 999_999].map((id) => bag.getCount(id))).toEqual(['500', '3', '0']);
  expect(ids(Bag.Pages.item)).toEqual([1101, 1001]);
  expect(bag.isNewgetItem).toBe(false);

  grant(role, [{ k: 1001, v: '99999999999999999999' }, { k: 1002, v: 1 }, { k: 2, v: 5 }]);
  pay(role, [{ k: 1101, v: 1 }]);
  await advance(100);
  expect([2, 1001, 1101].map((id) => bag.getCount(id))).toEqual(['505', '100000000000000000002', '0']);
  expect(ids(Bag.Pages.item)).toEqual([1002, 1001]);
  expect([bag.isNewgetRes, bag.isNewgetBox]).toEqual([true, false]);
  for (const id of [1001, 1002]) bag.setIsClick(id);
  expect(bag.isNewgetItem).toBe(false);
});

test('a new load forgets what is no longer there, and an unknown item of none is not listed', async () => {
  await login({ bag: { 1001: '3' } });
  user.bag.updateBagItem([{ id: 1002, c: '0' }]);
  expect(ids(Bag.Pages.item)).toEqual([1001]);
  user.bag.loadFromServer([{ id: 1002, c: '1' }]);
  expect([user.bag.getCount(1001), user.bag.getCount(1002)]).toEqual(['0', '1']);
});

test('boxes with a key are listed up to the next locked one', async () => {
  await login({ bag: { 1211: '1', 1201: '1' } });
  const { bag, levels } = user;
  const listed = () => bag.getResBoxItems().map(({ id }) => id);
  levels.idleInfo!.oid = 4;
  expect([listed(), bag.resboxopen_red]).toEqual([[1211], false]);
  levels.idleInfo!.oid = 12;
  expect([listed(), bag.resboxopen_red]).toEqual([[1211, 1212, 1213], true]);
});
