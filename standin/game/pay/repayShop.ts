import { table } from '../../tables.ts';
import { amountOf, amountsOf, grant, pay } from '../bag.ts';
import { onNewDay, onNewWeek } from '../clock.ts';
import { isOpenTo } from '../crossServer/rivals.ts';
import { tell, when } from '../events.ts';
import { daily, dayEnd, dayOf, dayStart, on, part, push, refuse, type Role, SECOND, weekEnd, weekly, weekOf } from '../game.ts';
import '../player.ts';
import { sendMail } from '../social/mail.ts';
import { markSystem } from '../systems.ts';
import { veteran } from '../veteran.ts';

// The shops that give something back. Rewards for recharges are never claimed: they come by mail.

const NOT_POSSIBLE = 1001;
const SOLD_OUT = 1203;

const atMidnight = (system: number, tellNews: (role: Role) => void) => onNewDay((role) => {
  if (isOpenTo(role, system)) tellNews(role);
});

// --- the goods of the day ---

const SHOP = 40;
const GOODS_A_DAY = 9;
/** Distance in the table from one day's goods to the next day's. */
const STRIDE = 5;

const shopPart = part('dailyShop', () => ({ day: 0, bought: {} as Record<number, number> }));
const shop = daily(shopPart, () => ({ bought: {} }));

function goodsOf({ world }: Role) {
  const ids = Object.keys(table('repayshop_dailylim')).map(Number);
  const first = dayOf(world.now()) * STRIDE;
  return Array.from({ length: GOODS_A_DAY }, (_, i) => ids[(first + i) % ids.length]);
}

on(4571, (role) => ({ gs: goodsOf(role), dbs: shop(role).bought }));
on(4572, (role, { id, num }) => {
  const { bought } = shop(role);
  const good = table('repayshop_dailylim')[id];
  if (!good || !goodsOf(role).includes(id) || !Number.isInteger(num) || num < 1) return refuse(NOT_POSSIBLE);
  if ((bought[id] ?? 0) + num > good.limitnum) refuse(SOLD_OUT);
  const times = (pair: string) => {
    const { k, v } = amountOf(pair);
    return [{ k, v: Number(v) * num }];
  };
  pay(role, times(good.price));
  bought[id] = (bought[id] ?? 0) + num;
  tell(role, 'bought', { shop: SHOP, id, count: num });
  return { dbs: bought, ob: grant(role, times(good.item)) };
});
atMidnight(SHOP, (role) => push(role, 4579, { gs: goodsOf(role) }));
veteran('dailyShop', (role) => {
  const [first, second] = goodsOf(role);
  return { day: dayOf(role.world.now()), bought: { [first]: table('repayshop_dailylim')[first].limitnum, [second]: 1 } };
});

// --- single recharges ---

const SINGLE = 41;
const singles = part('singleRepay', () => ({ earned: {} as Record<number, number> }));

/** The dearest reward that the recharge reaches and that can still be earned. */
function earnSingle(role: Role, price: number) {
  if (!isOpenTo(role, SINGLE)) return;
  const { earned } = singles(role);
  const today = dayOf(role.world.now()) - dayOf(role.created) + 1;
  const row = Object.values(table('repayshop_oncerecharge')).filter(({ id, day, iflast, limitnum, cond }) => {
    const [first, last] = day.split('-').map(Number);
    return first <= today && (today <= last || iflast) && cond <= price && (!limitnum || (earned[id] ?? 0) < limitnum);
  }).sort((a, b) => b.cond - a.cond)[0];
  if (!row) return;
  earned[row.id] = (earned[row.id] ?? 0) + 1;
  sendMail(role, { t: '单笔返利', c: `感谢您单笔充值 ${row.cond} 元，请收下这份返利。`, att: amountsOf(row.reward) });
  push(role, 4580, { og: earned });
}

on(4573, (role) => ({ og: singles(role).earned }));
// after the days since the role was made, which the client needs for it
atMidnight(SINGLE, (role) => push(role, 4580, { og: singles(role).earned }));
veteran('singleRepay', () => ({ earned: { 101: 1, 102: 1, 201: 1, 202: 1 } }));

