/*
 * Lets members fight the bosses of their legion and take gifts for passed floors, answering
 * requests 4582 to 4586 and pushing 4581 when something changes. The health of the bosses hangs on
 * the legion's climb, while fights, purchases, inspirations and awards taken are counted for the
 * role. A fight is paid for first, then played, then its damage goes through `hurt` into the
 * climb, and the comrades are told. The clock tells players about opening, closing, a new day and
 * damage done since they were last told.
 */
import type { DungeonBody } from '../../../src/legion/dungeon/LegionDungeonDefine.ts';
import { setting, table } from '../../tables.ts';
import { type Amount, amountOf, amountsOf, grant, note, pay } from '../bag.ts';
import { battle } from '../battle/reports.ts';
import { blowFor, bossSide, type Side, strengthened } from '../battle/sides.ts';
import { watchClock } from '../clock.ts';
import { command, meant } from '../commands.ts';
import { isOpenTo } from '../crossServer/rivals.ts';
import { when } from '../events.ts';
import { daily, dayOf, on, onlyFor, part, push, refuse, type Role, weekly } from '../game.ts';
import { fighterOf } from '../heroes/fighters.ts';
import { sideOf } from '../heroes/heroes.ts';
import { player } from '../player.ts';
import { BOSS_PLACE, bossesOf, type Climb, climbOf, freeFights, hpOf, hurt, isOpen, passedBy, shut, standing } from './climbs.ts';
import { legionOf } from './legions.ts';
import { ownLegion, pushToLegion } from './membership.ts';

// All members of a legion fight the same bosses, floor by floor. Each Monday the tower begins anew.

const SYSTEM = 20;
const Refusal = { notPossible: 1001, usedUp: 1101, taken: 1203 } as const;
const OPEN = 1;
const CLOSED = 0;
const STYLE = 3;
const SIZE = 1.5;

/**
 * Kept with the role, so nothing here gives new fights to who changes their legion.
 */
const own = part('tower', () => ({ day: 0, fights: 0, bought: 0, inspires: 0 }));
const today = daily(own, () => ({ fights: 0, bought: 0, inspires: 0 }));
const awards = part('towerAwards', () => ({ week: 0, floors: [] as number[] }));
const thisWeek = weekly(awards, () => ({ floors: [] }));

const freeLeft = (role: Role) => freeFights() - today(role).fights;

/** The bosses that the legion has reached. Above the last one there is nobody to fight. */
function bossesFor(climb: Climb): DungeonBody {
  const isDone = !table('legdungeons_fubennpc')[standing(climb).floor];
  // Left undefined while a boss remains, so that `stateOf` can fill in whether the tower is open.
  return { npcs: bossesOf(climb), s: isDone ? CLOSED : undefined };
}

function stateOf(role: Role): DungeonBody {
  const { world, id } = role;
  const legion = legionOf(world, id);
  const { bought, inspires } = today(role);
  // The default counts only for an undefined `s`: a finished climb stays closed even while the
  // tower is open.
  const { npcs, s = isOpen(world) ? OPEN : CLOSED } = legion ? bossesFor(climbOf(world, legion)) : { npcs: {}, s: CLOSED };
  return { s, aan: freeLeft(role), bn: bought, in: inspires, prws: thisWeek(role).floors, npcs };
}

onlyFor(4581, (role) => isOpenTo(role, SYSTEM));

const tellAgain = (role: Role) => push(role, 4581, stateOf(role));

// --- fights ---

on(4582, stateOf);

on(4583, (role, { buy }) => {
  const { world, id } = role;
  const legion = ownLegion(role);
  const climb = climbOf(world, legion);
  // Read before the blow, since gifts, boss and damage all go by the floor and health at the start
  // of the fight.
  const { floor, left } = standing(climb);
  const row = table('legdungeons_fubennpc')[floor];
  // Comes before the payment, so that a refusal here costs no fight.
  if (!isOpen(world) || !row) refuse(Refusal.notPossible);
  payForFight(role, buy === 1);
  const side = inspired(sideOf(role), today(role).inspires);
  const { fr, hurt: lost } = battle(role, side, bossOn(floor, left, side), { style: STYLE });
  // `lost` is a share of the full health and includes what was missing before. With 1000 in full,
  // 400 left and 0.75 lost, 750 - 600 = 150 is new damage.
  const isBeaten = hurt(world, legion, climb, Math.max(0, lost * hpOf(floor) - (hpOf(floor) - left)), player(role).name);
  const now = bossesFor(climb);
  const { npcs } = now;
  // A fallen boss changes the whole list, otherwise the one boss is enough. Who fought gets the
  // bosses with the answer instead.
  pushToLegion(world, legion, 4581, isBeaten ? now : { unps: npcs![floor] }, id);
  if (now.s !== undefined) push(role, 4581, { s: now.s });
  const gifts = [row.challengegift, ...(isBeaten ? [row.killgift] : [])].flatMap(amountsOf);
  return { aan: freeLeft(role), bn: today(role).bought, npcs, fr, ob: grant(role, note([], gifts)) };
});

