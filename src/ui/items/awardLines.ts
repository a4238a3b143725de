import { Group } from '../../engine/components/Group.ts';
import { now } from '../../engine/loop.ts';
import { onReset } from '../../engine/reset.ts';
import { stopTweens, tween } from '../../engine/animation/tweens.ts';
import { isInWindow, isOverScene, momentsNow, windowsSeen } from '../../core/attention.ts';
import { GameData } from '../../core/GameData.ts';
import { ColorUtils } from '../../core/values/ColorUtils.ts';
import type { ItemRow } from '../../core/items/Item.ts';
import { App } from '../../framework/App.ts';
import type { BaseUiView } from '../../framework/views/BaseUiView.ts';
import { LayerMgr } from '../../framework/views/LayerMgr.ts';
import { Layer } from '../views/Layer.ts';
import { type Box, freeBand, type Place, WEIGHT } from './freeBand.ts';
import { boxesRead, topOfWindows } from './boxesRead.ts';
import { ItemShow } from './ItemShow.ts';

/** How much of its way up a group has gone. */
interface Way {
  share: number;
}

/** Lines that show and fade together. */
interface Holder extends Group {
  list: ItemShow[];
  way: Way;
  /** How long they can be read. */
  hold: number;
  /** How long they could be read before they were hidden, and since when they can be now. */
  read: number;
  since: number;
  /** Its place in a window; without one it is in the middle of the battlefield. */
  place?: Place;
  lines: number;
  columns: number;
}

const POOLED = 20;
const itemHeight = 45;
/** The lowest line's distance above the middle of the screen. */
const FIRST = 30;
/** A line with a long name is so wide, where others are read. */
const WIDEST = 341;
const GAP = 3;
/** Between a group in a window and whatever else is read above, below and beside it. */
const AIR = 4;
const AIR_ASIDE = 10;
/** In a window they end here at the latest: a list that has just been emptied has room for them. */
const FOOT = 0.6;
/** While a window gets its parts, or loses what was claimed, they look for a better place. */
const COMES_MS = 400;
const LOOK_MS = 50;
const STEP_MS = 150;
const HOLD = { least: 1200, text: 1000 };
const FADE_MS = 500;
/** Groups that were hidden, or whose window has closed, go on for the rest of their time, but not once this share of it is over. */
const READ = 0.5;
/** Where a window lies, or lay, more lines than these stand two in a row. On the battlefield earlier groups wait until later ones have gone. */
const MOST_ROWS = 6;
/** How fast a group makes room for a later one: pixels a second. */
const SPEED = 250;

const pool: ItemShow[] = [];
/** The groups on screen, the oldest first. */
let contentList: Holder[] = [];
/** A celebration covers the screen, or icons fly across it: lines are read after them. */
let isCovered = false;
let landsAt = -Infinity;
/** The windows that the lines lie over, and when they last looked for their places there. */
let below: readonly BaseUiView[] = [];
let lookedAt = -Infinity;
let changedAt = -Infinity;
const LOOKING = {};

/** Lets items and their amounts rise in the middle of the battlefield, or where nothing is read in a window, the best first; above them a tip. */
export function showLines(items: readonly (ItemRow & { c: string | number })[], tip?: number): void {
  const count = items.length;
  if (!count) return;
  const most = STEP_MS * Math.floor(App.StageUtils.getHeight() / 2 / itemHeight);
  const hold = STEP_MS * count;
  const holder = newHolder(tip ? count + 1 : count, hold < HOLD.least ? HOLD.least : Math.min(hold, most));
  if (tip) addLater(holder, count, (line) => line.setTips(tip));
  const sorted = items.toSorted((a, b) => a.quality - b.quality);
  for (let index = count - 1; index >= 0; index--) {
    const { quality, name, c, icon } = sorted[index];
    const colour = ColorUtils.getHtmlColorByQuality(quality);
    addLater(holder, index, (line) => line.setText(colour, name, c, icon, true));
  }
}

export function showTextLine(text: string, isMarkup: boolean): void {
  const holder = newHolder(1, HOLD.text);
  addLater(holder, 0, (line) => (isMarkup ? line.setTipTextFlow(text) : line.setTipStr(text)));
}

/** Icons fly across the screen for so long. */
export function readAfterFlight(ms: number): void {
  landsAt = now() + ms;
}

