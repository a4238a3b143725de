import BigNumber from 'bignumber.js';
import { command, meant } from './commands.ts';
import { tell } from './events.ts';
import { on, part, push, refuse, type Role } from './game.ts';
import { enlist, type TakeBack } from './registers.ts';

/** An award or a cost as replies carry it: item and amount, the amount as decimal text. */
export interface Amount {
  k: number;
  v: string | number;
}

/** An amount as the tables write it: "1001:20". */
export function amountOf(pair: string): Amount {
  const [k, v] = pair.split(':').map(Number);
  return { k, v };
}

/** "1001:20;1002:5" */
export const amountsOf = (list: unknown) => String(list).split(';').filter(Boolean).map(amountOf);

const NOT_ENOUGH = 1002;

/** What the role owns, by item id; resources (gold, diamonds, ...) among them. */
export const bag = part('bag', (): Record<number, string> => ({}));

/**
 * Pages of the bag that show no red dots: until the player wants it otherwise, those on which a dot mostly says that something has come.
 * A hero whose fragments are complete waits over the battle, too.
 */
const silent = part('silentPages', (): Record<number, 1> => ({ 2: 1, 3: 1, 4: 1 }));

/** Items whose counts belong to the role's resources: they are pushed under a key of their own. */
export const resourceIds = new Set([1, 2, 8, 21, 23]);

export const owned = (role: Role, id: number) => String(kindOf(id)?.held?.(role, id) ?? bag(role)[id] ?? '0');

interface Count {
  id: number;
  c: string;
}

/** What the push after each change of belongings carries: the client's stores each take their own list. */
export interface BagPush {
  ui?: Count[];
  ur?: Count[];
  /** Level, VIP level and its points. */
  ua?: { l?: number; v?: number; vp?: number };
  /** Equipment that came, and the uids of what went. */
  ue?: object[];
  rme?: (number | string)[];
  /** Heroes new or changed, and the ids of those to be shown as newly won. */
  uh?: object[];
  sp?: number[];
}

/** Things that don't lie in the bag, by the range of their ids. */
export interface Kind {
  from: number;
  to: number;
  /** Gives the role so many of them; what it returns goes out with the bag's push. */
  give(role: Role, id: number, count: number): BagPush | void;
  /** How many the role can pay with, and the paying. Without them the kind is no currency. */
  held?(role: Role, id: number): number;
  take?(role: Role, id: number, count: number): BagPush | void;
  /** After the push: what the client can only understand then. */
  given?(role: Role): void;
  /** Points of an event, which a mail would bring too late. */
  isPoints?: boolean;
}

const kinds: Kind[] = [];

/** Says where things of some ids belong, so that `grant` and `pay` bring and take them too. */
export const kind = (one: Kind): TakeBack => enlist(kinds, one);

const kindOf = (id: number) => kinds.find(({ from, to }) => from <= id && id <= to);

/** Puts awards where they belong, tells the client, and returns them as replies carry them. */
export function grant(role: Role, awards: Amount[]): Amount[] {
  change(role, awards, (of, { k, v }) => of.give(role, k, Number(v)), 1);
  for (const { k, v } of awards) tell(role, 'gained', { id: k, count: Number(v) });
  return awards.map(({ k, v }) => ({ k, v: String(v) }));
}

/** Counts the points among awards, and answers what else there is. */
export const keepPoints = (role: Role, awards: Amount[]) => awards.filter(({ k, v }) => {
  const of = kindOf(k);
  if (of?.isPoints) of.give(role, k, Number(v));
  return !of?.isPoints;
});

/** Takes the costs, or refuses when the role lacks any of them. */
export function pay(role: Role, costs: Amount[]) {
  const sums = new Map<number, BigNumber>();
  for (const { k, v } of costs) sums.set(k, (sums.get(k) ?? BigNumber(0)).plus(v));
  for (const [id, sum] of sums) {
    const of = kindOf(id);
    // "not less" would let through what is no number
    if (!(sum.gte(0) && sum.lte(of ? of.held?.(role, id) ?? 0 : owned(role, id)))) refuse(NOT_ENOUGH);
  }
  change(role, costs, (of, { k, v }) => of.take?.(role, k, Number(v)), -1);
  for (const { k, v } of costs) tell(role, 'spent', { id: k, count: Number(v) });
}

/** Pays, and adds the costs to those noted before: whatever has grown can give them back. */
export function spend(role: Role, noted: Amount[], costs: Amount[]) {
  pay(role, costs);
  note(noted, costs);
}

export function note(noted: Amount[], amounts: Amount[]): Amount[] {
  for (const { k, v } of amounts) {
    const known = noted.find((entry) => entry.k === k);
    if (known) known.v = BigNumber(known.v).plus(v).toFixed();
    else noted.push({ k, v });
  }
  return noted;
}

function change(role: Role, amounts: Amount[], other: (kind: Kind, amount: Amount) => BagPush | void, sign: 1 | -1) {
  const items = bag(role);
  const ui = new Map<number, string>();
  const ur = new Map<number, string>();
  const touched = new Set<Kind>();
  const rest: BagPush = {};
  for (const amount of amounts) {
    const { k, v } = amount;
    const of = kindOf(k);
    if (of) {
      touched.add(of);
      merge(rest, other(of, amount) ?? {});
      continue;
    }
    items[k] = BigNumber(items[k] ?? 0).plus(BigNumber(v).times(sign)).toFixed();
    (resourceIds.has(k) ? ur : ui).set(k, items[k]);
  }
  const counts = (of: Map<number, string>) => [...of].map(([id, c]) => ({ id, c }));
  const body = merge({ ui: counts(ui), ur: counts(ur) }, rest);
  const told = Object.entries(body).filter(([, list]) => !Array.isArray(list) || list.length);
  if (told.length) push(role, 3001, Object.fromEntries(told));
  for (const { given } of touched) given?.(role);
}

function merge(all: BagPush, more: BagPush): BagPush {
  for (const [key, value] of Object.entries(more) as [keyof BagPush, any][]) {
    all[key] = Array.isArray(value) ? [...((all[key] as any[]) ?? []), ...value] : { ...all[key], ...value };
  }
  return all;
}

on(3002, (role) => ({
  il: Object.entries(bag(role))
    .filter(([id, c]) => !resourceIds.has(Number(id)) && c !== '0')
    .map(([id, c]) => ({ id: Number(id), c })),
  sr: silent(role),
}));

on(3009, (role, { page }) => {
  const pages = silent(role);
  if (pages[page]) delete pages[page];
  else pages[page] = 1;
  return { sr: pages };
});

command('grant', (world, body) => {
  for (const role of meant(world, body)) grant(role, amountsOf(body.awards));
});
