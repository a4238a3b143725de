/*
 * Runs the monthly season pass: tasks give experience, experience gives levels, and levels give
 * free rewards and, with a bought pass, paid ones. Nearly everything reads the record through
 * `season`, which first brings month, week and day up to date, so no timer has to reset them.
 * `dueOf` works out open level rewards both for claims and for the mail at a season's end. Task
 * changes are pushed by comparing them with what the client was last told.
 */
import type { MedalState } from '../../../src/tasks/seasonPass/MedalModel.ts';
import { setting, table } from '../../tables.ts';
import { type Amount, amountsOf, grant, kind, pay } from '../bag.ts';
import { onNewDay } from '../clock.ts';
import { when } from '../events.ts';
import { dayOf, monthEnd, monthOf, on, part, push, refuse, type Role, weekEnd, weekOf } from '../game.ts';
import { product } from '../pay/payments.ts';
import { sendMail } from '../social/mail.ts';
import { claim, recordOf, take } from './tasks.ts';
import { veteran } from '../veteran.ts';

const EXPERIENCE = 33;
const NOT_POSSIBLE = 1001;
const BOUGHT = 1203;
const VERSIONS = 2;
const MOST = Number(setting('warpass_init', 'maxLv'));

const newSeason = () => ({
  level: 0, exp: 0, base: 0, supreme: 0,
  /** Levels whose free and paid rewards were taken; announcements seen. */
  free: [] as number[], paid: [] as number[], seen: [] as string[], monthly: [] as number[],
});
const newDay = () => ({ daily: [] as number[], points: 0, gifts: [] as number[] });
const passes = part('seasonPass', () => ({ month: 0, week: 0, day: 0, weekly: [] as number[], ...newDay(), ...newSeason() }));

type Pass = ReturnType<typeof passes>;
/**
 * Seasons take turns between two sets of levels: even months use version 1, odd ones version 2.
 */
const versionIn = (month: number) => (month % VERSIONS) + 1;
const levelsIn = (month: number) => Object.values(table('warpass_level')).filter(({ paramver }) => paramver === versionIn(month));

/** What levels have brought that wasn't taken yet. */
function dueOf({ month, level, base, supreme, free, paid }: Readonly<Pass>, isWanted: (level: number) => boolean = () => true) {
  const reached = levelsIn(month).filter((row) => row.level <= level && isWanted(row.level));
  // Paid rewards open with either pass, and for levels reached before buying too, since only the
  // current level counts.
  const due = {
    free: reached.filter(({ id, elitreward }) => elitreward && !free.includes(id)),
    paid: reached.filter(({ id, supreward }) => supreward && (base || supreme) && !paid.includes(id)),
  };
  // Equal things from several levels are added up, so 100 and 50 of one kind become a single 150.
  const sums = new Map<number, number>();
  for (const { k, v } of [...due.free.map((row) => row.elitreward), ...due.paid.map((row) => row.supreward)].flatMap(amountsOf)) {
    sums.set(k, (sums.get(k) ?? 0) + Number(v));
  }
  return { ...due, awards: [...sums].map(([k, v]): Amount => ({ k, v })) };
}

/** A season is a month; its weekly tasks begin anew on Mondays, daily ones and their points at midnight. */
function season(role: Role) {
  // The record stays the same object, but a turnover replaces its arrays. Take them from `season`
  // again rather than keeping them.
  const data = passes(role);
  const now = role.world.now();
  if (data.month !== monthOf(now)) {
    // This must come before the reset, which clears the level and the taken ids and changes the
    // month that picks the level rows.
    const { awards: att } = dueOf(data);
    Object.assign(data, newSeason(), { month: monthOf(now) });
    if (att.length) sendMail(role, { t: '赛季勋章奖励', c: '上个赛季已经结束，这是你还没有领取的等级奖励。', att });
  }
  if (data.week !== weekOf(now)) Object.assign(data, { week: weekOf(now), weekly: [] });
  if (data.day !== dayOf(now)) Object.assign(data, { day: dayOf(now), ...newDay() });
  return data;
}

