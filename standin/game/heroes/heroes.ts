import {
  type Attributes, heroSource, powerFrom, powerSource, sharedSourcesOf, sharesOf, sourcesOf, strengthOf, sumFor,
} from '../attributes.ts';
import { type Amount, amountsOf, grant, kind, note, pay, spend } from '../bag.ts';
import { tell } from '../events.ts';
import type { Side } from '../battle/sides.ts';
import { on, part, push, refuse, type Role } from '../game.ts';
import { portraitOf } from './appearance.ts';
import { effectsOf, fighterOf, talentsOf } from './fighters.ts';
import { player, tellScore } from '../player.ts';
import { veteran } from '../veteran.ts';
import { type Row, setting, table } from '../../tables.ts';

export interface Hero {
  id: number;
  lv: number;
  star: number;
  awk: number;
  adv: number;
  an: number;
  /** What its levels, breaks and degrees have cost. */
  lc?: Amount[];
}

export const MODIFIED = 4 as const;
const ADDED = 1 as const;
const GOLD = 2;
export const PLACES = [1, 3, 4, 5, 6];
export const ALL_CAMPS = 10;
/** Steps of a degree that is complete. */
export const STEPS = 7;
/** What a new player begins with, by position. */
const FIRST: Record<number, number> = { 1: 21001, 3: 22001, 4: 22002, 5: 22003, 6: 23001 };
/** Skin of the head that everybody begins with. */
export const UNKNOWN_HERO = 1301;
const AT_TOP = 1302;

const newHero = (id: number): Hero => ({ id, lv: 1, star: 0, awk: 0, adv: 0, an: 0, lc: [] });

export const heroes = part('heroes', () => ({
  list: Object.values(FIRST).map(newHero),
  formation: { ...FIRST } as Record<number, number>,
  /** Formations of other modes, by system. */
  others: {} as Record<number, Record<number, number>>,
}));

/** Two months of play: most heroes, the best at the top of their stars, two of them on their way through the degrees. */
veteran('heroes', () => {
  const grown = (id: number, lv: number, star = 0, awk = 0, adv = 0, an = 0): Hero =>
    ({ id, lv, star, awk, adv, an, lc: costsUpTo(id, { lv, awk, adv, an }) });
  return {
    list: [
      grown(24003, 178, 10, 3, 1, 4), grown(21007, 176, 10, 4, 2, 1), grown(22005, 170, 10, 1), grown(23006, 167, 8),
      grown(21006, 165, 7), grown(24007, 96, 5), grown(21005, 84, 6), grown(22007, 72, 4), grown(23005, 60, 4),
      grown(21002, 58, 10, 6, 5), grown(22002, 52, 5), grown(23002, 45, 3), grown(21001, 40, 10, 2), grown(22001, 38, 2),
      grown(23001, 36, 1), grown(24001, 30), grown(22003, 22, 1), grown(24002, 1),
    ],
    formation: { 1: 21007, 3: 24003, 4: 22005, 5: 23006, 6: 21006 } as Record<number, number>,
    others: {},
  };
});

export const findHero = (role: Role, id: number) => heroes(role).list.find((hero) => hero.id === id) ?? refuse(UNKNOWN_HERO);
const rowOf = (name: string, id: number): Row => table(name)[id] ?? refuse(UNKNOWN_HERO);
const pairs = (list: unknown, between = ':') =>
  String(list ?? '').split(';').filter(Boolean).map((pair) => pair.split(between).map(Number) as [number, number]);

/** What the levels up to one add together, before a hero's factors. */
const levelSums: Attributes[] = [{}];
function levelsUpTo(level: number): Attributes {
  while (levelSums.length <= level) {
    const sum = { ...levelSums.at(-1) };
    for (const [k, v] of pairs(rowOf('hero_level', levelSums.length).addattr)) sum[k] = (sum[k] ?? 0) + v;
    levelSums.push(sum);
  }
  return levelSums[level];
}

/** All that a hero has by itself: its base, its levels with its stars, its breaks and degrees. */
heroSource(1, (_role, { id, lv, star, awk, adv, an }) => {
  const base = rowOf('hero_base', id);
  const factors = Object.fromEntries(pairs(base.attrparm, ','));
  const sum: Attributes = {};
  const add = (list: unknown) => {
    for (const [k, v] of pairs(list)) sum[k] = (sum[k] ?? 0) + v;
  };
  add(base.baseattr);
  const growth = Number(base.multiple) ** star;
  for (const [k, v] of Object.entries(levelsUpTo(lv))) sum[Number(k)] = (sum[Number(k)] ?? 0) + v * growth * (factors[Number(k)] ?? 1);
  for (const { attribute } of talentsOf({ id, star, awk, adv })) add(attribute);
  String(rowOf('hero_awaken', id).extraattr).split('|').slice(0, awk).forEach((list) => add(list));
  String(rowOf('hero_advance', id).extraattr).split('|').forEach((list, degree) => {
    const steps = list.split(';');
    add(steps.slice(0, degree < adv ? steps.length : degree === adv ? an : 0).join(';'));
  });
  return sum;
});

