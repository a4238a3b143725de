import type { Group } from '../../engine/components/Group.ts';
import type { Container } from '../../engine/display/Container.ts';
import { isInWindow, momentsNow, openUnasked } from '../../core/attention.ts';
import { BigNumUtils, type Amount } from '../../core/values/BigNumUtils.ts';
import { GameEvent } from '../../core/GameEvent.ts';
import { checkSystemOpenCondition } from '../../core/gates/gates.ts';
import { i18n } from '../../core/i18n.ts';
import { mergeAward, mergeAward2 } from '../../core/items/awards.ts';
import { boxesFor, broughtBy, yieldOf } from '../../core/items/boxes.ts';
import { type AwardEntry, ItemEffect, type ItemRow } from '../../core/items/Item.ts';
import { ItemId } from '../../core/items/ItemId.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { route } from '../../core/route.ts';
import { services } from '../../core/services.ts';
import { isStillHere, socket } from '../../core/socket.ts';
import { StringUtils } from '../../core/values/StringUtils.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { user } from '../../core/user.ts';
import { isOpenOrComing, isSeenSince, openView, viewOf } from '../../core/views.ts';
import { App } from '../../framework/App.ts';
import { isClaiming } from '../../framework/place.ts';
import { qualityFrames } from '../icons/qualityFrames.ts';
import type { GetArticleArgs } from './GetArticleView.ts';
import { dropLines, getShowItem, newestLines, showLines, showTextLine } from './awardLines.ts';

type Pair = [id: string, amount: string];
/** An object that shows an animation by quality. */
type Glowing = Container & { curName?: string };

export interface BoxOptions {
  titleStr?: string;
  desI18?: number | string;
  /** What the item is short for: done as soon as a box has brought enough. */
  goesOn?: () => unknown;
}

const WELFARE = 22;
/** Lines that can be read while they rise. */
const FLOATING = 2;
const ITEM_DETAIL = 20000;
const QUICK_USE = 20026;
/** The title of gains that have none of their own. */
export const GAINED = 'xykt_fonts_gxhd_png';
/** What a quick income has brought was in no chest that the player knows. */
const TREASURE = 'ev_prize_png';
const QUALITY_NAMES: Readonly<Record<number, number>> = { 2: 428, 3: 429, 4: 146, 5: 147, 6: 148 };
const BEST_NAME = 149;
const GLOWS: Readonly<Record<number, string>> = {
  5: 'chengpinzhi_ani', 6: 'hongpinzhi_ani', 7: 'jinpinzhi_ani', 8: 'anjinpinzhi_ani2',
};

const owned = (id: number | string) => user.bag.getCount(id);
const hasAtLeast = (id: number | string, amount: Amount) => BigNumUtils.isGreaterThanOrEqualTo(owned(id), amount);
const rowOf = (id: number | string) => ItemConfig.getData(id);
/** Whether it is enough with what the boxes in the bag add. */
const hasWithBoxes = (id: number | string, need: Amount, inBox: (box: number) => Amount) =>
  BigNumUtils.isGreaterThanOrEqualTo(boxesFor(id).reduce((sum, box) => BigNumUtils.plus(sum, inBox(box)), owned(id)), need);
const qualityOf = (id: number | string) => rowOf(id)?.quality ?? 0;

/** What is told in a window, and by which lines. */
let told: { gains: readonly AwardEntry[]; lines: Group }[] = [];

/** Whoever claims one thing after the other reads one sum of each there, not a pile of lines. */
function tellInWindow(gains: AwardEntry[], tip?: number) {
  told = told.filter(({ lines }) => lines.stage && lines.alpha === 1);
  const isToldAgain = ({ k }: AwardEntry) => gains.some((gain) => gain.k === k);
  const earlier = tip ? [] : told.filter((one) => one.gains.some(isToldAgain));
  for (const { lines } of earlier) dropLines(lines);
  const sum = earlier.length ? mergeAward2([...earlier.flatMap((one) => one.gains), ...gains]) : gains;
  ItemUtils.showRealyItemGet(sum.map(({ k, v }) => ({ k, v: BigNumUtils.format(v) })), undefined, undefined, tip);
  const lines = newestLines();
  if (lines && !tip) told.push({ gains: sum, lines });
}

