import { table } from '../../tables.ts';
import { asStrongAs, type Fighter, listOf, type Side, strengthAt, totalOf, valueOf } from '../battle/sides.ts';
import { BACK, COMMANDERS, FRONT, type Kind } from './enemies.ts';

/** An enemy as the client gets it. */
interface Enemy {
  id: number;
  n: string;
  q: number;
  mr: number;
  s: number;
  sk1: number;
  sk2: number;
  v: number;
  sx: number;
  c: number;
  at: { ats: { k: number; v: number }[] };
  ic: string;
  mt: number;
}
export interface Wave {
  ms: Record<string, Enemy>;
}

const KINDS: Readonly<Record<string, Kind>> = { ...FRONT, ...BACK };

interface Chapter {
  id: number;
  /** Its levels. */
  first: number;
  last: number;
  front: Kind[];
  back: Kind[];
  leaders: Kind[];
  /** Who ends its levels in a way of his own, by level. */
  commanders: Readonly<Record<number, Kind | undefined>>;
  /** Power that its first and last levels ask for. */
  from: number;
  to: number;
  /** By how much each level's enemies are stronger than usual: their kinds are weaker together, or the level is to be a hard one. */
  even: number[];
}

/** Power of a player who just beats the level before the first. */
const BEGINNER = 4090;
/** Waves of a level: the first ones are short. */
const wavesIn = (level: number) => (level <= 20 ? 3 : level <= 30 ? 4 : 5);

/** In the first chapters the player's own shots decide: `npm run climb` plays them, and their "even" is written by hand. */
export const FIRST_CHAPTERS = 3;
/** A later land begins as if so many levels earlier, since its enemies may suit the player's heroes less. */
const GENTLY = 2;

const chapters: Chapter[] = [];
for (const row of Object.values(table('dragon_chapter'))) {
  const { last = 0, to = BEGINNER } = chapters.at(-1) ?? {};
  const count = row.levels.split('|').length;
  const kinds = (list: string) => list.split(';').map((name) => KINDS[name]);
  chapters.push({
    id: row.id, first: last + 1, last: last + count, front: kinds(row.front), back: kinds(row.back), leaders: kinds(row.leaders),
    commanders: Object.fromEntries(row.bosses.split(';').map((boss) => boss.split(':')).map(([level, id]) => [level, COMMANDERS[Number(id)]])),
    from: row.id > FIRST_CHAPTERS ? to * (to / row.power) ** (GENTLY / count) : to, to: row.power, even: row.even ? row.even.split('|').map(Number) : [],
  });
}
export const LEVELS = chapters.at(-1)!.last;
const chapterOf = (level: number) => chapters.find(({ last }) => level <= last) ?? chapters.at(-1)!;

export const endsChapter = (level: number) => level === chapterOf(level).last;

/** The power of a player who just beats a level's usual enemies. */
export function powerFor(level: number) {
  const { first, last, from, to } = chapterOf(level);
  return from * (to / from) ** ((level - first + 1) / (last - first + 1));
}

const LEADER = { attack: 1.2, hp: 2.2 };
const FRONT_PLACES = [1, 2, 3];
const BACK_PLACES = [5, 4, 6];
const BOSS = 2;
const MONSTER = 1;
const BOSS_SCALE = 1.3;
/** The average enemy of the first level. */
const BASE = { attack: 80, defence: 40, hp: 430 };
/** The very first wave: many, and so weak that the commander beats them alone in the opening story. */
const VANGUARD = { size: 4, strength: 0.16 };
/** Enemies need a turn or two before their great skill, a boss begins with his. */
const ANGER = { usual: 25, boss: 100 };

/**
 * Enemies who have held up a player for so many hours, or through so many lost fights, wear down: each further hour and
 * each further fight leave them such a share of their power, but never less than the least.
 */
const WEAR = { hours: 12, fights: 40, share: 0.985, least: 0.6 };

/** The share of their power that a level's enemies still have. */
export const leftAfter = (hours: number, fights: number) =>
  Math.max(WEAR.least, WEAR.share ** (Math.max(0, hours - WEAR.hours) + Math.max(0, fights - WEAR.fights)));

/**
 * The waves of a level: a few enemies, then more, at last a boss with an escort. No boss comes after the last level.
 * They have such a share of their usual power.
 */
export function wavesOf(level: number, share = 1): Wave[] {
  return Array.from({ length: wavesIn(level) }, (_, index) => ({ ms: waveOf(level, index, share) }));
}

