import { setting } from '../../../tables.ts';
import { dayOf, dayStart, HOUR } from '../../game.ts';

/** Values of `LegionWarState`. */
export const Phase = { none: -1, prepare: 0, join: 1, joinEnd: 2, open: 3, close: 4 } as const;

const JOIN_BEGINS = 8;
const FIGHT_MS = HOUR / 2;
/** The first day of the clock was a Thursday. */
const FIRST_WEEKDAY = 3;

export const weekdayOf = (time: number) => ((dayOf(time) + FIRST_WEEKDAY) % 7) + 1;
const at = (day: number, hour: number) => dayStart(day) + hour * HOUR;
/** A setting of the war that is a number. */
export const warNumber = (name: string) => Number(setting('legwar_init', name));
const joinEnds = () => Number.parseInt(String(setting('legwar_init', 'prepareEndTime')), 10);
export const hours = () => String(setting('legwar_init', 'atkHours')).split(',').map(Number);

/** Fights of the last days, the newest first: when they began. */
export function pastFights(now: number, days: number): number[] {
  const [hour] = hours();
  return Array.from({ length: days }, (_, ago) => at(dayOf(now) - ago, hour)).filter((time) => time + FIGHT_MS < now);
}

/** Each day has a war: when a phase of it ends that begins now, for a legion that fights at that hour. */
export function endOf(phase: number, now: number, hour: number): number {
  const next = (of: number) => at(dayOf(now) + (at(dayOf(now), of) > now ? 0 : 1), of);
  if (phase === Phase.prepare) return next(JOIN_BEGINS);
  if (phase === Phase.join) return next(joinEnds());
  if (phase === Phase.joinEnd) return next(hour);
  if (phase === Phase.open) return now + FIGHT_MS;
  return next(0);
}

export const nextPhase = (phase: number) => (phase + 1) % (Phase.close + 1);
