import { command } from './commands.ts';
import { dayOf, dayStart, HOUR, type Role, weekOf, type World } from './game.ts';
import { enlist, type TakeBack } from './registers.ts';

type Watch = (role: Role) => void;
const watches: Watch[] = [];
const days: Watch[] = [];
const weeks: Watch[] = [];

/** Called each second for everybody who plays, and after the clock was moved: for what begins or ends by itself. */
export const watchClock = (watch: Watch) => void watches.push(watch);

/** Whole seconds until a time; 0 once it has passed. */
export const secondsUntil = (world: World, time: number): number => Math.max(0, Math.ceil((time - world.now()) / 1000));

/** Tells the client, at midnight while it plays, what `daily` has given back. */
export const onNewDay = (tell: Watch): TakeBack => enlist(days, tell);

/** The same for Mondays and `weekly`. */
export const onNewWeek = (tell: Watch): TakeBack => enlist(weeks, tell);

export function look(role: Role) {
  const now = role.world.now();
  const before = role.day;
  role.day = dayOf(now);
  const isNewWeek = before !== undefined && weekOf(now) !== weekOf(dayStart(before));
  const due = [...(before !== undefined && before !== role.day ? days : []), ...(isNewWeek ? weeks : []), ...watches];
  for (const tell of due) {
    try {
      tell(role);
    } catch (error) {
      console.error('at the stroke of the clock:', error);
    }
  }
}

export function lookAtAll(world: World) {
  for (const role of world.playing()) look(role);
}

/** Lets time pass on the servers: tests and `POST /clock` do. */
export function pass(world: World, { days: d = 0, hours = 0, seconds = 0 }) {
  world.ahead += (d * 24 + hours) * HOUR + seconds * 1000;
  lookAtAll(world);
}

command('clock', (world, wanted) => {
  pass(world, wanted);
  return { now: new Date(world.now()).toISOString() };
});