type HasPartner = (role: Role, hero: number, partner: number) => boolean;
/** By kind of fetter: whether a hero has whom or what it wants. */
const partners = new Map<number, HasPartner>([
  [1, (role, _hero, partner) => Object.values(heroes(role).formation).includes(partner)],
]);
/** Equipment and commands know of theirs. */
export const fetterPartner = (kind: number, has: HasPartner) => void partners.set(kind, has);

/** What a hero who fights has of his fetters. The client adds it by itself. */
function fettersOf(role: Role, id: number): Attributes {
  const sum: Attributes = {};
  for (const fetter of String(rowOf('hero_base', id).fetters).split(';').filter(Boolean)) {
    const { type, heroid, fetattrs } = rowOf('hero_fetters', Number(fetter));
    const partner = Number(String(heroid).split(';')[1]);
    if (!partners.get(Number(type))?.(role, id, partner)) continue;
    for (const [k, v] of pairs(fetattrs)) sum[k] = (sum[k] ?? 0) + v;
  }
  return sum;
}

export const recordOf = (role: Role, hero: Hero) => ({ ...hero, tav: sourcesOf(role, hero), cav: {}, efl: effectsOf(hero) });

/** What a hero has where it stands, with all that the role gives it. */
function attributesOf(role: Role, hero: Hero, shares = sharesOf(role)): Attributes {
  const { vocation, country } = rowOf('hero_base', hero.id);
  const [place] = Object.entries(heroes(role).formation).find(([, id]) => id === hero.id) ?? [];
  return sumFor(role, hero, shares, place
    ? { vocation: Number(vocation), camp: Number(country), place: Number(place), fetters: fettersOf(role, hero.id) } : undefined);
}

/** The powers of some heroes, by their ids. */
function powersOf(role: Role, some: readonly Hero[] = heroes(role).list): Record<number, number> {
  const shares = sharesOf(role);
  return Object.fromEntries(some.map((hero) => [hero.id, powerFrom(attributesOf(role, hero, shares))]));
}

powerSource((role) => {
  const { list, formation } = heroes(role);
  const places = Object.values(formation);
  return Object.values(powersOf(role, list.filter(({ id }) => places.includes(id)))).reduce((sum, power) => sum + power, 0);
});

/** Some systems have a line-up of their own: the usual one, until the player changes it there. */
const formationFor = (role: Role, system = 0) => heroes(role).others[system] ?? { ...heroes(role).formation };

/** The role as it fights in battles that are computed here. */
export function sideOf(role: Role, system?: number): Side {
  const { list } = heroes(role);
  const fighters = Object.entries(formationFor(role, system))
    .map(([p, id]) => {
      const hero = list.find((one) => one.id === id)!;
      return fighterOf(Number(p), id, { attributes: attributesOf(role, hero), effects: effectsOf(hero) });
    });
  return { name: player(role).name, power: strengthOf(role), lead: portraitOf(role), fighters };
}

/** Tells the new powers, and what the formation's make of the player's fight score. */
export function tellPowers(role: Role) {
  push(role, 2002, { ps: powersOf(role) });
  tellScore(role);
}

/** Tells the client what has become of the attributes after a source has changed: of some heroes, or of all. */
export function attributesChanged(role: Role, ids?: readonly number[]) {
  const changed = ids ? heroes(role).list.filter(({ id }) => ids.includes(id)) : heroes(role).list;
  push(role, 3460, { ...sharedSourcesOf(role), uhs: changed.map((hero) => ({ o: MODIFIED, v: recordOf(role, hero) })) });
  tellPowers(role);
}

/** What somebody brings who is there already. */
function fragmentsOf(id: number, count: number): Amount {
  const { fragment, compose } = rowOf('hero_base', id);
  return { k: Number(fragment), v: Number(compose) * count };
}

/** What the player gets when somebody joins, as awards tell it. */
export const joining = (role: Role, id: number): Amount => (heroes(role).list.some((hero) => hero.id === id) ? fragmentsOf(id, 1) : { k: id, v: 1 });

// whoever is there already comes as fragments
kind({
  from: 21001,
  to: 24014,
  give(role, id, count) {
    const { list } = heroes(role);
    const isNew = !list.some((hero) => hero.id === id);
    const spare = count - (isNew ? 1 : 0);
    if (spare > 0) grant(role, [fragmentsOf(id, spare)]);
    if (!isNew) return {};
    const hero = newHero(id);
    list.push(hero);
    tell(role, 'recruited', { heroes: [id] });
    return { uh: [recordOf(role, hero)], sp: [id] };
  },
  given: tellPowers,
});

