import { type Changed, isListed, isOpen, mustBeListed, mustRun, refresh, roundFor, settle, whenGone } from '../activities.ts';
import { type Amount, grant, keepPoints, note } from '../bag.ts';
import { watchClock } from '../clock.ts';
import { counted, isStanding } from '../counts.ts';
import { when } from '../events.ts';
import { daily, part, refuse, type Role } from '../game.ts';
import { product } from '../pay/payments.ts';
import { rankPage } from '../pvp/rankings.ts';
import { sendMail } from '../social/mail.ts';

// What most events are made of.

const NOT_POSSIBLE = 1001;
const CLAIMED = 1203;
/** Before a role has seen any round: what a veteran has belongs to the present one. */
const NONE = -1;

/**
 * As `part`, but each round of the activity begins it anew. `over` runs once when a round has ended, also for who comes
 * back after the next one has begun: it pays what the round still owes, and reads what it is given.
 */
export function inRound<T extends object>(
  activity: number, name: string, initial: (role: Role) => T, over?: (role: Role, state: T) => void,
) {
  const of = part(name, (role) => ({ ...initial(role), round: NONE, isOver: false }));
  const end = (role: Role, state: ReturnType<typeof of>) => {
    if (state.isOver) return;
    state.isOver = true;
    over?.(role, state as T);
  };
  const now = (role: Role): T => {
    const state = of(role);
    const round = roundFor(role, activity);
    if (state.round === NONE) state.round = round;
    if (state.round === round) return state as T;
    settle(role, activity);
    end(role, state);
    return Object.assign(state, initial(role), { round, isOver: false }) as T;
  };
  if (over) {
    watchClock((role) => {
      now(role);
      if (!isOpen(role, activity)) end(role, of(role));
    });
  }
  return now;
}

export interface RankPrize {
  /** First and last rank, and the points that they need. */
  from: number;
  to: number;
  least?: number;
  awards: Amount[];
}

/** Mails the prize of the rank that so many points make among the invented players. `name` is that of the ranking. */
export function payRank(role: Role, name: string, points: number, of: Parameters<typeof rankPage>[1]['of'], prizes: readonly RankPrize[]) {
  const { r } = rankPage(role, { own: () => points, of }, 1, 1).me;
  const prize = points > 0 && prizes.find(({ from, to, least = 0 }) => from <= r && r <= to && points >= least);
  if (prize) sendMail(role, { t: `${name}奖励`, c: `活动已经结束，你在${name}中排名第 ${r}。`, att: prize.awards });
}

/** A table as records have it. */
export const byId = <Row extends { id: number }>(rows: readonly Row[]) => Object.fromEntries(rows.map((row) => [row.id, row]));

type Owed = (role: Role) => Amount[];
const debts = new Map<number, Owed[]>();

/** What an event still owes when it goes comes by mail, all of it in one. `owed` notes that it has been paid. */
export function owes(activity: number, owed: Owed) {
  const all = debts.get(activity) ?? [];
  debts.set(activity, [...all, owed]);
  if (all.length) return;
  whenGone(activity, (role, name) => {
    const att: Amount[] = [];
    // points for a task, or a box, may open another box
    for (let more: Amount[]; (more = debts.get(activity)!.flatMap((one) => one(role))).length;) note(att, keepPoints(role, more));
    if (att.length) sendMail(role, { t: `${name}奖励`, c: `${name}已经结束，这是你还没有领取的奖励。`, att });
  });
}

export interface Prize {
  id: number;
  awards: Amount[];
  isReached: boolean;
  /** It is paid for, and owed though its day hasn't come. */
  isPaid?: boolean;
  /** What else comes of taking it. */
  then?(role: Role): void;
}

/**
 * Boxes, steps and days of an event, each taken once: `taken` is where that is kept. They can be claimed as long as the
 * event is listed; what is left when it goes comes by mail. Answers what claims one.
 */
export function prizes(activity: number, taken: (role: Role) => number[], all: (role: Role) => readonly Prize[]) {
  owes(activity, (role) => {
    const left = all(role).filter(({ id, isReached, isPaid }) => (isReached || isPaid) && !taken(role).includes(id));
    taken(role).push(...left.map(({ id }) => id));
    for (const { then } of left) then?.(role);
    return left.flatMap(({ awards }) => awards);
  });
  return (role: Role, id: number): Amount[] => {
    mustBeListed(role, activity);
    const prize = all(role).find((one) => one.id === id) ?? refuse(NOT_POSSIBLE);
    claim(taken(role), id, prize.isReached);
    prize.then?.(role);
    return grant(role, prize.awards);
  };
}

/** The same for a single award, taken when `state` has 1 under its key. */
export const flagged = <Key extends string>(
  activity: number, award: (role: Role) => Omit<Prize, 'id' | 'then'>, state: (role: Role) => Record<Key, number>, key: Key,
) => {
  const claimIt = prizes(activity, (role) => (state(role)[key] ? [1] : []), (role) => [{
    ...award(role), id: 1,
    then: () => {
      (state(role) as Record<string, number>)[key] = 1;
    },
  }]);
  return (role: Role): Amount[] => claimIt(role, 1);
};

