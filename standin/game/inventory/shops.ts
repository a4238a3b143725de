import type { Good } from '../../../src/inventory/shop/ShopConfig.ts';
import type { ShopRecord } from '../../../src/inventory/shop/ShopModel.ts';
import { setting, table } from '../../tables.ts';
import { grant, pay } from '../bag.ts';
import { onNewDay, watchClock } from '../clock.ts';
import { tell } from '../events.ts';
import { dayOf, dayStart, monthOf, on, part, push, refuse, type Role, timeOfDay, weekOf } from '../game.ts';
import { levels } from '../campaign/levels.ts';
import { player } from '../player.ts';
import { veteran } from '../veteran.ts';

interface Bought {
  count: number;
  /** The day, week, month or refresh that the count is for. */
  in: number;
}
interface Page {
  /** On sale until the next refresh; all goods where a page never refreshes. */
  goods?: number[];
  bought: Record<number, Bought>;
  seen: number[];
  /** Refreshes that the player asked for today, and how many there ever were. */
  asked: Bought;
  refreshes: number;
  next: number;
}

const Limit = { none: 0, day: 1, week: 2, month: 3, refresh: 5 } as const;
/** Of the goods of a page that can be drawn anew: the others wait for the next time. */
const ON_SALE = 0.8;
const NOT_POSSIBLE = 1001;
const SOLD_OUT = 1204;
/** What goods can be locked by; who builds a system adds what its numbers are held against. */
const conditions = new Map<number, (role: Role, value: number) => boolean>([[101, (role, value) => levels(role).passed >= value]]);
export const shopCondition = (kind: number, isMet: (role: Role, value: number) => boolean) => void conditions.set(kind, isMet);

const sales = new Map<number, (role: Role) => boolean>();
/** A page that sells only while something goes on. */
export const sellsWhile = (page: number, goesOn: (role: Role) => boolean) => void sales.set(page, goesOn);

/** "1:20;2:5" as pairs. */
const pairsOf = (text: string | undefined) =>
  (text ?? '').split(';').filter(Boolean).map((pair) => pair.split(':').map(Number) as [number, number]);

const shops = part('shops', (): { pages: Record<number, Page> } => ({ pages: {} }));
const rowOf = (id: number) => table('shop_page')[id] ?? refuse(NOT_POSSIBLE);
const goodsOf = (id: number) => Object.values(table(`shop_${rowOf(id).page}`)) as unknown as Good[];

function pageOf(role: Role, id: number): Page {
  const { pages } = shops(role);
  const { reset, time } = rowOf(id);
  const isFirst = !pages[id];
  const page = (pages[id] ??= { bought: {}, seen: [], asked: { count: 0, in: 0 }, refreshes: 0, next: 0 });
  if (!page.goods && reset) renew(role, id, page);
  if (time && page.next <= role.world.now()) renew(role, id, page);
  // what a shop has sold from the first day on is new to nobody
  if (isFirst) {
    const isListed = (good: Good) => isInRange(role, good) && isMet(role, good, good.showcond) && page.goods?.includes(good.index) !== false;
    page.seen = goodsOf(id).filter(isListed).map(({ index }) => index);
  }
  return page;
}

/** From 0 to 1, the same for the same numbers: a login must not move the dice that battles are thrown with. */
const lot = (...numbers: number[]) => Math.abs(Math.sin(numbers.reduce((sum, number) => sum * 31.7 + number, 7)) * 43758.5453) % 1;

/** New goods, each with its whole limit again. Those with a fixed place are always there. */
function renew(role: Role, id: number, page: Page) {
  const goods = goodsOf(id);
  const dice = new Map(goods.map((good) => [good, good.reflashsign ? -1 : lot(role.id, id, page.refreshes, good.index)]));
  const drawn = [...dice].sort(([, a], [, b]) => a - b).slice(0, Math.ceil(goods.length * ON_SALE));
  page.goods = drawn.map(([{ index }]) => index);
  page.refreshes++;
  page.next = nextRefresh(role.world.now(), rowOf(id));
}

/** At the hours that the shop names. */
function nextRefresh(now: number, { time, timing }: ReturnType<typeof rowOf>): number {
  const hours = (timing ?? '').split(';').filter(Boolean).map(timeOfDay);
  const times = [0, 1].flatMap((day) => hours.map((hour) => dayStart(dayOf(now) + day) + hour));
  return times.find((one) => one > now) ?? now + Number(time) * 1000;
}

/** What a limit counts in: a new day, week, month or refresh begins at nothing. */
function spanOf(role: Role, type: number, { refreshes }: Page) {
  const now = role.world.now();
  const spans: Record<number, number> = {
    [Limit.day]: dayOf(now), [Limit.week]: weekOf(now),
    [Limit.month]: monthOf(now), [Limit.refresh]: refreshes,
  };
  return spans[type] ?? 0;
}