function grown(role: Role, hero: Hero) {
  tellPowers(role);
  return { uh: { o: MODIFIED, v: recordOf(role, hero) } };
}

/** The n-th part of a list that has one a step; past its end the hero can't grow. */
const stepOf = (list: unknown, step: number, separator: string) => String(list).split(separator)[step] ?? refuse(AT_TOP);
const ownFragments = (id: number, v: string): Amount => ({ k: Number(rowOf('hero_base', id).fragment), v });

function levelCost(id: number, from: number, to: number): Amount {
  const ratio = Object.fromEntries(pairs(setting('hero_init', 'coinParm')))[Number(rowOf('hero_base', id).quality)] ?? 1;
  let coins = 0;
  for (let level = from + 1; level <= to; level++) coins += Number(rowOf('hero_level', level).coin);
  return { k: GOLD, v: Math.ceil(coins * ratio) };
}

function breakCost(id: number, awk: number): Amount[] {
  const { fragment, spend: extra } = rowOf('hero_awaken', id);
  return [ownFragments(id, stepOf(fragment, awk, ';')), ...amountsOf(stepOf(extra, awk, '|'))];
}

function degreeCost(id: number, adv: number, an: number): Amount[] {
  const { fragment, spend: extra } = rowOf('hero_advance', id);
  const step = (list: unknown) => stepOf(stepOf(list, adv, '|'), an, ';');
  return [ownFragments(id, step(fragment)), ...amountsOf(step(extra))];
}

/** Pays for growth, which a reset gives back. */
const growFor = (role: Role, hero: Hero, costs: Amount[]) => spend(role, (hero.lc ??= []), costs);

/** What it takes to bring a new hero so far. */
function costsUpTo(id: number, { lv, awk, adv, an }: Pick<Hero, 'lv' | 'awk' | 'adv' | 'an'>): Amount[] {
  const noted = lv > 1 ? [levelCost(id, 1, lv)] : [];
  for (let step = 0; step < awk; step++) note(noted, breakCost(id, step));
  for (let step = 0; step < adv * STEPS + an; step++) note(noted, degreeCost(id, Math.floor(step / STEPS), step % STEPS));
  return noted;
}

/** A hero who doesn't fight begins anew and gives back what he has cost; his stars stay. */
export function resetHero(role: Role, hid: number) {
  const hero = findHero(role, hid);
  const isGrown = hero.lv > 1 || hero.awk > 0 || hero.adv > 0 || hero.an > 0;
  if (!isGrown || Object.values(heroes(role).formation).includes(hid)) refuse(UNKNOWN_HERO);
  const { lc = [] } = hero;
  Object.assign(hero, newHero(hid), { star: hero.star });
  return { lc, ...grown(role, hero) };
}

/** Puts a hero on a place; whoever stood there takes his old one. */
export function place(formation: Record<number, number>, pos: number, hid: number) {
  const [from] = Object.entries(formation).find(([, id]) => id === hid) ?? [];
  const before = formation[pos];
  if (from && before) formation[Number(from)] = before;
  else if (from) delete formation[Number(from)];
  formation[pos] = hid;
  return formation;
}

on(3451, (role) => {
  const { list, formation } = heroes(role);
  return { ah: { lv: player(role).level, adv: role.parts.commander?.adv ?? 0 }, hs: list.map((hero) => recordOf(role, hero)), ph: formation,
    ...sharedSourcesOf(role), aef: [], ps: powersOf(role) };
});

on(3452, (role, { hid, lv }) => {
  const hero = findHero(role, hid);
  const to = Math.min(hero.lv + Math.max(1, Math.floor(lv)), Number(setting('hero_init', 'maxLevel')));
  if (to <= hero.lv) refuse(AT_TOP);
  growFor(role, hero, [levelCost(hid, hero.lv, to)]);
  tell(role, 'raised', { by: 3452, levels: to - hero.lv });
  hero.lv = to;
  return grown(role, hero);
});

on(3453, (role, { hid }) => {
  const hero = findHero(role, hid);
  const fragments = stepOf(rowOf('hero_star', hid).fragment, hero.star, ';');
  pay(role, [{ k: Number(rowOf('hero_base', hid).fragment), v: fragments }]);
  hero.star++;
  return grown(role, hero);
});

on(3454, (role, { hid }) => {
  const hero = findHero(role, hid);
  growFor(role, hero, breakCost(hid, hero.awk));
  hero.awk++;
  return grown(role, hero);
});

