/*
 * Keeps one prize pool for the whole world, which grows with draws and with time and shrinks when
 * somebody wins a share. A paid request picks slots by weight; most give fixed goods, while a pool
 * slot takes a percentage of what the pool holds at that moment. Wins, by players and by invented
 * neighbours alike, go through the same shared state and are pushed to everybody who is playing,
 * together with the new pool.
 */
import { setting, table } from '../../tables.ts';
import { type Amount, amountOf, grant, pay } from '../bag.ts';
import { watchClock } from '../clock.ts';
import { command } from '../commands.ts';
import { isOpenTo } from '../crossServer/rivals.ts';
import { neighbours } from '../crowd.ts';
import { MINUTE, on, onlyFor, push, refuse, type Role, shared, type World } from '../game.ts';
import { chance, choose, personOfRole } from '../people.ts';
import { countSpins, isCheaper } from './discounts.ts';

const SYSTEM = 56;
const NOT_POSSIBLE = 1001;
const DISCOUNT = 10018;
const DIAMOND = 1;
/** What the pool begins with, and what each draw adds. */
const POOL = { first: 20_000, each: 20 };
const POOL_SLOT = 0;
const THOUSAND = 1000;
/** One of the invented players wins in so many minutes. */
const LUCKY = 0.2;

interface Win {
  n: string;
  id: number;
  per: number;
}

const wheel = shared('luckyDraw', () => ({
  isOpen: true,
  pool: POOL.first,
  wins: [5, 10, 5, 5, 30, 5, 10].map((per, place): Win => ({ n: choose(neighbours(), place, per).name, id: DIAMOND, per })),
  minute: 0,
}));

const stateOf = (world: World) => ({ s: wheel(world).isOpen ? 1 as const : 0 as const, j: wheel(world).pool });

onlyFor(4753, (role) => isOpenTo(role, SYSTEM));

/** Tells everybody. */
function tellAll(world: World, urs: Win[] = []) {
  const { wins } = wheel(world);
  wins.push(...urs);
  // The oldest lines go first. While the list is shorter than the limit the count is negative, and
  // `splice` then removes nothing.
  wins.splice(0, wins.length - Number(setting('luckdraw_init', 'rewardsTextMax')));
  for (const role of world.playing()) push(role, 4753, { ...stateOf(world), urs });
}

/** Takes a share out of the pool. */
function win(world: World, n: string, per: number): [Win, Amount] {
  const state = wheel(world);
  // Rounded down, so the pool stays a whole number and what is paid equals what leaves it: 5
  // percent of 20020 is 1001, and 19019 remain.
  const share = Math.floor((state.pool * per) / 100);
  state.pool -= share;
  return [{ n, id: DIAMOND, per }, { k: DIAMOND, v: share }];
}

function drawSlot(role: Role) {
  // The weights in the table have to reach a thousand together, or a high lot would run past the
  // last row and find no slot.
  let lot = role.world.random() * THOUSAND;
  return Object.values(table('luckdraw_luckdraw')).find(({ weight }) => (lot -= weight) < 0)!;
}

on(4751, ({ world }) => ({ ...stateOf(world), rs: wheel(world).wins }));

/** Coins are bought; the draws come with them. */
on(4752, (role, { num }) => {
  const { world } = role;
  if ((num !== 1 && num !== 10) || !wheel(world).isOpen) refuse(NOT_POSSIBLE);
  const isOne = num === 1;
  // Two choices make up the name of the setting: `discount` or `draw`, then `Once` or `Ten`.
  pay(role, [amountOf(String(setting('luckdraw_init', `${isCheaper(role, DISCOUNT) ? 'discount' : 'draw'}${isOne ? 'Once' : 'Ten'}Cost`)))]);
  const coins = amountOf(String(setting('luckdraw_init', isOne ? 'normalMoney' : 'countryMoney')));
  const wins: Win[] = [];
  const slots = Array.from({ length: num }, () => drawSlot(role));
  const awards = slots.map(({ type, awards: text }) => {
    // Each draw feeds the pool before it may take from it. In a request for ten, a second share is
    // therefore reckoned from what the first one left.
    wheel(world).pool += POOL.each;
    if (type !== POOL_SLOT) return amountOf(text);
    // For a pool slot the amount in the table is a percentage, not a number of goods.
    const [line, award] = win(world, personOfRole(role).name, Number(amountOf(text).v));
    wins.push(line);
    return award;
  });
  countSpins(role, num);
  tellAll(world, wins);
  return { hl: slots.map(({ id }) => id), ob: grant(role, [coins, ...awards]) };
});

// the others turn it too
watchClock(({ world }) => {
  const state = wheel(world);
  const minute = Math.floor(world.now() / MINUTE);
  // The pool belongs to the world, so however often the clock calls within one minute, only the
  // first call goes on.
  if (state.minute === minute) return;
  const isFirst = state.minute === 0;
  state.minute = minute;
  // The first minute seen is only noted. While the wheel is closed minutes are still noted, so
  // reopening doesn't make up for them.
  if (isFirst || !state.isOpen) return;
  state.pool += POOL.each * 5;
  // Only the line of the win is kept: the share leaves the pool, but no role receives it.
  tellAll(world, chance(minute) < LUCKY ? [win(world, choose(neighbours(), minute).name, 5)[0]] : []);
});

command('luckyDraw', (world, { open }) => {
  wheel(world).isOpen = open;
  tellAll(world);
  return stateOf(world);
});
