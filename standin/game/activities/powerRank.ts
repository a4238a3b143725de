/*
 * Runs a week in which roles are ranked by power, with an exchange of items and gifts sold on
 * certain days beside it. The ranking reads the live score until settle freezes it in final and
 * pays the prize; from then on the frozen value is shown. What is open at a moment isn't stored
 * but worked out by phase from the clock, and sent again when a new day begins.
 */
import { activity, isOpen, mustRun, phaseOf, refresh } from '../activities.ts';
import { strengthOf } from '../attributes.ts';
import { amountOf, amountsOf, grant, pay } from '../bag.ts';
import { onNewDay, watchClock } from '../clock.ts';
import { DAY, dayOf, on, refuse, type Role, SECOND } from '../game.ts';
import { worthOf } from '../inventory/worth.ts';
import { player } from '../player.ts';
import { ranking } from '../pvp/rankings.ts';
import { veteran } from '../veteran.ts';
import { eventPacks, inRound, payRank } from './parts.ts';

const ACTIVITY = 10016;
const RANKING = 12;
const NOT_POSSIBLE = 1001;
/** The ranking ends a day before the event does; gifts are sold at the weekend. */
const LASTS = 7;
/**
 * Saturday and Sunday, in the count of weekday where Sunday is 0.
 */
const GIFT_DAYS = [6, 0];
/** The first day of all was a Thursday. */
const weekday = ({ world }: Role) => (dayOf(world.now()) + 4) % 7;

const PRIZES = [
  { from: 1, to: 1, awards: amountsOf('1:2000;1013:20;1214:3') }, { from: 2, to: 3, awards: amountsOf('1:1200;1013:12;1214:2') },
  { from: 4, to: 10, awards: amountsOf('1:600;1013:8') }, { from: 11, to: 50, awards: amountsOf('1:300;1013:4') },
];
/**
 * In each row c is the price of one exchange, ei what it brings and en how many are allowed in
 * total.
 */
const EXCHANGES = [
  { id: 1, seq: 1, c: amountOf('1012:20'), ei: amountOf('1013:1'), en: 10, et: 0 },
  { id: 2, seq: 2, c: amountOf('1001:100'), ei: amountOf('1002:25'), en: 5, et: 0 },
  { id: 3, seq: 3, c: amountOf('1022:5'), ei: amountOf('1214:1'), en: 3, et: 0 },
];
const GIFTS = [
  { id: 1, pid: 5151, bn: 3, r: amountsOf('1002:30;1012:15'), co: 0 },
  { id: 2, pid: 5152, bn: 2, r: amountsOf('1:300;1013:8;1022:4'), co: 5 },
  { id: 3, pid: 5153, bn: 1, r: amountsOf('1:980;1013:20;1214:2'), co: 15 },
];

interface Race {
  e: Record<number, number>;
  gb: Record<number, number>;
  /** The power that counted in the end. */
  final?: number;
}
const of = ({ power: value }: { power: number }) => value;

/** The ranking is over: later growth changes no place, and the prize is paid. */
function settle(role: Role, race: Race) {
  // Both the end of the round and the clock lead here, so this keeps the prize from being paid
  // twice. Comparing with undefined lets a final power of 0 count as settled too.
  if (race.final !== undefined) return;
  // a new role's score isn't known before its first login
  race.final = player(role).score || strengthOf(role);
  payRank(role, '战力冲榜', race.final, of, PRIZES);
}
const state = inRound(ACTIVITY, 'powerRank', (): Race => ({ e: {}, gb: {}, final: undefined }), settle);
// A settled power of 0 still wins over the live score, as ?? passes on only when nothing was
// stored.
ranking(RANKING, { own: (role) => state(role).final ?? player(role).score, of });
/**
 * Rounded up, so half a second left still counts as 1 and the result becomes 0 only when the
 * moment has come. Past moments give 0, not a negative number.
 */
const secondsUntil = (role: Role, days: number) => Math.max(0, Math.ceil((phaseOf(role, ACTIVITY).since + days * DAY - role.world.now()) / SECOND));
/**
 * The ranking is open for the first six of the seven days; gifts depend on the weekday alone.
 */
const phase = (role: Role) => ({ ro: secondsUntil(role, LASTS - 1) > 0 ? 1 : 0, go: GIFT_DAYS.includes(weekday(role)) ? 1 : 0 });

activity(ACTIVITY, {
  template: { n: '战力冲榜' }, runs: { lasts: LASTS, every: 21 },
  // A single place is written as '1' and a span as '2,3'. In gt Sunday is written as 7, so the two
  // gift days become '6|00:00' and '7|00:00'.
  record: (role) => ({
    ...phase(role), acd: secondsUntil(role, LASTS), rcd: secondsUntil(role, LASTS - 1), ao: 1, e: state(role).e, gb: state(role).gb,
    vo: {
      r: '活动期间提升战力即可上榜，排名结束后以邮件发放奖励。\n兑换与周末礼包在整个活动期间开放。',
      rv: Object.fromEntries(PRIZES.map(({ from, to, awards }, i) => [i + 1, { r: from === to ? `${from}` : `${from},${to}`, rw: awards }])),
      ev: Object.fromEntries(EXCHANGES.map((row) => [row.id, row])), gv: Object.fromEntries(GIFTS.map((row) => [row.id, { ...row, ws: worthOf(row.r) }])),
      gt: GIFT_DAYS.map((day) => `${day || 7}|00:00`),
    },
  }),
});
// Whether gifts are on sale changes at midnight without any action of the role, so the new phase
// has to be sent.
onNewDay((role) => {
  if (phaseOf(role, ACTIVITY).state === 1) refresh(role, ACTIVITY, phase(role));
});
// Settles while the event is still open, as soon as the sixth day is over. It may run again and
// again, since settle does its work once.
watchClock((role) => {
  if (isOpen(role, ACTIVITY) && !phase(role).ro) settle(role, state(role));
});
on(2137, (role, { id, num }) => {
  mustRun(role, ACTIVITY);
  const { c, ei, en } = EXCHANGES.find((row) => row.id === id) ?? refuse(NOT_POSSIBLE);
  const { e } = state(role);
  // With 3 of 5 exchanges used, 2 more pass and 3 are refused. Whole numbers from 1 up are
  // required, because a negative one would lower the count and turn the price around.
  if (!Number.isInteger(num) || num < 1 || (e[id] ?? 0) + num > en) refuse(NOT_POSSIBLE);
  // Two exchanges of row 2 take 200 of item 1001 and bring 50 of item 1002.
  pay(role, [{ k: c.k, v: Number(c.v) * num }]);
  e[id] = (e[id] ?? 0) + num;
  return { e, ob: grant(role, [{ k: ei.k, v: Number(ei.v) * num }]) };
});
eventPacks(
  ACTIVITY, GIFTS.map(({ id, pid, bn, r }) => ({ id, pid, limit: bn, awards: r, isOnSale: (role: Role) => phase(role).go === 1 })),
  (role) => state(role).gb, (gb) => ({ gb }),
);
// Has no final, so the prize is still to be settled.
veteran('powerRank', () => ({ e: { 2: 5 }, gb: {} }));