// --- what a day's and a week's recharges bring ---

const SUPER_REPAY = 63;
const Cycle = { day: 1, week: 2 } as const;

const ladders = part('superRepay', () => ({ day: 0, week: 0, dg: [] as number[], wg: [] as number[], tr: 0, wr: 0 }));
const today = daily(ladders, () => ({ dg: [], tr: 0 }));
const ladder = weekly(today, (): Partial<ReturnType<typeof ladders>> => ({ wg: [], wr: 0 }));

function ladderState(role: Role) {
  const { dg, wg, tr, wr } = ladder(role);
  const now = role.world.now();
  return { dg, wg, tr, wr, dt: Math.ceil((dayEnd(now) - now) / SECOND), wt: Math.ceil((weekEnd(now) - now) / SECOND) };
}

/** What was paid before the system opened counts, too: its rewards come with the opening. */
function rewardLadder(role: Role) {
  const data = ladder(role);
  for (const { id, type, price: needed, item } of Object.values(table('repayshop_superrepay'))) {
    const [granted, total, name] = type === Cycle.day ? [data.dg, data.tr, '今日'] as const : [data.wg, data.wr, '本周'] as const;
    if (total < needed || granted.includes(id)) continue;
    granted.push(id);
    sendMail(role, { t: '超级返利', c: `您${name}累计充值已达 ${needed} 元，请收下这份返利。`, att: amountsOf(item) });
  }
  return ladderState(role);
}

function climb(role: Role, price: number) {
  const data = ladder(role);
  data.tr += price;
  data.wr += price;
  if (isOpenTo(role, SUPER_REPAY)) push(role, 4864, rewardLadder(role));
}

on(4861, rewardLadder);
atMidnight(SUPER_REPAY, (role) => push(role, 4862, ladderState(role)));
onNewWeek((role) => {
  if (!isOpenTo(role, SUPER_REPAY)) return;
  push(role, 4863, ladderState(role));
  markSystem(role, SUPER_REPAY);
});
veteran('superRepay', ({ world }) => ({
  day: dayOf(world.now()), week: weekOf(world.now()), dg: [1, 2], wg: [11], tr: 36, wr: 104,
}));

// --- rounds of some days, one after the other ---

const LIMITED = 64;
const ROUND = 5;
const rounds = part('limitRecharge', () => ({ round: 0, paid: 0, granted: [] as number[] }));
const roundAt = (role: Role) => Math.floor(dayOf(role.world.now()) / ROUND);

function round(role: Role) {
  const data = rounds(role);
  const now = roundAt(role);
  return data.round === now ? data : Object.assign(data, { round: now, paid: 0, granted: [] });
}

function roundState(role: Role) {
  const end = dayStart((roundAt(role) + 1) * ROUND);
  return { cnt: round(role).paid, rt: Math.ceil((end - role.world.now()) / SECOND) };
}

function rewardRound(role: Role) {
  const data = round(role);
  for (const { id, rechargenum, item } of Object.values(table('repayshop_limitrecharge'))) {
    if (data.paid < rechargenum || data.granted.includes(id)) continue;
    data.granted.push(id);
    sendMail(role, { t: '限时充值', c: `您本期累计充值已达 ${rechargenum} 元，请收下这份奖励。`, att: amountsOf(item) });
  }
  return roundState(role);
}

function advance(role: Role, price: number) {
  round(role).paid += price;
  if (isOpenTo(role, LIMITED)) push(role, 4852, rewardRound(role));
}

on(4851, rewardRound);
atMidnight(LIMITED, (role) => push(role, 4852, roundState(role)));
veteran('limitRecharge', (role) => ({ round: roundAt(role), paid: 42, granted: [1, 2] }));

when('moneyPaid', (role, { price }) => {
  earnSingle(role, price);
  climb(role, price);
  advance(role, price);
});
