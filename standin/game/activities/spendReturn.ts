/*
 * Runs two reward ladders side by side, one fed by diamonds spent and one by money paid. Events
 * from elsewhere raise a total in the role's state for the round, and refresh passes the new total
 * on. A claim compares that total with the thresholds when it is made, so nothing is stored about
 * which steps are reached.
 */
import { activity, isOpen, refresh } from '../activities.ts';
import { amountsOf } from '../bag.ts';
import { when } from '../events.ts';
import { on } from '../game.ts';
import { veteran } from '../veteran.ts';
import { inRound, prizes } from './parts.ts';

// Steps of what was spent, and of what was recharged.

const SPENT = 10031;
const RECHARGED = 10063;
const DIAMOND = 1;
const ROUND = { lasts: 7, closed: 1, every: 14 };

const spending = inRound(SPENT, 'spendReturn', () => ({ spent: 0, got: [] as number[] }));
const STEPS = ([
  [100, '1002:2;1001:10'], [300, '1022:1;1002:10'], [600, '1013:2;1081:4'], [1200, '1022:5;1012:20'],
  [2500, '1013:6;1214:1'], [5000, '1022:15;1013:12'],
] as const).map(([num, awards], i) => ({ index: i + 1, num, desc: `累计消费 ${num} 钻石`, rewards: amountsOf(awards) }));

activity(SPENT, {
  template: { n: '消费返利' }, runs: ROUND,
  record: (role) => ({ n: spending(role).spent, confVo: Object.fromEntries(STEPS.map((step) => [step.index, step])), got: spending(role).got }),
});
// The bag's pay tells this once for each cost, of whatever item, so other ids must be dropped
// here. What is spent while the event isn't open doesn't count.
when('spent', (role, { id, count }) => {
  if (id !== DIAMOND || !isOpen(role, SPENT)) return;
  spending(role).spent += count;
  refresh(role, SPENT, { n: spending(role).spent });
});
const claimStep = prizes(SPENT, (role) => spending(role).got, (role) => (
  STEPS.map(({ index, num, rewards }) => ({ id: index, awards: rewards, isReached: spending(role).spent >= num }))
));
// The num asked for is matched with a step's index, 1 to 6, not with its threshold of diamonds.
on(2163, (role, { num }) => ({ ob: claimStep(role, num), got: spending(role).got }));

const benefits = inRound(RECHARGED, 'cumulativeBenefits', () => ({ paid: 0, got: [] as number[] }));
const BENEFITS = ([
  [6, '1:60;1022:1'], [30, '1022:3;1002:20'], [98, '1013:4;1081:6'], [198, '1022:10;1012:30'], [328, '1013:10;1214:2'],
  [648, '21007:1;1013:30'],
] as const).map(([n, awards], i) => ({ idx: i + 1, n, rw: amountsOf(awards), ds: `累计充值 ${n} 元` }));

activity(RECHARGED, {
  template: { n: '累充福利' }, runs: { ...ROUND, every: 21 },
  record: (role) => ({ n: benefits(role).paid, vo: Object.fromEntries(BENEFITS.map((step) => [step.idx, step])), got: benefits(role).got }),
});
when('moneyPaid', (role, { price }) => {
  if (!isOpen(role, RECHARGED)) return;
  benefits(role).paid += price;
  refresh(role, RECHARGED, { n: benefits(role).paid });
});
/**
 * A paid total of 128 reaches the steps for 6, 30 and 98, but not the one for 198.
 */
const claimBenefit = prizes(RECHARGED, (role) => benefits(role).got, (role) => (
  BENEFITS.map(({ idx, n, rw }) => ({ id: idx, awards: rw, isReached: benefits(role).paid >= n }))
));
on(2246, (role, { idx }) => ({ ob: claimBenefit(role, idx), got: benefits(role).got }));

veteran('spendReturn', () => ({ spent: 700, got: [1] }));
veteran('cumulativeBenefits', () => ({ paid: 128, got: [1, 2] }));
