/*
 * Runs a wheel of weighted prizes as a recurring event, with boxes that open at point totals. A
 * request is paid in tickets or at the substitute price, adds to the round's points and grants the
 * prizes of the slots drawn. The same round state decides which boxes can be claimed, and boxes
 * reached but not taken are mailed when the event goes.
 */
import { activity, mustRun } from '../activities.ts';
import { amountOf, amountsOf, grant, owned, pay } from '../bag.ts';
import { on, refuse, type Role } from '../game.ts';
import { veteran } from '../veteran.ts';
import { inRound, prizes, stepsTo } from './parts.ts';

const ACTIVITY = 10007;
const NOT_POSSIBLE = 1001;
const TICKET = { k: 4841, v: 1 };
const PRICE = { k: 1, v: 60 };
const SCORE = 10;
/** What the ring holds, and how often of a thousand draws. */
const SLOTS = ([
  ['21007:1', 1, 4], ['1001:20', 3, 150], ['1022:1', 3, 120], ['1214:2', 2, 20], ['1003:1', 3, 150], ['1002:5', 3, 140], ['1013:8', 2, 30],
  ['1081:1', 3, 120], ['1012:3', 3, 120], ['1022:6', 2, 36], ['1013:1', 3, 90], ['1101:1', 3, 20],
] as const).map(([rw, ty, weight], i) => ({ id: i + 1, ty, rw: amountOf(rw), weight }));
/**
 * Each key is both the box's id and the points it needs, so `lGot` holds 100 or 300, not
 * positions.
 */
const BOXES: Record<number, ReturnType<typeof amountsOf>> = {
  100: amountsOf('1022:2'), 300: amountsOf('1013:4'), 600: amountsOf('1214:2'), 1000: amountsOf('1022:15'),
};
const rotary = inRound(ACTIVITY, 'luckRotary', () => ({ l: 0, lGot: [] as number[] }));

activity(ACTIVITY, {
  template: { n: '幸运转盘', dr: 1 }, runs: { lasts: 5, every: 14 },
  record: (role) => ({
    ...rotary(role),
    cf: {
      rl: SLOTS.map(({ id, ty, rw }) => ({ id, ty, rw })), ri: TICKET, ic: PRICE, m: PRICE, lr: BOXES,
      rule: '每次抽取消耗一张转盘券，没有时用钻石代替。\n每抽一次得 10 积分，积分足够时可以打开宝箱。',
    },
  }),
  begins: (role) => void grant(role, [{ k: TICKET.k, v: 3 }]),
});

function drawOne({ world }: Role) {
  // The number falls through the weights until one takes it below zero. They add up to 1000, so a
  // random 0.2 gives 200: 196 after slot 1, 46 after slot 2, below zero at slot 3.
  let left = world.random() * SLOTS.reduce((sum, { weight }) => sum + weight, 0);
  return SLOTS.find(({ weight }) => (left -= weight) < 0) ?? SLOTS[1];
}
on(2115, (role, { num }) => {
  mustRun(role, ACTIVITY);
  if (num !== 1 && num !== 10) refuse(NOT_POSSIBLE);
  // Tickets pay for the whole request or for none of it: ten draws with nine tickets cost 600 of
  // item 1.
  const cost = Number(owned(role, TICKET.k)) >= num ? TICKET : PRICE;
  pay(role, [{ k: cost.k, v: cost.v * num }]);
  const won = Array.from({ length: num }, () => drawOne(role));
  const state = rotary(role);
  state.l += SCORE * num;
  return { l: state.l, sl: won.map(({ id }) => id), ob: grant(role, won.map(({ rw }) => rw)) };
});
const claimBox = prizes(ACTIVITY, (role) => rotary(role).lGot, (role) => stepsTo(BOXES, rotary(role).l));
on(2116, (role, { tag }) => ({ ob: claimBox(role, tag), lGot: rotary(role).lGot }));
veteran('luckRotary', () => ({ l: 320, lGot: [100] }));