const versionOf = (role: Role) => versionIn(season(role).month);
const levelsOf = (role: Role) => levelsIn(season(role).month);
const daily = (role: Role) => Object.values(table('warpass_daily')).map((row) => recordOf(role, row, 'day', season(role).daily));
const weekly = (role: Role) => Object.values(table('warpass_week')).map((row) => recordOf(role, row, 'week', season(role).weekly));
const monthly = (role: Role) => Object.values(table('warpass_month')).map((row) => recordOf(role, row, 'month', season(role).monthly));
const tasksOf = (role: Role) => [...daily(role), ...weekly(role), ...monthly(role)];
const giftsOf = (role: Role) => Object.fromEntries(season(role).gifts.map((id) => [id, 1]));

function stateOf(role: Role): MedalState {
  const { level, exp, base, supreme, free, paid, seen, points } = season(role);
  const now = role.world.now();
  return {
    l: level, exp, pv: versionOf(role), baceBuy: base, sb: supreme, ers: free, srs: paid,
    dm: daily(role), wm: weekly(role), mm: monthly(role), p: points, grs: giftsOf(role),
    mcd: monthEnd(now) - now, wcd: weekEnd(now) - now, end: 0, tip: base || supreme || free.length ? 0 : 1, hs: seen,
  };
}

/** What each client knows of its tasks. */
const told = new WeakMap<Role, Set<string>>();
/**
 * Tasks are kept as text, so any change in a record makes it differ from what is remembered.
 */
const remember = (role: Role) => told.set(role, new Set(tasksOf(role).map((task) => JSON.stringify(task))));

function tell(role: Role) {
  remember(role);
  return stateOf(role);
}

on(4402, tell);

when('counted', (role) => {
  const known = told.get(role);
  // Nothing is known until the client has asked with 4402 or a new day has been pushed; until then
  // counting pushes nothing.
  const um = known && tasksOf(role).filter((task) => !known.has(JSON.stringify(task)));
  if (!um?.length) return;
  push(role, 4401, { um });
  remember(role);
});

onNewDay((role) => push(role, 4401, tell(role)));

// experience is given as a thing, wherever it comes from
kind({
  from: EXPERIENCE,
  to: EXPERIENCE,
  give(role, _id, count) {
    const data = season(role);
    data.exp += count;
    // A function, because the level changes inside the loop. The row at index `level` holds the
    // price of the next level, so the rows must be in level order.
    const needed = () => levelsOf(role)[data.level].exp;
    // One gift can raise several levels: if the first two needed 100 and 120, 250 would lead from
    // level 0 to 2 with 30 left. The limit is tested first, so no row is looked up at the top
    // level, where experience just piles up.
    while (data.level < MOST && data.exp >= needed()) {
      data.exp -= needed();
      data.level++;
    }
  },
  given: (role) => push(role, 4401, { l: season(role).level, exp: season(role).exp }),
});

on(4403, (role, { tid }) => {
  const data = season(role);
  const row = table('warpass_daily')[tid];
  // For an unknown `tid` there is no row, so `claim` has to refuse before `row.point` is read
  // below.
  const ob = claim(role, daily(role), tid, data.daily, row?.gift);
  data.points += row.point;
  return { ob, dm: daily(role), p: data.points };
});

on(4404, (role, { tid }) => {
  const { points, gifts } = season(role);
  // `take` runs before `giftsOf`, so the answer shows the gifts as they are afterwards.
  return { ob: take(role, table('warpass_dailygift')[tid], points, gifts), grs: giftsOf(role) };
});

on(4405, (role, { tid }) => {
  const ob = claim(role, weekly(role), tid, season(role).weekly, table('warpass_week')[tid]?.gift);
  return { ob, wm: weekly(role) };
});

on(4406, (role, { tid }) => {
  const ob = claim(role, monthly(role), tid, season(role).monthly, table('warpass_month')[tid]?.gift);
  return { ob, mm: monthly(role) };
});

