import { enlist, type TakeBack } from './registers.ts';
import type { Role } from './World.ts';

declare global {
  /** What features of the server tell each other. Who tells something new adds its name here, in their own file. */
  interface Happenings {
    waveWon: { level: number; wave: number; kills: number };
    levelPassed: { level: number };
    /** Bought in a shop or an offer, whatever it cost. */
    bought: { shop: number; id: number; count: number };
    itemUsed: { id: number; count: number };
    /** Taken by `pay`: gold, diamonds, items. */
    spent: { id: number; count: number };
    gained: { id: number; count: number };
    recruited: { heroes: number[] };
    /** Real money, in money units. */
    moneyPaid: { pid: number; price: number };
    vipRaised: { vip: number };
    /** The army of the campaign stands otherwise, or looks so: the wave that it fights begins again. */
    formationChanged: object;
    /** The player has come, or come back after a lost line. */
    loggedIn: object;
    powerChanged: { power: number };
  }
}

type Listener = (role: Role, what: any) => void;
const listeners = new Map<string, Listener[]>();

/** Hears of something: `when('levelPassed', (role, { level }) => ...)`. */
export function when<Name extends keyof Happenings>(name: Name, listener: (role: Role, what: Happenings[Name]) => void): TakeBack {
  if (!listeners.has(name)) listeners.set(name, []);
  return enlist(listeners.get(name)!, listener);
}

export function tell<Name extends keyof Happenings>(role: Role, name: Name, what: Happenings[Name]) {
  for (const listener of listeners.get(name) ?? []) listener(role, what);
}
