/*
 * Opens timed menus of packs to a role as it passes campaign levels, and sells those packs for
 * money. An offer stores the menu's end time and clears its purchase counts; the clock watcher
 * later deletes the end time and tells the client. The products are registered once while the
 * module loads, so their check and deliver read the buyer's own menus at the moment of the call.
 */
import { table } from '../../tables.ts';
import { amountsOf, grant } from '../bag.ts';
import { watchClock } from '../clock.ts';
import { command, meant } from '../commands.ts';
import { isOpenTo } from '../crossServer/rivals.ts';
import { when } from '../events.ts';
import { HOUR, on, part, push, refuse, type Role, SECOND } from '../game.ts';
import { markSystem } from '../systems.ts';
import { veteran } from '../veteran.ts';
import { product } from './payments.ts';

// Menus of packs that come up on the way through the campaign, and end after some hours.

const SYSTEM = 85;
const NOT_ON_OFFER = 1001;
const SOLD_OUT = 1203;
const LASTS = 3 * HOUR;
/** One comes after every so many levels. */
const EVERY = 5;

/**
 * Both are keyed by menu id: until holds the end in ms, bought counts purchases by pack id.
 */
const menus = part('surpriseMenus', () => ({ until: {} as Record<number, number>, bought: {} as Record<number, Record<number, number>> }));

function state(role: Role) {
  const { until, bought } = menus(role);
  const now = role.world.now();
  const running = Object.entries(until).filter(([, end]) => end > now);
  return {
    og: Object.fromEntries(running.map(([id, end]) => [id, Math.ceil((end - now) / SECOND)])),
    hb: Object.fromEntries(running.map(([id]) => [id, bought[Number(id)] ?? {}])),
  };
}

function offer(role: Role, menu: number, ms = LASTS) {
  const { until, bought } = menus(role);
  until[menu] = role.world.now() + ms;
  bought[menu] = {};
  markSystem(role, SYSTEM);
  push(role, 4924, state(role));
}

on(4921, state);

when('levelPassed', (role, { level }) => {
  const ids = Object.keys(table('repayshop_surgiftmenu')).map(Number);
  // With 4 menus, level 5 picks index 1, level 15 index 3 and level 20 index 0 again.
  if (level % EVERY === 0 && isOpenTo(role, SYSTEM)) offer(role, ids[(level / EVERY) % ids.length]);
});

watchClock((role) => {
  const { until } = menus(role);
  for (const id of Object.keys(until).map(Number)) {
    if (until[id] > role.world.now()) continue;
    delete until[id];
    push(role, 4923, { id });
  }
});

command('surprise', (world, { menu = 1, seconds = 600, ...who }) => {
  if (!table('repayshop_surgiftmenu')[menu]) refuse(NOT_ON_OFFER);
  for (const role of meant(world, who)) offer(role, menu, seconds * SECOND);
});

for (const { id: menu, giftid } of Object.values(table('repayshop_surgiftmenu'))) {
  for (const { id, pid, item, limitnum } of giftid.split(',').map((pack) => table('repayshop_surgift')[pack])) {
    product(pid, {
      check(role) {
        const { until, bought } = menus(role);
        // Written as a negation so that a menu without an end time is refused too, since undefined
        // > now is false.
        if (!(until[menu] > role.world.now())) refuse(NOT_ON_OFFER);
        if ((bought[menu]?.[id] ?? 0) >= limitnum) refuse(SOLD_OUT);
      },
      deliver(role) {
        // Delivery doesn't look at the end time again, so a pack ordered in time and paid late
        // still arrives and is counted.
        const counts = menus(role).bought[menu] ??= {};
        counts[id] = (counts[id] ?? 0) + 1;
        push(role, 4922, { hb: { [menu]: counts }, ob: grant(role, amountsOf(item)) });
        return [];
      },
    });
  }
}

veteran('surpriseMenus', ({ world }) => ({ until: { 1: world.now() + 1.2 * HOUR, 2: world.now() + 2.6 * HOUR }, bought: { 1: { 101: 2 } } }));
