import { table } from '../../tables.ts';
import { watchClock } from '../clock.ts';
import { dayOf, dayStart, push, type Role, timeOfDay } from '../game.ts';
import { isOpen, levelShare } from './levels.ts';

/** Of an event today, as the client knows them. */
export const LimitState = { waiting: 1, running: 2, over: 3 } as const;

/** One run of an event: fights are possible between these times. */
export interface Turn { opens: number; ends: number }
type StateOf = (role: Role) => number | undefined;
const events = new Map<number, StateOf>();
const told = new WeakMap<Role, string>();

/**
 * An event that the campaign shows while it waits, runs and is over: the row of "dragon_limitedactivities" that leads to
 * it. Where it has nothing to say of a role, the hours of that row hold.
 */
export const limitedActivity = (link: number, stateOf: StateOf) => void events.set(link, stateOf);

/** Its runs on a day. */
export function turnsOn(day: number, link: number): Turn[] {
  const { time } = Object.values(table('dragon_limitedactivities')).find((row) => row.link === link)!;
  return time.split(';').map((run) => {
    const [opens, ends] = run.split('|').map((clock) => dayStart(day) + timeOfDay(clock));
    return { opens, ends };
  });
}

function stateByHours(link: number, now: number): number {
  const next = turnsOn(dayOf(now), link).find(({ ends }) => ends > now);
  return !next ? LimitState.over : next.opens > now ? LimitState.waiting : LimitState.running;
}

/** How they stand for the player, who sees what they have reached. */
function statesOf(role: Role): Record<number, number> {
  const rows = Object.entries(table('dragon_limitedactivities')).filter(([, { link }]) => isOpen(role, link));
  return Object.fromEntries(rows.map(([id, { link }]) => [id, events.get(link)?.(role) ?? stateByHours(link, role.world.now())]));
}

levelShare((role) => {
  const qe = statesOf(role);
  told.set(role, JSON.stringify(qe));
  return { qe };
});

watchClock((role) => {
  const qe = statesOf(role);
  if (!told.has(role) || told.get(role) === JSON.stringify(qe)) return;
  told.set(role, JSON.stringify(qe));
  push(role, 3522, { qe });
});
