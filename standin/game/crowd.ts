import { table } from '../tables.ts';
import { asStrongAs, type Side } from './battle/sides.ts';
import { powerFor } from './campaign/waves.ts';
import { effectsOf, fighterOf } from './heroes/fighters.ts';

/** One of the invented players who share the servers with those who really play. */
export interface Neighbour {
  id: number;
  name: string;
  sid: number;
  level: number;
  passed: number;
  vip: number;
  power: number;
  /** Row of "skin_base" whose head stands for it. */
  head: number;
  /** Heroes by position. */
  formation: Record<number, number>;
  /** 0 to 1, always the same: how lucky or busy it is, for values of other systems. */
  zeal: number;
}

const SIZE = 300;
/** The level of the campaign that the strongest has passed. */
const FARTHEST = 240;
/** Levels of heroes for each level of the campaign. */
const HERO_LEVELS = 0.7;
/** What even who has just begun has beside what their level asks for. */
const LEAST_POWER = 4500;
const FIRST_ID = 900_001;
/** Each of the game's servers has some of them. */
const SERVERS = 16;
/** The heads that players wear. Those whom everybody knows show their own commander's. */
const HEADS = { from: 103_101, to: 103_199 };
const KNOWN = { count: 12, from: 103_001 };
/** Number of commanders. */
const COMMANDERS = 6;
/** They go round in such steps: neighbours on a ladder differ, and so do every second or third of them. */
const ROUND = { step: 39, size: 97 };
const PLACES = [1, 3, 4, 5, 6];
const BEFORE = ['苍穹', '钢铁', '幽影', '烈焰', '孤狼', '雷霆', '寒霜', '狂沙', '黎明', '深海', '赤色', '银翼', '无畏', '远征', '静默', '破晓'];
const AFTER = ['指挥官', '猎手', '之锋', '战神', '先锋', '老兵', '守望', '骑士', '司令', '旅人', '炮手', '飞鹰', '坦克手', '参谋', '哨兵', '上校', '游侠', '舰长', '剑客'];

let crowd: Neighbour[] | undefined;

function dice(seed: number) {
  let state = seed;
  return () => (state = (state * 16_807) % 2_147_483_647) / 2_147_483_647;
}

/** Which of the commanders an invented player is, from 0 on. */
export const commanderOf = (id: number): number => Math.floor((((id * ROUND.step) % ROUND.size) * COMMANDERS) / ROUND.size);

const headOf = (id: number, head: number) => (id < FIRST_ID + KNOWN.count ? KNOWN.from + commanderOf(id) : head);

/** All invented players, the strongest first. They are the same in every world. */
export function neighbours(): readonly Neighbour[] {
  if (crowd) return crowd;
  const random = dice(20_261);
  const heroIds = Object.values(table('hero_base')).filter(({ onoff }) => onoff).map(({ id }) => id);
  const heads = Object.keys(table('skin_base')).map(Number).filter((id) => HEADS.from <= id && id <= HEADS.to);
  crowd = Array.from({ length: SIZE }, (_, index) => {
    const strength = (1 - index / SIZE) ** 2;
    const level = Math.max(2, Math.round(30 * strength + random()));
    const passed = Math.max(1, Math.round(FARTHEST * strength));
    const chosen = new Set<number>();
    while (chosen.size < PLACES.length) chosen.add(heroIds[Math.floor(random() * heroIds.length)]);
    const id = FIRST_ID + index;
    return {
      id,
      // no two of them have the same words
      name: BEFORE[index % BEFORE.length] + AFTER[(Math.floor(index / BEFORE.length) + 7 * index) % AFTER.length],
      sid: SERVERS - (index % SERVERS), level, passed, vip: 1 + Math.floor(strength * 12 * random()),
      power: Math.round((LEAST_POWER + powerFor(passed)) * (1 + random() * 0.01)),
      head: headOf(id, heads[Math.floor(random() * heads.length)]),
      formation: Object.fromEntries([...chosen].map((id, i) => [PLACES[i], id])),
      zeal: random(),
    };
  }).sort((a, b) => b.power - a.power);
  return crowd;
}

/** A few of them have given the game up, and nobody knows. */
export const isRetired = ({ zeal }: Neighbour) => zeal < 0.03;

export const neighbour = (id: number) => neighbours().find((one) => one.id === Number(id));

/** An invented player's heroes have about the level that others' have who stand where they do. */
export const heroLevelOf = ({ level, passed }: Neighbour) => Math.max(level, Math.round(HERO_LEVELS * passed));

/** How far they have come otherwise. */
export const growthOf = ({ level }: Neighbour) => ({ star: Math.floor(level / 6), awk: Math.floor(level / 10), adv: 0 });

/** An invented player's formation, for battles that are computed here. */
export function sideOfNeighbour(one: Neighbour): Side {
  const { name, power, head, formation } = one;
  const fighters = Object.entries(formation).map(([p, id]) => fighterOf(Number(p), id, { effects: effectsOf({ id, ...growthOf(one) }) }));
  return asStrongAs({ name, power, lead: head, fighters }, power);
}
