/*
 * Offers a few reports by number, each behind a function that makes it when asked. Two run through
 * `fight` with fixed dice, so they need the simulation's tables and come out the same as long as
 * tables and line-ups do. The other two are put together from small builders that fill in what
 * most units, hits and turns have in common. Nothing computes those: hit points, damage, healing
 * and the winner are literals that have to agree, and whoever changes a number must add up the
 * rest again.
 */
import type {
  ActionVo, EffectVo, FightReport, PersonalRoundVo, ReportArmy, ReportUnitVo, TargetResultVo,
} from '../../../src/battle/presentation/reports/FightReport.ts';
import { fight } from './fights.ts';
import type { Fighter, Side } from './sides.ts';

// Battles that anybody can watch. Two are fought out; those written by hand show what fights of line-ups
// don't come to: lead characters, mechas, pursuits, dodges, passive effects.

const OWN: readonly Fighter[] = [
  { p: 1, name: '铁卫', skin: 210010, head: 'head_apc_png', quality: 3, attributes: { 101: 420, 301: 5200 }, skills: [1101, 1206] },
  { p: 2, name: '北风', skin: 220010, head: 'head_light_png', quality: 3, attributes: { 101: 480, 301: 4800 }, skills: [1101, 1207] },
  { p: 3, name: '烈火', skin: 210020, head: 'head_heavy_png', quality: 4, attributes: { 101: 520, 301: 4600 }, skills: [1102, 1201] },
  { p: 4, name: '雷霆', skin: 210030, head: 'head_howitzer_png', quality: 5, attributes: { 101: 640, 301: 3800 }, skills: [1103, 1203] },
  { p: 5, name: '极光', skin: 220010, head: 'head_light_png', quality: 4, attributes: { 101: 460, 301: 4000 }, skills: [1102, 1208] },
];
const ENEMIES: readonly Fighter[] = [
  { p: 1, name: '重型坦克', skin: 310060, head: 'head_heavy_png', quality: 3, attributes: { 101: 380, 301: 4900 }, skills: [1101, 1206] },
  { p: 2, name: '战斗机甲', skin: 310090, head: 'head_striker_png', quality: 5, attributes: { 101: 460, 301: 5200 }, skills: [1101, 1202] },
  { p: 3, name: '机械蝎', skin: 310070, head: 'head_spider_png', quality: 3, attributes: { 101: 480, 301: 3900 }, skills: [1101, 1207] },
  { p: 4, name: '火箭车', skin: 310080, head: 'head_rocket_png', quality: 4, attributes: { 101: 560, 301: 3200 }, skills: [1103, 1201] },
  { p: 5, name: '电磁塔', skin: 310120, head: 'head_tesla_png', quality: 4, attributes: { 101: 480, 301: 3600 }, skills: [1102, 1204] },
  { p: 6, name: '迫击炮', skin: 310040, head: 'head_howitzer_png', quality: 3, attributes: { 101: 600, 301: 3000 }, skills: [1103, 1203] },
];
/**
 * `power` is only shown in the report. How strong the side is comes from the attributes of its
 * fighters.
 */
const PLAYER: Side = { name: '指挥官', power: 128_400, lead: 103001, fighters: OWN };
const RIVAL: Side = { name: '黑鹰军团长', power: 117_900, lead: 103002, fighters: ENEMIES };
/**
 * The same fighters as the rival's, but shown with a picture by name instead of the skin of a lead
 * character.
 */
const PATROL: Side = { name: '边境守军', power: 90_000, head: 'head_striker_png', fighters: ENEMIES };

const HERO = 1;
const LEAD = 2;
const MECHA = 3;
const TEST_STYLE = 1;
const ARENA = 6;

/**
 * The keys are the `vid` that clients ask with. The functions named here are declared further
 * down, which works because declarations are hoisted.
 */
export const videos: Record<number, () => FightReport> = {
  1: () => fight(PLAYER, PATROL, { dice: 0.7 }).fr,
  2: () => fight(PLAYER, RIVAL, { dice: 0.11, style: ARENA }).fr,
  3: leadsAndMechas,
  4: buffsAndEffects,
};

// written by hand

