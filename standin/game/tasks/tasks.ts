import type { TaskRecord, TaskRecords } from '../../../src/tasks/TaskRecord.ts';
import { table } from '../../tables.ts';
import { amountsOf, grant, kind } from '../bag.ts';
import { onNewDay } from '../clock.ts';
import { counted, type Span } from '../counts.ts';
import { when } from '../events.ts';
import { daily, dayOf, on, part, push, refuse, type Role } from '../game.ts';
import { isOpen, levels } from '../campaign/levels.ts';
import { onlineGifts } from '../activities/onlineGift.ts';
import { payDay } from '../social/mail.ts';
import { veteran } from '../veteran.ts';

const NOT_POSSIBLE = 1001;
const TAKEN = 1203;
const DAY_POINTS = 31;
const GLORY_POINTS = 32;

const tasks = part('tasks', () => ({
  day: 0,
  /** Points of the day, tasks claimed and gifts taken for them. */
  points: 0,
  claimed: [] as number[],
  gifts: [] as number[],
  /** Tasks that are finished and not claimed yet. */
  due: [] as number[],
  /** The same for glory, for ever. */
  glory: 0,
  achieved: [] as number[],
  glories: [] as number[],
  /** Claimed tasks of new players. */
  trained: [] as number[],
}));
const today = daily(tasks, () => ({ points: 0, claimed: [], gifts: [], due: [] }), (role, { points, gifts, due }) => {
  const won = due.flatMap((id) => amountsOf(table('mission_daily')[id]?.reward ?? ''));
  const reached = won.reduce((sum, { k, v }) => (k === DAY_POINTS ? sum + Number(v) : sum), points);
  const left = Object.values(table('mission_dailygift')).filter((gift) => isFor(role, gift) && reached >= gift.limit && !gifts.includes(gift.id));
  payDay(role, '每日任务', [...won.filter(({ k }) => k !== DAY_POINTS), ...left.flatMap(({ totalgift }) => amountsOf(totalgift))]);
});

/** The gifts grow with the level. */
function isFor(role: Role, { levelarea }: { levelarea: string }) {
  const [from, to] = levelarea.split(',').map(Number);
  const level = levels(role).passed + 1;
  return from <= level && level <= to;
}

interface TaskRow { id: number; value: number; counts: string; reward: string; next?: number }

export function recordOf(role: Role, { id, value, counts }: Pick<TaskRow, 'id' | 'value' | 'counts'>, span: Span, claimed: number[]): TaskRecord {
  const p = Math.min(counted(role, counts, span), value);
  return { id, p, f: p >= value ? 1 : 0, r: claimed.includes(id) ? 1 : 0 };
}

export const byId = (records: TaskRecord[]): TaskRecords => Object.fromEntries(records.map((record) => [record.id, record]));

/** Of each chain the first task that isn't claimed; of one that is done the last, if it stays. */
function chained(rows: Record<string, TaskRow>, claimed: number[], isLastKept: boolean): TaskRow[] {
  const later = new Set(Object.values(rows).map(({ next }) => next));
  return Object.values(rows).filter(({ id }) => !later.has(id)).flatMap((first) => {
    let row = first;
    while (claimed.includes(row.id) && row.next) row = rows[row.next];
    return isLastKept || !claimed.includes(row.id) ? row : [];
  });
}

const records = {
  daily: (role: Role) => Object.values(table('mission_daily')).filter(({ linked }) => isOpen(role, linked))
    .map((row) => recordOf(role, row, 'day', today(role).claimed)),
  glory: (role: Role) => chained(table('mission_glroy'), tasks(role).achieved, true)
    .map((row) => recordOf(role, row, 'ever', tasks(role).achieved)),
  novice: (role: Role) => chained(table('mission_novice'), tasks(role).trained, false)
    .map((row) => recordOf(role, row, 'ever', tasks(role).trained)),
};

/** What each client knows of the tasks, so that it hears of changes alone. */
const told = new WeakMap<Role, Set<string>>();
const remember = (role: Role) => told.set(role, new Set(textsOf(role)));
const PUSHES = [['daily', 3773, 'udt'], ['glory', 3779, 'udt'], ['novice', 3780, 'unt']] as const;

const textsOf = (role: Role) => PUSHES.flatMap(([name]) => records[name](role).map((record) => name + JSON.stringify(record)));

