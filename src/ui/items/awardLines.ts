import { Group } from '../../engine/components/Group.ts';
import { onReset } from '../../engine/reset.ts';
import { stopTweens, tween } from '../../engine/animation/tweens.ts';
import { ColorUtils } from '../../core/values/ColorUtils.ts';
import type { ItemRow } from '../../core/items/Item.ts';
import { App } from '../../framework/App.ts';
import { LayerMgr } from '../../framework/views/LayerMgr.ts';
import { Layer } from '../views/Layer.ts';
import { ItemShow } from './ItemShow.ts';

/** How much of its way up a group has gone. */
interface Way {
  share: number;
}

/** Lines that show and fade together. */
interface Holder extends Group {
  list: ItemShow[];
  way: Way;
  /** Where it is moving to, once a later group has pushed it up. */
  targetH?: number;
}

const POOLED = 20;
const itemHeight = 45;
/** The lowest line's distance above the middle of the screen. */
const FIRST = 30;
const STEP_MS = 150;
const HOLD = { least: 1200, text: 1000 };
const FADE_MS = 500;
/** How fast a group makes room for a later one: pixels a second. */
const SPEED = 250;

const pool: ItemShow[] = [];
/** The groups on screen, the oldest first. */
let contentList: Holder[] = [];

/** Lets items and their amounts rise in the middle of the screen, the best at the top; above them a tip. */
export function showLines(items: readonly (ItemRow & { c: string | number })[], tip?: number): void {
  const count = items.length;
  if (!count) return;
  const holder = newHolder();
  if (tip) addLater(holder, count, (line) => line.setTips(tip));
  const sorted = items.toSorted((a, b) => a.quality - b.quality);
  for (let index = count - 1; index >= 0; index--) {
    const { quality, name, c, icon } = sorted[index];
    const colour = ColorUtils.getHtmlColorByQuality(quality);
    addLater(holder, index, (line) => line.setText(colour, name, c, icon, true));
  }
  const most = STEP_MS * Math.floor(App.StageUtils.getHeight() / 2 / itemHeight);
  const hold = STEP_MS * count;
  fade(holder, hold < HOLD.least ? HOLD.least : Math.min(hold, most));
  pushUp(holder, count * itemHeight);
}

export function showTextLine(text: string, isMarkup: boolean): void {
  const holder = newHolder();
  addLater(holder, 0, (line) => (isMarkup ? line.setTipTextFlow(text) : line.setTipStr(text)));
  fade(holder, HOLD.text);
  pushUp(holder, itemHeight);
}

/** The lines that were shown last, for who has something else to show in their place. */
export const newestLines = (): Group | undefined => contentList.at(-1);

export function getShowItem(): ItemShow {
  return Object.assign(pool.shift() ?? new ItemShow(), { x: 0, y: 0, alpha: 1 });
}

function newHolder(): Holder {
  const stage = App.StageUtils;
  const holder: Holder = Object.assign(new Group(), {
    list: [], way: { share: 0 }, x: stage.getWidth() / 2, y: stage.getHeight() / 2, touchEnabled: false, touchChildren: false,
  });
  LayerMgr.getLayer(Layer.UI_Tips)?.addChild(holder);
  contentList.push(holder);
  return holder;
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
    tween(line).to({ y: -(FIRST + itemHeight * index) }, STEP_MS * index);
  });
}

function fade(holder: Holder, hold: number) {
  tween(holder).wait(hold).to({ alpha: 0 }, FADE_MS).call(() => {
    for (const line of holder.list) {
      stopTweens(line);
      line.removeSelf();
      if (pool.length >= POOLED) continue;
      line.resetTxtLb();
      pool.push(line);
    }
    stopTweens(holder);
    holder.removeSelf();
    contentList.shift();
  });
}

function pushUp(newest: Holder, height: number) {
  for (const holder of contentList) {
    if (holder === newest) continue;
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
});
