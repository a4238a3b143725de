import { computerPrice } from '../../../src/ui/popups/price.ts';
import { setting, table } from '../../tables.ts';
import { countFlips, isCheaper } from '../activities/discounts.ts';
import { amountOf, amountsOf, grant, owned, pay } from '../bag.ts';
import { onNewDay } from '../clock.ts';
import { isOpenTo } from '../crossServer/rivals.ts';
import { daily, dayOf, on, part, push, refuse, type Role } from '../game.ts';
import { veteran } from '../veteran.ts';

// Ten cards with ten prizes. Once the best one lies open, or all do, they may be dealt anew.

const NOT_POSSIBLE = 1001;
const SYSTEM = 53;
const DISCOUNT = 10026;
const BEST = 1;
const MOST = 100;

const boardPart = part('cardFlip', (role) => ({ day: 0, bought: 0, hidden: deal(role), open: {} as Record<number, number> }));
const board = daily(boardPart, () => ({ bought: 0 }));
const ticket = () => amountOf(String(setting('flopgift_init', 'flopCost')));
const number = (name: string) => Number(setting('flopgift_init', name));

/** The prizes in the order of their cards. */
function deal({ world }: Role): number[] {
  const rows = Object.keys(table('flopgift_flopgift')).map(Number);
  return rows.map((row) => ({ row, lot: world.random() })).sort((a, b) => a.lot - b.lot).map(({ row }) => row);
}

function cards(role: Role) {
  const { open, hidden } = board(role);
  const rows = Object.values(open);
  return { gc: open, sp: rows.includes(BEST) || rows.length === hidden.length ? 1 as const : 0 as const };
}

function flip(role: Role, places: readonly number[]) {
  const { k, v } = ticket();
  pay(role, [{ k, v: Number(v) * places.length }]);
  const { open, hidden } = board(role);
  for (const place of places) open[place] = hidden[place];
  countFlips(role, places.length);
  const ob = grant(role, places.flatMap((place) => amountsOf(table('flopgift_flopgift')[hidden[place]].awards)));
  return { ...cards(role), ob };
}

on(4681, (role) => ({ ...cards(role), tb: board(role).bought }));
on(4682, (role, { index }) => {
  const { open, hidden } = board(role);
  if (!isOpenTo(role, SYSTEM) || !(index in hidden) || index in open) refuse(NOT_POSSIBLE);
  return flip(role, [index]);
});
on(4683, (role) => {
  const { open, hidden } = board(role);
  const { k, v } = ticket();
  const left = [...hidden.keys()].filter((place) => !(place in open)).slice(0, Math.floor(Number(owned(role, k)) / Number(v)));
  if (!isOpenTo(role, SYSTEM) || cards(role).sp || !left.length) refuse(NOT_POSSIBLE);
  return flip(role, left);
});
on(4684, (role, { num }) => {
  const data = board(role);
  if (!isOpenTo(role, SYSTEM) || !Number.isInteger(num) || num < 1 || num > MOST) refuse(NOT_POSSIBLE);
  const { k, v } = amountOf(String(setting('flopgift_init', 'flopItemBuy')));
  const price = Number(isCheaper(role, DISCOUNT) ? amountOf(String(setting('flopgift_init', 'activityCost'))).v : v);
  pay(role, [{ k, v: computerPrice(num, { price, dicount: number('discount'), dicountNum: number('discountNum') - data.bought }) }]);
  data.bought += num;
  return { ob: grant(role, [{ k: ticket().k, v: num }]), tb: data.bought };
});
on(4685, (role) => {
  if (!cards(role).sp) refuse(NOT_POSSIBLE);
  Object.assign(board(role), { hidden: deal(role), open: {} });
  return cards(role);
});
onNewDay((role) => isOpenTo(role, SYSTEM) && push(role, 4686, { tb: board(role).bought }));

veteran('cardFlip', ({ world }) => ({
  day: dayOf(world.now()), bought: 1, hidden: [4, 7, 2, 9, 10, 1, 3, 5, 8, 6], open: { 2: 2, 4: 10, 7: 5 },
}));
