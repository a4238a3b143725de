/*
 * Fights the area's stages and its boss, and pays for both. A stage is fought against a troop
 * built from its table row; a win raises the role's own progress and the server's shared count,
 * and opens the stage for sweeping. The boss's hit points aren't stored: each request works them
 * out from how much of the season has gone, for the invented players, and from the damage of real
 * roles, which the shared data keeps by season. When a season is over, the settling callback ranks
 * the role by its damage and sends the rewards by mail.
 */
import type { AreaBoss, EnemyTroop } from '../../../src/campaign/forbidArea/ForbidAreaModel.ts';
import { table } from '../../tables.ts';
import { amountOf, amountsOf, grant, pay } from '../bag.ts';
import { neighbours, type Neighbour } from '../crowd.ts';
import { bossSide, type Side, strengthened } from '../battle/sides.ts';
import {
  amplifiedBy, areaShare, count, current, fightersOf, goalsReached, LAST_STAGE, mustBeOpen, powerOf, seasonOf, setting, stagesOfServer,
  tellTasks, together, unlockedOn, whenSettled,
} from './forbidArea.ts';
import { dayOf, on, push, refuse, type Role, type World } from '../game.ts';
import { fighterOf } from '../heroes/fighters.ts';
import { portraitOf } from '../heroes/appearance.ts';
import { sendMail } from '../social/mail.ts';
import { personOf } from '../people.ts';
import { player } from '../player.ts';
import { battle } from '../battle/reports.ts';
import { LEVELS, sideOfLevel, squadOf } from './waves.ts';

const Style = { stage: 42, boss: 15 };
const NOT_POSSIBLE = 1001;
/**
 * No other number is accepted, so the sweep can multiply both its price and its awards by what the
 * client sent.
 */
const SWEEPS = [1, 10];

/** The own team with all that strengthens it, and more. */
const teamOf = (role: Role, more = 1): Side => strengthened({
  name: player(role).name, power: powerOf(role), lead: portraitOf(role), fighters: fightersOf(role).map(({ p, id, ...grown }) => fighterOf(p, id, grown)),
}, { attack: amplifiedBy(role, 'attack') * more, hp: amplifiedBy(role, 'hp') });

// --- stages ---

/** The troop of a stage: its leader is one of the campaign's, and it is as strong as the stage's power says. */
export const sideOfStage = (stage: number): Side =>
  squadOf(sideOfLevel(((stage - 1) % LEVELS) + 1).head!, stage, table('forbiddenarea_barrier')[stage].power);

/**
 * Built once on loading, as a stage's troop needs no role. Every record is given this same object,
 * so nothing may change it.
 */
const troops: Record<number, EnemyTroop> = {};
for (let stage = 1; stage <= LAST_STAGE; stage++) {
  const { fighters } = sideOfStage(stage);
  troops[stage] = { ws: Object.fromEntries(fighters.map(({ p, name, head = '', quality = 1 }) => [p, { n: name, ic: head, q: quality }])) };
}

on(4723, (role, { bid }) => {
  const data = mustBeOpen(role);
  // Only the very next stage can be fought: with 4 passed, 5 is accepted and 4 or 6 refused, so
  // its first rewards are paid once.
  if (bid !== data.passed + 1 || bid > unlockedOn(seasonOf(role.world).day) || !Object.keys(data.formation).length) refuse(NOT_POSSIBLE);
  const { fr } = battle(role, teamOf(role), sideOfStage(bid), { style: Style.stage });
  if (!fr.w) return { fr, ob: [], oid: data.passed };
  data.passed = bid;
  // Both counters go up before anything is told: the tasks read the role's own, and the number
  // sent to all who play includes this win through the shared one.
  together(role.world).passed++;
  tellTasks(role);
  const sc = stagesOfServer(role.world);
  for (const other of role.world.playing()) push(other, 4743, { sc });
  return { fr, oid: bid, ob: grant(role, amountsOf(table('forbiddenarea_barrier')[bid].rewards)) };
});