/** A celebration has come, or gone; or what lies under the lines has changed. */
function look() {
  if (!contentList.length) App.TimerMgr.remove(look, LOOKING);
  const wasCovered = isCovered;
  isCovered = now() < landsAt || momentsNow().some((view) => view.hidesLines());
  // what was claimed has left its place by now
  if (wasCovered && !isCovered) changedAt = now();
  if (!isCovered) findPlaces();
  let rows = 0;
  let isBack = false;
  // a new scene begins with empty layers: what wasn't read yet is read there, but not over the login screen
  for (const holder of contentList) if (!holder.parent && GameData.readyNotify) LayerMgr.getLayer(Layer.UI_Tips)?.addChild(holder);
  for (const holder of contentList.toReversed()) {
    const isFirst = rows === 0;
    if (!holder.place) rows += rowsOf(holder);
    const isSeen = !isCovered && (holder.place !== undefined || isFirst || rows <= MOST_ROWS);
    if (isSeen === holder.visible) continue;
    if (isSeen) fade(holder);
    else hide(holder);
    isBack ||= isSeen && !holder.place;
  }
  if (isBack) moveToField();
}

/** They cover nothing that is read or tapped, in whatever window the player is now. */
function findPlaces() {
  const windows = isInWindow() ? windowsSeen() : [];
  if (!windows.length && isOverScene()) return;
  if (windows.length !== below.length || windows.some((view, index) => view !== below[index])) changedAt = now();
  below = windows;
  if (!windows.length) {
    if (contentList.some(({ place }) => place)) moveToField();
  } else if (contentList.some(({ place }) => !place) || (now() - changedAt <= COMES_MS && now() - lookedAt >= LOOK_MS)) {
    lookedAt = now();
    const boxes = contentList.length ? boxesRead(true) : [];
    for (const holder of contentList) moveIntoWindow(holder, boxes);
  }
}

/** The lines that were shown last, for who has something else to show in their place. */
export const newestLines = (): Group | undefined => contentList.at(-1);

/** Where lines are read in windows. */
export const boxesOfLines = (): Box[] => contentList.flatMap((holder) => {
  const { place, columns, visible } = holder;
  if (!place || !visible) return [];
  const side = columns * (WIDEST / 2 + GAP);
  return [{ left: place.x - side, top: place.top, right: place.x + side, bottom: place.top + heightOf(holder) + 2 * AIR, weight: WEIGHT.words }];
});

/** They have lost their sense. */
export function dropLines(lines: Group | undefined): void {
  const holder = contentList.find((one) => one === lines);
  if (holder) drop(holder);
}

export function getShowItem(): ItemShow {
  return Object.assign(pool.shift() ?? new ItemShow(), { x: 0, y: 0, alpha: 1, scaleX: 1, scaleY: 1 });
}

function newHolder(lines: number, hold: number): Holder {
  look();
  const stage = App.StageUtils;
  const middle = stage.getHeight() / 2;
  const holder: Holder = Object.assign(new Group(), {
    list: [], way: { share: 0 }, hold, read: 0, since: now(), lines, columns: 1, x: stage.getWidth() / 2, y: middle,
    visible: !isCovered, touchEnabled: false, touchChildren: false,
  });
  LayerMgr.getLayer(Layer.UI_Tips)?.addChild(holder);
  if (isInWindow()) moveIntoWindow(holder, boxesRead(true));
  lookedAt = changedAt = now();
  contentList.push(holder);
  if (!holder.place) makeRoom();
  if (!isCovered) fade(holder);
  if (!App.TimerMgr.isExists(look, LOOKING)) App.TimerMgr.doFrame(1, 0, look, LOOKING);
  return holder;
}

const rowsOf = ({ lines, columns }: Pick<Holder, 'lines' | 'columns'>) => Math.ceil(lines / columns);
const columnsOf = (lines: number) => (lines > MOST_ROWS ? 2 : 1);
const heightOf = (group: Pick<Holder, 'lines' | 'columns'>) => itemHeight * rowsOf(group);

