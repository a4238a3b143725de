import { Group } from '../../engine/components/Group.ts';
import { sinceTap } from '../../engine/display/taps.ts';
import { onReset } from '../../engine/reset.ts';
import { now } from '../../engine/loop.ts';
import { ease, stopTweens, tween } from '../../engine/animation/tweens.ts';
import { momentsNow, windowsSeen } from '../../core/attention.ts';
import { GameData } from '../../core/GameData.ts';
import { i18n } from '../../core/i18n.ts';
import { App } from '../../framework/App.ts';
import { steps } from '../../framework/place.ts';
import { LayerMgr } from '../../framework/views/LayerMgr.ts';
import { Layer } from '../views/Layer.ts';
import { newestLines } from '../items/awardLines.ts';
import { boxesRead, topOfWindows } from '../items/boxesRead.ts';
import { boxesIn, freeBand } from '../items/freeBand.ts';
import { ToastTipView } from './ToastTipView.ts';

/** What carries a tip, so that it can rise while later tips push it up. */
interface Holder extends Group {
  tips?: ToastTipView;
  text: string;
  /** Where it is moving to, once a later tip has pushed it. */
  targetH?: number;
  /** Above what has opened under it. */
  isAside?: boolean;
}

const RISE = 120;
const RISE_MS = 800;
/** So far below the middle a tip starts that stays below lines of gains. */
export const BELOW_LINES = 120;
const FADE_MS = 1200;
/** Above the titles of celebrations. */
const ASIDE = 160;
/** In a window that has opened it lies where nothing is read, as soon as that has its parts. */
const READY_MS = 200;
/** A tip that is asked for again comes, or comes back, so fast. */
const AGAIN_MS = 200;
/** A tip that comes later after a tap is no answer to it. */
const ASKED_MS = 3000;
/** From one tip to the next, and how fast they make room: pixels a second. */
const STEP = 40;
const SPEED = 250;

/** Floating tips: one line in the middle of the screen that rises, fades and lets touches through. */
export class ToastUtils {
  /** Tips on screen, the oldest first. */
  static contentList: Holder[] = [];
  static tipsPool: ToastTipView[] = [];

  static {
    onReset(() => {
      ToastUtils.contentList = [];
      ToastUtils.tipsPool = [];
    });
  }

  /** Shows a text of the game. */
  static show(id: number): void {
    ToastUtils.showTipsDownToUp(i18n(id));
  }

  /** Nothing is shown, now or later, while the player's data loads, or for one more step of a fast row (`steps`); no second time what can still be read. So far below the middle it starts. */
  static showTipsDownToUp(text = '', isMarkup = false, below = 0): void {
    if (!GameData.readyNotify || steps.isOneMore) return;
    const same = ToastUtils.contentList.find((holder) => holder.parent && holder.text === text);
    if (same) return showAgain(same);
    const tip = ToastUtils.getToastTip();
    tip.alpha = 0;
    if (isMarkup) tip.setTipTextFlow(text);
    else tip.setTipStr(text);
    tip.x = -tip.width / 2;

    const stage = App.StageUtils;
    const middle = stage.getHeight() / 2;
    // those that stand aside have places of their own: none is pushed over a title
    const earlier = ToastUtils.contentList.filter(({ isAside, parent }) => !isAside && parent);
    // below lines of gains each tip comes under the earlier ones: none is pushed up behind the lines
    const lines = newestLines();
    const y = lines ? Math.max(middle + Math.max(below, BELOW_LINES), ...earlier.map((older) => older.y + STEP)) : middle + below;
    const holder: Holder = Object.assign(new Group(), {
      tips: tip, text, x: stage.getWidth() / 2, y, touchEnabled: false, touchChildren: false,
    });
    holder.addChild(tip);
    LayerMgr.getLayer(Layer.UI_Tips)?.addChild(holder);
    if (!lines) earlier.forEach(pushUp);
    ToastUtils.contentList.push(holder);
    // one that the same tap opens is on its way, and comes under the tip. What comes by itself covers nothing that is read, or
    // about to be tapped, in any window
    const windows = sinceTap() > ASKED_MS ? [] : windowsSeen().filter((view) => !view.isOpening);
    let openedAt = Infinity;
    const onStep = () => {
      // one that starts below the middle has its place there
      if (below || holder.isAside || !holder.parent) return;
      if (windowsSeen().every((view) => windows.includes(view))) openedAt = Infinity;
      else if (openedAt === Infinity) openedAt = now();
      else if (now() - openedAt >= READY_MS) stepAside(holder, placeInWindow(holder));
      // it doesn't cross what comes, but waits for its place there
      holder.visible = holder.isAside || openedAt === Infinity;
    };
    // what a tip says of a prize stands beside it, unless it has a place of its own there
    if (!below && momentsNow().some((view) => view.hidesLines())) stepAside(holder);
    tween(tip, { onStep }).to({ y: -RISE, alpha: 1 }, RISE_MS, ease.backOut).to({ alpha: 0 }, FADE_MS).call(() => drop(holder));
  }

  /** What a tip tells is no longer true. */
  static take(text: string): void {
    const tip = ToastUtils.contentList.find((holder) => holder.parent && holder.text === text);
    if (tip) fade(tip);
  }

  static getToastTip(): ToastTipView {
    return Object.assign(ToastUtils.tipsPool.pop() ?? new ToastTipView(), { x: 0, y: 0 });
  }
}

/** It can still be read, and covers nothing of what has come. */
function stepAside(holder: Holder, top = ASIDE) {
  const others = ToastUtils.contentList.filter(({ isAside, parent }) => isAside && parent);
  let y = top + RISE;
  while (others.some((other) => Math.abs(other.y - y) < STEP)) y += STEP;
  stopTweens(holder);
  Object.assign(holder, { isAside: true, targetH: undefined, y });
}

function placeInWindow({ x, tips }: Holder) {
  const { width, height } = tips!;
  const lines = newestLines();
  const boxes = [...boxesRead(), ...boxesIn(lines ? [lines] : [], LayerMgr.getLayer(Layer.UI_Tips)!)];
  return freeBand(boxes, { x, width, height, from: topOfWindows(), to: App.StageUtils.getHeight() / 2 }).top;
}

function pushUp(holder: Holder) {
  holder.targetH = (holder.targetH ?? holder.y) - STEP;
  stopTweens(holder);
  tween(holder).to({ y: holder.targetH }, Math.floor(((holder.y - holder.targetH) / SPEED) * 1000));
}

/** Whoever taps a locked button again and again reads one tip, which stays until they have stopped. */
function showAgain(holder: Holder) {
  const tip = holder.tips!;
  // it is still to come, or waits for its place in a window
  if (!tip.alpha || !holder.visible) return;
  stopTweens(tip);
  tween(tip).to({ y: -RISE, alpha: 1 }, AGAIN_MS).to({ alpha: 0 }, FADE_MS).call(() => drop(holder));
}

function fade(holder: Holder) {
  stopTweens(holder.tips!);
  tween(holder.tips!).to({ alpha: 0 }, AGAIN_MS).call(() => drop(holder));
}

function drop(holder: Holder) {
  const { contentList } = ToastUtils;
  if (contentList.includes(holder)) contentList.splice(contentList.indexOf(holder), 1);
  // a change of scene empties the layer
  if (!holder.parent) return;
  const tip = holder.tips!;
  stopTweens(tip);
  tip.removeSelf();
  ToastUtils.tipsPool.push(tip);
  holder.tips = undefined;
  stopTweens(holder);
  holder.removeSelf();
}
