import { expect, test } from 'vitest';
import { Group } from '../components/Group.ts';
import { shows, subjectOf } from './subjects.ts';

const keyOf = (thing: unknown) => {
  const row = new Group();
  shows(row, thing);
  return subjectOf(row.addChild(new Group()));
};

test.each([
  { what: 'a call for help', now: { hid: 1, hn: 2, t: 900 }, later: { hid: 1, hn: 3, t: 800 }, next: { hid: 2, hn: 2, t: 900 } },
  { what: 'a legion in a list', now: { vo: { lid: 1, mss: 5 }, memberLimit: 30 }, later: { vo: { lid: 1, mss: 6 }, memberLimit: 30 }, next: { vo: { lid: 2, mss: 5 }, memberLimit: 30 } },
  { what: 'goods in a window', now: { data: { id: 1, price: 5 }, from: 'shop' }, later: { data: { id: 1, price: 6 }, from: 'shop' }, next: { data: { id: 2, price: 5 }, from: 'shop' } },
  { what: 'what a window sells', now: { itemId: 1, costId: 2, price: 5 }, later: { itemId: 1, costId: 2, price: 6 }, next: { itemId: 3, costId: 2, price: 5 } },
  { what: 'what a window exchanges', now: { ei: { k: 1, v: 5 }, left: 3 }, later: { ei: { k: 1, v: 5 }, left: 2 }, next: { ei: { k: 2, v: 5 }, left: 3 } },
  { what: 'goods of a page', now: { item: { id: 1, price: 5 }, pageId: 7 }, later: { item: { id: 1, price: 6 }, pageId: 7 }, next: { item: { id: 2, price: 5 }, pageId: 7 } },
  { what: 'a box that may have a target', now: { data: { id: 1 }, targetId: undefined }, later: { data: { id: 1 }, targetId: undefined }, next: { data: { id: 2 }, targetId: undefined } },
  { what: 'a system', now: { systemId: 1 }, later: { systemId: 1 }, next: { systemId: 2 } },
  { what: 'what has no name', now: { state: 1, text: '00:03' }, later: { state: 2, text: '00:02', reward: [{ id: 1 }] }, next: undefined },
])('$what stays the same while its record changes', ({ now, later, next }) => {
  expect(keyOf(later)).toBe(keyOf(now));
  if (next) expect(keyOf(next)).not.toBe(keyOf(now));
});