on(4724, (role, { bid, num }) => {
  const { passed } = mustBeOpen(role);
  // The range is negated as a whole, so that a missing stage number, for which both comparisons
  // are false, is refused as well.
  if (!(bid >= 1 && bid <= passed) || !SWEEPS.includes(num)) refuse(NOT_POSSIBLE);
  const { k, v } = amountOf(setting('mopCost'));
  pay(role, [{ k, v: Number(v) * num }]);
  count(role, 'swept', num);
  const awards = amountsOf(table('forbiddenarea_barrier')[bid].moprewards);
  return { ob: grant(role, awards.map((award) => ({ k: award.k, v: Number(award.v) * num }))) };
});

// --- the boss ---

const BOSS = { n: '深渊主宰', mr: 420010, thp: 220_000_000, attack: 1500, size: 1.6, r: '1:300;1013:2;1315:300', skills: [1101, 1202], effects: [42001], head: 'head_42001_png' };
const Kind = { appears: 1, guard: 2, swing: 3 };
/**
 * What each reached goal of the kinds guard and swing adds. Two guard goals lower the boss's
 * attack from 1500 to 1500 * 0.8 = 1200.
 */
const HELP = 0.1;
const RANKED = 50;

/** What all invented players together do to him in a whole season, as a share of his hit points, and the share of it in which he is there. */
const SEASON_DAMAGE = 1.04;
const APPEARS_AT = 0.15;

const effort = ({ power, zeal }: Pick<Neighbour, 'power' | 'zeal'>) => power * (0.3 + 0.7 * zeal);
/**
 * Summed on first use and then kept, so it counts on the neighbours' power and zeal staying as
 * they are.
 */
let efforts = 0;
const allEffort = () => (efforts ||= neighbours().reduce((sum, one) => sum + effort(one), 0));

/**
 * The neighbour's part of the common damage, by effort. It grows evenly once the boss is there: at
 * a share of 0.575 it is (0.575 - 0.15) / 0.85, half of the season's total. Before 0.15 it is 0.
 */
function damageOf({ power, zeal }: Neighbour, share: number) {
  return Math.floor((BOSS.thp * SEASON_DAMAGE * effort({ power, zeal }) * Math.max(0, share - APPEARS_AT)) / (1 - APPEARS_AT) / allEffort());
}

/** What all players have left him, real and invented ones. */
const hpOf = (world: World, { round, share }: { round: number; share: number } = seasonOf(world)) =>
  Math.max(0, BOSS.thp - neighbours().reduce((sum, one) => sum + damageOf(one, share), together(world).damages[round] ?? 0));

function bossOf({ world }: Role): AreaBoss {
  const { n, mr, thp, r } = BOSS;
  return { t: seasonOf(world).open, hp: hpOf(world), thp, n, mr, r: amountsOf(r) };
}

/**
 * The first call of a day clears the count, no clock does. A strike must therefore ask here before
 * it raises `used`, or it would be added to an old day and lost with it.
 */
function fightsLeft(role: Role) {
  const { fights } = current(role);
  const today = dayOf(role.world.now());
  if (fights.day !== today) Object.assign(fights, { day: today, used: 0 });
  return Number(setting('BOSSNum')) - fights.used;
}

areaShare((role) => {
  const { boxes, damage } = current(role);
  return { fs: troops, bhg: boxes, bossVo: bossOf(role), uc: damage, num: fightsLeft(role) };
});

on(4741, (role) => ({ bossVo: bossOf(role) }));

