/*
 * Runs the prayer pool: own prayers and friends' help raise its level, and levels reached give
 * rewards to claim once. Prayers and help given or received go through `today`, which empties them
 * on a new day, while level, experience and claims stay. Invented players have no stored pool:
 * theirs is computed from who they are and the time. Help between two roles of the world is
 * recorded on both sides, by `helped` for the giver and `receiveHelp` for the taker; the clock
 * lets invented friends help as well.
 */
import type { HelpRecord, PrayRecord } from '../../../src/fort/FortRecords.ts';
import { setting as settingOf, table } from '../../tables.ts';
import { type Amount, amountOf, amountsOf, grant, pay } from '../bag.ts';
import { watchClock } from '../clock.ts';
import { neighbour, type Neighbour } from '../crowd.ts';
import { daily, DAY, dayOf, MINUTE, on, part, push, refuse, type Role, SECOND, sinceMidnight, type World } from '../game.ts';
import { levels } from '../campaign/levels.ts';
import { chance, choose, type Person, personOf, personOfRole } from '../people.ts';
import { friends } from '../social/friends.ts';
import { veteran } from '../veteran.ts';
import { numberOf, Refusal, setting, sights, untilMidnight } from './common.ts';

const TOP = 10;
const DOUBLE = 1;
/** Friends look in so often. */
const PACE = { least: 4 * MINUTE, more: 16 * MINUTE };

const pool = part('fortPool', ({ world }) => ({
  day: 0,
  lv: 1,
  exp: 0,
  claimed: [] as number[],
  /** Today: own prayers, whom the player has helped, who has helped them. */
  prayers: 0,
  helped: [] as number[],
  helpers: [] as Omit<HelpRecord, 'n' | 'h' | 'lv' | 'ir'>[],
  nextHelp: world.now() + PACE.least,
}));
const today = daily(pool, () => ({ prayers: 0, helped: [], helpers: [] }));

const rowOf = (level: number) => table('fort_praypool')[level];
export const isPoolOpen = (passed: number) => passed >= numberOf('prayPoolOpen');
const isPoolFull = ({ lv, pt }: { lv: number; pt: number }) => lv >= TOP || pt >= numberOf('assistedPray');

function helpRecord(role: Role, { id, m, ae }: Pick<HelpRecord, 'id' | 'm' | 'ae'>): HelpRecord {
  const { name, head, level } = personOf(role.world, id)!;
  return { id, n: name, h: head, lv: level, m, ae, ir: today(role).helped.includes(id) ? 1 : 0 };
}

export function poolRecord(role: Role): PrayRecord {
  const { lv, exp, claimed, prayers, helped, helpers } = today(role);
  return {
    lv, exp, pn: prayers, hn: helped.length, pt: helpers.length, hcd: untilMidnight(role.world), lr: claimed,
    rs: helpers.map((one) => helpRecord(role, one)),
  };
}

function gainExp(role: Role, exp: number) {
  const data = pool(role);
  data.exp += exp;
  // Surplus carries over: with needs of 100 and 150, 270 experience at level 1 ends at level 3
  // with 20 left. A row that needs 0 or less ends the climb; without that test it would raise the
  // level for nothing.
  for (let need = rowOf(data.lv).levelexp; need > 0 && data.exp >= need; need = rowOf(data.lv).levelexp) {
    data.exp -= need;
    data.lv++;
  }
  if (data.lv >= TOP) data.exp = 0;
}

/** "1002:1,100;1021:1,11": each thing comes with a chance in percent. */
function prayerOf(role: Role, level: number, times: number): Amount[] {
  const { itemrewards, goldrewards } = rowOf(level);
  const { passed } = levels(role);
  // Both ends of a row's range belong to it, the last matching row wins, and progress outside them
  // all leaves the gold as it is.
  const multiple = Object.values(table('fort_goldrewards')).findLast(({ mainline }) => {
    const [from, to] = String(mainline).split(',').map(Number);
    return from <= passed && passed <= to;
  })?.goldmultiple ?? 1;
  const gold = amountOf(goldrewards);
  const things = itemrewards.split(';').map((entry) => entry.split(','))
    .filter(([, percent]) => role.world.random() * 100 < Number(percent)).map(([award]) => amountOf(award));
  // Gold is rounded before it is doubled: 105 * 1.5 gives 158, and 316 for a double prayer, not
  // 315. Other things are drawn once, so doubling raises their amount and not their chance.
  return [{ k: gold.k, v: Math.round(Number(gold.v) * multiple) }, ...things].map(({ k, v }) => ({ k, v: Number(v) * times }));
}

on(4507, (role, { type }) => {
  const data = today(role);
  if (!isPoolOpen(levels(role).passed)) refuse(Refusal.notPossible);
  if (data.prayers >= numberOf('prayNum')) refuse(Refusal.usedUp);
  const times = type === DOUBLE ? 2 : 1;
  if (type === DOUBLE) pay(role, [amountOf(setting('payAssitPray').split(',')[1])]);
  // Drawn at the level the pool has before this prayer, since `gainExp` may raise it; the
  // experience, too, is that of the old level.
  const awards = prayerOf(role, data.lv, times);
  data.prayers++;
  gainExp(role, rowOf(data.lv).exprewards * times);
  return { ob: grant(role, awards), pp: poolRecord(role) };
});

on(4509, (role) => ({ pp: poolRecord(role) }));
on(4535, (role) => ({ pp: poolRecord(role) }));

