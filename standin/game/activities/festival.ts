/*
 * Registers eight timed activities, four per festival, and answers the client's requests for them.
 * Logins, tasks and gifts keep progress for each role, while a shop activity only tells the number
 * of a shop that sells as long as the activity is open. Handlers change the stored lists and
 * counts in place, then return them together with what was granted. The holidays count days from
 * the start of the phase, but the race counts only days on which the role was seen. Tasks and
 * gifts come from one builder each, called once per festival with its own ids.
 */
import { activity, isOpen, mustBeListed, mustRun, phaseOf, refresh } from '../activities.ts';
import { amountOf, amountsOf, grant, pay } from '../bag.ts';
import { watchClock } from '../clock.ts';
import { daily, dayOf, on, refuse, type Role } from '../game.ts';
import { sellsWhile } from '../inventory/shops.ts';
import { veteran } from '../veteran.ts';
import { type AllProgress, eventPacks, eventTasks, inRound, prizes } from './parts.ts';

// Two festivals, holidays and a boat race, with the same four events each: logins, tasks, gifts, a shop.

const HOLIDAYS = { login: 10044, tasks: 10043, gifts: 10042, shop: 10045 } as const;
const BOATS = { login: 10055, tasks: 10056, gifts: 10057, shop: 10060 } as const;
/**
 * The pond in leisurelyFish.ts takes this same id as payment for a cast, so the two numbers must
 * stay equal.
 */
const BAIT = 4842;
/** Leaves and rice. */
const INGREDIENTS = [4851, 4852];
const NOT_POSSIBLE = 1001;
const ROUND = { lasts: 7, closed: 1, every: 28 };
const today = ({ world }: Role) => dayOf(world.now());
const DAYS = ['1022:2;1002:10', '1013:2;1081:2', '1022:3;1012:10', '1013:3;1002:20', '1022:4;1081:4', '1013:5;1012:20', '1022:8;1214:2'].map((awards) => amountsOf(awards));

// logins of the holidays: who comes later has the days before, too
const logins = inRound(HOLIDAYS.login, 'holidayLogins', (role) => ({ first: dayOf(phaseOf(role, HOLIDAYS.login).since), hg: [] as number[] }));
/**
 * Days are counted from 1 and stop at 7. With first at 100, day 102 gives 3, and day 110 still
 * gives 7, so the result never points past DAYS.
 */
const dayFor = (role: Role) => Math.min(today(role) - logins(role).first + 1, ROUND.lasts);
activity(HOLIDAYS.login, {
  template: { n: '假日签到' }, runs: ROUND,
  record: (role) => ({ d: dayFor(role), hg: logins(role).hg, rws: Object.fromEntries(DAYS.map((awards, i) => [i + 1, awards])) }),
});
/**
 * The index starts at 0 and the day at 1, hence the strict comparison: on day 3 the indexes 0, 1
 * and 2 are reached.
 */
const claimDay = prizes(HOLIDAYS.login, (role) => logins(role).hg, (role) => DAYS.map((awards, i) => ({ id: i + 1, awards, isReached: i < dayFor(role) })));
on(2201, (role, { day }) => ({ ob: claimDay(role, day), hg: logins(role).hg }));
on(2199, (role) => {
  mustBeListed(role, HOLIDAYS.login);
  const { hg } = logins(role);
  // Takes everything up to today that is not yet in hg. On day 4 with hg [1] this gives [2, 3, 4],
  // and an empty result is refused below.
  const waiting = DAYS.map((_, i) => i + 1).filter((day) => day <= dayFor(role) && !hg.includes(day));
  if (!waiting.length) refuse(NOT_POSSIBLE);
  hg.push(...waiting);
  return { hg, ob: grant(role, waiting.flatMap((day) => DAYS[day - 1])) };
});

// those of the race: a missed day can be made up for
const MISSED = amountsOf('1:60');
/**
 * Here first is the day on which this record is made, not the start of the phase, so a role that
 * joins the race late begins with day 1.
 */
const race = inRound(BOATS.login, 'boatLogins', (role) => ({ first: today(role), ld: [] as number[], hg: [] as number[] }));
const raceState = (role: Role) => {
  const { first, ld, hg } = race(role);
  // Unlike dayFor this is not capped, so code that uses od as an index into DAYS must limit it
  // first.
  return { od: today(role) - first + 1, ld, hg };
};
activity(BOATS.login, {
  template: { n: '龙舟签到' }, runs: { ...ROUND, every: 35 },
  record: (role) => ({ ...raceState(role), cfg: DAYS.map((r, i) => ({ d: i + 1, r, c: MISSED })) }),
});
// Notes each race day on which the role is seen. The clock may fire many times a day, so a day
// already in ld ends the call, and the push comes before refresh so that the client gets the new
// list.
watchClock((role) => {
  if (!isOpen(role, BOATS.login)) return;
  const { od, ld } = raceState(role);
  if (ld.includes(od)) return;
  ld.push(od);
  refresh(role, BOATS.login, raceState(role));
});
/**
 * Only days in ld are reached, so a gap stays closed here and has to go through the paid request
 * below.
 */
