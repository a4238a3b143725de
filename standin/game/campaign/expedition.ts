/*
 * Runs a campaign of stages in chapters, fought for up to a few stars each. A request first checks
 * that the stage is open and that its mode has fights left, then fights or takes the reward at
 * once, and only a win is counted. The best stars are the centre of it all: they open later
 * stages, allow instant wins, fill the boxes of a chapter, unlock goods elsewhere and give the
 * rank. Beating the last stage of a chapter can also open a shop for some hours.
 */
import { setting as settingOf, table } from '../../tables.ts';
import { activity } from '../activities.ts';
import { amountOf, amountsOf, grant, pay } from '../bag.ts';
import { moreFights } from '../pay/cards.ts';
import { onNewDay } from '../clock.ts';
import { tell } from '../events.ts';
import { type Side, strengthened } from '../battle/sides.ts';
import { daily, HOUR, on, part, push, refuse, type Role } from '../game.ts';
import { sideOf } from '../heroes/heroes.ts';
import { shopCondition } from '../inventory/shops.ts';
import { type Neighbour } from '../crowd.ts';
import { levels } from './levels.ts';
import { battle } from '../battle/reports.ts';
import { rankPage } from '../pvp/rankings.ts';
import { veteran } from '../veteran.ts';
import { squadOf } from './waves.ts';

declare global {
  interface Happenings {
    /** A stage of the expedition was won, by a fight or at once. */
    expeditionWon: { stage: number; mode: number };
  }
}

type Stage = Tables['firejourney_barrier'];

const STYLE = 7;
const MORE_FIGHTS = 7;
const Refusal = { notPossible: 1001, usedUp: 1101, claimed: 1203 };
const COMMANDER = { p: 2, size: 1.3, quality: 5 };

/**
 * A stage with no entry in `stars`, or with 0, counts as not won wherever this record is read.
 */
const expedition = part('expedition', () => ({
  day: 0,
  /** Fights of today, and those bought, by mode. */
  used: {} as Record<number, number>,
  bought: {} as Record<number, number>,
  /** Best stars by stage. */
  stars: {} as Record<number, number>,
  /** Thresholds of the boxes that were claimed, by chapter. */
  boxes: {} as Record<number, number[]>,
  /** Until when each discount shop is there, and what was bought in it. */
  shops: {} as Record<number, number>,
  goods: {} as Record<number, Record<number, number>>,
}));
const today = daily(expedition, () => ({ used: {}, bought: {} }));

/** All its stages are won. */
export const hasPassedChapter = (role: Role, chapter: number): boolean =>
  idsOf(table('firejourney_chapter')[chapter].barrier).every((stage) => expedition(role).stars[stage]);

const setting = (name: string) => String(settingOf('firejourney_init', name));

/** "1|10,5;2|6,3": fights a day, and how many more can be bought. */
const countsOf = (mode: number) => {
  // For the example above, mode 2 finds "2|6,3" and gives 6 free fights and 3 to buy. A mode that
  // the setting does not list is refused.
  const entry = setting('modeNum').split(';').find((one) => Number(one.split('|')[0]) === mode) ?? refuse(Refusal.notPossible);
  const [free, buyable] = entry.split('|')[1].split(',').map(Number);
  return { free, buyable };
};

/**
 * Takes a single id as well as lists with commas or semicolons. Empty pieces are dropped, as they
 * would otherwise turn into the id 0.
 */
const idsOf = (list: unknown) => String(list).split(/[,;]/).filter(Boolean).map(Number);
const chapterOf = (stage: number) => Object.values(table('firejourney_chapter')).find(({ barrier }) => idsOf(barrier).includes(stage))!;

/** Shares that buffs add to a side. */
function buffed(side: Side, buffs: unknown): Side {
  const rows = idsOf(buffs).map((id) => table('firejourney_buff')[id]);
  // Shares are added up, not multiplied: 0.2 and 0.1 give a factor of 1.3. Without buffs it stays
  // 1.
  const factor = (key: 'attack' | 'hp') => rows.reduce((sum, row) => sum + row[key], 1);
  return strengthened(side, { attack: factor('attack'), hp: factor('hp') });
}

