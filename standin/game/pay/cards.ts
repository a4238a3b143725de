import { activity, mustRun, refresh } from '../activities.ts';
import { amountsOf, grant } from '../bag.ts';
import { DAY, dayOf, daily, on, part, refuse, type Role } from '../game.ts';
import { product } from './payments.ts';
import { veteran } from '../veteran.ts';

const CLAIMED = 1203;
const NOT_BOUGHT = 1001;
const Card = { month: 101, forever: 102 } as const;
const MONTH = { days: 30, activity: 10009 };
const MEMBER = 10010;

/** What each day brings, and the activities' own numbers of more fights a day. */
const PRIVILEGED = [
  { tid: Card.month, pid: 21, d: MONTH.days, rw: amountsOf('1:100;1081:1;1031:2'), pri: { 3: 1, 5: 1, 7: 1 } },
  { tid: Card.forever, pid: 22, rw: amountsOf('1:80;1021:1;1081:1'), pri: { 3: 1, 5: 1, 7: 1 } },
];
const SUPPLIES = [
  { tid: 1, pid: 31, days: 7, level: 1, dis: 3, icon: 'tqk_img_k1_png', rw: amountsOf('1031:3;1002:5') },
  { tid: 2, pid: 32, days: 15, level: 5, dis: 4.2, icon: 'tqk_img_k2_png', rw: amountsOf('1:50;1011:10;1082:1') },
  { tid: 3, pid: 33, days: 15, level: 15, dis: 5, icon: 'tqk_img_k3_png', rw: amountsOf('1:120;1013:1;1072:1') },
  { tid: 4, pid: 34, days: 30, level: 30, dis: 6.8, icon: 'tqk_img_k4_png', rw: amountsOf('1:200;1022:1;1203:1') },
];

const cards = part('cards', () => ({
  day: 0,
  /** Cards whose reward of today was claimed. */
  claimed: [] as number[],
  /** Until when each card runs; 0: for ever. */
  until: {} as Record<number, number>,
}));
const today = daily(cards, () => ({ claimed: [] }));

const isActive = (role: Role, card: number) => {
  const until = cards(role).until[card];
  return until === 0 || until > role.world.now();
};

/** The month card or the one for ever. */
export const hasCard = (role: Role) => isActive(role, Card.month) || isActive(role, Card.forever);

/** How many more fights a day the cards give in a mode, by the number of the privilege. */
export const moreFights = (role: Role, privilege: number): number => PRIVILEGED
  .filter(({ tid }) => isActive(role, tid)).reduce((sum, { pri }) => sum + ((pri as Record<number, number>)[privilege] ?? 0), 0);

/** Another card of a kind runs after the one that is there. */
function extend(role: Role, card: number, days: number) {
  const { until } = cards(role);
  until[card] = Math.max(role.world.now(), until[card] ?? 0) + days * DAY;
}

const claimedOf = (role: Role, ids: readonly number[]) => today(role).claimed.filter((id) => ids.includes(id));
const monthState = (role: Role) => ({
  md: Math.max(0, (cards(role).until[Card.month] ?? 0) - role.world.now()), p: isActive(role, Card.forever) ? 1 : 0,
  ag: claimedOf(role, [Card.month, Card.forever]),
});
const memberState = (role: Role) => ({
  cs: Object.fromEntries(SUPPLIES.filter(({ tid }) => isActive(role, tid)).map(({ tid }) => [tid, { cd: cards(role).until[tid] - role.world.now() }])),
  ag: claimedOf(role, SUPPLIES.map(({ tid }) => tid)),
});

activity(MONTH.activity, { template: { n: '特权卡', sh: 1 }, record: (role) => ({ ...monthState(role), ml: PRIVILEGED }) });
activity(MEMBER, {
  template: { n: '补给卡', sh: 1 },
  record: (role) => ({
    ...memberState(role),
    ml: SUPPLIES.map(({ tid, pid, dis, icon, rw, level, days }) => ({
      tid, pid, dis, icon, dayIcon: `tqk_img_d${days}_png`, rw: { [level]: rw },
    })),
  }),
});

product(21, {
  deliver(role) {
    extend(role, Card.month, MONTH.days);
    refresh(role, MONTH.activity, monthState(role));
    return [];
  },
});
product(22, {
  check: (role) => void (isActive(role, Card.forever) && refuse(CLAIMED)),
  isHad: (role) => isActive(role, Card.forever),
  deliver(role) {
    cards(role).until[Card.forever] = 0;
    refresh(role, MONTH.activity, monthState(role));
    return [];
  },
});
for (const { pid, tid, days } of SUPPLIES) {
  product(pid, {
    deliver(role) {
      extend(role, tid, days);
      refresh(role, MEMBER, memberState(role));
      return [];
    },
  });
}

function claim(role: Role, of: readonly { tid: number; rw: ReturnType<typeof amountsOf> }[], taskId: number) {
  const card = of.find(({ tid }) => tid === taskId);
  if (!card || !isActive(role, taskId)) return refuse(NOT_BOUGHT);
  const { claimed } = today(role);
  if (claimed.includes(taskId)) return refuse(CLAIMED);
  claimed.push(taskId);
  return { ag: claimedOf(role, of.map(({ tid }) => tid)), ob: grant(role, card.rw) };
}

on(2118, (role, { taskId }) => {
  mustRun(role, MONTH.activity);
  return claim(role, PRIVILEGED, taskId);
});
on(2119, (role, { taskId }) => {
  mustRun(role, MEMBER);
  return claim(role, SUPPLIES, taskId);
});

veteran('cards', ({ world }) => ({
  day: dayOf(world.now()), claimed: [Card.month, 1, 2], until: { [Card.month]: world.now() + 12.4 * DAY, 1: world.now() + 3.2 * DAY, 2: world.now() + 9 * DAY },
}));