/** All that is due at these levels. */
function claimLevels(role: Role, isWanted: (level: number) => boolean) {
  const data = season(role);
  const { free, paid, awards } = dueOf(data, isWanted);
  if (!free.length && !paid.length) refuse(NOT_POSSIBLE);
  const [erids, srids] = [free, paid].map((rows) => rows.map(({ id }) => id));
  // These are ids of table rows, not level numbers; `dueOf` looks for the same ids.
  data.free.push(...erids);
  data.paid.push(...srids);
  return { erids, srids, ob: grant(role, awards) };
}

on(4407, (role, { level }) => claimLevels(role, (one) => one === level));
on(4410, (role) => claimLevels(role, () => true));

on(4409, (role, { num }) => {
  const data = season(role);
  if (!Number.isInteger(num) || num < 1 || data.level + num > MOST) refuse(NOT_POSSIBLE);
  // Going from level 3 to 5 costs the rows at index 3 and 4. Payment comes before the raise, and
  // experience already gathered stays.
  pay(role, levelsOf(role).slice(data.level, data.level + num).flatMap(({ buylvmoney }) => amountsOf(buylvmoney)));
  data.level += num;
  return { l: data.level };
});

on(4411, (role, { key }) => {
  const { seen } = season(role);
  // Only keys that exist in the level table are kept, each once, so a client can't fill the list
  // with anything else.
  if (!seen.includes(key) && table('warpass_level')[key]) seen.push(key);
  return { hs: seen };
});

/** The extra rewards of this season, for the supreme pass alone. */
function extraOf(role: Role) {
  // Entries are parted by "|" and begin with the version and a comma. The comma is part of the
  // search, so version 1 does not match an entry for 11.
  const entry = String(setting('warpass_init', 'limitReward')).split('|').find((text) => text.startsWith(`${versionOf(role)},`));
  return amountsOf(entry?.split(',')[1] ?? '');
}

function sell(pid: number, { base = 0, supreme = 0 }, mayBuy: (data: ReturnType<typeof season>) => boolean) {
  product(pid, {
    check: (role) => void (mayBuy(season(role)) || refuse(BOUGHT)),
    // A product that brings both passes is judged by the supreme one, since base alone may come
    // from another product.
    isHad: (role) => Boolean(supreme ? season(role).supreme : season(role).base),
    deliver(role) {
      const data = season(role);
      // What was bought before stays: product 73 brings no base, and the stored 1 is kept.
      Object.assign(data, { base: data.base || base, supreme: data.supreme || supreme });
      push(role, 4408, { baceBuy: data.base, sb: data.supreme });
      return supreme ? grant(role, extraOf(role)) : [];
    },
  });
}

sell(71, { base: 1 }, ({ base }) => !base);
// Both together are sold only to those who have neither; whoever has base goes on with 73.
sell(72, { base: 1, supreme: 1 }, ({ base, supreme }) => !base && !supreme);
sell(73, { supreme: 1 }, ({ base, supreme }) => Boolean(base) && !supreme);

/**
 * The list of taken ids is passed empty, so earlier claims play no part in which tasks count.
 */
const doneOf = (role: Role, rows: Record<string, Parameters<typeof recordOf>[1]>, span: 'week' | 'month') =>
  Object.values(rows).filter((row) => recordOf(role, row, span, []).f).map(({ id }) => id);

veteran('seasonPass', (role) => {
  const now = role.world.now();
  // Row ids here are the version times 100 plus the level: in an even month 101 to 112, which
  // marks all twelve free levels as taken.
  const first = ((monthOf(now) % VERSIONS) + 1) * 100;
  return {
    month: monthOf(now), week: weekOf(now), level: 12, exp: 64, free: Array.from({ length: 12 }, (_, i) => first + i + 1),
    weekly: doneOf(role, table('warpass_week'), 'week'), monthly: doneOf(role, table('warpass_month'), 'month'),
  };
});