/** To where nothing is read in a window; a later group comes below the others. */
function moveIntoWindow(holder: Holder, boxes: readonly Box[]) {
  // whoever closes everything takes the lines away, too
  if (!holder.parent) return;
  const index = contentList.indexOf(holder);
  const earlier = index < 0 ? contentList : contentList.slice(0, index);
  const stage = App.StageUtils;
  const from = Math.max(topOfWindows(), ...earlier.map((other) => (other.place ? other.place.top + heightOf(other) : 0)));
  const placeOf = (columns: number) => {
    const width = columns * (WIDEST + 2 * GAP) - 2 * GAP + 2 * AIR_ASIDE;
    const height = heightOf({ lines: holder.lines, columns }) + 2 * AIR;
    const band = { x: stage.getWidth() / 2, reach: (stage.getWidth() - width) / 2, width, height, from, to: stage.getHeight() * FOOT };
    return { columns, height, place: freeBand(boxes, band, columns === holder.columns ? holder.place : undefined) };
  };
  // what would cover something below each other may have room side by side
  const places = (holder.lines > 1 ? [columnsOf(holder.lines), 2] : [1]).map(placeOf);
  const { columns, height, place } = places.reduce((best, other) => {
    const less = other.place.covers - best.place.covers || other.place.top - best.place.top;
    return less < 0 ? other : best;
  });
  if (columns === holder.columns && place.x === holder.place?.x && place.top === holder.place.top) return;
  stopTweens(holder.way);
  Object.assign(holder, { place, columns, x: place.x, y: place.top + height - AIR + FIRST - itemHeight / 2 });
  arrange(holder);
}

/** Each line to its place; the best has come first. */
function arrange(holder: Holder) {
  for (const [nth, line] of holder.list.entries()) {
    stopTweens(line);
    line.y = standAt(holder, line, holder.lines - 1 - nth);
  }
}

/** To the middle of the battlefield, whose upper part tells of the player. What was read in a window ends with it. */
function moveToField() {
  for (const holder of contentList) {
    if (holder.place && wasRead(holder)) {
      drop(holder);
      continue;
    }
    Object.assign(holder, { place: undefined, columns: columnsOf(holder.lines), x: App.StageUtils.getWidth() / 2 });
    arrange(holder);
  }
  makeRoom(Infinity);
}

/** The newest group on the battlefield stands lowest, and the earlier ones move up, so many pixels a second. */
function makeRoom(speed = SPEED) {
  let target = App.StageUtils.getHeight() / 2;
  for (const holder of contentList.toReversed()) {
    if (holder.place) continue;
    moveTo(holder, target, Math.floor((Math.abs(holder.y - target) / speed) * 1000));
    target -= heightOf(holder);
  }
}

/** A claim of many items doesn't make all its lines at once. */
function addLater(holder: Holder, index: number, fill: (line: ItemShow) => void) {
  App.DelayOptMgr.addDelayOptFunction(undefined, () => {
    const line = getShowItem();
    fill(line);
    line.anchorOffsetX = line.width / 2;
    line.anchorOffsetY = line.height / 2;
    holder.addChild(line);
    holder.list.push(line);
    tween(line).to({ y: standAt(holder, line, index) }, STEP_MS * Math.floor(index / holder.columns));
  });
}

/** Puts a line into its column, and answers how high it belongs. */
function standAt({ lines, columns, place }: Holder, line: ItemShow, index: number) {
  // the best stands in the middle when it has its row for itself
  const isAlone = columns === 1 || (index === lines - 1 && lines % columns === 1);
  const widest = place || columns > 1 ? WIDEST : Infinity;
  const scale = Math.min(1, widest / line.width);
  Object.assign(line, { scaleX: scale, scaleY: scale, x: isAlone ? 0 : (index % columns ? -1 : 1) * ((line.width * scale) / 2 + GAP) });
  return -(FIRST + itemHeight * Math.floor(index / columns));
}

function fade(holder: Holder) {
  Object.assign(holder, { visible: true, since: now() });
  tween(holder).wait(holder.hold - holder.read).to({ alpha: 0 }, FADE_MS).call(() => drop(holder));
}

function hide(holder: Holder) {
  stopTweens(holder);
  holder.read += now() - holder.since;
  holder.visible = false;
  if (wasRead(holder)) drop(holder);
}

const wasRead = ({ visible, read, since, hold }: Holder) => read + (visible ? now() - since : 0) >= hold * READ;

function drop(holder: Holder) {
  for (const line of holder.list) {
    stopTweens(line);
    line.removeSelf();
    if (pool.length >= POOLED) continue;
    line.resetTxtLb();
    pool.push(line);
  }
  stopTweens(holder);
  holder.removeSelf();
  contentList = contentList.filter((other) => other !== holder);
}

/** Moves apart from the fading, which goes on; a later push takes over from where the group is. */
function moveTo(holder: Holder, target: number, ms: number) {
  const from = holder.y;
  stopTweens(holder.way);
  holder.way.share = 0;
  const onStep = ({ share }: Way) => {
    holder.y = from + (target - from) * share;
  };
  tween(holder.way, { onStep }).to({ share: 1 }, ms);
}

onReset(() => {
  pool.length = 0;
  contentList = [];
  isCovered = false;
  below = [];
  landsAt = lookedAt = changedAt = -Infinity;
});
