import { activity, mustBeListed, phaseOf } from '../activities.ts';
import { type Amount, grant } from '../bag.ts';
import { dayOf, on, part, refuse, type Role } from '../game.ts';
import { veteran } from '../veteran.ts';

const CLAIMED = 1203;
const NOT_YET = 1001;

interface Days {
  /** Round of the activity that the days belong to. */
  round: number;
  /** Days with a login, and the last one. */
  d: number;
  last: number;
  ag: number[];
}

/** Activities that give something for each day with a login, by id. */
const logins = part('loginRewards', (): Record<number, Days> => ({}));

function today(role: Role, id: number): Days {
  const { round } = phaseOf(role.world, id);
  const all = logins(role);
  if (all[id]?.round !== round) all[id] = { round, d: 0, last: 0, ag: [] };
  const days = all[id];
  const day = dayOf(role.world.now());
  if (days.last !== day) Object.assign(days, { last: day, d: days.d + 1 });
  return days;
}

function loginActivity(id: number, opcode: 2121 | 2181, awards: Amount[][], more: Parameters<typeof activity>[1]) {
  const rws = Object.fromEntries(awards.map((award, index) => [index + 1, award]));
  activity(id, {
    ...more,
    isOver(role) {
      const { round, ag } = logins(role)[id] ?? {};
      return ag?.length === awards.length && round === phaseOf(role.world, id).round;
    },
    record: (role) => {
      const { d, ag } = today(role, id);
      return { d, ag, rws };
    },
  });
  on(opcode, (role, { day }) => {
    mustBeListed(role, id);
    const { d, ag } = today(role, id);
    if (!rws[day] || day > d) refuse(NOT_YET);
    if (ag.includes(day)) refuse(CLAIMED);
    ag.push(day);
    return { ag, ob: grant(role, rws[day]) };
  });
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

veteran('loginRewards', ({ world }) => Object.fromEntries([[10008, 4], [10038, 3]].map(([id, d]) => (
  [id, { round: phaseOf(world, id).round, d, last: dayOf(world.now()), ag: [1] }]
))));
