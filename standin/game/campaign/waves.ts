import { asStrongAs, type Fighter, listOf, type Side, totalOf, valueOf } from '../battle/sides.ts';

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

/** What enemies can be: row of "skin_base", skills, and how they differ from the average. */
interface Kind {
  name: string;
  skin: number;
  head: string;
  skills: [usual: number, anger: number];
  /** His great skill when he ends a level: it shows him large. */
  asBoss?: number;
  vocation: number;
  attack: number;
  hp: number;
}

/** Waves of a level: the first ones are short. */
const wavesIn = (level: number) => (level <= 3 ? 2 : level <= 9 ? 3 : level <= 12 ? 4 : 5);
export const LEVELS = 30;
const LEVELS_A_CHAPTER = 10;

const FRONT: readonly Kind[] = [
  { name: '巡逻车', skin: 310010, head: 'head_jeep_png', skills: [1102, 1211], asBoss: 1241, vocation: 1, attack: 0.9, hp: 1 },
  { name: '轻型坦克', skin: 310020, head: 'head_light_png', skills: [1101, 1207], asBoss: 1237, vocation: 1, attack: 1, hp: 1.2 },
  { name: '重型坦克', skin: 310060, head: 'head_heavy_png', skills: [1101, 1206], asBoss: 1236, vocation: 1, attack: 0.9, hp: 1.5 },
  { name: '机械蝎', skin: 310070, head: 'head_spider_png', skills: [1101, 1209], asBoss: 1239, vocation: 3, attack: 1.2, hp: 0.9 },
  { name: '战斗机甲', skin: 310090, head: 'head_striker_png', skills: [1101, 1202], asBoss: 1232, vocation: 1, attack: 1.1, hp: 1.3 },
  { name: '极寒机兵', skin: 310110, head: 'head_frost_png', skills: [1102, 1205], asBoss: 1235, vocation: 2, attack: 1.1, hp: 1.2 },
];
const BACK: readonly Kind[] = [
  { name: '哨戒炮', skin: 310030, head: 'head_sentry_png', skills: [1104, 1201], vocation: 2, attack: 1, hp: 0.8 },
  { name: '迫击炮', skin: 310040, head: 'head_howitzer_png', skills: [1103, 1203], vocation: 2, attack: 1.3, hp: 0.7 },
  { name: '武装直升机', skin: 310050, head: 'head_heli_png', skills: [1104, 1209], vocation: 3, attack: 1.2, hp: 0.8 },
  { name: '火箭车', skin: 310080, head: 'head_rocket_png', skills: [1103, 1201], vocation: 2, attack: 1.3, hp: 0.8 },
  { name: '无人机', skin: 310100, head: 'head_drone_png', skills: [1104, 1210], vocation: 3, attack: 1.1, hp: 0.7 },
  { name: '电磁塔', skin: 310120, head: 'head_tesla_png', skills: [1102, 1204], vocation: 2, attack: 1.2, hp: 1 },
];
/** Those who end the other levels, by turns: who calls himself a wall, at the fifth, is of steel. */
const BOSSES = [5, 1, 2, 3, 4, 2].map((kind) => FRONT[kind]);
/** Those who end a chapter. */
const COMMANDERS: readonly Kind[] = [
  { name: '黑鹰', skin: 310540, head: 'head_boss_hawk_png', skills: [1101, 1222], vocation: 1, attack: 1.5, hp: 4 },
  { name: '毒蝎', skin: 310550, head: 'head_boss_scorpion_png', skills: [1101, 1224], vocation: 3, attack: 1.7, hp: 4 },
  { name: '寒狱', skin: 310560, head: 'head_boss_prison_png', skills: [1101, 1225], vocation: 1, attack: 1.8, hp: 5 },
];

/** How much stronger they are in the last wave of their chapter: many lose to them once, few twice. `npm run climb` with several dice tells. */
const COMMANDS: readonly Pick<Kind, 'attack' | 'hp'>[] = [{ attack: 4, hp: 2.2 }, { attack: 2.3, hp: 1.6 }, { attack: 1.3, hp: 1.2 }];
const OTHER_BOSS = { attack: 1.2, hp: 2.2 };