/** Costs and awards: what every feature that spends or grants items goes through. */
export const ItemUtils = {
  ...qualityFrames,
  mergeAward,
  mergeAward2,
  getShowItem,

  /** Whether the player has so much. If not, and a source is given, they are led to where the item comes from. */
  isEnough(id: number | string, need: Amount, isWelfare = false, from?: string, isShowBuy = true): boolean {
    if (hasAtLeast(id, need)) return true;
    if (Number(id) === ItemId.gold && isWelfare && checkSystemOpenCondition(WELFARE, false)) services.welfare.openWelfare();
    else if (from && !openSourceItem(id)) openDetail(rowOf(id), from, { isShowBuy });
    return false;
  },

  /** Counts what the boxes hold that can bring it. */
  isEnoughPlusBox(id: number | string, need: Amount): boolean {
    return hasWithBoxes(id, need, (box) => BigNumUtils.mult(owned(box), broughtBy(rowOf(box), id)));
  },

  /** Whether a tap gets on: with what the player has, or by opening what holds it. Of manuals, red dots count only the pieces. */
  isInReach(id: number | string, need: Amount): boolean {
    return hasWithBoxes(id, need, (box) => yieldOf(rowOf(box), id, owned(box)));
  },

  /** Tells what an item is. */
  showDetail(id: number | string | undefined): void {
    const data = id && rowOf(id);
    if (data) route(ITEM_DETAIL, { data });
  },

  /** Leads to a box that brings the item, or else to the item's sources; `defaultnum` pieces are missing. */
  useItemBox(targerId: number, needCount = 1, defaultnum = 1, isShowBuy = true, options?: BoxOptions): void {
    const item = rowOf(targerId);
    const box = boxesFor(targerId).find((id) => Number(owned(id)) > 0);
    if (box === undefined) {
      openDetail(item, GameEvent.FROM_GET, { isShowBuy });
      return;
    }
    const data = { ...rowOf(box)! };
    const each = Number(yieldOf(data, targerId, 1)) || 1;
    // who can't say how much is missing is offered as many as the bag would
    if (options || defaultnum !== 1) data.defaultnum = Math.ceil(defaultnum / each);
    const argument = { data, from: GameEvent.FROM_USE_BOX, targerId };
    if (options) route(QUICK_USE, { ...argument, needCount, defaultnum, ...options });
    else route(ITEM_DETAIL, argument);
  },

  /** Floats awards up as lines. Their amounts in the list are then texts to read. */
  showItems(awards: AwardEntry[] | undefined, _unused?: unknown, tip?: number): void {
    if (!awards?.length) return;
    const gains = awards.map((award) => ({ ...award }));
    for (const award of awards) award.v = BigNumUtils.format(award.v);
    const isWindow = isInWindow();
    const tell = () => (isWindow ? tellInWindow(gains, tip) : ItemUtils.showRealyItemGet(awards, undefined, undefined, tip));
    afterHeroes(awards, tell, isWindow);
  },

  /**
   * Tells players what they have claimed, bought or made: a few things in lines, so that they can go on at once, more in the window for
   * larger gains, where equal ones are added up. What has a title, a text or a chest of its own always has that window.
   */
  showAward(awards: AwardEntry[] | undefined, titleImg = GAINED, isShowToast = false, isSort = true, desc = '', chest?: string): void {
    if (!awards?.length) return;
    if (awards.length <= FLOATING && titleImg === GAINED && !desc && !chest) ItemUtils.showItems(awards);
    // words stand only over what an airdrop brings
    else showGains({ ob: awards, titleImg, isShowToast, isSort, desc, chest, isFree: isClaiming() || desc !== '' });
  },

  /** Shows what was in a chest, of which that is the picture. */
  showOpened(awards: AwardEntry[] | undefined, chest = TREASURE): void {
    ItemUtils.showAward(awards, GAINED, false, true, '', chest);
  },

  /** What draws have brought, and whatever else players look forward to: also a few things have the window. */
  showDrawn(awards: AwardEntry[] | undefined): void {
    if (awards?.length) showGains({ ob: awards, titleImg: GAINED, isSort: true });
  },

  /** Of packs of which some are free: what was paid for has the window, so that one tap too many buys no more. */
  showPaid(awards: AwardEntry[] | undefined): void {
    if (isClaiming()) ItemUtils.showAward(awards);
    else ItemUtils.showDrawn(awards);
  },

  showItemsOnly(awards: AwardEntry[] | undefined, ids: readonly number[]): void {
    if (awards?.every(({ k }) => ids.includes(Number(k)))) ItemUtils.showItems(awards);
    else ItemUtils.showAward(awards);
  },

  showRealyItemGet(awards: readonly AwardEntry[], _a?: unknown, _b?: unknown, tip?: number): void {
    showLines(ItemUtils.getItemList(awards), tip);
  },

  showToast(text = '', isMarkup = false): void {
    if (text) showTextLine(text, isMarkup);
  },

  /** Copies of the items' rows with their amounts as `c`. */
  getItemList(awards: readonly AwardEntry[]): (ItemRow & { c: Amount })[] {
    return awards.flatMap(({ k, v }) => {
      const item = rowOf(k);
      return item ? [{ ...item, c: v ?? 0 }] : [];
    });
  },

  /** Reads a cost such as "2:500;1001:3", the best items first. */
  getConsume(text: string): { id: number; num: number }[] {
    return ItemUtils.sortItems2(StringUtils.splitMuilt(text, ';', ':') as Pair[])
      .map(([id, amount]) => ({ id: Number.parseInt(id, 10), num: Number.parseInt(amount, 10) }));
  },

  getItemChangeComIconList(
    text: string, showName = false, showNum = false, scale = 1, first = ';', second = ':',
  ) {
    return ItemUtils.sortItems2(StringUtils.splitMuilt(text, first, second) as Pair[])
      .map(([id, c]) => ({ item: { id, c }, showName, showNum, scale }));
  },

  sortItems<T extends AwardEntry>(awards: T[] | undefined): T[] {
    return (awards ?? []).sort((a, b) => qualityOf(b.k) - qualityOf(a.k));
  },

  sortItems2(pairs: Pair[]): Pair[] {
    return pairs.sort(([a], [b]) => qualityOf(b) - qualityOf(a));
  },

  getNameByQuality: (quality: number): string => i18n(QUALITY_NAMES[quality] ?? BEST_NAME),

  getEffByQuality: (quality: number): string | undefined => GLOWS[quality],

  /** No effect is in use for hero cards. */
  getEffectByQuality: (_quality: number): string | undefined => undefined,

  refreshQuailtyEffect(object: Glowing, quality: number): void {
    const name = ItemUtils.getEffByQuality(quality);
    if (name === object.curName) return;
    ItemUtils.removeQualityEffect(object);
    if (!name) return;
    object.curName = name;
    void App.MCUtils.addUIEffect(object, name, -object.width / 2, -object.height / 2);
  },

  removeQualityEffect(object: Glowing): void {
    if (object.curName) App.MCUtils.removeEffect(object, object.curName);
    object.curName = undefined;
  },
};

