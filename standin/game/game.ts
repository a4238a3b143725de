import type { GameSession } from './GameSession.ts';
import type { Role } from './World.ts';

export type { Role } from './World.ts';
export type Handler = (role: Role, body: any) => unknown;

/** A request that the rules forbid; its state reaches the client in the frame's head. */
export class Refusal extends Error {
  constructor(readonly state: number) {
    super(`refused with ${state}`);
  }
}

export const handlers = new Map<number, Handler>();

/** Answers an opcode: the returned value is the reply's body. */
export function on(opcode: number, handler: Handler) {
  if (handlers.has(opcode)) throw new Error(`opcode ${opcode} has a handler already`);
  handlers.set(opcode, handler);
}

export function refuse(state: number): never {
  throw new Refusal(state);
}

export const DAY = 86_400_000;

const initials = new Map<string, (role: Role) => object>();

/** A feature's own share of a role's data, made when first asked for. */
export function part<T extends object>(name: string, initial: (role: Role) => T): (role: Role) => T {
  initials.set(name, initial);
  return (role) => (role.parts[name] ??= initial(role)) as T;
}

/** The same part with what each new day gives back. */
export function daily<T extends { day: number }>(of: (role: Role) => T, renewed: (data: T) => Partial<T>) {
  return (role: Role): T => {
    const data = of(role);
    const day = Math.floor(role.world.now() / DAY);
    return data.day === day ? data : Object.assign(data, renewed(data), { day });
  };
}

/** Gives a role a past: what is said of a part takes the place of its initial value. */
export function furnish(role: Role, parts: Record<string, object>) {
  for (const [name, data] of Object.entries(parts)) {
    const initial = initials.get(name);
    if (!initial) throw new Error(`No part of a role is called "${name}"`);
    role.parts[name] = Object.assign(initial(role), data);
  }
}

/** Sends to the role without being asked, if it is connected; after the reply that is under way. */
export function push(role: Role, opcode: number, body: object) {
  for (const session of role.world.sessions) if (session.role === role) session.push(opcode, body);
}

export type { GameSession };
