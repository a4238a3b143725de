/** What an enemy of the campaign can be: row of "skin_base", skills, and how it differs from the average. */
export interface Kind {
  name: string;
  skin: number;
  head: string;
  skills: [usual: number, anger: number];
  /** Its great skill when it ends a level: it shows it large. */
  asBoss?: number;
  vocation: number;
  attack: number;
  hp: number;
  /** What else it has, by the ids of "fight_attribute". */
  traits?: Readonly<Record<number, number>>;
}

const kind = (name: string, skin: number, head: string, skills: Kind['skills'], vocation: number, attack: number, hp: number, asBoss?: number): Kind =>
  ({ name, skin, head: `head_${head}_png`, skills, vocation, attack, hp, asBoss });

/** Who stands in front. */
export const FRONT = {
  jeep: kind('巡逻车', 310010, 'jeep', [1102, 1211], 1, 0.9, 1, 1241),
  light: kind('轻型坦克', 310020, 'light', [1101, 1207], 1, 1, 1.2, 1237),
  heavy: kind('重型坦克', 310060, 'heavy', [1101, 1206], 1, 0.9, 1.5, 1236),
  spider: kind('机械蝎', 310070, 'spider', [1101, 1209], 3, 1.2, 0.9, 1239),
  striker: kind('战斗机甲', 310090, 'striker', [1101, 1202], 1, 1.1, 1.3, 1232),
  frost: kind('极寒机兵', 310110, 'frost', [1102, 1205], 2, 1.1, 1.2, 1235),
  tank: kind('主战坦克', 310130, 'tank', [1102, 1211], 1, 1.1, 1.2),
  apc: kind('步兵战车', 310140, 'apc', [1102, 1207], 1, 0.9, 1.3),
  mecha: kind('重装机兵', 310160, 'mecha', [1101, 1206], 1, 1, 1.5),
  wheel: kind('独轮战车', 310170, 'wheel', [1101, 1209], 3, 1.3, 0.8),
  tracker: kind('履带机兵', 310180, 'tracker', [1102, 1201], 2, 1.1, 1.1),
  warbot: kind('突击机兵', 310190, 'warbot', [1102, 1203], 2, 1.2, 1),
  titan: kind('岩石巨像', 310510, 'titan', [1101, 1206], 1, 0.9, 1.6, 1251),
  stalker: kind('四足猎手', 310520, 'stalker', [1102, 1209], 3, 1.2, 1, 1252),
  golem: kind('守卫机甲', 310530, 'golem', [1101, 1202], 1, 1, 1.4, 1253),
} satisfies Record<string, Kind>;

/** Who shoots from behind. */
export const BACK = {
  sentry: kind('哨戒炮', 310030, 'sentry', [1104, 1201], 2, 1, 0.8),
  howitzer: kind('迫击炮', 310040, 'howitzer', [1103, 1203], 2, 1.3, 0.7),
  heli: kind('武装直升机', 310050, 'heli', [1104, 1209], 3, 1.2, 0.8),
  rocket: kind('火箭车', 310080, 'rocket', [1103, 1201], 2, 1.3, 0.8),
  drone: kind('无人机', 310100, 'drone', [1104, 1210], 3, 1.1, 0.7),
  tesla: kind('电磁塔', 310120, 'tesla', [1102, 1204], 2, 1.2, 1),
  truck: kind('抢修车', 310150, 'truck', [1104, 1208], 2, 0.7, 1.1),
  turret: kind('双联炮塔', 310200, 'turret', [1103, 1203], 2, 1.2, 1),
  laser: kind('激光炮', 310210, 'laser', [1104, 1211], 2, 1.3, 0.8),
  flak: kind('高射炮', 310220, 'flak', [1103, 1202], 2, 1.1, 0.8),
  jet: kind('战斗机', 310230, 'jet', [1104, 1209], 3, 1.4, 0.6),
  plane: kind('轰炸机', 310240, 'plane', [1103, 1202], 3, 1.2, 0.8),
} satisfies Record<string, Kind>;

const BLOCK = 401;
const PIERCE = 402;
const CRITICAL = 403;
const STEADY = 404;
const UNSTOPPED = 406;
const ARMOUR_AGAINST_SKILLS = 408;
const ARMOUR_AGAINST_SHOTS = 410;
const DODGE = 419;

const commander = (name: string, skin: number, head: string, skills: Kind['skills'], vocation: number, attack: number, hp: number, traits?: Kind['traits']): Kind =>
  ({ name, skin, head: `head_boss_${head}_png`, skills, vocation, attack, hp, traits });