on(3455, (role, { hid }) => {
  const hero = findHero(role, hid);
  const { rank, extraattr, condition } = rowOf('hero_advance', hid);
  if (hero.adv >= Number(rank)) refuse(AT_TOP);
  growFor(role, hero, degreeCost(hid, hero.adv, hero.an));
  hero.an++;
  if (hero.an >= String(extraattr).split('|')[hero.adv].split(';').length) {
    hero.adv++;
    hero.an = 0;
    // he gets another figure
    if (String(condition).split('|').includes(String(hero.adv))) tell(role, 'formationChanged', {});
  }
  return grown(role, hero);
});

on(3456, (role, { hid }) => {
  const { list } = heroes(role);
  if (list.some((hero) => hero.id === hid)) refuse(UNKNOWN_HERO);
  const { fragment, compose } = rowOf('hero_base', hid);
  pay(role, [{ k: Number(fragment), v: compose }]);
  const hero = newHero(hid);
  list.push(hero);
  tellPowers(role);
  return { uh: { o: ADDED, v: recordOf(role, hero) } };
});

on(3462, (role, { pos, hid }) => {
  findHero(role, hid);
  if (!PLACES.includes(pos)) refuse(UNKNOWN_HERO);
  const ph = place(heroes(role).formation, pos, hid);
  tell(role, 'formationChanged', {});
  tellPowers(role);
  return { ph };
});

/** Who stays keeps their place. The others fill what is left by their careers: who takes the fire in front, who shoots from afar behind. */
export function linedUp(before: Readonly<Record<number, number>>, fighters: readonly number[]): Record<number, number> {
  const after = Object.fromEntries(Object.entries(before).filter(([, id]) => fighters.includes(id)));
  const newcomers = fighters.filter((id) => !Object.values(after).includes(id)).toSorted((a, b) => careerOf(a) - careerOf(b));
  for (const position of PLACES) if (newcomers.length) after[position] ??= newcomers.shift()!;
  return after;
}

/** 1: takes the fire, 2: helps, 3: shoots from afar. */
const careerOf = (id: number) => Number(rowOf('hero_base', id).vocation);

function fillFormation(role: Role, formation: Record<number, number>) {
  heroes(role).formation = formation;
  tell(role, 'formationChanged', {});
  tellPowers(role);
  return { ph: formation };
}

function strongest(role: Role) {
  const powers = powersOf(role);
  return heroes(role).list.map(({ id }) => id).toSorted((a, b) => powers[b] - powers[a]);
}

/** Somebody else joins only where that makes the army stronger, with all that its heroes do for each other. */
function strongestArmy(role: Role): number[] {
  const data = heroes(role);
  const before = data.formation;
  const powerOf = (army: readonly number[]) => {
    data.formation = linedUp(before, army);
    const powers = powersOf(role, data.list.filter(({ id }) => army.includes(id)));
    return Object.values(powers).reduce((sum, power) => sum + power, 0);
  };
  let best = { army: Object.values(before), power: powerOf(Object.values(before)) };
  for (const id of strongest(role).filter((one) => !best.army.includes(one))) {
    const { army } = best;
    const others = army.length < PLACES.length ? [[...army, id]] : army.map((left) => army.map((one) => (one === left ? id : one)));
    for (const other of others) {
      const power = powerOf(other);
      if (power > best.power) best = { army: other, power };
    }
  }
  data.formation = before;
  return best.army;
}

on(3463, (role, { camp }) => {
  if (camp === ALL_CAMPS) return fillFormation(role, linedUp(heroes(role).formation, strongestArmy(role)));
  const isMeant = (id: number) => Number(rowOf('hero_base', id).country) === camp;
  const all = strongest(role);
  // where the camp has too few, the strongest others come along
  const chosen = [...all.filter(isMeant), ...all.filter((id) => !isMeant(id))].slice(0, PLACES.length);
  return all.some(isMeant) ? fillFormation(role, linedUp(heroes(role).formation, chosen)) : {};
});

on(3464, (role, { rid }) => {
  const army = String(rowOf('hero_recommend', rid).army).split(';').map(Number);
  const owned = army.map((id) => (heroes(role).list.some((hero) => hero.id === id) ? id : undefined));
  if (!owned.some(Boolean)) refuse(UNKNOWN_HERO);
  // the strongest others fill the places that are left
  const others = strongest(role).filter((id) => !owned.includes(id));
  const places = PLACES.map((position, index) => [position, owned[index] ?? others.shift()]);
  return fillFormation(role, Object.fromEntries(places.filter(([, id]) => id !== undefined)));
});

on(3063, (role, { ty, pos, hid }) => {
  findHero(role, hid);
  return { pHid: (heroes(role).others[ty] = place(formationFor(role, ty), pos, hid)) };
});
on(3064, (role, { ty }) => ({ pHid: formationFor(role, ty) }));

