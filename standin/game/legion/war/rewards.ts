/*
 * Ranks the fighters of a war by score and pays for the war once it is over. The same ranking
 * serves the lists for clients and the rewards, so both agree on places. `settle` records the war,
 * credits the legion and then mails each role that took part. It keeps no mark of having run, so a
 * second call for the same war would record and pay it again.
 */
import { isWithin } from '../../../../src/core/tables/ranges.ts';
import type { LegionWarRankRecord, LegionWarScoreRank } from '../../../../src/legion/war/LegionWarRecord.ts';
import { setting, table } from '../../../tables.ts';
import { type Amount, amountsOf } from '../../bag.ts';
import type { Role, World } from '../../game.ts';
import { personOf } from '../../people.ts';
import { sendMail } from '../../social/mail.ts';
import { renewFlags } from '../flags.ts';
import type { Legion } from '../legions.ts';
import { gainExp, rolesOf } from '../membership.ts';
import { buildings } from './land.ts';
import { pastWars, victories, type War } from './wars.ts';

/** Each building adds a half of the base reward. */
const A_BUILDING = 0.5;
const SHOWN = 10;
const EXP_A_BUILDING = 60;
const HEAD = 2;

export const rewardFactor = ({ taken }: War) => taken * A_BUILDING;

/** Who has signed up or scored is paid. */
export const takesPart = ({ signed, fighters }: War, id: number) => signed.includes(id) || (fighters[id]?.score ?? 0) > 0;

/**
 * Without those who have no score. Equal scores go by the lower id, so that the order is the same
 * at each call.
 */
function ranked(war: War) {
  return Object.entries(war.fighters).filter(([, { score }]) => score > 0).map(([id, { score }]) => ({ id: Number(id), score }))
    .sort((a, b) => b.score - a.score || a.id - b.id);
}

const rankRecord = (world: World, { id, score }: { id: number; score: number }, place: number): LegionWarRankRecord => {
  const person = personOf(world, id);
  // `place` counts from 0, and -1 for nobody found becomes rank 0. The head comes after the looks
  // to win over an entry with the same key.
  return { r: place + 1, n: person?.name ?? '', p: score, ap: { ...person?.looks, [HEAD]: person?.head ?? 0 } };
};

export const ranksOf = (world: World, war: War) => ranked(war).map((row, place) => rankRecord(world, row, place));

/** The best, and how the role itself stands. */
export function scoreRank({ world, id }: Role, war: War): LegionWarScoreRank {
  const all = ranked(war);
  // -1 without a score; `all[-1]` is then undefined and the role gets a row with score 0.
  const place = all.findIndex((row) => row.id === id);
  return {
    rs: all.slice(0, SHOWN).map((row, i) => rankRecord(world, row, i)),
    mr: rankRecord(world, all[place] ?? { id, score: 0 }, place),
  };
}

/** The war is over: it is remembered, and whoever took part gets a share by mail. */
export function settle(world: World, legion: Legion, war: War) {
  const isWon = war.taken === buildings().length;
  const past = pastWars(world);
  past.push({ attacker: legion.id, defender: war.target, isWon, at: war.since });
  // Drops the oldest above 200. With fewer the count is negative, which `splice` takes as 0.
  past.splice(0, past.length - 200);
  if (isWon) {
    const won = victories(world);
    won[legion.id] = (won[legion.id] ?? 0) + 1;
    renewFlags(world, legion);
  }
  // Also for a lost war: three buildings give 180.
  if (war.taken) gainExp(world, legion, war.taken * EXP_A_BUILDING);
  const all = ranked(war);
  for (const role of rolesOf(world, legion)) {
    // Who signed up but never scored isn't ranked and is passed on with place 0.
    if (takesPart(war, role.id)) reward(role, war, all.findIndex(({ id }) => id === role.id) + 1);
  }
}

function reward(role: Role, war: War, place: number) {
  const share = 1 + war.bonus;
  // The tiny addition makes up for floating point: 100 * 1.15 is 114.99999999999999 and would be
  // floored to 114.
  const times = (list: unknown, factor: number) => amountsOf(list).map(({ k, v }): Amount => ({ k, v: Math.floor(Number(v) * factor + 1e-9) }));
  // Three buildings and a bonus of 0.2 give 1.5 * 1.2, so 100 becomes 180. Without a building all
  // amounts are 0, and no mail is sent.
  const base = times(setting('legwar_init', 'baseReward'), rewardFactor(war) * share).filter(({ v }) => Number(v) > 0);
  if (base.length) sendMail(role, { t: '军团战基础奖励', c: `我们摧毁了 ${war.taken} 座建筑。这是你的基础奖励。`, att: base });
  // The reward for the place grows with the bonus, but not with the buildings taken.
  const row = Object.values(table('legwar_rank')).find(({ rank }) => isWithin(place, rank));
  if (row) sendMail(role, { t: '军团战排名奖励', c: `你在军团中的积分排名是第 ${place} 名，辛苦了！`, att: times(row.reward, share) });
}
