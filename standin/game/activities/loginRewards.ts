/*
 * Gives one award for each day with a login, for two activities that differ in awards and timing.
 * Both keep their days in one record by activity id, and reading them through today also starts a
 * new round and counts the current day.
 */
import { activity, isOpen, phaseOf, roundFor, settle } from '../activities.ts';
import type { Amount } from '../bag.ts';
import { dayOf, on, part, type Role } from '../game.ts';
import { veteran } from '../veteran.ts';
import { prizes } from './parts.ts';

interface Days {
  /** Round of the activity that the days belong to. */
  round: number;
  /** Days with a login, and the last one. */
  d: number;
  /**
   * Keeps a second call on the same day from counting again.
   */
  last: number;
  ag: number[];
}

/** Activities that give something for each day with a login, by id. */
const logins = part('loginRewards', (): Record<number, Days> => ({}));

function today(role: Role, id: number): Days {
  const round = roundFor(role, id);
  const all = logins(role);
  if (all[id]?.round !== round) {
    // Must run before the next line, which overwrites the days and claims of the old round.
    settle(role, id);
    all[id] = { round, d: 0, last: 0, ag: [] };
  }
  const days = all[id];
  const day = dayOf(role.world.now());
  const isRunning = isOpen(role, id) && phaseOf(role, id).round === round;
  // Counts logins, not calendar days: logins on the first and fourth day make d 2, so the second
  // award is open.
  if (isRunning && days.last !== day) Object.assign(days, { last: day, d: days.d + 1 });
  return days;
}

function loginActivity(id: number, opcode: 2121 | 2181, awards: Amount[][], more: Parameters<typeof activity>[1]) {
  const rws = Object.fromEntries(awards.map((award, index) => [index + 1, award]));
  activity(id, {
    ...more,
    // Reads the stored days directly, so asking changes nothing. It holds once all awards of the
    // current round are claimed.
    isOver(role) {
      const { round, ag } = logins(role)[id] ?? {};
      return ag?.length === awards.length && round === phaseOf(role, id).round;
    },
    record: (role) => {
      const { d, ag } = today(role, id);
      return { d, ag, rws };
    },
  });
  const claimDay = prizes(id, (role) => today(role, id).ag, (role) => {
    const { d } = today(role, id);
    return awards.map((award, index) => ({ id: index + 1, awards: award, isReached: index < d }));
  });
  on(opcode, (role, { day }) => ({ ob: claimDay(role, day), ag: today(role, id).ag }));
}

loginActivity(10008, 2121, [
  [{ k: 1021, v: 5 }], [{ k: 22004, v: 1 }], [{ k: 1, v: 200 }], [{ k: 1013, v: 10 }], [{ k: 1203, v: 2 }], [{ k: 1022, v: 5 }],
  [{ k: 23006, v: 1 }],
], { template: { n: '七日登录', cd: 0, dr: 1 } });

loginActivity(10038, 2181, [
  [{ k: 1, v: 100 }], [{ k: 1081, v: 3 }], [{ k: 1021, v: 5 }], [{ k: 1082, v: 5 }], [{ k: 1213, v: 2 }], [{ k: 1022, v: 3 }],
  [{ k: 1214, v: 1 }],
], {
  template: {
    n: '节日登录', dr: 1, des: '活动期间每天登录，即可领取当日好礼。\n错过的奖励在活动结束前都能补领。',
  },
  runs: { lasts: 10, closed: 0, every: 14 },
});

// Since last is today, d does not rise until tomorrow.
veteran('loginRewards', (role) => Object.fromEntries([[10008, 4], [10038, 3]].map(([id, d]) => (
  [id, { round: phaseOf(role, id).round, d, last: dayOf(role.world.now()), ag: [1] }]
))));
