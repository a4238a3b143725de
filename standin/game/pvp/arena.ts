/*
 * Runs the arena, where players fight for places on a ladder that the whole world shares. The
 * ladder module holds the places; the role's own part keeps its fights left, purchases, best place
 * and records. A challenge is checked against the ladder, uses up a fight and goes through meet,
 * which lets the two fight, swaps their places after a win and stores the record. Fights started
 * by climbing invented players take the same path from the clock watcher. Afterwards the changed
 * state is pushed to those who play and have joined.
 */
import type { ArenaView, ArenaFightRecord } from '../../../src/pvp/arena/ArenaInfo.ts';
import { setting as settingOf, table } from '../../tables.ts';
import { activity } from '../activities.ts';
import { amountsOf, grant, pay } from '../bag.ts';
import { type Bout, keepsBouts, playersFight } from '../battle/bouts.ts';
import { lineUp, lineUpOfPlayer } from '../battle/lineUps.ts';
import { onNewDay, watchClock } from '../clock.ts';
import { command, meant } from '../commands.ts';
import { neighbour } from '../crowd.ts';
import { tell } from '../events.ts';
import { daily, HOUR, on, part, push, refuse, type Role, type World } from '../game.ts';
import { Kind } from '../heroes/appearance.ts';
import { shopCondition } from '../inventory/shops.ts';
import { moreFights } from '../pay/cards.ts';
import { chance, personOf, seenAs } from '../people.ts';
import { player } from '../player.ts';
import { veteran } from '../veteran.ts';
import { enter, holderOf, lastPlace, letClimb, payPlaces, placeOf, reachOf, swap } from './ladder.ts';
import { ranking } from './rankings.ts';

declare global {
  interface Happenings {
    /** Somebody was challenged in the arena. */
    arenaFought: { isWon: boolean; place: number };
  }
}

/**
 * What the client lists of a fight, together with what is needed to show it again. The record list
 * leaves out sides, dice and style, while keepsBouts finds the whole entry by its uuid.
 */
type KeptFight = ArenaFightRecord & Bout;

const STYLE = 6;
const LINE_UP = 3;
const MORE_FIGHTS = 5;
const KEPT = 20;
const TOP = 3;
/** Who may challenge the first three. */
const NEAR_TOP = 10;
const RANKING = 4;
/** Number of places that a player sees of the ladder: from the first on, or the first three and their neighbours. */
const SHOWN = 8;
const FIRST_FIGURE = 100_001;
const Refusal = { notPossible: 1001, usedUp: 1101, hasMoved: 354 };
const Sweep = { once: 1, all: 2 };

const setting = (name: string) => String(settingOf('arena_init', name));

const arena = part('arena', ({ world }) => ({
  day: 0,
  /** Bought today. */
  bought: 0,
  /** Fights left, and since when the next one is coming back. */
  left: Number(setting('fightInitCount')), since: world.now(),
  best: 0,
  /** The place that it begins on; 0: the last one. */
  begins: 0,
  records: [] as KeptFight[],
}));
const today = daily(arena, () => ({ bought: 0 }));

veteran('arena', () => ({ begins: 24, best: 19 }));

/** Fights come back one by one up to the usual number; bought ones come on top. */
function fights(role: Role) {
  const data = today(role);
  const now = role.world.now();
  const wait = Number(setting('recoverTime')) * 1000;
  const most = Number(setting('fightInitCount')) + moreFights(role, MORE_FIGHTS);
  // Negative while bought fights exceed the usual number, and then nothing is added or taken away.
  // With a wait of 10 minutes, 2 of 5 left and 25 minutes gone, 2 come back.
  const back = Math.min(Math.floor((now - data.since) / wait), most - data.left);
  if (back > 0) {
    data.left += back;
    // Moves on by whole waits only, so the 5 minutes left over in that example count towards the
    // next fight.
    data.since += back * wait;
  }
  // At the full number the clock stands still at now; the wait begins when a fight is used.
  if (data.left >= most) data.since = now;
  return { data, rt: data.left < most ? data.since + wait - now : 0 };
}

function use(role: Role, count: number) {
  const { data } = fights(role);
  // Counts below 1 are refused too, which stops a sweep of everything when no fight is left.
  if (data.left < count || count < 1) refuse(Refusal.usedUp);
  data.left -= count;
}

// who is seen

function entryOf(world: World, place: number): ArenaView {
  const { id, name, power, looks } = personOf(world, holderOf(world, place)!)!;
  return { aid: id, r: place, n: name, s: String(power), m: looks[Kind.skin] ?? FIRST_FIGURE, ap: looks };
}

/**
 * Builds what the screen shows: the places around the player in avl and the first three in tvl. Up
 * to place 6 that is simply places 1 to 8; further down it is five places, a step apart, where the
 * step comes from reachOf.
 */
