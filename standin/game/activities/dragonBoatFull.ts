import { activity, mustRun } from '../activities.ts';
import { type Amount, amountOf, amountsOf, grant, note, pay } from '../bag.ts';
import { on, refuse, type Role } from '../game.ts';
import { veteran } from '../veteran.ts';
import { inRound, prizes } from './parts.ts';

const ACTIVITY = 10058;
const NOT_POSSIBLE = 1001;
const NOT_CHOSEN = 1205;
const DRAWS = [1, 10];
const COSTS = ['4851:1', '4852:1'];
/** Fillings up to this one are of the first group. */
const LAST_OF_FIRST = 4;
/** How often a draw brings what the first group's filling holds. */
const RARE = 0.15;

/** What each filling brings. */
const fillings = ['1214:1', '1022:8', '1:300', '1013:8', '1002:10', '1012:5', '1081:2', '1002:2'].map((award, i) => (
  { did: i + 1, t: i < LAST_OF_FIRST ? 1 : 2, r: [{ k: 1, v: amountOf(award) }] }
));
const MILESTONES: Record<number, string> = { 5: '1022:3', 10: '1013:5', 20: '1081:8', 40: '1214:1', 60: '1214:3' };

interface Kitchen { s: number; o: number; cnt: number; hg: number[] }
const kitchen = inRound<Kitchen>(ACTIVITY, 'dragonBoatFull', () => ({ s: 0, o: 0, cnt: 0, hg: [] }));

activity(ACTIVITY, {
  template: {
    n: '端午香粽', dr: 1,
    op: `${COSTS.join(',')}|${Object.entries(MILESTONES).map((step) => step.join(',')).join(';')}`,
  },
  runs: { lasts: 7, closed: 1, every: 35 },
  record(role) {
    const { s, o, cnt, hg } = kitchen(role);
    return { s, o, cnt, hg, cnf: Object.fromEntries(fillings.map((filling) => [filling.did, filling])) };
  },
  begins: (role) => void grant(role, COSTS.map((cost) => ({ ...amountOf(cost), v: 5 }))),
});

function wrap(role: Role): Amount {
  const { s, o } = kitchen(role);
  return fillings[(role.world.random() < RARE ? s : o) - 1].r[0].v;
}

on(2239, (role, { did }) => {
  mustRun(role, ACTIVITY);
  if (!fillings.some((filling) => filling.did === did)) refuse(NOT_POSSIBLE);
  const chosen = did <= LAST_OF_FIRST ? { s: did } : { o: did };
  Object.assign(kitchen(role), chosen);
  return chosen;
});
on(2240, (role, { num }) => {
  mustRun(role, ACTIVITY);
  const state = kitchen(role);
  if (!DRAWS.includes(num)) refuse(NOT_POSSIBLE);
  if (!state.s || !state.o) refuse(NOT_CHOSEN);
  pay(role, COSTS.map((cost) => ({ ...amountOf(cost), v: num })));
  state.cnt += num;
  return { cnt: state.cnt, ob: grant(role, note([], Array.from({ length: num }, () => wrap(role)))) };
});
const claimMilestone = prizes(ACTIVITY, (role) => kitchen(role).hg, (role) => (
  Object.entries(MILESTONES).map(([at, award]) => ({ id: Number(at), awards: amountsOf(award), isReached: kitchen(role).cnt >= Number(at) }))
));
on(2241, (role, { cnt }) => ({ ob: claimMilestone(role, Number(cnt)), hg: kitchen(role).hg }));

veteran('dragonBoatFull', () => ({ s: 2, o: 7, cnt: 12, hg: [5] }));
