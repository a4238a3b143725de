import { appearance, Kind, portraitOf } from './heroes/appearance.ts';
import { watchClock } from './clock.ts';
import { commanderOf, isRetired, neighbour, type Neighbour } from './crowd.ts';
import { DAY, HOUR, part, type Role, type World } from './game.ts';
import { heroes } from './heroes/heroes.ts';
import { legionOf } from './legion/legions.ts';
import { levels } from './campaign/levels.ts';
import { player } from './player.ts';
import { table } from '../tables.ts';

/** Anybody whom players meet: another one who really plays, or an invented one. */
export interface Person {
  id: number;
  name: string;
  sid: number;
  level: number;
  vip: number;
  passed: number;
  power: number;
  head: number;
  /** What they wear, by kind. */
  looks: Record<number, number>;
  formation: Record<number, number>;
  legion: string;
  /** Since when they are away, in ms; 0 while they play. */
  away: number;
}

/** The head and the figure of who hasn't chosen any. */
const FIRST_HEAD = 103_001;
const FIRST_FIGURE = 100_001;
/** A better weapon comes with so many levels. */
const ARMED_EVERY = 5;
/** Titles that invented players wear from some level on. */
const TITLES = [0, 1002, 0, 1003, 0, 1004, 0, 1005];
const PROUD = 8;
/** Invented players come and go; each stays in or out for so long. */
const STAY = 900_000;
const LONGEST_STAYS = 300;
/** Since when those are away who won't come back. */
const RETIRED_MS = 5 * DAY;

const presence = part('presence', () => ({ seen: 0 }));
watchClock((role) => (presence(role).seen = role.world.now()));

/** How long an invented player has been away: players read it in whole hours. The busier, the more often they are there. */
function awayOf(one: Neighbour, now: number) {
  if (isRetired(one)) return RETIRED_MS;
  const { id, zeal } = one;
  const isIn = (stay: number) => ((stay * 7919 + id * 104_729) % 1009) / 1009 < 0.25 + 0.6 * zeal;
  const stay = Math.floor(now / STAY);
  let gone = 0;
  while (gone < LONGEST_STAYS && !isIn(stay - gone)) gone++;
  return gone && Math.max(HOUR, Math.floor(now - (stay - gone + 1) * STAY));
}

const legionNameOf = (world: World, id: number) => legionOf(world, id)?.name ?? '';

/** An invented player's head, figure and weapon; some have a title. */
function looksOf({ id, level, head }: Neighbour): Record<number, number> {
  const weapons = Object.keys(table('avatar_weaponskin')).map(Number).slice(0, 2 + Math.floor(level / ARMED_EVERY));
  const looks: Record<number, number> = { [Kind.head]: head, [Kind.skin]: FIRST_FIGURE + commanderOf(id), [Kind.weapon]: choose(weapons, id, Kind.weapon) };
  const title = TITLES[id % TITLES.length];
  if (title && level >= PROUD) looks[Kind.title] = title;
  return looks;
}

/** How rankings show somebody: the figure with what it carries, the title, the legion. */
export const seenAs = ({ looks, legion }: Person) => ({ show: looks[Kind.skin], ap: looks, tt: looks[Kind.title], ln: legion });

export function personOf(world: World, id: number): Person | undefined {
  const one = neighbour(id);
  if (one) {
    return { ...one, looks: looksOf(one), legion: legionNameOf(world, id), away: awayOf(one, world.now()) };
  }
  const role = world.find(id);
  return role && personOfRole(role);
}

export function personOfRole(role: Role): Person {
  const { name, level, vip, score } = player(role);
  const { so } = appearance(role);
  const isPlaying = role.world.playing().includes(role);
  return {
    id: role.id, name, sid: role.sid, level, vip, passed: levels(role).passed, power: score, head: portraitOf(role),
    looks: { [Kind.head]: FIRST_HEAD, [Kind.skin]: FIRST_FIGURE, ...so }, formation: heroes(role).formation, legion: legionNameOf(role.world, role.id),
    away: isPlaying ? 0 : Math.max(1, role.world.now() - (presence(role).seen || role.created)),
  };
}

/** An invented player's own choice: always the same for the same numbers, and none of the world's dice. */
export const choose = <T>(list: readonly T[], ...about: number[]): T => list[Math.floor(chance(...about) * list.length)];

/** From 0 up to 1 in the same way. */
export function chance(...about: number[]): number {
  const mixed = about.reduce((sum, value) => ((sum ^ Math.floor(value)) * 48_271 + 12_345) % 2_147_483_647, 20_261);
  return Math.abs((mixed * 16_807) % 2_147_483_647) / 2_147_483_647;
}
