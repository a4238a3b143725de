import { table } from '../../tables.ts';
import { type Amount, amountsOf, grant } from '../bag.ts';
import { trials } from '../campaign/braveTrials.ts';
import { hasPassedChapter } from '../campaign/expedition.ts';
import { levels } from '../campaign/levels.ts';
import { on, part, push, refuse, type Role } from '../game.ts';
import { player } from '../player.ts';
import { veteran } from '../veteran.ts';
import { product } from './payments.ts';

const NOT_POSSIBLE = 1001;
const CLAIMED = 1203;
const Reward = { bought: 1, free: 2 } as const;

/** Funds that were bought, notices that the player has had, and what was claimed: free, and of bought funds. */
const funds = part('luxuryFund', () => ({
  hb: [] as number[], hs: [] as string[], hg: {} as Record<number, number[]>, hlg: {} as Record<number, number[]>,
}));

const reached: Record<number, (role: Role, cond: number) => boolean> = {
  1: (role, cond) => levels(role).passed >= cond,
  2: hasPassedChapter,
  3: hasPassedChapter,
  4: (role, cond) => trials(role).passed >= cond,
  5: (role, cond) => player(role).maxScore >= cond,
};

/** What can be claimed of a fund: the values of its conditions, each with its reward. */
function due(role: Role, id: number, kind: number) {
  const row = table('repayshop_luxuryfund')[id] ?? refuse(NOT_POSSIBLE);
  const { hb, hg, hlg } = funds(role);
  if (kind === Reward.bought && !hb.includes(id)) return [];
  const isFree = kind === Reward.free;
  const taken = (isFree ? hg : hlg)[id] ?? [];
  const awards = amountsOf(isFree ? row.basereward : row.specialreward);
  return row.condition.split(';').map((cond, i) => ({ cond: Number(cond), award: awards[i] }))
    .filter(({ cond }) => reached[row.type](role, cond) && !taken.includes(cond));
}

function take(role: Role, id: number, kind: number, list: { cond: number; award: Amount }[]): Amount[] {
  const { hg, hlg } = funds(role);
  const taken = kind === Reward.free ? hg : hlg;
  if (list.length) taken[id] = [...(taken[id] ?? []), ...list.map(({ cond }) => cond)];
  return list.map(({ award }) => award);
}

on(4574, (role) => funds(role));
on(4576, (role, { key }) => {
  const { hs } = funds(role);
  if (!hs.includes(key)) hs.push(key);
  return { hs };
});
on(4577, (role, { id, condition, type }) => {
  const one = due(role, id, type).filter(({ cond }) => cond === condition);
  if (!one.length) refuse(NOT_POSSIBLE);
  const { hg, hlg } = funds(role);
  return { ob: grant(role, take(role, id, type, one)), hg, hlg };
});
on(4578, (role, { id }) => {
  const all = [Reward.free, Reward.bought].flatMap((kind) => take(role, id, kind, due(role, id, kind)));
  if (!all.length) refuse(CLAIMED);
  const { hg, hlg } = funds(role);
  return { ob: grant(role, all), hg, hlg };
});

for (const { id, fundprice } of Object.values(table('repayshop_luxuryfund'))) {
  product(fundprice, {
    check: (role) => void (funds(role).hb.includes(id) && refuse(CLAIMED)),
    isHad: (role) => funds(role).hb.includes(id),
    deliver(role) {
      const { hb } = funds(role);
      hb.push(id);
      push(role, 4575, { hb: [id] });
      return [];
    },
  });
}

veteran('luxuryFund', () => ({ hb: [1], hg: { 1: [10, 20, 35, 50] }, hlg: { 1: [10, 20, 35] }, hs: ['33', '1600'] }));