const claimRaceDay = prizes(BOATS.login, (role) => race(role).hg, (role) => (
  DAYS.map((awards, i) => ({ id: i + 1, awards, isReached: race(role).ld.includes(i + 1) }))
));
on(2234, (role, { day }) => ({ ob: claimRaceDay(role, day), hg: race(role).hg }));
on(2235, (role, { day }) => {
  mustRun(role, BOATS.login);
  const { od, ld, hg } = raceState(role);
  // A day can be bought if it has begun, was not seen and was not paid out before. With od 4, ld
  // [1, 3, 4] and hg [1], only day 2 passes: day 3 is free to claim, and day 1 is already taken.
  if (day < 1 || day > Math.min(od, DAYS.length) || ld.includes(day) || hg.includes(day)) refuse(NOT_POSSIBLE);
  pay(role, MISSED);
  hg.push(day);
  return { hg, ob: grant(role, DAYS[day - 1]) };
});

// tasks on three pages
const TASKS = ([
  [1, 1, '登录游戏', 'always', 1, '1022:1', 0], [2, 1, '击败 100 波敌人', 'waveWon', 100, '1002:10', 103],
  [3, 1, '招募 10 次', 'drawn', 10, '1022:2', 1401], [4, 1, '购买 5 件商品', 'bought', 5, '1012:10', 20006],
  [5, 2, '英雄共升 20 级', '3452', 20, '1001:50', 201], [6, 2, '消费 500 钻石', 'spent:1', 500, '1013:3', 20006],
  [7, 3, '累计招募 50 次', 'drawn', 50, '1214:1', 1401], [8, 3, '充值任意金额', 'moneyPaid', 1, '1013:5;1022:3', 105],
  [9, 2, '强化装备 30 次', '3570', 30, '1002:5', 1101], [10, 2, '领取 10 次挂机收益', '3524', 10, '1081:1', 101],
  [11, 3, '累计击败 1000 波敌人', 'waveWon', 1000, '1012:10', 103], [12, 3, '竞技场挑战 20 次', 'arenaFought', 20, '1022:1', 3701],
] as const).map(([id, pg, desc, of, v, awards, lk]) => ({ id, pg, desc, of, v, r: amountsOf(awards), lk }));
/** They bring what the festival's game needs besides: bait for the pond, and what rice is wrapped in. */
const HOLIDAY_TASKS = TASKS.map((task) => ({ ...task, r: [...task.r, { k: BAIT, v: 3 }] }));
const BOAT_TASKS = TASKS.map((task) => ({ ...task, r: [...task.r, ...INGREDIENTS.map((k) => ({ k, v: 3 }))] }));
/**
 * Renames the fields for the client and leaves out the name of the counter, which only the server
 * needs.
 */
const toTell = (tasks: typeof TASKS) => tasks.map(({ id, pg, desc, v, r, lk }) => ({ id, pg, desc, val: v, rw: r, lk }));
/** Those of the first page are new each day, the others count through the whole festival. */
function taskList(id: typeof HOLIDAYS.tasks | typeof BOATS.tasks, tasks: typeof TASKS) {
  const told = (um: AllProgress) => ({ um });
  const today = eventTasks(id, tasks.filter(({ pg }) => pg === 1), told);
  // The name holds the activity's id, giving lasting10043 and lasting10056, so the two festivals
  // do not count under one name.
  const lasting = eventTasks(id, tasks.filter(({ pg }) => pg !== 1), told, 'round', `lasting${id}`);
  return {
    // Both progress records are merged into one, which works only while task ids are unique across
    // all pages.
    record: (role: Role) => ({ tvo: toTell(tasks), ms: { ...today.progressOf(role), ...lasting.progressOf(role) } }),
    claim(role: Role, tid: number) {
      // The page of the task picks the list that claims it. An unknown tid has no page and
      // therefore goes to the lasting list.
      const { progress: um, ob } = (tasks.find((task) => task.id === tid)?.pg === 1 ? today : lasting).claim(role, tid);
      return { um, ob };
    },
  };
}
const holidayTasks = taskList(HOLIDAYS.tasks, HOLIDAY_TASKS);
const boatTasks = taskList(BOATS.tasks, BOAT_TASKS);
activity(HOLIDAYS.tasks, { template: { n: '假日之路' }, runs: ROUND, record: holidayTasks.record });
activity(BOATS.tasks, { template: { n: '龙舟福利' }, runs: { ...ROUND, every: 35 }, record: boatTasks.record });
on(2197, (role, { tid }) => holidayTasks.claim(role, tid));
on(2233, (role, { tid }) => boatTasks.claim(role, tid));