function boughtOf(role: Role, page: Page, { index, limittype }: Good) {
  const known = page.bought[index];
  return known?.in === spanOf(role, limittype, page) ? known.count : 0;
}

const askedToday = (role: Role, { asked }: Page) => (asked.in === dayOf(role.world.now()) ? asked.count : 0);

function recordOf(role: Role, id: number): ShopRecord {
  const page = pageOf(role, id);
  const { reset, time } = rowOf(id);
  const tbn = Object.fromEntries(goodsOf(id).map((good) => [good.index, boughtOf(role, page, good)]).filter(([, count]) => count));
  const asked = askedToday(role, page);
  return {
    id, tbn, hs: page.seen,
    ...(reset && { gs: page.goods, rn: asked, pn: Math.max(0, asked - reset) }),
    ...(time && { cd: Math.max(1, Math.ceil((page.next - role.world.now()) / 1000)) }),
  };
}

const all = (role: Role) => Object.keys(table('shop_page')).map((id) => recordOf(role, Number(id)));

/** Some goods are on sale within a range of passed levels only. */
function isInRange(role: Role, { drageon }: Good) {
  const { passed } = levels(role);
  const [[from, to] = [0, -1]] = pairsOf(drageon);
  return passed >= from && (to < 0 || passed < to);
}

/** Whether a good can be bought, by its `condition`, or is listed, by its `showcond`. */
function isMet(role: Role, { condition, unlocklv = 0 }: Good, wanted: string | undefined) {
  if (!condition) return true;
  const [[kind, value] = [0, 0]] = pairsOf(wanted);
  return player(role).level >= unlocklv && (conditions.get(kind)?.(role, value) ?? false);
}

const isOpen = (role: Role, good: Good) => isInRange(role, good) && isMet(role, good, good.condition);

/** The player has looked into all shops; new goods have only come where they do by the clock. */
veteran('shops', () => ({
  pages: Object.fromEntries(Object.entries(table('shop_page')).map(([id, { time }]) => [id, {
    bought: {}, seen: time ? [] : goodsOf(Number(id)).map(({ index }) => index), asked: { count: 0, in: 0 }, refreshes: 0, next: 0,
  }])),
}));

on(3151, (role) => ({ sl: all(role) }));

on(3152, (role, { pageId, gid, num }) => {
  if (sales.get(pageId)?.(role) === false) refuse(NOT_POSSIBLE);
  const page = pageOf(role, pageId);
  const good = goodsOf(pageId).find(({ index }) => index === gid) ?? refuse(NOT_POSSIBLE);
  const count = Math.floor(num);
  const most = good.batchnum === -1 ? 1 : good.batchnum;
  if (!(count >= 1 && count <= most) || !isOpen(role, good) || page.goods?.includes(gid) === false) refuse(NOT_POSSIBLE);
  const bought = boughtOf(role, page, good);
  if (good.limittype !== Limit.none && good.limitnum !== -1 && bought + count > good.limitnum) refuse(SOLD_OUT);
  pay(role, pairsOf(good.price).map(([k, each]) => ({ k, v: Math.round(each * count) })));
  page.bought[gid] = { count: bought + count, in: spanOf(role, good.limittype, page) };
  const ob = grant(role, pairsOf(good.item).map(([k, each]) => ({ k, v: each * count })));
  tell(role, 'bought', { shop: pageId, id: gid, count });
  return { id: pageId, gid, n: bought + count, ob: ob.map(({ k, v }) => ({ k, v: String(v) })) };
});

on(3153, (role, { pageId }) => {
  const page = pageOf(role, pageId);
  const { reset } = rowOf(pageId);
  if (!reset) refuse(NOT_POSSIBLE);
  const asked = askedToday(role, page);
  const costs = pairsOf(String(setting('shop_init', 'refreshCost')));
  const cost = asked < reset ? undefined : costs[asked - reset] ?? costs.at(-1);
  if (cost) pay(role, [{ k: cost[0], v: cost[1] }]);
  page.asked = { count: asked + 1, in: dayOf(role.world.now()) };
  renew(role, pageId, page);
  return { us: recordOf(role, pageId) };
});

on(3154, (role, { pageId }) => ({ us: recordOf(role, pageId) }));

on(3156, (role, { pageId, goods }) => {
  const page = pageOf(role, pageId);
  page.seen = [...new Set([...page.seen, ...String(goods).split(',').map(Number)])];
  return {};
});

onNewDay((role) => push(role, 3155, { us: all(role) }));
// pages that refresh by the clock tell so while the player is elsewhere
watchClock((role) => {
  const { pages } = shops(role);
  const due = Object.keys(pages).map(Number).filter((id) => rowOf(id).time && pages[id].next <= role.world.now());
  if (due.length) push(role, 3155, { us: due.map((id) => recordOf(role, id)) });
});