/** Boxes as tables have them, by what they need: `{ 100: [...], 300: [...] }`. */
export const stepsTo = (boxes: Readonly<Record<number, readonly Amount[] | Amount[]>>, reached: number): Prize[] =>
  Object.entries(boxes).map(([at, awards]) => ({ id: Number(at), awards: [...awards], isReached: reached >= Number(at) }));

/** Takes something once, or refuses. */
export function claim(taken: number[], id: number, isReached: boolean) {
  if (!isReached) refuse(NOT_POSSIBLE);
  if (taken.includes(id)) refuse(CLAIMED);
  taken.push(id);
}

export interface EventTask {
  id: number;
  /** What it counts: a word of `counted`, or the event's own figure. */
  of: string | ((role: Role) => number);
  v: number;
  r: Amount[];
  /** Its points, for instance. */
  then?(role: Role): void;
}

interface Progress {
  p: number;
  /** Finished, and received. */
  f: 0 | 1;
  r: 0 | 1;
}
export type AllProgress = Record<number, Progress>;

/**
 * Tasks of each day, or of the whole round: counts them, tells the client of progress by the fields that `told` makes
 * of it, and hands out each task's awards once. A second list of one event is kept under a `name` of its own.
 */
export function eventTasks<Id extends number>(
  activity: Id, tasks: readonly EventTask[], told: (progress: AllProgress, role: Role) => Changed<Id>, span: 'day' | 'round' = 'day',
  name = `tasks${activity}`,
) {
  const countedOnes = tasks.flatMap(({ of }) => (typeof of === 'string' && !isStanding(of) ? of : []));
  /** What was counted before the round began. */
  const before = (role: Role) => Object.fromEntries(countedOnes.map((of) => [of, counted(role, of, 'ever')]));
  const round = inRound(activity, name, (role) => (
    { day: 0, taken: [] as number[], before: before(role) as Record<string, number>, reached: undefined as AllProgress | undefined }
  ));
  const state = span === 'day' ? daily(round, () => ({ taken: [], reached: undefined })) : round;

  function progress(role: Role, { id, of, v }: EventTask): Progress {
    const { taken, before: counts, reached } = state(role);
    const r = taken.includes(id) ? 1 : 0;
    // what is done after the end counts no more
    if (!isOpen(role, activity)) return { p: 0, f: 0, ...reached?.[id], r };
    const all = typeof of === 'function' ? of(role) : counted(role, of, span === 'day' ? 'day' : 'ever');
    const p = Math.min(v, span === 'round' && typeof of === 'string' ? all - (counts[of] ?? 0) : all);
    return { p, f: p >= v ? 1 : 0, r };
  }
  function progressOf(role: Role, some = tasks): AllProgress {
    const now = Object.fromEntries(some.map((task) => [task.id, progress(role, task)]));
    if (some === tasks && isOpen(role, activity)) state(role).reached = now;
    return now;
  }

  when('counted', (role) => {
    if (!isOpen(role, activity)) return;
    const before = JSON.stringify(state(role).reached);
    const now = progressOf(role);
    if (before !== JSON.stringify(now)) refresh(role, activity, told(now, role));
  });

  const claimOne = prizes(activity, (role) => state(role).taken, (role) => (
    tasks.map((task) => ({ id: task.id, awards: task.r, isReached: progress(role, task).f === 1, then: task.then }))
  ));

  return {
    progressOf,
    /** The awards, and the task as it is now. */
    claim(role: Role, id: number) {
      const ob = claimOne(role, id);
      return { progress: progressOf(role, tasks.filter((task) => task.id === id)), ob };
    },
  };
}

export interface EventPack {
  id: number;
  pid: number;
  /** How often it can be bought; without it, or below 1, any number of times. */
  limit?: number;
  awards: Amount[] | ((role: Role) => Amount[]);
  /** Without it, as long as the event runs. */
  isOnSale?(role: Role): boolean;
}

/**
 * Sells packs for money or gift coins. `bought` is where their numbers are kept; `told` makes of them what the client's
 * record calls them. The goods travel with it.
 */
export function eventPacks<Id extends number>(
  activity: Id, packs: readonly EventPack[], bought: (role: Role) => Record<number, number>,
  told: (bought: Record<number, number>) => Changed<Id>,
) {
  for (const { id, pid, limit = 0, awards, isOnSale } of packs) {
    product(pid, {
      check(role) {
        mustRun(role, activity);
        if ((limit > 0 && (bought(role)[id] ?? 0) >= limit) || isOnSale?.(role) === false) refuse(NOT_POSSIBLE);
      },
      // a pack without goods opens something
      isHad: (role) => typeof awards !== 'function' && !awards.length && ((bought(role)[id] ?? 0) > 0 || !isListed(role, activity)),
      deliver(role) {
        const counts = bought(role);
        counts[id] = (counts[id] ?? 0) + 1;
        const ob = grant(role, typeof awards === 'function' ? awards(role) : awards);
        refresh(role, activity, { ...told(counts), ob } as Changed<Id>);
        return [];
      },
    });
  }
}