function waveOf(level: number, index: number, share: number) {
  const isLast = index === wavesIn(level) - 1;
  const isVanguard = level === 1 && index === 0;
  const size = isVanguard ? VANGUARD.size : Math.min(5, 2 + Math.floor((index + Math.floor(level / 3)) / 2));
  const { first, front, back, leaders, commanders, even } = chapterOf(level);
  const power = share * (isVanguard ? powerFor(1) * VANGUARD.strength : powerFor(level) * (even[level - first] ?? 1));
  const places = [...FRONT_PLACES.slice(0, Math.ceil(size / 2)), ...BACK_PLACES.slice(0, Math.floor(size / 2))];
  const enemies: Record<string, Enemy> = {};
  for (const place of places) {
    const kinds = FRONT_PLACES.includes(place) ? front : back;
    enemies[place] = enemyOf(kinds[(level + index + place) % kinds.length], place, level, power);
  }
  if (!isLast || level > LEVELS) return enemies;
  const leader = leaders[level % leaders.length];
  const boss: Kind = commanders[level]
    ?? { ...leader, skills: [leader.skills[0], leader.asBoss ?? leader.skills[1]], attack: leader.attack * LEADER.attack, hp: leader.hp * LEADER.hp };
  enemies[2] = { ...enemyOf(boss, 2, level, power, ANGER.boss), mt: BOSS, s: BOSS_SCALE, q: endsChapter(level) ? 6 : 5 };
  return enemies;
}

function enemyOf(kind: Kind, place: number, level: number, power: number, anger = ANGER.usual): Enemy {
  const strength = strengthAt(power, powerFor(1));
  const ats = Object.entries({
    101: BASE.attack * kind.attack * strength.attack,
    201: BASE.defence * strength.defence,
    301: BASE.hp * kind.hp * strength.hp,
    401: 0.05, 403: 0.1, 405: 1.5, 412: anger, 501: 1, ...kind.traits,
  }).map(([k, v]) => ({ k: Number(k), v: v > 1 && Number(k) < 400 ? Math.round(v) : v }));
  return {
    id: level * 100 + place, n: kind.name, q: Math.min(4, 1 + Math.ceil(level / 8)), mr: kind.skin, s: 1,
    sk1: kind.skills[0], sk2: kind.skills[1], v: kind.vocation, sx: 1, c: 1 + (level % 4), at: { ats },
    ic: kind.head, mt: MONSTER,
  };
}

const fighterOf = (p: number, { n: name, q: quality, ic: head, mr: skin, s: size, sk1, sk2, v: vocation, sx: sex, c: country, mt, at }: Enemy): Fighter => ({
  p, name, quality, head, skin, size, skills: [sk1, sk2], vocation, sex, country, isBoss: mt === BOSS,
  attributes: Object.fromEntries(at.ats.map(({ k, v }) => [k, v])),
});

/** Patrols that come when no level is left keep up with the player: so much of their power is theirs. */
const PATROL = 0.5;

export function patrolsFor(power: number): Wave[] {
  return wavesOf(LEVELS + 1).map(({ ms }) => {
    const fighters = Object.entries(ms).map(([p, enemy]) => fighterOf(Number(p), enemy));
    const patrol = asStrongAs({ name: '', power: 0, fighters }, power * PATROL);
    return { ms: Object.fromEntries(patrol.fighters.map(({ p, attributes }) => [p, { ...ms[p], at: { ats: listOf(attributes) } }])) };
  });
}

/** A level's last wave as a side of a battle that is computed here. */
export function sideOfLevel(level: number): Side {
  const fighters = Object.entries(wavesOf(level).at(-1)!.ms).map(([p, enemy]) => fighterOf(Number(p), enemy));
  const { name, head } = fighters.toSorted((a, b) => valueOf(b, 'hp') - valueOf(a, 'hp'))[0];
  const side = { name, head, power: 0, fighters };
  return { ...side, power: totalOf(side, 'hp') + totalOf(side, 'attack') };
}

const everyKind = [...Object.values(KINDS), ...Object.values(COMMANDERS)];
const commanders = new Set(Object.values(COMMANDERS));
/** Even a commander is no more than so much tougher than his escort. */
const TOUGHEST = 2;
const [front, back] = [FRONT, BACK].map((kinds) => Object.values(kinds).slice(0, 6));

/** Five enemies about a leader, named by his head, who together are as strong as a player's heroes of that power. */
export function squadOf(leader: string, number: number, power: number): Side {
  const first = everyKind.find(({ head }) => head === leader) ?? front[0];
  const escort = { 3: front[(number + 2) % front.length], ...Object.fromEntries([4, 5, 6].map((p) => [p, back[(number + 2 * p) % back.length]])) };
  const fighters = Object.entries({ 1: first, ...escort }).map(([p, kind]) => ({
    ...fighterOf(Number(p), enemyOf({ ...kind, hp: Math.min(TOUGHEST, kind.hp) }, Number(p), 1, powerFor(1))),
    quality: Math.min(6, (kind === first ? 2 : 1) + Math.ceil(number / 15)), size: commanders.has(kind) ? BOSS_SCALE : 1,
  }));
  return asStrongAs({ name: first.name, head: first.head, power, fighters }, power);
}