/** Who holds a stage: its commander, with an escort. */
function enemiesOf({ id, name, bossname, bossshow: skin, power }: Stage): Side {
  const head = table('skin_base')[skin].headicon;
  const { fighters: [first, ...escort] } = squadOf(head, id, power);
  // Later entries win: the first fighter of the squad keeps its strength unless `COMMANDER` names
  // the field, then takes the name and looks of the stage's ruler. The escort stays as it came.
  return { name: `${bossname}·${name}`, power, head, fighters: [{ ...first, ...COMMANDER, name: bossname, skin, head }, ...escort] };
}

/** Each star needs those before it. */
function starsOf({ startask }: Stage, lost: number, rounds: number) {
  // The order matters, because the index of the first missed condition is used as the number of
  // stars.
  const conditions = Object.values(table('firejourney_startask')).filter(({ startaskid }) => startaskid === startask)
    .toSorted((a, b) => a.star - b.star);
  // An empty cell sets no condition. If the second star allows no losses and one fighter fell, the
  // index is 1 and so is the result, even if the third condition was met.
  const missed = conditions.findIndex((row) =>
    (row.lost !== '' && lost > Number(row.lost)) || (row.rounds !== '' && rounds > Number(row.rounds)));
  return missed < 0 ? conditions.length : missed;
}

function mustBeOpen(role: Role, bid: number): Stage {
  const stage = table('firejourney_barrier')[bid] ?? refuse(Refusal.notPossible);
  const { stars } = expedition(role);
  const { challengecond, lastid } = chapterOf(bid);
  // Zero or empty means that nothing is required, so such entries are dropped before the stars are
  // looked up.
  const needed = [stage.lastid, stage.barriercond, lastid].filter(Boolean);
  if (levels(role).passed < challengecond || needed.some((id) => !stars[id])) refuse(Refusal.notPossible);
  return stage;
}

/** A fight that is lost costs none of the day's. */
function mustHaveLeft(role: Role, mode: number) {
  // With 10 free fights, 2 bought and 1 more from `moreFights`, 13 wins are possible, and the next
  // try is refused before it starts.
  const { used, bought } = today(role);
  const all = countsOf(mode).free + (bought[mode] ?? 0) + moreFights(role, MORE_FIGHTS);
  if ((used[mode] ?? 0) >= all) refuse(Refusal.usedUp);
}

/**
 * Call it once for each win and only after `mustHaveLeft`, since it counts without checking the
 * limit.
 */
function won(role: Role, { id, mode }: Stage) {
  const { used } = today(role);
  used[mode] = (used[mode] ?? 0) + 1;
  tell(role, 'expeditionWon', { stage: id, mode });
  return { k: mode, v: used[mode] };
}

/** Goods that so many stars of the easy lands unlock, or of the hard ones. */
for (const [kind, mode] of [[104, 1], [105, 2]]) {
  shopCondition(kind, (role, needed) => Object.entries(expedition(role).stars)
    .reduce((sum, [id, stars]) => sum + (table('firejourney_barrier')[id].mode === mode ? stars : 0), 0) >= needed);
}

/**
 * Sends the time left instead of the end, and leaves out shops that have closed. Their entries
 * stay in the record.
 */
const shopTimes = (role: Role) => Object.fromEntries(Object.entries(expedition(role).shops)
  .map(([shop, until]) => [shop, until - role.world.now()]).filter(([, left]) => Number(left) > 0));