on(4733, (role) => {
  const data = mustBeOpen(role);
  const { world } = role;
  const goals = goalsReached(world);
  const hp = hpOf(world);
  const isThere = goals.some(({ type }) => type === Kind.appears) && hp > 0;
  if (!isThere || fightsLeft(role) <= 0 || !Object.keys(data.formation).length) refuse(NOT_POSSIBLE);
  const help = (kind: number) => HELP * goals.filter(({ type }) => type === kind).length;
  const own = teamOf(role, amplifiedBy(role, 'boss') * (1 + help(Kind.swing)));
  const { n: name, mr: skin, attack, ...looks } = BOSS;
  // He keeps his full hit points as the measure but starts with what everybody has left him.
  const boss = bossSide({ ...looks, p: 2, name, skin, quality: 6 }, { hp: BOSS.thp, now: hp, attack: attack * (1 - help(Kind.guard)) });
  const { fr } = battle(role, own, boss, { style: Style.boss });
  // Damage counts whether the fight was won or lost, and a report without any counts as 0.
  const dealt = Math.round(fr.aa.d ?? 0);
  data.damage += dealt;
  data.fights.used++;
  // A new season resets the shared `passed` but leaves the damages, so an old round can still be
  // looked up when a role is settled late.
  const { damages } = together(world);
  const { round } = seasonOf(world);
  damages[round] = (damages[round] ?? 0) + dealt;
  count(role, 'struck');
  const [, awards] = setting('BOSSChallengeRewards').split('|')[0].split(',');
  return { fr, uc: data.damage, num: fightsLeft(role), ob: grant(role, amountsOf(awards)) };
});

on(4734, (role, { hurt }) => {
  const { boxes, damage } = mustBeOpen(role);
  const [, awards] = setting('BOSSHurtRewards').split('|').map((entry) => entry.split(',')).find(([threshold]) => Number(threshold) === hurt)
    ?? refuse(NOT_POSSIBLE);
  // A box is known by its threshold, which serves as its id too: 300000 needs at least that much
  // damage and can be claimed once.
  if (boxes.includes(hurt) || damage < hurt) refuse(NOT_POSSIBLE);
  boxes.push(hurt);
  return { hg: hurt, ob: grant(role, amountsOf(awards)) };
});

/** All who have struck, the strongest first, and the role's own rank: 0 without any damage. */
function ranking(role: Role, damage: number, share: number) {
  const others = neighbours().map((one) => ({ n: one.name, icon: one.head, h: damageOf(one, share), ln: personOf(role.world, one.id)?.legion }));
  const own = { n: player(role).name, icon: portraitOf(role), h: damage, ln: '' };
  // Without damage the own entry drops out here, `indexOf` gives -1 and the rank becomes 0. The
  // sort is stable and the own entry stands first, so the role wins a tie.
  const all = [own, ...others].filter(({ h }) => h > 0).sort((a, b) => b.h - a.h);
  return { list: all.map((one, i) => ({ ...one, r: i + 1 })), rank: all.indexOf(own) + 1 };
}

on(4738, (role) => {
  const { damage } = current(role);
  const { list, rank } = ranking(role, damage, seasonOf(role.world).share);
  return { rvs: list.slice(0, RANKED), irv: { r: rank, h: damage } };
});

// The role's data already belongs to the new season by now, so round and damage must come from the
// one handed in. The share is 1 because the others have had their whole season.
whenSettled((role, { round, damage }) => {
  const { rank } = ranking(role, damage, 1);
  if (!rank) return;
  const row = Object.values(table('forbiddenarea_bossrank')).find(({ level }) => {
    // Both ends belong to the range. A rank that no row covers brings no mail.
    const [from, to] = JSON.parse(level) as [number, number];
    return from <= rank && rank <= to;
  });
  if (row) sendMail(role, { t: '禁区伤害排名奖励', c: `禁区已经关闭，你对首领的伤害排在第 ${rank} 名。`, att: amountsOf(row.rewards) });
  if (!hpOf(role.world, { round, share: 1 }) && damage >= Number(setting('BOSSKillCond'))) {
    sendMail(role, { t: '禁区首领击败奖励', c: `全服合力击败了${BOSS.n}。`, att: amountsOf(BOSS.r) });
  }
});