const unit = (side: number, p: number, md: number, thp: number, more: Partial<ReportUnitVo> = {}): ReportUnitVo =>
  ({ uid: uid(side, p), p, thp, hp: thp, ag: 0, t: HERO, md, ...more });
/**
 * Must have the form that `fight` gives its units. Hits and effects find their unit by this text,
 * so it has to name one that is in the line-up. It stands above the effects below because they
 * call it while the module loads.
 */
const uid = (side: number, p: number) => `${side}_0_${p}`;
/**
 * `more` comes last and so wins over the defaults, here as in the other builders.
 */
const hit = (side: number, p: number, d: number, more: Partial<TargetResultVo> = {}): TargetResultVo =>
  ({ uid: uid(side, p), d, ...more });
const turn = (side: number, p: number, ...as: ActionVo[]): PersonalRoundVo => ({ uid: uid(side, p), as });
const army = (n: string, us: ReportUnitVo[], more: Partial<ReportArmy> = {}): ReportArmy =>
  ({ n, us, sc: 99_000, d: 0, ...more });

/**
 * These three are single objects that every report made from them shares, so a reader must not
 * change them.
 */
const healed: EffectVo = { pe: { uid: uid(1, 1), eid: 10024, ts: [{ uid: uid(1, 1), r: 400 }] } };
/**
 * Carries neither `d` nor `r`: the hit points stay as they are.
 */
const dodged: EffectVo = { pe: { uid: uid(1, 3), eid: 10101, ts: [{ uid: uid(1, 3), m: 1 }] } };
/**
 * The unit named outside is the one whose effect acts, those in `ts` feel it: 2_0_2 answers, and
 * 1_0_1 loses 180 and gains 15 anger.
 */
const struckBack: EffectVo = { pe: { uid: uid(2, 2), eid: 10101, ts: [{ uid: uid(1, 1), d: 180, ca: 15 }] } };

function leadsAndMechas(): FightReport {
  // The lead character has no hit points and the mecha a single one. Neither counts when it is
  // asked who is still alive.
  const own = [
    unit(1, 1, 210010, 5200), unit(1, 3, 210020, 4600), unit(1, 4, 210030, 3800, { ag: 100 }),
    unit(1, 7, 100001, 0, { t: LEAD }), unit(1, 8, 500010, 1, { t: MECHA }),
  ];
  const enemies = [
    unit(2, 2, 310540, 9000, { ms: 1.2, sa: 1 }), unit(2, 4, 310080, 3200), unit(2, 7, 100002, 0, { t: LEAD }),
  ];
  // Won, so both enemy heroes have to end at 0. 2_0_2 loses 1500, 900, 500 and 800 in the first
  // round, which leaves 5300 of 9000, then 2400 and three times 1100, which is 400 more than it
  // has. 2_0_4 loses 1400 and 1800, exactly its 3200.
  return {
    s: TEST_STYLE, w: 1, name: '指挥官演示',
    aa: army('指挥官', own, { h: 103001, f: 1, d: 14_000, ad: 6000, mvp: 'a', sm: {
      a: { n: '雷霆', d: 4200, dp: 0.3, bp: 0.1, qa: 5, ic: 'head_howitzer_png' },
      b: { n: '铁卫', d: 3800, dp: 0.27, bp: 0.9, qa: 3, ic: 'head_apc_png' },
    } }),
    pa: army('黑鹰', enemies, { h: 103002, d: 1800 }),
    nrl: [
      { r: 0, prl: [
        turn(1, 7, { sk: 101, ts: [hit(2, 2, 1500), hit(2, 4, 1400, { ch: 1 })] }),
        turn(2, 7, { sk: 103, ts: [hit(1, 1, 300), hit(1, 3, 280), hit(1, 1, 310), hit(1, 1, 290, { b: 1 })] }),
        // a pursuit follows the usual attack
        turn(1, 1, { sk: 1101, ca: 50, ts: [hit(2, 2, 900)] }, { sk: 1901, ts: [hit(2, 2, 500)], ees: [struckBack] }),
        turn(2, 2, { sk: 1101, ca: 50, ts: [hit(1, 1, 620, { ca: 15 })], ees: [healed, dodged] }),
        turn(1, 8, { sk: 1951, ts: [hit(2, 2, 800)] }),
      ] },
      { r: 1, prl: [
        turn(1, 7, { sk: 102, ts: [{ uid: uid(1, 1), r: 900 }, { uid: uid(1, 3), r: 280 }] }),
        turn(1, 4, { sk: 1202, ca: -100, ts: [hit(2, 2, 2400), hit(2, 4, 1800)] }),
        turn(1, 7, { sk: 103, ts: [hit(2, 2, 1100), hit(2, 2, 1100), hit(2, 2, 1100)] }),
      ] },
    ],
  };
}