const FRONT_PLACES = [1, 2, 3];
const BACK_PLACES = [5, 4, 6];
const BOSS = 2;
const MONSTER = 1;
const BOSS_SCALE = 1.3;
/** The average enemy of the first level, and what each further one adds to it. */
const BASE = { attack: 80, defence: 40, hp: 430 };
const GROWTH = 0.06;
/** The very first wave: many, and so weak that the commander beats them alone in the opening story. */
const VANGUARD = { size: 5, strength: 0.35 };
/** Enemies need a turn or two before their great skill, a boss begins with his. */
const ANGER = { usual: 25, boss: 100 };

/** The waves of a level: a few enemies, then more, at last a boss with an escort. No boss comes after the last level. */
export function wavesOf(level: number): Wave[] {
  return Array.from({ length: wavesIn(level) }, (_, index) => ({ ms: waveOf(level, index) }));
}

function waveOf(level: number, index: number) {
  const isLast = index === wavesIn(level) - 1;
  const { size, strength } = level === 1 && index === 0
    ? VANGUARD
    : { size: Math.min(5, 2 + Math.floor((index + Math.floor(level / 3)) / 2)), strength: (1 + GROWTH) ** (level - 1) };
  const chapter = Math.floor((Math.min(level, LEVELS) - 1) / LEVELS_A_CHAPTER);
  const places = [...FRONT_PLACES.slice(0, Math.ceil(size / 2)), ...BACK_PLACES.slice(0, Math.floor(size / 2))];
  const enemies: Record<string, Enemy> = {};
  for (const place of places) {
    const kinds = FRONT_PLACES.includes(place) ? FRONT : BACK;
    // later chapters bring the later kinds
    const kind = kinds[(chapter + ((level + index + place) % 4)) % kinds.length];
    enemies[place] = enemyOf(kind, place, level, strength);
  }
  if (!isLast || level > LEVELS) return enemies;
  const isCommander = level % LEVELS_A_CHAPTER === 0;
  const kind = isCommander ? COMMANDERS[chapter] : BOSSES[(level + chapter) % BOSSES.length];
  const stronger = isCommander ? COMMANDS[chapter] : OTHER_BOSS;
  const boss: Kind = { ...kind, skills: [kind.skills[0], kind.asBoss ?? kind.skills[1]], hp: kind.hp * stronger.hp, attack: kind.attack * stronger.attack };
  enemies[2] = { ...enemyOf(boss, 2, level, strength, ANGER.boss), mt: BOSS, s: BOSS_SCALE, q: isCommander ? 6 : 5 };
  return enemies;
}

function enemyOf(kind: Kind, place: number, level: number, strength: number, anger = ANGER.usual): Enemy {
  const ats = Object.entries({
    101: BASE.attack * kind.attack * strength,
    201: BASE.defence * strength,
    301: BASE.hp * kind.hp * strength,
    401: 0.05, 403: 0.1, 405: 1.5, 412: anger, 501: 1,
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

/** Patrols that come when no level is left keep up with the player: so much of his power is theirs. */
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

const everyKind = [...FRONT, ...BACK, ...COMMANDERS];
/** Even a commander is no more than so much tougher than his escort. */
const TOUGHEST = 2;

/** Five enemies about a leader, named by his head, who together are as strong as a player's heroes of that power. */
export function squadOf(leader: string, number: number, power: number): Side {
  const first = everyKind.find(({ head }) => head === leader) ?? FRONT[0];
  const escort = { 3: FRONT[(number + 2) % FRONT.length], ...Object.fromEntries([4, 5, 6].map((p) => [p, BACK[(number + 2 * p) % BACK.length]])) };
  const fighters = Object.entries({ 1: first, ...escort }).map(([p, kind]) => ({
    ...fighterOf(Number(p), enemyOf({ ...kind, hp: Math.min(TOUGHEST, kind.hp) }, Number(p), 1, 1)),
    quality: Math.min(6, (kind === first ? 2 : 1) + Math.ceil(number / 15)), size: COMMANDERS.includes(kind) ? BOSS_SCALE : 1,
  }));
  return asStrongAs({ name: first.name, head: first.head, power, fighters }, power);
}
