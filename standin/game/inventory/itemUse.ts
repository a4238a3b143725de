/*
 * Turns a request to use items from the bag into awards. Each effect type has a function in one
 * shared map, which reads the item row's `param` and says what the given count brings. The 3003
 * handler checks the request, runs that function, and then takes the used items and grants the
 * result. A function may also refuse, take a further cost or change the role itself, so the checks
 * have to come first.
 */
import { ItemEffect } from '../../../src/core/items/Item.ts';
import { type Row, table } from '../../tables.ts';
import { type Amount, grant, owned, pay } from '../bag.ts';
import { tell } from '../events.ts';
import { on, refuse, type Role } from '../game.ts';
import { addMorale, drops, goldOf, levels } from '../campaign/levels.ts';

/** What using so many of an item brings; `choice` is the option taken from a box. */
type Use = (role: Role, item: { row: Row; count: number; choice?: string }) => Amount[];

const MORALE = 3;
const NOT_POSSIBLE = 1001;
const NOT_ENOUGH = 1002;

const uses = new Map<number, Use>();

/** Says what items of an `effecttype` do. */
export const itemEffect = (type: number, use: Use) => void uses.set(type, use);

export const isUsable = (type: number) => uses.has(type);

const times = (items: Amount[], count: number) => items.map(({ k, v }) => ({ k, v: Number(v) * count }));

itemEffect(ItemEffect.boxWithKey, (role, { row, count }) => {
  // With "500,12,77" and a count of 3, at least 12 levels must be passed, 3 of item 500 are paid,
  // and one result of drop 77 is tripled.
  const [key, level, drop] = String(row.param).split(',').map(Number);
  if (levels(role).passed < level) refuse(NOT_POSSIBLE);
  pay(role, [{ k: key, v: count }]);
  return times(drops(drop), count);
});

itemEffect(ItemEffect.choice, (_role, { row, count, choice }) => {
  const options = String(row.param).split('|').map((option) => option.split(','));
  // Options read "index,id,each": from "1,200,5|2,201,3", choice 2 with a count of 4 gives 12 of
  // item 201. The index stays text, so the choice is turned into text too.
  const [, id, each] = options.find(([index]) => index === String(choice)) ?? refuse(NOT_POSSIBLE);
  return [{ k: Number(id), v: Number(each) * count }];
});

itemEffect(ItemEffect.income, (role, { row, count }) => goldOf(role, Number(row.param) * count));
itemEffect(ItemEffect.box, (_role, { row, count }) => times(drops(Number(row.param)), count));

itemEffect(ItemEffect.resource, (role, { row, count }) => {
  const [id, each] = String(row.param).split(':').map(Number);
  // "7:20" used twice returns 40 of item 7. Morale goes straight to the role, which leaves nothing
  // to grant.
  if (id !== MORALE) return [{ k: id, v: each * count }];
  addMorale(role, each * count);
  return [];
});

on(3003, (role, { useId, useNum, exchId }) => {
  const row = table('item_base')[useId] ?? refuse(NOT_POSSIBLE);
  const use = uses.get(Number(row.effecttype)) ?? refuse(NOT_POSSIBLE);
  const count = Math.floor(useNum);
  const most = Number(row.batchusenum);
  // Written as a negation so that NaN is refused as well. A `batchusenum` of 0 or below sets no
  // upper limit.
  if (!(count >= 1) || (most > 0 && count > most)) refuse(NOT_POSSIBLE);
  if (Number(owned(role, useId)) < count) refuse(NOT_ENOUGH);
  // what can't be used stays in the bag
  const won = use(role, { row, count, choice: exchId });
  pay(role, [{ k: useId, v: count }]);
  const ob = grant(role, won);
  tell(role, 'itemUsed', { id: useId, count });
  return { ob };
});
