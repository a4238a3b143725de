/*
 * Runs a ladder of bosses that a role beats one after another, with a side that grows stronger as
 * the days of the event go by. The round's state keeps how far the role has come and when each
 * boss fell. A won fight moves both forward and grants the awards; the times then place the role
 * among the neighbours in the ranking of each boss.
 */
import type { ChallengeBoss, ChallengeRank, ChallengeRecord } from '../../../src/activities/openServer/OpenServerChallengeModel.ts';
import type { AwardEntry } from '../../../src/core/items/Item.ts';
import { activity, mustRun, phaseOf } from '../activities.ts';
import { amountsOf, grant } from '../bag.ts';
import { lineUpOfPlayer } from '../battle/lineUps.ts';
import { battle } from '../battle/reports.ts';
import { strengthened } from '../battle/sides.ts';
import { sideOfLevel } from '../campaign/waves.ts';
import { neighbours } from '../crowd.ts';
import { DAY, dayOf, on, refuse, type Role } from '../game.ts';
import { portraitOf } from '../heroes/appearance.ts';
import { sideOf } from '../heroes/heroes.ts';
import { player } from '../player.ts';
import { veteran } from '../veteran.ts';
import { inRound } from './parts.ts';

// The bosses of a server's first days.

const ACTIVITY = 10029;
const STYLE = 18;
const NOT_POSSIBLE = 1001;
const RANKED = 20;
/** Levels of the campaign whose bosses come again, and what each of them guards. */
const LEVELS = [5, 10, 15, 20, 30, 40, 55, 70];
/**
 * Awards grow evenly with the chapter: the third gives 150 of item 1, 3 of 1013 and 15 of 1012.
 */
const awardsOf = (chapter: number) => amountsOf(`1:${50 * chapter};1013:${chapter};1012:${5 * chapter}`) as AwardEntry[];
const LAST = { k: 1214, v: 5 };
const [ATTACK, HP] = [103, 303];
/** From which day each of them helps. */
const BUFFS = [{ day: 1, attr: { k: ATTACK, v: 0.05 } }, { day: 3, attr: { k: ATTACK, v: 0.1 } }, { day: 5, attr: { k: HP, v: 0.2 } }];

/**
 * `p` is the last boss beaten, and `at` has a time for each boss up to it. The two must move
 * together, as the ranking reads only `at`.
 */
const ladder = inRound(ACTIVITY, 'openServer', () => ({ p: 0, at: {} as Record<number, number> }));
/**
 * The day on which the round began is day 1, whatever the hour.
 */
const today = (role: Role) => dayOf(role.world.now()) - dayOf(phaseOf(role, ACTIVITY).since) + 1;
/**
 * Answers ids that count from 1: on day 3 these are 1 and 2.
 */
const activeBuffs = (role: Role) => BUFFS.flatMap(({ day }, i) => (day <= today(role) ? i + 1 : []));

function bossOf(chapter: number): ChallengeBoss {
  const { fighters, head } = sideOfLevel(LEVELS[chapter - 1]);
  // The boss is the fighter whose head the side itself shows; the others of that level aren't
  // sent.
  const { skin: md, quality: q = 1 } = fighters.find((one) => one.head === head)!;
  return { id: chapter, l: chapter, r: awardsOf(chapter), mvo: { ic: head!, q, md } };
}

const stateOf = (role: Role) => {
  const { p } = ladder(role);
  // Stays at the last boss when all are beaten.
  return { p, bml: activeBuffs(role), nid: Math.min(p + 1, LEVELS.length) };
};

activity(ACTIVITY, {
  template: { n: '开服挑战' }, runs: { lasts: 7, every: 12 },
  record: (role): ChallengeRecord => ({
    ...stateOf(role),
    cVo: {
      mVo: Object.fromEntries(LEVELS.map((_, i) => [i + 1, bossOf(i + 1)])),
      bVo: Object.fromEntries(BUFFS.map(({ day, attr }, i) => [i + 1, { attr, d: `第 ${day} 天起` }])), iiVo: { f: LAST },
    },
  }),
});

function buffed(role: Role) {
  // Shares are added to 1, not multiplied with each other: from day 5 on attack is 1 + 0.05 + 0.1
  // = 1.15 and hp 1.2. An attribute without an active buff stays at 1.
  const sum = (attribute: number) => activeBuffs(role).reduce((all, id) => all + (BUFFS[id - 1].attr.k === attribute ? BUFFS[id - 1].attr.v : 0), 1);
  return strengthened(sideOf(role), { attack: sum(ATTACK), hp: sum(HP) });
}

on(2158, (role, { id }) => {
  mustRun(role, ACTIVITY);
  const state = ladder(role);
  // Only the next boss can be fought, so none is skipped and none pays twice.
  if (id !== state.p + 1 || id > LEVELS.length) refuse(NOT_POSSIBLE);
  const { fr } = battle(role, buffed(role), sideOfLevel(LEVELS[id - 1]), { style: STYLE });
  // A lost fight leaves the ladder as it was, and the same boss can be tried again.
  if (!fr.w) return { ...stateOf(role), fr, ob: [] };
  state.p = id;
  state.at[id] = role.world.now();
  return { ...stateOf(role), fr, ob: grant(role, [...awardsOf(id), ...(id === LEVELS.length ? [LAST] : [])]) };
});

/** The first to beat a boss comes first. */
on(2159, (role, { id }) => {
  const { world } = role;
  const { since } = phaseOf(role, ACTIVITY);
  // Neighbours need a third of the boss's level, so 5 for the third boss at 15. Their time follows
  // from their zeal: at 0.5 the fourth boss falls 0.5 * 4 * 12 = 24 hours after the start.
  const others = neighbours().filter(({ passed }) => passed >= LEVELS[id - 1] / 3).map((one) => (
    { i: one.id, n: one.name, icon: one.head, s: one.power, t: since + (1 - one.zeal) * id * (DAY / 2) }));
  const t = ladder(role).at[id];
  const own = t ? [{ i: role.id, n: player(role).name, icon: portraitOf(role), s: player(role).score, t }] : [];
  // Neighbours whose time is still to come are left out, so the list fills up as the event goes
  // on. Line-ups are looked up last, only for those who made the cut.
  const rvs = [...others, ...own].filter((one) => one.t <= world.now()).sort((a, b) => a.t - b.t).slice(0, RANKED)
    .map(({ i, ...one }, place) => ({ ...one, r: place + 1, ph: lineUpOfPlayer(world, i)!.ws as ChallengeRank['ph'] }));
  return { ranks: { [id]: { rvs } } };
});

veteran('openServer', ({ world }) => ({ p: 3, at: { 1: world.now() - DAY, 2: world.now() - DAY, 3: world.now() } }));
