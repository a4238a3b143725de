import { table } from '../tables.ts';
import type { Role } from './game.ts';
import type { Hero } from './heroes/heroes.ts';
import { enter, type TakeBack } from './registers.ts';

/** Values by the ids of "fight_attribute". */
export type Attributes = Record<number, number>;

/** What a system gives to many heroes: to all, or while they fight to those of a vocation, a row or a camp. */
export interface Shares {
  all?: Attributes;
  vocations?: Record<number, Attributes>;
  rows?: Record<number, Attributes>;
  camps?: Record<number, Attributes>;
}

interface Stand {
  vocation: number;
  camp: number;
  place: number;
  /** What he has of those who fight beside him, and of what he carries. */
  fetters: Attributes;
}

const FRONT_PLACES = 3;
const Row = { front: 4, back: 5 };
const COMBINED = [[100, 101, 102, 103], [200, 201, 202, 203], [300, 301, 302, 303]] as const;
const OFFENSIVE = [401, 402, 403, 404, 405, 406, 407, 409, 413, 414, 415, 417, 418, 419];
const DEFENSIVE = [408, 410, 411, 416, 420];

const heroSources = new Map<number, (role: Role, hero: Hero) => Attributes | undefined>();
const shareSources = new Map<number, (role: Role) => Shares>();
const powerSources: ((role: Role) => number)[] = [];

/** A system adds to single heroes: equipment does. Each source has a number of its own; a system's id serves. */
export function heroSource(source: number, attributes: (role: Role, hero: Hero) => Attributes | undefined): TakeBack {
  if (heroSources.has(source)) throw new Error(`attribute source ${source} is taken`);
  return enter(heroSources, source, attributes);
}

/** A system adds to many heroes at once. */
export function roleSource(source: number, shares: (role: Role) => Shares): TakeBack {
  if (shareSources.has(source)) throw new Error(`attribute source ${source} is taken`);
  return enter(shareSources, source, shares);
}

/** Power of the role beside its heroes': a mecha's, for one. */
export const powerSource = (power: (role: Role) => number) => void powerSources.push(power);

export const strengthOf = (role: Role) => powerSources.reduce((sum, power) => sum + power(role), 0);

const listOf = (attributes: Attributes = {}) => ({ ats: Object.entries(attributes).map(([k, v]) => ({ k: Number(k), v })) });

/** What a hero has of its own, source by source, as the client gets it. */
export const sourcesOf = (role: Role, hero: Hero) =>
  Object.fromEntries([...heroSources].map(([source, of]) => [source, listOf(of(role, hero))]));

/** The same for what belongs to many. */
export function sharedSourcesOf(role: Role) {
  const shares = [...shareSources].map(([source, of]) => [source, of(role)] as const);
  const grouped = (key: 'vocations' | 'rows' | 'camps') => Object.fromEntries(shares.map(([source, of]) =>
    [source, Object.fromEntries(Object.entries(of[key] ?? {}).map(([group, attributes]) => [group, listOf(attributes)]))]));
  return {
    tav: Object.fromEntries(shares.map(([source, { all }]) => [source, listOf(all)])),
    vav: grouped('vocations'), sav: grouped('rows'), cav: grouped('camps'),
  };
}

/** What systems give to many heroes now. */
export const sharesOf = (role: Role): Shares[] => [...shareSources.values()].map((of) => of(role));

/** All that a hero has, where it stands if it fights. Percentages aren't counted in yet. */
export function sumFor(role: Role, hero: Hero, shares: readonly Shares[], stand?: Stand): Attributes {
  const sum: Attributes = {};
  const add = (attributes: Attributes = {}) => {
    for (const [k, v] of Object.entries(attributes)) sum[Number(k)] = (sum[Number(k)] ?? 0) + v;
  };
  for (const of of heroSources.values()) add(of(role, hero));
  add(stand?.fetters);
  for (const { all, vocations, rows, camps } of shares) {
    add(all);
    if (!stand) continue;
    add(vocations?.[stand.vocation]);
    add(rows?.[stand.place <= FRONT_PLACES ? Row.front : Row.back]);
    add(camps?.[stand.camp]);
  }
  return sum;
}

/** A hero's power, from what each of its attributes is worth. */
export function powerFrom(attributes: Attributes) {
  const value = (id: number) => attributes[id] ?? 0;
  const index = (id: number) => Number(table('fight_attribute')[id].index);
  const factor = (ids: readonly number[]) => ids.reduce((sum, id) => sum + value(id) * index(id), 1);
  const [attack, defence, hp] = COMBINED.map(([whole, base, share, total]) =>
    (value(whole) + value(base) * (1 + value(share)) * (1 + value(total))) * index(whole));
  return Math.ceil((attack + defence) * factor(OFFENSIVE) + hp * factor(DEFENSIVE));
}
