import type { LineUpHero, LineUpInfo } from '../../../src/pvp/LineUpInfo.ts';
import { table } from '../../tables.ts';
import { growthOf, heroLevelOf, neighbour, sideOfNeighbour } from '../crowd.ts';
import { on, refuse, type Role, type World } from '../game.ts';
import { type Hero, heroes, sideOf } from '../heroes/heroes.ts';
import { personOf } from '../people.ts';
import type { Fighter, Side } from './sides.ts';

type LookUp = (role: Role, key: string) => LineUpInfo | undefined;

const UNKNOWN = 1001;
const lookUps = new Map<number, LookUp[]>();

/**
 * Says whose line-up is shown for a `ty` that clients ask with. Several modes can share one as long as their
 * keys differ: the first that knows the key answers.
 */
export const lineUp = (ty: number, find: LookUp) => void lookUps.set(ty, [...(lookUps.get(ty) ?? []), find]);

on(3056, (role, { ty, key }) => {
  for (const find of lookUps.get(Number(ty)) ?? []) {
    const found = find(role, String(key));
    if (found) return found;
  }
  return refuse(UNKNOWN);
});

/** A side of enemies as it is shown; `grades` says how far each of them has come. */
export const lineUpOf = ({ power, fighters, head }: Side, grades: (one: Fighter) => Pick<LineUpHero, 'lv' | 'a' | 's'>): LineUpInfo => ({
  s: String(power), nh: head,
  ws: Object.fromEntries(fighters.map((one) => [one.p, { n: one.name, q: one.quality ?? 1, ic: one.head ?? '', md: one.skin, ...grades(one) }])),
});

type Grown = Pick<Hero, 'id' | 'lv' | 'star' | 'awk' | 'adv'>;

/** The heroes whom a player fights with, by position. An invented player's are about as good as they are. */
export function formationOf(world: World, id: number): Record<number, Grown> {
  const other = world.find(id);
  if (other) {
    const { list, formation } = heroes(other);
    return Object.fromEntries(Object.entries(formation).map(([place, hid]) => [place, list.find((hero) => hero.id === hid)!]));
  }
  const one = neighbour(id)!;
  return Object.fromEntries(Object.entries(one.formation).map(([place, hid]) => [place, { id: hid, lv: heroLevelOf(one), ...growthOf(one) }]));
}

/** A player's line-up, whether they are invented or not. */
export function lineUpOfPlayer(world: World, id: number): LineUpInfo | undefined {
  const person = personOf(world, id);
  if (!person) return undefined;
  const ws = Object.entries(formationOf(world, id)).map(([place, { id: hid, lv, star, awk, adv }]) => {
    const { name, quality, icon, skin } = table('hero_base')[hid];
    return [place, { hid, n: name, q: quality, ic: icon, md: Number(skin), lv, s: star, awk, a: adv }];
  });
  return { s: String(person.power), h: person.head, ln: person.legion, ws: Object.fromEntries(ws) };
}

/** A player as they fight in battles that are computed here. */
export function sideOfPlayer(world: World, id: number): Side {
  const one = neighbour(id);
  return one ? sideOfNeighbour(one) : sideOf(world.find(id) ?? refuse(UNKNOWN));
}
