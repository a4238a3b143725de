import { Group } from '../../engine/components/Group.ts';
import { onReset } from '../../engine/reset.ts';
import { stopTweens, tween } from '../../engine/animation/tweens.ts';
import { held, isInWindow, momentsNow, windowsSeen } from '../../core/attention.ts';
import { ColorUtils } from '../../core/values/ColorUtils.ts';
import type { ItemRow } from '../../core/items/Item.ts';
import { App } from '../../framework/App.ts';
import { LayerMgr } from '../../framework/views/LayerMgr.ts';
import { Layer } from '../views/Layer.ts';
import { freeBand } from './freeBand.ts';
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
  /** In a window, not in the middle of the battlefield. */
  isAtTop: boolean;
  /** There many stand two in a row. */
  lines: number;
  columns: number;
  /** Where it is moving to, once a later group has pushed it up. */
  targetH?: number;
}

const POOLED = 20;
const itemHeight = 45;
/** The lowest line's distance above the middle of the screen. */
const FIRST = 30;
/** In windows lines lie where nothing is read, below announcements. A line with a long name is so wide. */
const TOP = 22;
const WIDEST = 420;
const MOST_ROWS = 2;
const GAP = 3;
const STEP_MS = 150;
const HOLD = { least: 1200, text: 1000 };
const FADE_MS = 500;
/** How fast a group makes room for a later one: pixels a second. */
const SPEED = 250;

const pool: ItemShow[] = [];
/** The groups on screen, the oldest first. */
let contentList: Holder[] = [];
/** A celebration covers the screen: lines are read after it. */
let isCovered = false;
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

/** Also no window is on its way. */
const isOnField = () => !isInWindow() && !held().has('window');

/** A celebration has come, or gone; or a window has opened under lines that were shown on the battlefield, or closed under its own. */
function look() {
  if (!contentList.length) App.TimerMgr.remove(look, LOOKING);
  const covers = momentsNow().some((view) => view.hidesLines());
  if (!covers && contentList.some((holder) => !holder.isAtTop) && isInWindow()) contentList.forEach(moveToTop);
  else if (!covers && contentList.some((holder) => holder.isAtTop) && isOnField()) moveToField();
  if (covers === isCovered) return;
  isCovered = covers;
  for (const holder of contentList) {
    holder.visible = !covers;
    stopTweens(holder);
    if (!covers) fade(holder);
    // that one was read
    else if (holder.alpha < 1) drop(holder);
  }
}

/** The lines that were shown last, for who has something else to show in their place. */
export const newestLines = (): Group | undefined => contentList.at(-1);

/** They have lost their sense. */
export function dropLines(lines: Group | undefined): void {
  const holder = contentList.find((one) => one === lines);
  if (holder) drop(holder);
}

export function getShowItem(): ItemShow {
  return Object.assign(pool.shift() ?? new ItemShow(), { x: 0, y: 0, alpha: 1 });
}

function newHolder(lines: number, hold: number): Holder {
  look();
  const stage = App.StageUtils;
  const middle = stage.getHeight() / 2;
  const holder: Holder = Object.assign(new Group(), {
    list: [], way: { share: 0 }, hold, isAtTop: false, lines, columns: 1, x: stage.getWidth() / 2, y: middle,
    visible: !isCovered, touchEnabled: false, touchChildren: false,
  });
  LayerMgr.getLayer(Layer.UI_Tips)?.addChild(holder);
  if (isInWindow()) moveToTop(holder);
  else pushUp(itemHeight * lines);
  contentList.push(holder);
  if (!isCovered) fade(holder);
  if (!App.TimerMgr.isExists(look, LOOKING)) App.TimerMgr.doFrame(1, 0, look, LOOKING);
  return holder;
}

/** To where nothing is read in a window; a later group comes below the others. */
function moveToTop(holder: Holder) {
  const { lines, list, parent } = holder;
  // whoever closes everything takes the lines away, too
  if (holder.isAtTop || !parent) return;
  const columns = lines > MOST_ROWS ? 2 : 1;
  const height = itemHeight * Math.ceil(lines / columns);
  const from = Math.max(TOP, ...contentList.filter((other) => other.isAtTop).map(({ y }) => y - FIRST + itemHeight / 2));
  const middle = App.StageUtils.getHeight() / 2;
  const half = (columns * WIDEST) / 2;
  const top = freeBand(windowsSeen(), parent, { left: holder.x - half, right: holder.x + half, height, from, to: middle });
  stopTweens(holder.way);
  Object.assign(holder, { isAtTop: true, columns, y: Math.min(middle, top + height + FIRST - itemHeight / 2) });
  for (const [index, line] of list.entries()) {
    stopTweens(line);
    // the best has come first
    line.y = place(holder, line, lines - 1 - index);
  }
}

/** To the middle of the battlefield, whose upper part tells of the player: the newest lowest. */
function moveToField() {
  const middle = App.StageUtils.getHeight() / 2;
  let below = 0;
  for (const holder of contentList.toReversed()) {
    stopTweens(holder.way);
    Object.assign(holder, { isAtTop: false, columns: 1, y: middle - below, targetH: undefined });
    for (const [index, line] of holder.list.entries()) {
      stopTweens(line);
      line.y = place(holder, line, holder.lines - 1 - index);
    }
    below += itemHeight * holder.lines;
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
    tween(line).to({ y: place(holder, line, index) }, STEP_MS * Math.floor(index / holder.columns));
  });
}

/** Puts a line into its column, and answers how high it belongs. */
function place({ lines, columns }: Holder, line: ItemShow, index: number) {
  // the best stands in the middle when it has its row for itself
  const isAlone = columns === 1 || (index === lines - 1 && lines % columns === 1);
  line.x = isAlone ? 0 : (index % columns ? -1 : 1) * (line.width / 2 + GAP);
  return -(FIRST + itemHeight * Math.floor(index / columns));
}

function fade(holder: Holder) {
  tween(holder).wait(holder.hold).to({ alpha: 0 }, FADE_MS).call(() => drop(holder));
}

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

function pushUp(height: number) {
  for (const holder of contentList) {
    if (holder.isAtTop) continue;
    holder.targetH = (holder.targetH ?? holder.y) - height;
    moveTo(holder, holder.targetH);
  }
}

/** Moves apart from the fading, which goes on; a later push takes over from where the group is. */
function moveTo(holder: Holder, target: number) {
  const from = holder.y;
  stopTweens(holder.way);
  holder.way.share = 0;
  const onStep = ({ share }: Way) => {
    holder.y = from + (target - from) * share;
  };
  tween(holder.way, { onStep }).to({ share: 1 }, Math.floor(((from - target) / SPEED) * 1000));
}

onReset(() => {
  pool.length = 0;
  contentList = [];
  isCovered = false;
});