function listsOf(role: Role) {
  const { world } = role;
  const own = placeOf(world, role.id);
  const last = lastPlace(world);
  const step = reachOf(own);
  const isNearTop = own <= SHOWN - 2;
  const below = Math.min(last, own + step);
  const above = [3, 2, 1].map((steps) => own - steps * step);
  // On place 50 with a step of 4 the list is 38, 42, 46, 50, 54. If 50 is the last place, nobody
  // is below, and a fourth one above fills the gap: 34, 38, 42, 46, 50.
  const near = below > own ? [...above, own, below] : [own - 4 * step, ...above, own];
  const places = isNearTop ? Array.from({ length: SHOWN }, (_, i) => i + 1) : near;
  const entries = (list: readonly number[]) => list.map((place) => entryOf(world, place));
  return { avl: entries(places), tvl: entries(Array.from({ length: TOP }, (_, i) => i + 1)), rcd: 0 };
}

function stateOf(role: Role) {
  const { data, rt } = fights(role);
  const r = placeOf(role.world, role.id);
  // The smaller number is the better place, and 0 means that none is known yet, so 0 must not
  // enter the comparison.
  data.best = data.best ? Math.min(data.best, r) : r;
  return { r, hr: data.best, bn: data.bought, hn: data.left, rt, ...listsOf(role) };
}

const hasJoined = ({ world, id }: Role) => placeOf(world, id) > 0;

/** Whoever opens the arena gets a place at once. One with a past has met others there already. */
function join(role: Role) {
  const { world, id } = role;
  const { begins } = arena(role);
  if (!hasJoined(role)) {
    enter(world, id, begins || undefined);
    // Runs for hours 20, 16, 12, 8 and 4, oldest first, and not at all if begins is 0. At 16 and 8
    // the role attacks the place above; otherwise the one below attacks it. Its place is read anew
    // in each round, because the fight before may have moved it.
    for (let hours = begins && 20; hours > 0; hours -= 4) {
      const isAttack = hours % 8 === 0;
      const other = holderOf(world, placeOf(world, id) + (isAttack ? -1 : 1))!;
      const [attacker, defender] = isAttack ? [id, other] : [other, id];
      meet(world, attacker, defender, chance(hours, id), world.now() - hours * HOUR);
    }
  }
  pass(world);
}

// fights

/** Two players fight; the places change if the lower one wins, and those who really play keep it in their records. */
function meet(world: World, attacker: number, defender: number, dice: number, time: number) {
  const { bout, fr, left } = playersFight(world, attacker, defender, dice, STYLE);
  const [one, other] = [attacker, defender].map((id) => personOf(world, id)!);
  // The number of places won, so it has to be worked out before the swap: 24 beating 20 gives 4. A
  // lost attack gives 0.
  const ar = fr.w ? placeOf(world, attacker) - placeOf(world, defender) : 0;
  const kept: KeptFight = {
    ...bout,
    uuid: `${time}_${attacker}_${defender}`, ai: attacker, ah: one.head, an: one.name, dh: other.head, dn: other.name, w: fr.w, ar, time,
  };
  if (fr.w) swap(world, attacker, defender);
  // Only real players are found as roles; invented ones drop out of the list and keep no records.
  for (const role of [attacker, defender].flatMap((id) => world.find(id) ?? [])) {
    const data = arena(role);
    // Newest first; beyond 20 the oldest falls off.
    data.records = [kept, ...data.records].slice(0, KEPT);
  }
  fr.aa.dn = Object.values(left).filter((hp) => hp <= 0).length;
  return fr;
}

/** Those who play see what has changed. */
function tellOthers(world: World, except?: Role) {
  for (const role of world.playing()) if (role !== except && hasJoined(role)) push(role, 3657, stateOf(role));
}

/**
 * Lets letClimb call back for the attacks on real players. The dice come from the time and the two
 * ids, so the same attack would draw the same number again. The player attacked is told at once,
 * the others once at the end.
 */
function pass(world: World) {
  const hasChanged = letClimb(world, (attacker, role, time) => {
    meet(world, attacker, role.id, chance(time / 1000, attacker, role.id), time);
    push(role, 3656, stateOf(role));
  });
  if (hasChanged) tellOthers(world);
}
watchClock(({ world }) => pass(world));
onNewDay((role) => hasJoined(role) && push(role, 3656, stateOf(role)));

/** Whom the client saw on a place; refuses if they aren't there any more. */
function mustStand(role: Role, place: number, id = holderOf(role.world, place)): number {
  // Without an id from the client, the default is the present holder, and only an empty place is
  // refused. Number evens out ids sent as text.
  if (!id || holderOf(role.world, place) !== Number(id)) refuse(Refusal.hasMoved);
  return Number(id);
}

on(3651, (role) => {
  join(role);
  return stateOf(role);
});
on(3658, stateOf);
on(3659, stateOf);

// Asks before a fight whether both still stand where the client saw them. It doesn't refuse: c is
// 1 if something has moved, and fresh lists come along.
on(3661, (role, { myRank, targetId, rank }) => {
  const isThere = placeOf(role.world, role.id) === Number(myRank) && holderOf(role.world, rank) === Number(targetId);
  if (isThere) return { c: 0 };
  push(role, 3656, stateOf(role));
  const { avl, rcd } = listsOf(role);
  return { c: 1, avl, rcd };
});