/** Whoever beats a chapter's ruler meets a merchant, as long as that one has something left. */
function openShop(role: Role, stage: number) {
  const { limitshop, barrier } = chapterOf(stage);
  const { shops, goods } = expedition(role);
  const offers = Object.values(table('firejourney_limitshop')).filter(({ shopid }) => shopid === limitshop);
  // What was bought counts across all visits of the merchant, as reopening does not clear `goods`.
  // A chapter without offers counts as empty too, so no shop opens for it.
  const isEmpty = offers.every(({ id, limitnum }) => (goods[limitshop]?.[id] ?? 0) >= limitnum);
  // Only the last stage in the chapter's list brings the merchant, and a win while he is still
  // there does not prolong his stay.
  if (idsOf(barrier).at(-1) !== stage || isEmpty || (shops[limitshop] ?? 0) > role.world.now()) return undefined;
  const v = Number(setting('shopHours')) * HOUR;
  shops[limitshop] = role.world.now() + v;
  return { k: limitshop, v };
}

on(3971, (role) => {
  const { used, bought, stars, boxes, goods } = today(role);
  const powers = Object.values(table('firejourney_barrier')).map(({ id, power }) => [id, power]);
  return { lt: used, bt: bought, bs: stars, csr: boxes, lsb: goods, ls: shopTimes(role), bsc: Object.fromEntries(powers) };
});

onNewDay((role) => {
  const { used, bought } = today(role);
  push(role, 3972, { lt: used, bt: bought });
});

on(3973, (role, { bid }) => {
  const stage = mustBeOpen(role, bid);
  mustHaveLeft(role, stage.mode);
  const own = buffed(sideOf(role), stage.ourbuff);
  const { fr, left } = battle(role, own, buffed(enemiesOf(stage), stage.enemybuff), { style: STYLE, name: stage.name });
  const { stars, used } = today(role);
  const cid = chapterOf(bid).id;
  // Leaves before `won` is called, which is why a defeat uses up no fight. The best stars are sent
  // unchanged.
  if (!fr.w) return { fr, ob: [], sr: 0, bs: { k: bid, v: stars[bid] ?? 0 }, lt: { k: stage.mode, v: used[stage.mode] ?? 0 }, cid };
  const sr = starsOf(stage, Object.values(left).filter((hp) => hp <= 0).length, fr.nrl.length);
  // Must come before the stars are stored: their absence is what marks the first win and its
  // special reward.
  const ob = grant(role, amountsOf(stars[bid] ? stage.passawards : stage.firstawards));
  // A worse repeat takes nothing away: 3 stars followed by a win with 1 remain 3.
  stars[bid] = Math.max(stars[bid] ?? 0, sr);
  return { fr, ob, sr, bs: { k: bid, v: stars[bid] }, lt: won(role, stage), cid, st: openShop(role, bid) };
});

on(3974, (role, { bid }) => {
  const stage = mustBeOpen(role, bid);
  // An instant win needs an earlier real one. It gives the repeat reward and counts as a fight,
  // but changes no stars and opens no shop.
  if (!expedition(role).stars[bid]) refuse(Refusal.notPossible);
  mustHaveLeft(role, stage.mode);
  return { ob: grant(role, amountsOf(stage.passawards)), lt: won(role, stage) };
});

on(3975, (role, { cid, snum }) => {
  const { barrier, starawardsid } = table('firejourney_chapter')[cid] ?? refuse(Refusal.notPossible);
  const { stars, boxes } = expedition(role);
  const box = Object.values(table('firejourney_starawards')).find((row) => row.starawardsid === starawardsid && row.star === snum);
  // Stars of 3, 3 and 2 make 8, enough for a box at 6 but not for one at 12.
  const earned = idsOf(barrier).reduce((sum, id) => sum + (stars[id] ?? 0), 0);
  if (!box || earned < snum) return refuse(Refusal.notPossible);
  // The new list is stored in the record itself, so the push below is kept.
  const claimed = (boxes[cid] ??= []);
  if (claimed.includes(snum)) refuse(Refusal.claimed);
  claimed.push(snum);
  return { ob: grant(role, amountsOf(box.awards)), cid, snum };
});

