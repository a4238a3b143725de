import { activity, isOpen, phaseOf } from '../activities.ts';
import { amountsOf } from '../bag.ts';
import { when } from '../events.ts';
import { dayOf, on, push, type Role } from '../game.ts';
import { veteran } from '../veteran.ts';
import { flagged, inRound, prizes } from './parts.ts';

const ACTIVITY = 10013;
/** The least amount of a day, and how many such days the last award needs. */
const TARGET = 30;
const NEEDED = 5;
const LAST = 7;
const DAYS = [
  '1022:3;1002:10', '1013:3;1081:3', '1022:4;1012:10', '1013:4;1214:1', '1022:5;1081:5', '1013:5;1012:20', '1022:8;1214:2',
].map((awards) => amountsOf(awards));
const FINAL = amountsOf('21007:1;1013:20');

const recharges = inRound(ACTIVITY, 'dayRecharge', (role) => (
  { first: dayOf(phaseOf(role, ACTIVITY).since), cnt: {} as Record<number, number>, gs: [] as number[], ifg: 0 }
));
const dayFor = (role: Role) => dayOf(role.world.now()) - recharges(role).first + 1;

function stateOf(role: Role) {
  const { cnt, gs } = recharges(role);
  return { cnt, gs, ds: Object.keys(cnt).map(Number).filter((day) => cnt[day] >= TARGET && !gs.includes(day)) };
}

activity(ACTIVITY, {
  template: { n: '每日累充' }, runs: { lasts: LAST, closed: 1, every: 14 },
  record: (role) => ({
    ...stateOf(role), d: dayFor(role), ifg: recharges(role).ifg,
    cf: { d: NEEDED, m: TARGET, h: '21007', dr: Object.fromEntries(DAYS.map((awards, i) => [i + 1, awards])), fr: FINAL },
  }),
});

when('moneyPaid', (role, { price }) => {
  if (!isOpen(role, ACTIVITY)) return;
  const { cnt } = recharges(role);
  const day = dayFor(role);
  cnt[day] = (cnt[day] ?? 0) + price;
  push(role, 2127, stateOf(role));
});

/** The last award, where days are counted that were reached, taken or not. */
const claimFinal = flagged(ACTIVITY, (role) => {
  const { ds, gs } = stateOf(role);
  return { awards: FINAL, isReached: ds.length + gs.length >= NEEDED };
}, recharges, 'ifg');
const claimDay = prizes(ACTIVITY, (role) => recharges(role).gs, (role) => (
  DAYS.map((awards, i) => ({ id: i + 1, awards, isReached: (recharges(role).cnt[i + 1] ?? 0) >= TARGET }))
));
on(2124, (role, { day }) => ({ ob: claimDay(role, day), ...stateOf(role) }));
on(2125, (role) => ({ ob: claimFinal(role), ifg: 1 }));

veteran('dayRecharge', ({ world }) => ({ first: dayOf(world.now()) - 3, cnt: { 1: 30, 2: 98, 3: 6, 4: 30 }, gs: [1], ifg: 0 }));
