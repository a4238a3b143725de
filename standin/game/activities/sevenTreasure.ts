/*
 * Sells seven gifts for money, in a fixed order and at most one a day, and runs a shop that takes
 * the coins they bring. The list `gb` of gifts bought drives the sequence: its length points to
 * the next gift, which `check` compares before a purchase and `deliver` moves on. Shop purchases
 * are counted per item in `ab`, within the same round record.
 */
import { activity, mustRun, phaseOf, refresh } from '../activities.ts';
import { amountOf, amountsOf, grant, pay } from '../bag.ts';
import { DAY, dayOf, on, refuse, type Role } from '../game.ts';
import { product } from '../pay/payments.ts';
import { veteran } from '../veteran.ts';
import { inRound } from './parts.ts';

const ACTIVITY = 10014;
const NOT_POSSIBLE = 1001;
const LASTS = 8;
/** What the gifts bring and the shop takes. */
const COIN = 4831;

/**
 * The first gift, at price 6, brings 60 of item 1, 30 coins and 1022:1, and is sold as product
 * 5161.
 */
const GIFTS = ([
  ['green', 6, '1022:1'], ['blue', 12, '1081:3'], ['purple', 18, '1013:2'], ['silver', 30, '1012:20'], ['orange', 45, '1013:5'],
  ['red', 68, '1022:8'], ['gold', 98, '1214:2'],
] as const).map(([chest, price, more], i) => ({
  tid: i + 1, pid: 5161 + i, rw: amountsOf(`1:${price * 10};${COIN}:${price * 5};${more}`), w: 300 + 50 * i, d: `good_chest_${chest}`,
}));
const GOODS = ([
  [0, 5, '1022:1', 30], [0, 5, '1013:1', 40], [0, 10, '1002:5', 10], [5, 5, '1081:2', 25], [10, 3, '1214:1', 120], [10, 1, '21007:1', 600],
] as const).map(([c, l, item, price], i) => ({ i: i + 1, c, l, item: amountOf(item), p: { k: COIN, v: price } }));

const treasure = inRound(ACTIVITY, 'sevenTreasure', () => (
  { gb: [] as number[], boughtOn: -1, ab: {} as Record<number, number> }
));
/** One a day, each after the one before it. */
function next(role: Role) {
  const { gb, boughtOn } = treasure(role);
  // With gifts 1 and 2 bought, index 2 holds gift 3. The result is 0 when one was bought today or
  // none is left.
  return boughtOn === dayOf(role.world.now()) ? 0 : (GIFTS[gb.length]?.tid ?? 0);
}
const stateOf = (role: Role) => ({ gid: next(role), gb: treasure(role).gb });

activity(ACTIVITY, {
  template: { n: '七日宝藏' }, runs: { lasts: LASTS, every: 21 },
  record: (role) => ({
    ...stateOf(role), giftVo: GIFTS, shopVo: GOODS, ab: treasure(role).ab, et: phaseOf(role, ACTIVITY).since + LASTS * DAY - role.world.now(),
  }),
});
for (const { tid, pid, rw } of GIFTS) {
  product(pid, {
    check(role) {
      mustRun(role, ACTIVITY);
      if (next(role) !== tid) refuse(NOT_POSSIBLE);
    },
    deliver(role) {
      const state = treasure(role);
      // A repeated delivery must not lengthen the list, or the next gift would be skipped.
      if (!state.gb.includes(tid)) state.gb.push(tid);
      state.boughtOn = dayOf(role.world.now());
      // The state is read after the changes above, so the client learns at once that no further
      // gift is on offer today.
      refresh(role, ACTIVITY, { ...stateOf(role), ob: grant(role, rw) });
      return [];
    },
  });
}
on(2128, (role, { index, num }) => {
  mustRun(role, ACTIVITY);
  const { l, item, p } = GOODS.find(({ i }) => i === index) ?? refuse(NOT_POSSIBLE);
  const { ab } = treasure(role);
  // With a limit of 5 and 3 bought, 2 more pass and 3 are refused. Fractions, zero and negative
  // numbers are refused before they reach the price.
  if (!Number.isInteger(num) || num < 1 || (ab[index] ?? 0) + num > l) refuse(NOT_POSSIBLE);
  pay(role, [{ k: p.k, v: p.v * num }]);
  ab[index] = (ab[index] ?? 0) + num;
  return { ab, ob: grant(role, [{ k: item.k, v: Number(item.v) * num }]) };
});
// `boughtOn` matches no real day, so gift 3 can be bought right away; item 1 has reached its
// limit.
veteran('sevenTreasure', () => ({ gb: [1, 2], boughtOn: -1, ab: { 1: 5, 3: 2 } }));