on(4511, (role, { lv }) => {
  const data = pool(role);
  // -1 marks a level without rewards and also serves for a missing row, so both are refused alike.
  const awards = rowOf(lv)?.levelrewards ?? '-1';
  if (lv > data.lv || awards === '-1') refuse(Refusal.notPossible);
  if (data.claimed.includes(lv)) refuse(Refusal.claimed);
  data.claimed.push(lv);
  return { ob: grant(role, amountsOf(awards)), pp: { lr: data.claimed } };
});

// others' pools

/** An invented player's pool: the busier they are, the sooner friends have filled it. */
function poolOfNeighbour({ id, level, zeal }: Neighbour, now: number) {
  // Level 25 with zeal 0.4 gives 10 * 0.5 = 5; level 15 or below ends at 1.
  const lv = Math.max(1, Math.min(TOP, Math.round((level - 15) * (0.3 + 0.5 * zeal))));
  const share = sinceMidnight(now) / DAY;
  return { lv, exp: Math.floor(rowOf(lv).levelexp * chance(id, now / DAY)), pt: Math.floor(numberOf('assistedPray') * share * (0.4 + zeal)) };
}

/** Somebody's pool as the player sees it. */
export function poolSeen(role: Role, id: number) {
  const { world } = role;
  const one = neighbour(id);
  const other = world.find(id);
  const isHelped = today(role).helped.includes(id);
  const of = one ? poolOfNeighbour(one, world.now()) : { ...today(other!), pt: today(other!).helpers.length };
  // The player's help to an invented player is stored only in `helped`, so it is added here; a
  // role's `helpers` hold it already.
  return { lv: of.lv, exp: of.exp, pt: of.pt + (one && isHelped ? 1 : 0), ih: isHelped ? 1 : 0 };
}

/** 1: the player can help; 0: they have; nothing: nobody can. */
export function needOf(role: Role, { id, passed }: Person) {
  if (!isPoolOpen(passed)) return undefined;
  const seen = poolSeen(role, id);
  // `ih` is asked first: a pool that the player's own help has filled still gives 0.
  return seen.ih ? 0 : isPoolFull(seen) ? undefined : 1;
}

function helped(role: Role, ids: readonly number[]) {
  const { world } = role;
  const data = today(role);
  // Repeats, the player's own id, unknown people and pools that need no help drop out silently;
  // only an empty rest is refused.
  const fresh = [...new Set(ids)].filter((id) => {
    const person = id === role.id ? undefined : personOf(world, id);
    return person && needOf(role, person) === 1;
  });
  if (!fresh.length) refuse(Refusal.notPossible);
  // Too many at once refuse the whole batch: with a limit of 10 and 8 helped, 3 more change
  // nothing.
  if (data.helped.length + fresh.length > numberOf('assistPray')) refuse(Refusal.usedUp);
  // Must precede the records below, which read `helped` to show that help was returned and to
  // count it in the visited pool.
  data.helped.push(...fresh);
  for (const id of fresh) {
    const other = world.find(id);
    if (other) receiveHelp(other, personOfRole(role));
  }
  const returned = data.helpers.find(({ id }) => fresh.includes(id));
  const { visited } = sights(role);
  const awards = amountsOf(setting('assistPrayRewards')).map(({ k, v }) => ({ k, v: Number(v) * fresh.length }));
  return {
    pp: { hn: data.helped.length, hcd: untilMidnight(world), ...(returned && { ur: helpRecord(role, returned) }) },
    ...(fresh.includes(visited) && { mg: poolSeen(role, visited) }), lf: fresh, ob: grant(role, awards),
  };
}

on(4508, (role, { fid }) => helped(role, [Number(fid)]));
on(4536, (role, { fids }) => helped(role, String(fids).split(',').map(Number)));

/** Somebody has helped the role's pool: it rises, and the player sees by whom. */
export function receiveHelp(role: Role, { id }: Pick<Person, 'id'>) {
  const data = today(role);
  const ae = numberOf('assistedPrayExp');
  data.helpers.unshift({ id, m: role.world.now(), ae });
  gainExp(role, ae);
  push(role, 4527, { pp: poolRecord(role) });
}

watchClock((role) => {
  const { world } = role;
  const data = today(role);
  const now = world.now();
  if (data.nextHelp > now) return;
  // Set even if nobody turns out willing, so the next attempt waits four minutes plus a share of
  // sixteen.
  data.nextHelp = now + PACE.least + PACE.more * chance(now / SECOND, role.id);
  const isWilling = (id: number) => neighbour(id) && !data.helpers.some((one) => one.id === id);
  const willing = friends(role).friends.filter(isWilling);
  if (willing.length && isPoolOpen(levels(role).passed) && !isPoolFull({ lv: data.lv, pt: data.helpers.length })) {
    receiveHelp(role, { id: choose(willing, now / SECOND) });
  }
});


veteran('fortPool', ({ world }: { world: World }) => {
  const now = world.now();
  const ids = [900_019, 900_020];
  // Today's number keeps `today` from emptying prayers and helpers at first use.
  return {
    day: dayOf(now), lv: 6, exp: 210, claimed: [2, 3, 4], prayers: 1, helped: [900_019],
    helpers: ids.filter((id) => neighbour(id)).map((id, place) => ({ id, m: now - (place + 1) * 37 * MINUTE, ae: Number(settingOf('fort_init', 'assistedPrayExp')) })),
    nextHelp: now + PACE.least,
  };
});