// gifts
const giftsOf = (first: number) => ([
  { idx: 1, n: '节日问候', awa: amountsOf('1:50;1022:1'), bt: 3, num: 1 },
  { idx: 2, n: '训练特惠', awa: amountsOf('1002:30;1012:10'), bt: 2, num: 3, c: amountOf('1:200') },
  { idx: 3, n: '招募特惠', awa: amountsOf('1022:6;1081:4'), bt: 2, num: 3, pid: first },
  { idx: 4, n: '升星特惠', awa: amountsOf('1013:10;1214:1'), bt: 2, num: 2, pid: first + 1 },
]);
interface Had { day: number; hb: Record<number, number> }
function giftShop(id: typeof HOLIDAYS.gifts | typeof BOATS.gifts, name: string, firstProduct: number) {
  const gifts = giftsOf(firstProduct);
  // A new day sets only gift 1 back to 0. From { 1: 1, 2: 3 } comes { 1: 0, 2: 3 }, so the other
  // limits hold for the whole round.
  const had = daily(inRound<Had>(id, name, () => ({ day: 0, hb: {} })), ({ hb }) => ({ hb: { ...hb, 1: 0 } }));
  return {
    had: (role: Role) => had(role).hb,
    packs: gifts.flatMap(({ idx, pid, num, awa }) => (pid ? { id: idx, pid, limit: num, awards: awa } : [])),
    record: (role: Role) => ({ fgv: Object.fromEntries(gifts.map((gift) => [gift.idx, gift])), hb: had(role).hb }),
    receive(role: Role, idx: number) {
      mustRun(role, id);
      const gift = gifts.find((one) => one.idx === idx) ?? refuse(NOT_POSSIBLE);
      const { hb } = had(role);
      // Gifts with a pid are sold for money through eventPacks and must not be handed out here. A
      // gift without an entry in hb counts as received 0 times.
      if (gift.pid || (hb[idx] ?? 0) >= gift.num) refuse(NOT_POSSIBLE);
      if (gift.c) pay(role, [gift.c]);
      hb[idx] = (hb[idx] ?? 0) + 1;
      return { hb, ob: grant(role, gift.awa) };
    },
  };
}
/**
 * Each shop uses two product numbers in a row, here 5211 and 5212, so the next shop cannot start
 * before 5213.
 */
const holidayGifts = giftShop(HOLIDAYS.gifts, 'holidayGifts', 5211);
const boatGifts = giftShop(BOATS.gifts, 'boatGifts', 5213);
activity(HOLIDAYS.gifts, { template: { n: '假日礼包', dr: 1 }, runs: ROUND, record: holidayGifts.record });
activity(BOATS.gifts, { template: { n: '龙舟礼包', dr: 1 }, runs: { ...ROUND, every: 35 }, record: boatGifts.record });
// Bought packs are counted in the same hb as received gifts, so one record holds all limits of the
// shop.
eventPacks(HOLIDAYS.gifts, holidayGifts.packs, holidayGifts.had, (hb) => ({ hb }));
eventPacks(BOATS.gifts, boatGifts.packs, boatGifts.had, (hb) => ({ hb }));
on(2198, (role, { idx }) => holidayGifts.receive(role, idx));
on(2236, (role, { idx }) => boatGifts.receive(role, idx));

activity(HOLIDAYS.shop, { template: { n: '假日商店' }, runs: ROUND, record: () => ({ vo: { s: 15002 } }) });
activity(BOATS.shop, { template: { n: '龙舟商店' }, runs: { ...ROUND, every: 35 }, record: () => ({ vo: { s: 15003 } }) });

// The number has to be the one that the shop activity tells the client as s.
sellsWhile(15002, (role) => isOpen(role, HOLIDAYS.shop));
sellsWhile(15003, (role) => isOpen(role, BOATS.shop));

veteran('holidayLogins', ({ world }) => ({ first: dayOf(world.now()) - 3, hg: [1] }));
// Leaves something of each kind to try: od is 4, day 1 is taken, day 3 can be claimed and day 2
// can be bought.
veteran('boatLogins', ({ world }) => ({ first: dayOf(world.now()) - 3, ld: [1, 3], hg: [1] }));
