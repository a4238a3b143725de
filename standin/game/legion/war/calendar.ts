import { setting } from '../../../tables.ts';
import { DAY, dayOf } from '../../game.ts';

/** Values of `LegionWarState`. */
export const Phase = { none: -1, prepare: 0, join: 1, joinEnd: 2, open: 3, close: 4 } as const;

const HOUR = 3_600_000;
/** Wednesday and Saturday. */
const FIGHT_DAYS = [3, 6];
const JOIN_BEGINS = 8;
const FIGHT_MS = HOUR / 2;
/** The first day of the clock was a Thursday. */
const FIRST_WEEKDAY = 3;

export const weekdayOf = (time: number) => ((dayOf(time) + FIRST_WEEKDAY) % 7) + 1;
const at = (day: number, hour: number) => day * DAY + hour * HOUR;
const joinEnds = () => Number.parseInt(String(setting('legwar_init', 'prepareEndTime')), 10);
export const hours = () => String(setting('legwar_init', 'atkHours')).split(',').map(Number);

/** The next moment at which legions can't sign up any more. */
function nextJoinEnd(now: number) {
  for (let day = dayOf(now); ; day++) {
    const end = at(day, joinEnds());
    if (end > now && FIGHT_DAYS.includes(weekdayOf(end))) return end;
  }
}

/** Fights of the last days, the newest first: when they began. */
export function pastFights(now: number, days: number): number[] {
  const [hour] = hours();
  return Array.from({ length: days }, (_, ago) => at(dayOf(now) - ago, hour)).filter((time) => time + FIGHT_MS < now && FIGHT_DAYS.includes(weekdayOf(time)));
}

/** When a phase ends that begins now, for a legion that fights at that hour. */
export function endOf(phase: number, now: number, hour: number): number {
  if (phase === Phase.prepare) return at(dayOf(now), JOIN_BEGINS) > now ? at(dayOf(now), JOIN_BEGINS) : now + HOUR;
  if (phase === Phase.join) return nextJoinEnd(now);
  if (phase === Phase.joinEnd) return at(dayOf(now), hour) > now ? at(dayOf(now), hour) : now + HOUR / 6;
  if (phase === Phase.open) return now + FIGHT_MS;
  return at(dayOf(now) + 1, 0);
}

export const nextPhase = (phase: number) => (phase + 1) % (Phase.close + 1);