on(3654, (role, { r, t }) => {
  const { world } = role;
  const own = placeOf(world, role.id);
  const target = mustStand(role, r, t);
  // Challenges go upwards only, and the first three can be reached from place 10 or better: 10 may
  // challenge 3, 11 may not. This stands before use, so a refused challenge costs no fight.
  if (!own || own <= r || (r <= TOP && own > NEAR_TOP)) refuse(Refusal.notPossible);
  use(role, 1);
  const fr = meet(world, role.id, target, world.random(), world.now());
  const ob = grant(role, amountsOf(setting(fr.w ? 'victory' : 'fail')));
  // Read again after meet, since a win has swapped the places.
  const place = placeOf(world, role.id);
  tell(role, 'arenaFought', { isWon: Boolean(fr.w), place });
  const other = world.find(target);
  if (other) push(other, 3656, stateOf(other));
  if (fr.w) tellOthers(world, role);
  return { ...stateOf(role), fr, ob };
});

on(3655, (role, { n, r }) => {
  const own = placeOf(role.world, role.id);
  mustStand(role, r);
  // The reverse of a challenge: a sweep is only for places below the player's own. No fight is
  // played; it pays as a victory and leaves the ladder as it is.
  if (!own || own >= r || !Object.values(Sweep).includes(n)) refuse(Refusal.notPossible);
  const count = n === Sweep.all ? fights(role).data.left : 1;
  use(role, count);
  const awards = amountsOf(setting('victory')).map(({ k, v }) => ({ k, v: Number(v) * count }));
  // Told once per fight, so that listeners count a sweep of 5 as 5 fights.
  for (let i = 0; i < count; i++) tell(role, 'arenaFought', { isWon: true, place: own });
  return { ob: grant(role, awards), ...stateOf(role) };
});

on(3653, (role, { n }) => {
  const { data } = fights(role);
  const most = Number(setting('initialBuy')) + Number(table('vip_level')[player(role).vip]?.arenabuy ?? 0);
  if (!Number.isInteger(n) || n < 1 || data.bought + n > most) refuse(Refusal.usedUp);
  // The setting separates prices by commas, whereas amountsOf is given lists with semicolons.
  const prices = amountsOf(setting('buyCost').replaceAll(',', ';'));
  // Prices go by how many were bought today, and the last one holds for the rest. With prices 20,
  // 30, 50 and 2 already bought, 2 more cost 50 + 50.
  const costs = Array.from({ length: n }, (_, i) => prices[data.bought + i] ?? prices.at(-1)!);
  // Paid as one sum in the kind of the last price, so the prices in the setting have to share one
  // kind.
  pay(role, [{ k: costs.at(-1)!.k, v: costs.reduce((sum, { v }) => sum + Number(v), 0) }]);
  data.bought += n;
  // May go above the usual number; fights leaves such a surplus alone.
  data.left += n;
  const { hn, bn, rt } = stateOf(role);
  return { hn, bn, rt };
});

on(3660, (role) => ({ arvs: arena(role).records.map(({ sides: _, dice: __, style: ___, ...record }) => record) }));

keepsBouts((role, uid) => arena(role).records.find(({ uuid }) => uuid === uid));

// whose line-up is shown before a fight
lineUp(LINE_UP, ({ world }, key) => lineUpOfPlayer(world, Number(key)));

ranking(RANKING, {
  isInOrder: true,
  entries: ({ world, id }) => ({
    own: id,
    all: Array.from({ length: lastPlace(world) }, (_, i) => personOf(world, holderOf(world, i + 1)!)!).map((one) => ({
      i: one.id, n: one.name, v: one.power, icon: one.head, sid: one.sid, srv: `S${one.sid}`, ...seenAs(one),
    })),
  }),
});

// Needs hasJoined, because somebody off the ladder has place 0, which would pass as better than
// any place asked for.
shopCondition(102, (role, place) => hasJoined(role) && placeOf(role.world, role.id) <= place);

/** By command only: while it runs, the arena's screen tells the player's rank. */
activity(10024, {
  template: { n: '竞技排名' }, runs: { lasts: 0, every: 1 },
  record: (role) => ({ vo: { rm: placeOf(role.world, role.id) } }),
});

/** `attack`: somebody from below challenges the player now. `place`: the player stands there. `pay`: as at midnight. `fights`: so many are left. */
command('arena', (world, { do: what, place, fights: left, ...to }) => {
  if (what === 'pay') payPlaces(world);
  for (const role of meant(world, to).filter(hasJoined)) {
    if (place) enter(world, role.id, place);
    if (left !== undefined) arena(role).left = left;
    const attacker = holderOf(world, placeOf(world, role.id) + 1);
    // Only an invented player directly below is made to attack; if a real one stands there,
    // nothing happens.
    if (what === 'attack' && attacker && neighbour(attacker)) meet(world, attacker, role.id, world.random(), world.now());
    push(role, 3656, stateOf(role));
  }
});
