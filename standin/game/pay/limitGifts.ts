import { table } from '../../tables.ts';
import { amountOf, grant, pay } from '../bag.ts';
import { watchClock } from '../clock.ts';
import { tell, when } from '../events.ts';
import { on, part, push, refuse, type Role, SECOND } from '../game.ts';
import { levels, levelShare } from '../campaign/levels.ts';
import { veteran } from '../veteran.ts';

/** No page of the shop: these gifts have a window of their own. */
const SHOP = 0;
const CLAIMED = 1203;
const NOT_ON_OFFER = 1001;

/** Gifts for passed levels: until when each is on offer, and what was taken. */
const gifts = part('limitGifts', () => ({ until: {} as Record<number, number>, taken: {} as Record<number, number[]> }));

function openTimes(role: Role) {
  const now = role.world.now();
  return Object.fromEntries(Object.entries(gifts(role).until).map(([id, until]) => [id, (until - now) / SECOND]));
}

// what nobody can have any more isn't on offer, and lights nothing
watchClock((role) => {
  const { until } = gifts(role);
  const over = Object.keys(until).map(Number).filter((id) => until[id] <= role.world.now());
  for (const id of over) delete until[id];
  if (over.length) push(role, 3534, { go: openTimes(role) });
});

levelShare((role) => ({ gg: gifts(role).taken, go: openTimes(role) }));

when('levelPassed', (role, { level }) => {
  const reached = Object.values(table('dragon_victorygift')).filter((row) => row.level === level);
  if (!reached.length) return;
  for (const { id, time } of reached) gifts(role).until[id] = role.world.now() + time * SECOND;
  push(role, 3534, { go: openTimes(role) });
});

on(3533, (role, { id, gid }) => {
  const row = table('dragon_victorygift')[id];
  const slot = row?.gift.split('|').map((text) => text.split(',')).find(([one]) => Number(one) === gid);
  const { until, taken } = gifts(role);
  if (!slot || levels(role).passed < row.level || !(until[id] > role.world.now())) return refuse(NOT_ON_OFFER);
  if (taken[id]?.includes(gid)) return refuse(CLAIMED);
  const [award, cost] = slot[2].split(';');
  if (Number(slot[1])) {
    pay(role, [amountOf(cost)]);
    tell(role, 'bought', { shop: SHOP, id, count: 1 });
  }
  taken[id] = [...(taken[id] ?? []), gid];
  return { ob: grant(role, [amountOf(award)]), got: taken };
});

veteran('limitGifts', ({ world }) => ({ until: { 23: world.now() + 5.2 * 3_600_000, 24: world.now() + 20 * 3_600_000 }, taken: { 23: [1, 2] } }));