function showGains(gains: GetArticleArgs) {
  const { ob } = gains;
  if (!isStillHere()) {
    ItemUtils.showItems(mergeAward2(ob));
    return;
  }
  const scene = App.SceneMgr.getCurrScene();
  afterNews(() => afterHeroes(ob, () => {
    if (App.SceneMgr.getCurrScene() === scene) openGains(gains);
    else ItemUtils.showItems(mergeAward2(ob));
  }));
}

/** Gains with those that have come later: they go on telling what the first were for. */
export const withMore = (first: GetArticleArgs, { ob, titleImg = GAINED, isShowToast, isSort, desc, chest, isFree }: GetArticleArgs): GetArticleArgs => ({
  ob: [...first.ob, ...ob],
  titleImg: titleImg === GAINED ? first.titleImg : titleImg,
  isShowToast: isShowToast || first.isShowToast,
  isSort,
  desc: desc || first.desc,
  chest: chest ?? first.chest,
  isFree: isFree && first.isFree,
});

const hasNews = () => momentsNow().some((view) => view.delaysAwards());

/** News of a system, or somebody new, that has come while the player was claiming something is seen first. */
function afterNews(show: () => void) {
  if (!hasNews()) {
    show();
    return;
  }
  const look = () => {
    if (hasNews()) return;
    App.TimerMgr.remove(look, show);
    show();
  };
  App.TimerMgr.doFrame(1, 0, look, show);
}

/** What their window is on its way with. */
let coming: GetArticleArgs | undefined;

/** Several replies may come at once, and the window's code takes a moment: it opens with all that has come by then. */
function openGains(gains: GetArticleArgs) {
  const view = viewOf('GetArticleView');
  if (coming && isOpenOrComing('GetArticleView') && (!view || view.isOpening)) Object.assign(coming, withMore(coming, gains));
  else {
    coming = gains;
    const open = () => openView('GetArticleView', gains, () => ItemUtils.showItems(mergeAward2(gains.ob)));
    // who has tapped the last ones away since they asked for these may be on their way to something else
    void (isSeenSince('GetArticleView', socket.askedAt) ? openUnasked(open) : open());
  }
}

/** Whoever joins with these awards shows himself first. On the battlefield, and to players who have turned to something else, lines introduce him. */
function afterHeroes(awards: AwardEntry[], show: () => void, isFree = true) {
  const bringsHero = awards.some(({ k }) => TableReader.row('hero_base', Number(k)));
  const reveals = bringsHero && isFree && isStillHere() ? services.recruit.meet(awards) : undefined;
  if (reveals) {
    void reveals.then(show);
    return;
  }
  if (bringsHero) services.recruit.haveSeen(awards);
  show();
}

function openDetail(data: ItemRow | undefined, from: string, more: object) {
  if (data) route(ITEM_DETAIL, { data, from, ...more });
}

/** Opens the item that brings this one, if the player has enough of it to use it. */
export function openSourceItem(id: number | string): boolean {
  const item = rowOf(id);
  if (item?.effecttype !== ItemEffect.fromOther) return false;
  const source = rowOf(item.param!);
  if (!source || !hasAtLeast(source.id, Number.parseInt(source.param ?? '0', 10))) return false;
  openDetail(source, GameEvent.FROM_BAG, { totalData: source });
  return true;
}

