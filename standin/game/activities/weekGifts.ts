/*
 * Sells weekly packs and repays recharges in tiers, as two separate events. A pack is either free,
 * paid from the bag, or bought as a payment product; the first two come in through request 2129,
 * the last through the product's check and deliver. All three ways share check for the limit and
 * give for counting and granting. The tiers add up money paid and are claimed like other prizes.
 */
import { activity, isOpen, mustRun, refresh } from '../activities.ts';
import { amountOf, amountsOf, grant, pay } from '../bag.ts';
import { levels } from '../campaign/levels.ts';
import { onNewWeek } from '../clock.ts';
import { when } from '../events.ts';
import { on, push, refuse, type Role, SECOND, weekEnd, weekly, weekOf } from '../game.ts';
import { worthOf } from '../inventory/worth.ts';
import { product } from '../pay/payments.ts';
import { veteran } from '../veteran.ts';
import { inRound, prizes } from './parts.ts';

// Packs that are new each week, and a ladder of rewards for what is recharged.

const WEEK = 10015;
const REBATE = 10028;
const NOT_POSSIBLE = 1001;
const SOLD_OUT = 1203;
const RECHARGE = 105;

/** Packs grow with the campaign. */
const GROWTH = { 0: 1, 30: 2, 80: 3 };
/**
 * Makes one list of awards for each level in GROWTH: '1:80' becomes 80 from level 0, 160 from 30
 * and 240 from 80. Costs don't grow.
 */
const grown = (awards: string) => Object.fromEntries(Object.entries(GROWTH).map(([level, factor]) =>
  [level, amountsOf(awards).map(({ k, v }) => ({ k, v: Number(v) * factor }))]));

const GIFTS = [
  { id: 1, n: '每周补给', t: 1, pt: -1, rw: grown('1:80;1002:5') },
  { id: 2, n: '每周军需', t: 3, pt: 1, pid: '1:180', rw: grown('1022:1;1081:3') },
  { id: 3, n: '每周训练礼包', t: 3, pt: 2, pid: 5301, rw: grown('1:120;1002:30') },
  { id: 4, n: '每周招募礼包', t: 2, pt: 2, pid: 5302, rw: grown('1:300;1022:8') },
  { id: 5, n: '每周升星礼包', t: 1, pt: 2, pid: 5303, rw: grown('1:680;1013:20;1214:1') },
];

interface Had {
  week: number;
  had: Record<number, number>;
}
/**
 * The counts start afresh each week, though a round lasts 28 days.
 */
const gifts = weekly(inRound<Had>(WEEK, 'weekGifts', () => ({ week: 0, had: {} })), () => ({ had: {} }));
const weekLeft = ({ world }: Role) => Math.ceil((weekEnd(world.now()) - world.now()) / SECOND);

function check(role: Role, { id, t }: (typeof GIFTS)[number]) {
  mustRun(role, WEEK);
  if ((gifts(role).had[id] ?? 0) >= t) refuse(SOLD_OUT);
}

/**
 * Takes the highest step not above the levels passed: 45 passed gives the awards of step 30. The
 * step at 0 must stay, or a new role would find none.
 */
const awardsFor = (role: Role, { rw }: (typeof GIFTS)[number]) =>
  rw[Math.max(...Object.keys(rw).map(Number).filter((from) => from <= levels(role).passed))];

function give(role: Role, gift: (typeof GIFTS)[number]) {
  const { had } = gifts(role);
  had[gift.id] = (had[gift.id] ?? 0) + 1;
  return grant(role, awardsFor(role, gift));
}

activity(WEEK, {
  template: { n: '每周礼包' }, runs: { lasts: 28, every: 28 },
  record: (role) => ({ gm: Object.fromEntries(GIFTS.map((gift) => [gift.id, { ...gift, vd: worthOf(awardsFor(role, gift)) }])), hasGot: gifts(role).had, cd: weekLeft(role) }),
});
on(2129, (role, { taskId }) => {
  // Packs with pt 2 are kept out, since this way in would hand them over without a payment.
  const gift = GIFTS.find(({ id, pt }) => id === taskId && pt !== 2) ?? refuse(NOT_POSSIBLE);
  check(role, gift);
  // The limit is checked before this, so a sold-out pack costs nothing, and pay refuses before
  // anything is given.
  if (gift.pt === 1) pay(role, [amountOf(String(gift.pid))]);
  const ob = give(role, gift);
  return { hasGot: gifts(role).had, ob };
});
for (const gift of GIFTS.filter(({ pt }) => pt === 2)) {
  product(Number(gift.pid), {
    check: (role) => check(role, gift),
    deliver(role) {
      const ob = give(role, gift);
      push(role, 2130, { hasGot: gifts(role).had });
      return ob;
    },
  });
}
onNewWeek((role) => isOpen(role, WEEK) && push(role, 2130, { hasGot: gifts(role).had, cd: weekLeft(role) }));
veteran('weekGifts', ({ world }) => ({ week: weekOf(world.now()), had: { 3: 1, 4: 2 } }));

/**
 * Number-like keys are walked in ascending order however they are written, so 6 becomes tier 1 and
 * 648 tier 6. A threshold put in between would shift the later ids, which the claimed lists in hg
 * refer to.
 */
const TIERS = Object.fromEntries(Object.entries({
  6: '1:60;1001:20', 30: '1:200;1022:2', 68: '1:400;1013:5', 128: '1:600;1022:8', 328: '1:1500;1213:3', 648: '1:3000;1214:5',
}).map(([num, awards], place) => [place + 1, {
  num: Number(num), dec: `累计充值 ${num} 元`, rw: amountsOf(awards), idx: place + 1, l: RECHARGE,
}]));
const rebate = inRound(REBATE, 'rechargeRebate', () => ({ cnt: 0, hg: [] as number[] }));

activity(REBATE, { template: { n: '充值返利' }, runs: { lasts: 7, closed: 1, every: 16 }, record: (role) => ({ tvo: TIERS, cnt: rebate(role).cnt, hg: rebate(role).hg }) });
when('moneyPaid', (role, { price }) => {
  if (!isOpen(role, REBATE)) return;
  rebate(role).cnt += price;
  refresh(role, REBATE, { cnt: rebate(role).cnt });
});
const claimTier = prizes(REBATE, (role) => rebate(role).hg, (role) => (
  Object.values(TIERS).map(({ idx, num, rw }) => ({ id: idx, awards: rw, isReached: rebate(role).cnt >= num }))
));
on(2153, (role, { index }) => ({ ob: claimTier(role, index), hg: rebate(role).hg }));
// A total of 98 leaves tier 3, at 68, to be claimed; tier 4 needs 128.
veteran('rechargeRebate', () => ({ cnt: 98, hg: [1, 2] }));