const nextGift = ({ glories }: { glories: number[] }) => {
  const gifts = Object.values(table('mission_glroygift'));
  return (gifts.find(({ id }) => !glories.includes(id)) ?? gifts.at(-1)!).id;
};

on(3771, (role) => {
  const data = today(role);
  remember(role);
  return {
    dt: byId(records.daily(role)), gt: byId(records.glory(role)), mg: byId(records.novice(role)),
    p: data.points, dg: data.gifts, tc: data.glory, tg: data.glories, nid: nextGift(data), ...onlineGifts(role),
  };
});

when('counted', (role) => {
  today(role).due = records.daily(role).flatMap(({ id, f, r }) => (f && !r ? id : []));
  const known = told.get(role);
  if (!known) return;
  for (const [name, opcode, key] of PUSHES) {
    const changed = records[name](role).filter((record) => !known.has(name + JSON.stringify(record)));
    if (changed.length) push(role, opcode, { [key]: byId(changed) } as never);
  }
  remember(role);
});

onNewDay((role) => {
  const data = today(role);
  // what is done again today has been told of yesterday
  remember(role);
  push(role, 3772, { dt: byId(records.daily(role)), dg: data.gifts, p: data.points, pt: data.glory, ...onlineGifts(role) });
});

kind({
  from: DAY_POINTS,
  to: GLORY_POINTS,
  give(role, id, count) {
    const data = today(role);
    if (id === DAY_POINTS) data.points += count;
    else data.glory += count;
  },
});

/** Takes the reward of a task that is finished, once. */
export function claim(role: Role, open: TaskRecord[], id: number, claimed: number[], reward: string) {
  const task = open.find((one) => one.id === id) ?? refuse(NOT_POSSIBLE);
  if (task.r) refuse(TAKEN);
  if (!task.f) refuse(NOT_POSSIBLE);
  claimed.push(id);
  return grant(role, amountsOf(reward));
}

on(3774, (role, { id }) => {
  const data = today(role);
  const ob = claim(role, records.daily(role), id, data.claimed, table('mission_daily')[id]?.reward);
  return { ob, p: data.points, am: byId(records.daily(role)) };
});

on(3775, (role, { id }) => {
  const data = tasks(role);
  const ob = claim(role, records.glory(role), id, data.achieved, table('mission_glroy')[id]?.reward);
  return { ob, tc: data.glory, am: byId(records.glory(role)) };
});

on(3781, (role, { id }) => {
  const { trained } = tasks(role);
  const row = table('mission_novice')[id];
  const ob = claim(role, records.novice(role), id, trained, row?.reward);
  const sm = records.novice(role).find((task) => task.id === row.next);
  return { ob, id, ...(sm && { sm }) };
});

/** Takes a gift for points, once. */
export function take(role: Role, gift: { id: number; limit: number; totalgift: string } | undefined, points: number, taken: number[]) {
  if (!gift || points < gift.limit) return refuse(NOT_POSSIBLE);
  if (taken.includes(gift.id)) refuse(TAKEN);
  taken.push(gift.id);
  return grant(role, amountsOf(gift.totalgift));
}

on(3776, (role, { id }) => {
  const data = today(role);
  const gift = table('mission_dailygift')[id];
  if (!gift || !isFor(role, gift)) refuse(NOT_POSSIBLE);
  const ob = take(role, gift, data.points, data.gifts);
  // whoever has passed level 10 since then finds it taken
  data.gifts.push(...Object.values(table('mission_dailygift')).filter((other) => other.limit === gift.limit && other !== gift).map((other) => other.id));
  return { ob, dg: data.gifts };
});

on(3777, (role, { id }) => {
  const data = tasks(role);
  if (id !== nextGift(data)) refuse(NOT_POSSIBLE);
  const ob = take(role, table('mission_glroygift')[id], data.glory, data.glories);
  return { ob, tc: data.glory, tg: [id], nid: nextGift(data) };
});

veteran('tasks', ({ world }) => ({
  day: dayOf(world.now()), points: 65, claimed: [10003, 10004], gifts: [6], glory: 190, glories: [2, 3],
  achieved: [20002, 20102, 20202, 20602], trained: [1001, 1002, 1003, 1012, 1017, 1020],
}));
