/*
 * Holds two separate events. In the first, recharges unlock gifts that are bought once and then
 * release a reward for each day since; in the second, offers take turns, moved on by a purchase or
 * by time. Neither uses a timer: days and hours left are worked out from stored moments when
 * someone asks. offerOf therefore also changes state, and has to be called before the current
 * offer is relied on.
 */
import { activity, isOpen, mustRun, refresh } from '../activities.ts';
import { amountsOf, grant, pay } from '../bag.ts';
import { when } from '../events.ts';
import { dayOf, HOUR, on, refuse, type Role } from '../game.ts';
import { diamondsFor } from '../inventory/worth.ts';
import { product } from '../pay/payments.ts';
import { veteran } from '../veteran.ts';
import { inRound, prizes } from './parts.ts';

// Three gifts that bring something each day, for who has recharged; and one offer after the other.

const PRESENTS = 10036;
const OFFERS = 10003;
const NOT_POSSIBLE = 1001;
const WITHDRAWN = 1203;

/**
 * num is the total recharge that unlocks a gift, c its price.
 */
const GIFTS = [
  { id: 1, num: 30, c: amountsOf('1:300') },
  { id: 2, num: 98, c: amountsOf('1:980') },
  { id: 3, num: 328, c: amountsOf('1:2880') },
];
const DAYS = ['1022:2;1002:10', '1013:2;1081:2', '1022:3;1012:10', '1013:3;1002:20', '1022:5;1214:1'];
/**
 * Ids join gift and day, so day 4 of gift 2 is 204. Amounts are multiplied by 1, 3 or 8: '1022:2'
 * on day 1 becomes 6 for gift 2 and 16 for gift 3.
 */
const ROWS = GIFTS.flatMap(({ id }) => DAYS.map((awards, i) => ({
  nId: id, idx: id * 100 + i + 1, day: i + 1, aw: amountsOf(awards).map(({ k, v }) => ({ k, v: Number(v) * [1, 3, 8][id - 1] })),
})));
/** Each with what all its days are worth. */
const offered = () => GIFTS.map((gift) => ({ ...gift, n: diamondsFor(ROWS.filter(({ nId }) => nId === gift.id).flatMap(({ aw }) => aw)) }));

/**
 * bought keeps the day of purchase for each gift, gAw the ids of the rows already taken.
 */
const presents = inRound(PRESENTS, 'rechargePresents', () => (
  { recN: 0, bought: {} as Record<number, number>, gAw: {} as Record<number, number[]> }
));
const today = (role: Role) => dayOf(role.world.now());
/**
 * The day of purchase counts as day 1; a gift bought two days ago is on day 3.
 */
const daysOf = (role: Role) =>
  Object.fromEntries(Object.entries(presents(role).bought).map(([id, first]) => [id, today(role) - first + 1]));

activity(PRESENTS, {
  template: { n: '充值赠礼' }, runs: { lasts: 10, closed: 1, every: 21 },
  record: (role) => ({ recN: presents(role).recN, gvo: offered(), vos: ROWS, gtd: daysOf(role), gAw: presents(role).gAw }),
});
when('moneyPaid', (role, { price }) => {
  if (!isOpen(role, PRESENTS)) return;
  presents(role).recN += price;
  refresh(role, PRESENTS, { recN: presents(role).recN });
});
on(2179, (role, { idx }) => {
  mustRun(role, PRESENTS);
  const gift = GIFTS.find(({ id }) => id === idx) ?? refuse(NOT_POSSIBLE);
  const { recN, bought } = presents(role);
  // The total isn't used up by buying, so 328 recharged opens all three gifts. Each can be bought
  // once.
  if (recN < gift.num || bought[idx]) refuse(NOT_POSSIBLE);
  pay(role, gift.c);
  bought[idx] = today(role);
  return { gtd: daysOf(role) };
});
/** Who has bought one in the last days gets the rest of it when the event goes. */
const claimDay = GIFTS.map(({ id: gift }) => prizes(PRESENTS, (role) => (presents(role).gAw[gift] ??= []), (role) => {
  // A gift that wasn't bought is on day 0, which reaches no row since rows begin at 1.
  const day = daysOf(role)[gift] ?? 0;
  return ROWS.filter(({ nId }) => nId === gift).map((row) => ({ id: row.idx, awards: row.aw, isReached: day >= row.day, isPaid: day > 0 }));
}));
on(2180, (role, { id }) => {
  const { nId } = ROWS.find(({ idx }) => idx === id) ?? refuse(NOT_POSSIBLE);
  // The claims stand in the order of GIFTS, whose ids run from 1, hence the step down by one.
  return { ob: claimDay[nId - 1](role, id), gAw: presents(role).gAw };
});
veteran('rechargePresents', ({ world }) => ({ recN: 128, bought: { 1: dayOf(world.now()) - 2 }, gAw: { 1: [101] } }));

/** Each is on offer for some hours; one that was bought makes room for the next. */
const LASTS = 6 * HOUR;
const PACKS = [
  { pid: 5121, rewards: amountsOf('1:120;1022:4;1081:4') },
  { pid: 5122, rewards: amountsOf('1:300;1013:8;1022:6') },
  { pid: 5123, rewards: amountsOf('1:680;1013:15;1214:2') },
];
const offers = inRound(OFFERS, 'rechargeOffers', ({ world }) => ({ at: 0, since: world.now() }));

/**
 * After the third offer comes the first again, and the hours start anew.
 */
function next(role: Role) {
  const offer = offers(role);
  Object.assign(offer, { at: (offer.at + 1) % PACKS.length, since: role.world.now() });
}
function offerOf(role: Role) {
  // Moves one offer at most, however long ago the last one ran out: after 20 hours away the next
  // offer appears with its full six hours. gcd is what remains in milliseconds.
  if (role.world.now() - offers(role).since >= LASTS) next(role);
  const { at, since } = offers(role);
  return { cf: { ...PACKS[at], worth: { k: 1, v: diamondsFor(PACKS[at].rewards) } }, gcd: since + LASTS - role.world.now() };
}

activity(OFFERS, { template: { n: '限时好礼', sh: 1, dr: 1 }, runs: { lasts: 5, every: 14 }, record: offerOf });
on(2126, (role) => {
  mustRun(role, OFFERS);
  return offerOf(role);
});
for (const [index, { pid, rewards }] of PACKS.entries()) {
  product(pid, {
    check(role) {
      mustRun(role, OFFERS);
      // An offer that has run out gives way first, so the comparison below is made with the one on
      // show now.
      offerOf(role);
      if (offers(role).at !== index) refuse(WITHDRAWN);
    },
    deliver(role) {
      // If the offer changed between check and delivery, the rewards are still granted but the new
      // offer keeps its place.
      if (offers(role).at === index) next(role);
      const ob = grant(role, rewards);
      refresh(role, OFFERS, { ...offerOf(role), ob });
      return [];
    },
  });
}