function payForFight(role: Role, isBought: boolean) {
  const state = today(role);
  if (!isBought) {
    if (freeLeft(role) <= 0) refuse(Refusal.usedUp);
    state.fights++;
    return;
  }
  // The count starts at 0, so an allowance of 2 lets 0 and 1 through and refuses at 2. A VIP level
  // without a row allows none.
  if (state.bought >= (table('vip_level')[player(role).vip]?.legdungeonsbuy ?? 0)) refuse(Refusal.usedUp);
  pay(role, [priceOf('buyCost', state.bought)]);
  state.bought++;
}

/** The last price holds on. */
function priceOf(key: 'buyCost' | 'buyinspire', bought: number): Amount {
  const prices = String(setting('legdungeons_init', key)).split(';').map(amountOf);
  // Of three prices, the first purchase (`bought` 0) takes the first, and the third and all later
  // ones take the last.
  return prices[Math.min(bought, prices.length - 1)];
}

/**
 * Inspirations add up and don't multiply: with an addition of 0.1, three of them give an attack of
 * 1.3.
 */
const inspired = (side: Side, inspires: number) =>
  strengthened(side, { attack: 1 + inspires * Number(setting('legdungeons_init', 'addition')) });

/** He strikes as hard as who fights him can bear for some rounds; what he stands is the same for all. */
function bossOn(floor: number, left: number, side: Side): Side {
  const { bossname: name, bosspic } = table('legdungeons_fubennpc')[floor];
  // the effect with a hero's own number shows him large
  const hero = fighterOf(BOSS_PLACE, bosspic, { effects: [bosspic] });
  return bossSide({ ...hero, name, size: SIZE }, { hp: hpOf(floor), now: left, attack: blowFor(side) });
}

on(4584, (role) => {
  ownLegion(role);
  // Also refuses when all bosses are beaten, as `stateOf` then says closed.
  if (stateOf(role).s !== OPEN) refuse(Refusal.notPossible);
  const state = today(role);
  if (state.inspires >= Number(setting('legdungeons_init', 'inspire'))) refuse(Refusal.usedUp);
  pay(role, [priceOf('buyinspire', state.inspires)]);
  state.inspires++;
  return { in: state.inspires };
});

// --- awards: each member takes those of the floors that the legion has passed ---

function take(role: Role, wanted?: number) {
  const passed = passedBy(role.world, ownLegion(role));
  const taken = thisWeek(role).floors;
  if (wanted !== undefined && taken.includes(wanted)) refuse(Refusal.taken);
  // Without `wanted` all open gifts are due at once. If floor 5 is passed, 2, 4 and 6 have gifts
  // and 2 is taken, only 4 is left.
  const due = Object.values(table('legdungeons_fubennpc'))
    .filter(({ id, passgift }) => passgift && id <= passed && !taken.includes(id) && (wanted === undefined || id === wanted));
  if (!due.length) refuse(Refusal.notPossible);
  taken.push(...due.map(({ id }) => id));
  return { prws: taken, ob: grant(role, note([], due.flatMap(({ passgift }) => amountsOf(passgift)))) };
}

on(4585, (role, { plies }) => take(role, plies));
on(4586, (role) => take(role));

// --- the clock, and who comes and goes ---

const seen = part('towerSeen', () => ({ isOpen: false, day: 0, damage: 0, at: 0 }));
/** How often players see what their comrades have done. */
const LOOK = 30_000;

watchClock((role) => {
  const { world, id } = role;
  const last = seen(role);
  const now = { isOpen: isOpen(world), day: dayOf(world.now()) };
  const hasChanged = last.isOpen !== now.isOpen || last.day !== now.day;
  // A change of opening or day is told at once, damage only after `LOOK` has gone by.
  if (!hasChanged && world.now() < last.at + LOOK) return;
  const legion = legionOf(world, id);
  const climb = legion && climbOf(world, legion);
  if (hasChanged) tellAgain(role);
  else if (climb && climb.damage !== last.damage) push(role, 4581, bossesFor(climb));
  // Noted even when nothing was pushed, so the next wait counts from this look.
  Object.assign(last, now, { damage: climb?.damage ?? 0, at: world.now() });
});

when('legionJoined', tellAgain);
when('legionLeft', tellAgain);

/** `POST /tower {"player":"anna","do":"beat","floors":3}`: the legion beats so many bosses; also `shut` and `open`. */
command('tower', (world, body) => {
  for (const role of body.do === 'beat' ? meant(world, body) : []) {
    const legion = ownLegion(role);
    const climb = climbOf(world, legion);
    // What is left is read anew in each round, because every boss that falls brings up the next.
    for (let count = 0; count < (body.floors ?? 1); count++) hurt(world, legion, climb, standing(climb).left, player(role).name);
    pushToLegion(world, legion, 4581, bossesFor(climb));
  }
  if (body.do === 'beat') return;
  shut(world, body.do === 'shut');
  for (const role of world.playing()) tellAgain(role);
});