/** What happened to a buff: -1 gone, 1 come, 2 its rounds counted, 3 it acts. */
const buff = (side: number, p: number, bid: number, c: number, more: Partial<TargetResultVo> = {}): EffectVo =>
  ({ b: { uid: uid(side, p), bid, c, ...more } });
/**
 * Without targets `ts` is an empty list: the effect is told and changes nothing.
 */
const effect = (side: number, p: number, eid: number, ...ts: TargetResultVo[]): EffectVo =>
  ({ pe: { uid: uid(side, p), eid, ts } });

/** A fight that is lost: effects and buffs at every place where a report can have them. */
function buffsAndEffects(): FightReport {
  // Both fall in the second round. 1_0_2 goes from 2600 to 1900, is healed to 2200 and loses just
  // that. 1_0_5 takes 640, 520 and 180, which leaves 660; another 180 from its buff leaves 480, so
  // it still acts before the last blow takes them.
  const own = [unit(1, 2, 220010, 2600, { ag: 60 }), unit(1, 5, 210030, 2000)];
  // Both live: 2_0_2 keeps 3960 of 5000, 2_0_5 keeps 2740 of 3000. The latter starts at 100 anger
  // because its first skill costs as much.
  const enemies = [unit(2, 2, 310110, 5000), unit(2, 5, 310120, 3000, { ag: 100 })];
  return {
    s: TEST_STYLE, w: 0, name: '状态演示',
    aa: army('指挥官', own, { h: 103001, d: 1300 }),
    pa: army('寒狱', enemies, { nh: 'head_golem_png', qa: 5, f: 1, d: 4600 }),
    nrl: [
      {
        r: 0,
        bes: [effect(1, 2, 10102), buff(1, 2, 1025, 1), buff(1, 5, 1025, 1), buff(1, 2, 1021, 1, { ar: 500 })],
        prl: [
          { uid: uid(2, 2), as: [{ sk: 1205, ts: [hit(1, 2, 700), hit(1, 5, 640, { ch: 1 })], ees: [buff(1, 5, 1004, 1)] }] },
          { uid: uid(1, 2), as: [{ sk: 1101, ca: 40, ts: [hit(2, 2, 800, { ca: 15 })], ees: [buff(2, 2, 1001, 1)] }] },
          { uid: uid(2, 5), as: [{ sk: 1204, ca: -100, ts: [hit(1, 5, 520)], ees: [buff(1, 5, 1002, 1)] }] },
          // frozen: its turn passes
          { uid: uid(1, 5), bes: [buff(1, 5, 1002, 3, { d: 180 })], ees: [buff(1, 5, 1004, -1), buff(1, 5, 1002, 2)] },
        ],
        ees: [buff(1, 2, 1021, -1), effect(1, 2, 10024, { uid: uid(1, 2), r: 300 })],
      },
      {
        r: 1,
        prl: [
          { uid: uid(2, 2), bes: [buff(2, 2, 1001, 3, { d: 240 })], as: [{ sk: 1101, ca: 50, ts: [hit(1, 2, 2200)] }] },
          {
            uid: uid(1, 5), bes: [buff(1, 5, 1002, 3, { d: 180 })],
            as: [{ sk: 1103, ca: 50, ts: [hit(2, 5, 260, { b: 1 })], bes: [effect(1, 5, 10007, { uid: uid(2, 2), ca: -30 })] }],
          },
          { uid: uid(2, 5), as: [{ sk: 1104, ca: 50, ts: [hit(1, 5, 480)] }] },
        ],
      },
    ],
  };
}
