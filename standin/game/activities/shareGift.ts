/*
 * Rewards a role for sharing on several days of an event's round. Request 2145 marks the day's
 * share and raises ts; request 2146 claims a box, judged by ts or, for the last one, by how many
 * boxes are in the list of claimed ones.
 */
import { activity, mustRun } from '../activities.ts';
import { amountsOf } from '../bag.ts';
import { daily, on, refuse } from '../game.ts';
import { veteran } from '../veteran.ts';
import { inRound, prizes } from './parts.ts';

const ACTIVITY = 10022;
const NOT_POSSIBLE = 1001;
const BOXES = ([
  [1, 'green', '1:50;1022:1'], [2, 'blue', '1081:2;1002:10'], [3, 'purple', '1022:3'], [5, 'orange', '1013:5'], [7, 'red', '1022:6;1013:5'],
] as const).map(([v, chest, awards], i) => ({ i: i + 1, t: 1, a: amountsOf(awards), b: `good_chest_${chest}_png`, c: { v } }));
/** Opens when all others are. */
const LAST = { i: BOXES.length + 1, t: 2, a: amountsOf('1214:2;1:300'), b: 'good_chest_gold_png', c: { v: BOXES.length } };

interface Shares { day: number; ts: number; s: number; box: number[] }
/**
 * Only s is handed to daily for its reset; ts and box build up over the round.
 */
const shares = daily(inRound<Shares>(ACTIVITY, 'shareGift', () => ({ day: 0, ts: 0, s: 0, box: [] })), () => ({ s: 0 }));

activity(ACTIVITY, {
  template: { n: '分享有礼', dr: 1 }, runs: { lasts: 10, every: 21 },
  record: (role) => ({ ts: shares(role).ts, s: shares(role).s, box: shares(role).box, vo: [...BOXES, LAST] }),
});
on(2145, (role) => {
  mustRun(role, ACTIVITY);
  const state = shares(role);
  if (state.s) refuse(NOT_POSSIBLE);
  Object.assign(state, { s: 1, ts: state.ts + 1 });
  return { ts: state.ts, s: 1 };
});
const claimBox = prizes(ACTIVITY, (role) => shares(role).box, (role) => {
  const { ts, box } = shares(role);
  // With ts 3 and box [1], boxes 2 and 3 are reached, the one for 5 shares isn't, and LAST still
  // needs four more entries in box.
  return [...BOXES, LAST].map((one) => ({ id: one.i, awards: one.a, isReached: (one === LAST ? box.length : ts) >= one.c.v }));
});
on(2146, (role, { index }) => ({ ob: claimBox(role, index), box: shares(role).box }));
veteran('shareGift', () => ({ ts: 3, s: 0, box: [1] }));
