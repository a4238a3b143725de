import { activity, mustRun, refresh } from '../activities.ts';
import { amountsOf, grant } from '../bag.ts';
import { levels } from '../campaign/levels.ts';
import { daily, dayEnd, on, refuse, type Role } from '../game.ts';
import { worthOf } from '../inventory/worth.ts';
import { product } from '../pay/payments.ts';
import { claim, eventPacks, inRound } from './parts.ts';

// Packs that are new each day: a list of them, and a row of others with all at once for less.

const GIFTS = 10001;
const DISCOUNTS = 10012;
const FREE = 1;
const BUNDLE = 5111;
const ALREADY = 1203;
/** Round after round without a break. */
const ALWAYS = { lasts: 14, every: 14 };

/** Awards of a pack grow with the campaign: from these levels on they are multiplied so. */
const GROWTH = { 0: 1, 30: 2, 80: 3, 200: 5 };
const grown = (awards: string) => Object.fromEntries(Object.entries(GROWTH).map(([level, factor]) =>
  [level, amountsOf(awards).map(({ k, v }) => ({ k, v: Number(v) * factor }))]));
const awardsFor = (role: Role, byLevel: ReturnType<typeof grown>) =>
  byLevel[Math.max(...Object.keys(byLevel).map(Number).filter((level) => level <= levels(role).passed))];
const untilTomorrow = ({ world }: Role) => dayEnd(world.now()) - world.now();

interface Had {
  day: number;
  had: Record<number, number>;
}
const renewed = (id: number, name: string) => daily(inRound<Had>(id, name, () => ({ day: 0, had: {} })), () => ({ had: {} }));
const claimFree = (role: Role, had: Record<number, number>, awards: ReturnType<typeof grown>) => {
  claim(had[FREE] ? [FREE] : [], FREE, true);
  had[FREE] = 1;
  return grant(role, awardsFor(role, awards));
};

const gifts = renewed(GIFTS, 'dailyGifts');
const PACKS = [
  { id: FREE, t: 1, n: '每日补给', rw: grown('1:30;1001:5') },
  { id: 2, pid: 5101, t: 2, n: '训练礼包', rw: grown('1:60;1001:20;1002:5') },
  { id: 3, pid: 5102, t: 2, n: '招募礼包', rw: grown('1:120;1022:2;1012:10') },
  { id: 4, pid: 5103, t: 1, n: '升星礼包', rw: grown('1:300;1013:6;1022:3') },
];

activity(GIFTS, {
  template: { n: '每日礼包', dr: 1 }, runs: ALWAYS,
  record: (role) => ({ gm: PACKS.map((pack) => ({ ...pack, vd: worthOf(awardsFor(role, pack.rw)) })), hasGot: gifts(role).had, cd: untilTomorrow(role) }),
});
on(2108, (role, { taskId }) => {
  mustRun(role, GIFTS);
  if (taskId !== FREE) refuse(ALREADY);
  const { had } = gifts(role);
  const ob = claimFree(role, had, PACKS[0].rw);
  return { hasGot: had, ob };
});
eventPacks(
  GIFTS, PACKS.flatMap(({ id, pid, t, rw }) => (pid ? { id, pid, limit: t, awards: (role: Role) => awardsFor(role, rw) } : [])),
  (role) => gifts(role).had, (hasGot) => ({ hasGot }),
);

const discounts = renewed(DISCOUNTS, 'dailyDiscounts');
const WARES = [
  { taskId: FREE, time: 1, img: 'good_supply_png', tips: { k: 0, v: 0 }, reward: grown('1002:2;1001:3') },
  { taskId: 2, pid: 5112, time: 1, img: 'good_crate_png', tips: { k: 300, v: 18 }, reward: grown('1:60;1081:3;1002:8') },
  { taskId: 3, pid: 5113, time: 1, img: 'good_chest_blue_png', tips: { k: 400, v: 48 }, reward: grown('1:120;1022:3;1013:2') },
  { taskId: 4, pid: 5114, time: 1, img: 'good_chest_gold_png', tips: { k: 500, v: 150 }, reward: grown('1:300;1022:5;1013:6') },
];
const paidOnes = WARES.flatMap(({ taskId, pid, time, reward }) => (pid ? { id: taskId, pid, limit: time, awards: (role: Role) => awardsFor(role, reward) } : []));
const told = (hg: Record<number, number>) => ({ hg });

activity(DISCOUNTS, {
  template: { n: '每日特惠', dr: 1, op: String(BUNDLE) }, runs: ALWAYS,
  record: (role) => ({ pt: WARES, hg: discounts(role).had, cd: untilTomorrow(role) }),
});
on(2123, (role) => {
  mustRun(role, DISCOUNTS);
  const { had } = discounts(role);
  const ob = claimFree(role, had, WARES[0].reward);
  return { ...told(had), ob };
});
eventPacks(DISCOUNTS, paidOnes, (role) => discounts(role).had, told);
/** All that money buys here, for the price of the two best. */
product(BUNDLE, {
  check(role) {
    mustRun(role, DISCOUNTS);
    if (paidOnes.some(({ id }) => discounts(role).had[id])) refuse(ALREADY);
  },
  deliver(role) {
    const { had } = discounts(role);
    for (const { id } of paidOnes) had[id] = 1;
    const ob = grant(role, paidOnes.flatMap(({ awards }) => awards(role)));
    refresh(role, DISCOUNTS, { ...told(had), ob });
    return [];
  },
});