/**
 * Who introduces himself before he ends a level, by his row of "hero_base": each fights in a way of his own. Whoever only watches
 * barely beats the one of level 10 and loses to the next one, whoever fires the commander's skills wins narrowly or loses once.
 * `npm run climb` with several dice tells.
 */
export const COMMANDERS: Readonly<Record<number, Kind>> = {
  29001: commander('黑鹰', 310540, 'hawk', [1101, 1222], 1, 7.8, 13),
  29002: commander('毒蝎', 310550, 'scorpion', [1101, 1224], 3, 5, 29),
  // officers: they end a level in the midst of their chapter
  29004: { ...FRONT.heavy, name: '铁壁连长', skills: [1101, 1236], attack: 5.5, hp: 8 },
  29005: { ...FRONT.striker, name: '赤沙上校', skills: [1101, 1232], attack: 5, hp: 23 },
  29006: { ...FRONT.spider, name: '霜狼将军', skills: [1101, 1239], attack: 4.2, hp: 21 },
  29003: commander('寒狱', 310560, 'prison', [1101, 1225], 1, 2.34, 8),
  // hides behind his armour and lends it to others
  29007: commander('铁砧', 310600, 'anvil', [1101, 1261], 1, 1.1, 2.9, { [BLOCK]: 0.35 }),
  // poisons the back row, and is hard to hit
  29008: commander('青蟒', 310610, 'viper', [1102, 1262], 3, 1.6, 3.1, { [DODGE]: 0.2 }),
  // aims at the strongest
  29009: commander('准星', 310620, 'marksman', [1104, 1263], 2, 1.9, 3.2, { [CRITICAL]: 0.4, [PIERCE]: 0.3 }),
  // mends her own
  29010: commander('瘴母', 310630, 'miasma', [1102, 1264], 2, 1.3, 3, { [ARMOUR_AGAINST_SHOTS]: 0.2 }),
  // makes the others bold
  29011: commander('赤旗', 310640, 'banner', [1101, 1265], 1, 2.4, 5.5, { [STEADY]: 0.3 }),
  // burns the front row
  29012: commander('陨火', 310650, 'meteor', [1102, 1266], 2, 2, 3.6, { [PIERCE]: 0.3 }),
  // is where no shot falls, and ends who is wounded
  29013: commander('银狐', 310660, 'fox', [1101, 1267], 3, 2.7, 4.6, { [DODGE]: 0.35 }),
  // bombs everybody, slowly
  29014: commander('炉心', 310670, 'furnace', [1102, 1268], 1, 1.6, 4.2, { [ARMOUR_AGAINST_SKILLS]: 0.25 }),
  // freezes
  29015: commander('霜牙', 310680, 'tusk', [1101, 1269], 1, 1.7, 4.2, { [UNSTOPPED]: 0.5 }),
  // takes the anger that great skills need
  29016: commander('影相', 310690, 'shade', [1104, 1270], 3, 1.7, 3.6, { [DODGE]: 0.2 }),
  // breaks armour from above
  29017: commander('苍鹭', 310700, 'heron', [1104, 1271], 3, 1.7, 2.4, { [CRITICAL]: 0.35 }),
  // strikes hard and bears little
  29018: commander('赤牙', 310710, 'fang', [1101, 1272], 3, 3.1, 3.6, { [CRITICAL]: 0.4 }),
  // a storm over all
  29019: commander('沙皇', 310720, 'storm', [1102, 1273], 2, 1.6, 3.3, { [ARMOUR_AGAINST_SHOTS]: 0.25 }),
  // a wall that has never fallen
  29020: commander('白垒', 310730, 'rampart', [1101, 1274], 1, 1.5, 3.3, { [BLOCK]: 0.3, [STEADY]: 0.4 }),
  // burns on and on
  29021: commander('余烬', 310740, 'ember', [1102, 1275], 2, 2.1, 4, { [UNSTOPPED]: 0.5 }),
  // silences
  29022: commander('寂静', 310750, 'silence', [1104, 1276], 2, 1.4, 3.2, { [ARMOUR_AGAINST_SKILLS]: 0.3 }),
  // has all of it
  29023: commander('永夜', 310760, 'night', [1101, 1277], 1, 2, 4.3, { [BLOCK]: 0.25, [CRITICAL]: 0.3, [UNSTOPPED]: 0.5 }),
};