on(3976, (role, { mid, num }) => {
  const { bought } = today(role);
  const before = bought[mid] ?? 0;
  const { buyable } = countsOf(mid);
  // The number comes from the client. A negative one would lower both the price and the count of
  // bought fights, and a fraction would not fit the price list.
  if (!Number.isInteger(num) || num < 1 || before + num > buyable) refuse(Refusal.usedUp);
  const list = setting('numCost').split('|').find((entry) => Number(entry.split(',')[0]) === mid)!.split(',')[1];
  const prices = amountsOf(list);
  // Each further fight of the day has its own price, and the last price repeats. With prices 10,
  // 20, 30 and two bought before, two more cost 30 + 30.
  const costs = Array.from({ length: num }, (_, i) => prices[before + i] ?? prices.at(-1)!);
  // Everything is paid in the currency of the first cost, so the prices of one mode must share it.
  pay(role, [{ k: costs[0].k, v: costs.reduce((sum, { v }) => sum + Number(v), 0) }]);
  bought[mid] = before + num;
  return { bt: { k: mid, v: bought[mid] } };
});

on(3977, (role, { sid, itemId }) => {
  const { shops, goods } = expedition(role);
  const good = table('firejourney_limitshop')[itemId];
  // An unknown good has no shop and fails the first test. A shop that never opened counts as
  // closed since 0.
  if (good?.shopid !== sid || (shops[sid] ?? 0) <= role.world.now()) return refuse(Refusal.notPossible);
  const bought = (goods[sid] ??= {});
  if ((bought[itemId] ?? 0) >= good.limitnum) refuse(Refusal.usedUp);
  pay(role, [amountOf(good.cost)]);
  // `openShop` reads this count to tell whether the merchant has anything left.
  bought[itemId] = (bought[itemId] ?? 0) + 1;
  tell(role, 'bought', { shop: sid, id: itemId, count: 1 });
  return { ob: grant(role, [amountOf(good.item)]), bb: { k: sid, v: { k: itemId, v: bought[itemId] } } };
});

/** Far through the easy lands, in the midst of the hard ones, with a merchant who waits. */
veteran('expedition', ({ world }) => {
  const stars: Record<number, number> = {};
  const pass = (chapter: number, list: readonly number[]) => list.forEach((count, i) => {
    // Stage ids are built from chapter and position: the third entry of chapter 4 becomes 403.
    stars[chapter * 100 + i + 1] = count;
  });
  for (const chapter of [1, 2, 3]) pass(chapter, [3, 3, 3, 3, 3, 3]);
  pass(4, [3, 3, 2, 3, 2, 2]);
  pass(5, [3, 2, 2, 1]);
  pass(11, [3, 3, 3, 2, 3, 2]);
  pass(12, [3, 2, 1]);
  // The claimed boxes fit the stars above: chapter 4 has 15, so 6 and 12 are taken and 18 is still
  // out of reach.
  return {
    stars, boxes: { 1: [6, 12, 18], 2: [6, 12, 18], 3: [6, 12, 18], 4: [6, 12], 5: [6], 11: [6, 12], 12: [6] }, shops: { 4: world.now() + HOUR, 11: world.now() + HOUR / 2 },
    goods: { 4: { 41: 3, 42: 1 } },
  };
});

/** Who has come far has more stages, and who is busy more stars in each. */
const starsOfNeighbour = ({ passed, zeal }: Neighbour) =>
  Object.values(table('firejourney_chapter')).filter(({ challengecond }) => challengecond <= passed)
    .reduce((sum, { barrier }) => sum + idsOf(barrier).length, 0) * Math.round(1 + 2 * zeal);

/** By command only: while it runs, the screen of the expedition tells the player's rank by stars. */
activity(10023, {
  template: { n: '星级排名' }, runs: { lasts: 0, every: 1 },
  record: (role) => {
    // Adds the best stars of all stages, whatever their mode, at the moment the ranking asks for
    // them.
    const own = () => Object.values(expedition(role).stars).reduce((sum, stars) => sum + stars, 0);
    return { vo: { rm: rankPage(role, { own, of: starsOfNeighbour }, 1, 1).me.r } };
  },
});
