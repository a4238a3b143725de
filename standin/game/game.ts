import type { Answered, Asked, Opcode } from '../../src/framework/network/Protocol.ts';
import { table } from '../tables.ts';
import type { GameSession } from './GameSession.ts';
import { enter, type TakeBack } from './registers.ts';
import type { Role, World } from './World.ts';

export type { Role, World } from './World.ts';
export type Handler = (role: Role, body: any) => unknown;

/** A request that the rules forbid; its state reaches the client in the frame's head. */
export class Refusal extends Error {
  constructor(readonly state: number) {
    super(`refused with ${state}`);
  }
}

export const handlers = new Map<number, Handler>();

/** Answers an opcode: the returned value is the reply's body. */
export function on<Code extends Opcode>(opcode: Code, handler: (role: Role, asked: Asked<Code>) => Answered<Code>): TakeBack {
  if (handlers.has(opcode)) throw new Error(`opcode ${opcode} has a handler already`);
  return enter(handlers, opcode, handler);
}

/** A row of "tips_base" tells the player why. */
export function refuse(state: number): never {
  if (!table('tips_base')[state]) console.error(`no text tells players of ${state}`);
  throw new Refusal(state);
}

export const SECOND = 1000;
export const MINUTE = 60 * SECOND;
export const HOUR = 60 * MINUTE;
export const DAY = 24 * HOUR;
/** The time zone of all servers. Days, weeks and the hours of events go by it, and clients show its times. */
export const ZONE = 8 * HOUR;
/** A Monday. */
const FIRST_MONDAY = 4;
export const dayOf = (time: number) => Math.floor((time + ZONE) / DAY);
/** When a day begins; with a fraction, a time of that day. */
export const dayStart = (day: number) => day * DAY - ZONE;
export const sinceMidnight = (time: number) => time - dayStart(dayOf(time));
export const weekOf = (time: number) => Math.floor((dayOf(time) - FIRST_MONDAY) / 7);
/** The next midnight, and that of the next Monday. */
export const dayEnd = (time: number) => dayStart(dayOf(time) + 1);
export const weekEnd = (time: number) => dayStart((weekOf(time) + 1) * 7 + FIRST_MONDAY);
/** Date and time of the servers' clock: as text, or by the UTC fields. */
export const calendarOf = (time: number) => new Date(time + ZONE);
export const monthOf = (time: number) => calendarOf(time).getUTCFullYear() * 12 + calendarOf(time).getUTCMonth();
export const monthEnd = (time: number) => Date.UTC(calendarOf(time).getUTCFullYear(), calendarOf(time).getUTCMonth() + 1) - ZONE;
/** "19:05" in ms after midnight. */
export const timeOfDay = (clock: string) => clock.split(':').reduce((sum, part, i) => sum + Number(part) * (i ? MINUTE : HOUR), 0);
/** 07:08 */
export const hourOf = (time: number) => calendarOf(time).toISOString().slice(11, 16);

const initials = new Map<string, (role: Role) => object>();

const complete = new WeakSet<object>();

/** Saved data get the fields that have come since they were saved. */
function partOf<T extends object, Owner extends { parts: Record<string, any> }>(
  owner: Owner, name: string, initial: (owner: Owner) => T,
): T {
  const data = (owner.parts[name] ??= {});
  if (!complete.has(data)) {
    // before the initial value is made: it may ask for the part itself
    complete.add(data);
    Object.assign(data, { ...initial(owner), ...data });
  }
  return data;
}

/** A feature's own share of a role's data, made when first asked for. */
export function part<T extends object>(name: string, initial: (role: Role) => T): (role: Role) => T {
  initials.set(name, initial);
  return (role) => partOf(role, name, initial);
}

/** The same for what all players of the world share: a server's boss, the legions. */
export function shared<T extends object>(name: string, initial: (world: World) => T): (world: World) => T {
  return (world) => partOf(world, name, initial);
}

/** The same part with what each new day gives back. `over` pays what the last day still owes: it is given what that has left. */
export const daily = <T extends { day: number }>(
  of: (role: Role) => T, renewed: (data: T) => Partial<T>, over?: (role: Role, before: Readonly<T>) => void,
) => renewing(of, 'day', dayOf, renewed, over);

/** The same part with what each Monday gives back. */
export const weekly = <T extends { week: number }>(of: (role: Role) => T, renewed: (data: T) => Partial<T>) =>
  renewing(of, 'week', weekOf, renewed);

function renewing<T extends object>(
  of: (role: Role) => T, key: keyof T, number: (time: number) => number, renewed: (data: T) => Partial<T>,
  over?: (role: Role, before: Readonly<T>) => void,
) {
  const current = (role: Role): T => {
    const data = of(role);
    const now = number(role.world.now());
    if (data[key] === now) return data;
    const before = { ...data };
    Object.assign(data, renewed(data), { [key]: now });
    over?.(role, before);
    return data;
  };
  uses.push((role) => {
    const data = current(role);
    for (const [name, value] of Object.entries(renewed(data))) Object.assign(data, { [name]: used(value) });
  });
  return current;
}

const uses: ((role: Role) => void)[] = [];
const used = (value: unknown) => {
  // of lists nobody knows what they hold
  if (Array.isArray(value)) return value;
  return typeof value === 'object' ? { ...value, 1: 1 } : Number(value) + 1;
};

/** The role has used something of all that a new day or week gives back. */
export function useUp(role: Role) {
  for (const use of uses) {
    try {
      use(role);
    } catch (error) {
      if (!(error instanceof Refusal)) throw error;
    }
  }
}

/** Gives a role a past: what is said of a part takes the place of its initial value. */
export function furnish(role: Role, parts: Record<string, object>) {
  for (const [name, data] of Object.entries(parts)) {
    const initial = initials.get(name);
    if (!initial) throw new Error(`No part of a role is called "${name}"`);
    role.parts[name] = Object.assign(initial(role), data);
    complete.add(role.parts[name]);
  }
}

const listeners = new Map<Opcode, (role: Role) => boolean>();

/** Who hears a push: clients know nothing yet of systems that haven't opened for them. */
export const onlyFor = (opcode: Opcode, isListening: (role: Role) => boolean) => void listeners.set(opcode, isListening);

/** Sends to the role without being asked, if it is connected; after the reply that is under way. */
export function push<Code extends Opcode>(role: Role, opcode: Code, body: Answered<Code>) {
  if (listeners.get(opcode)?.(role) === false) return;
  for (const session of role.world.sessions) if (session.role === role) session.push(opcode, body);
}

export type { GameSession };
