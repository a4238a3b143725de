import type { DisplayObject } from '../engine/display/DisplayObject.ts';
import { subjectOf } from '../engine/display/subjects.ts';
import { comesUnasked, hasTappedSince, hasTurnedPage, isUnasked, lastTapped, sinceTap } from '../engine/display/taps.ts';
import { now } from '../engine/loop.ts';
import { onReset } from '../engine/reset.ts';
import { App } from '../framework/App.ts';
import { places } from '../framework/place.ts';
import { BaseUiView } from '../framework/views/BaseUiView.ts';
import { wishes } from '../framework/views/wishes.ts';
import { brought } from './features.ts';
import { GameData } from './GameData.ts';
import { WINDOW_LAYERS } from './layerViews.ts';
import { hasOpenedSince } from './views.ts';

// The one place that knows what the player is at. Whatever comes by itself asks here, or waits for its turn (`turns.ts`).

/**
 * What has the player's attention. Views, scenes and features say it themselves, by `holds`; a window does without a word.
 *
 *   login    the login screen, or a loading
 *   story    a story is told, or a role is made
 *   battle   a war, or a fight that is played back
 *   boss     the last wave of a level, until its boss has fallen, or has beaten the player: that is another fight, in which help may come
 *   fight    any other wave, or a fight that is played back while the player looks after something else
 *   travel   clouds over a change of land
 *   moment   a reveal or a celebration
 *   window   a window or a menu, in which the player chooses; also one that is on its way
 *   guide    a hand points at what comes next
 *   taps     a row of taps, which the next thing to open would take
 *   shot     a skill that was tapped, and waits for the enemies
 */
export type Hold = 'login' | 'story' | 'battle' | 'boss' | 'fight' | 'travel' | 'moment' | 'window' | 'guide' | 'taps' | 'shot';

/** Who has tapped may tap again. */
const TAPPING_MS = 500;

/** What takes the player's attention without a view of its own. */
const draws = new Set<object>();

export const beginDraw = (draw: object): unknown => draws.add(draw);
export const endDraw = (draw: object): unknown => draws.delete(draw);
export const isDrawing = (): boolean => draws.size > 0;

/** Whether the player sees a view, or will at once. */
const isHere = (view: BaseUiView) => view.isOpening || (view.stage !== undefined && view.visible);

const isWindow = (view: BaseUiView) =>
  !view.makesRoom() && (view.hasShade() || WINDOW_LAYERS.includes(view.getDesc()?.layer ?? ''));

const holdOf = (view: BaseUiView) => view.holds() ?? (isWindow(view) ? 'window' : undefined);

const views = () => [...App.ViewMgr._opens.values()].filter(isHere);

/** All that the player is at. */
export function held(): ReadonlySet<Hold> {
  const holds = new Set<Hold | undefined>([App.SceneMgr.getScene(App.SceneMgr.getCurrScene())?.holds]);
  for (const view of views()) holds.add(holdOf(view));
  for (const holdsNow of brought.holds) holds.add(holdsNow());
  if (draws.size) holds.add('moment');
  if (wishes.size) holds.add('window');
  if (sinceTap() < TAPPING_MS) holds.add('taps');
  if (!GameData.readyNotify) holds.add('login');
  holds.delete(undefined);
  return holds as ReadonlySet<Hold>;
}

/** Opens what nobody has tapped for: players haven't gone there. */
export function openUnasked(open: () => unknown): unknown {
  const before = views();
  const opened = open();
  const mark = () => {
    for (const view of views()) if (!before.includes(view)) comesUnasked(view);
  };
  if (opened instanceof Promise) void opened.then(mark);
  else mark();
  return opened;
}

/** All windows and menus that are open. A note that makes room for others is none. */
export const windowsOpen = (): BaseUiView[] => views().filter(isWindow);

/** Whether the player is in a window or a menu. */
export const isInWindow = (): boolean => topWindow() !== undefined;

/** Whether the scene isn't all that players look at: a window, a menu or a celebration is there, or on its way. */
export function isOverScene(): boolean {
  const holds = held();
  return isInWindow() || holds.has('window') || holds.has('moment');
}

/** Whether players have opened another window since then, and are in it. Neither one that has come by itself nor the one they come from is another. */
export function hasTurnedAway(since: number, from?: BaseUiView): boolean {
  const top = windowsOpen().findLast((view) => view.holds() !== 'moment');
  return top !== undefined && top !== from && hasTappedSince(since) && hasOpenedSince(top, since) && !isUnasked(top);
}

/** The window that holds what was tapped. */
const roomOf = (tapped: readonly DisplayObject[]) => tapped.find((object) => object instanceof BaseUiView);

/**
 * Where the player asks for something now. The answer tells whether they are still there: in that scene, and in the window that
 * they have tapped, or in the one below a pop-up that closes itself with the tap, with no other one opened over it. Who has turned
 * to another page, hero or stage in that window has gone on, too. What a reply leads to needs no word: `isStillHere` knows.
 */
export function askedHere(): () => boolean {
  const askedAt = now();
  const scene = App.SceneMgr.getCurrScene();
  const asking = roomOf(lastTapped());
  const isOpen = (view: BaseUiView) => windowsOpen().includes(view);
  const shown = () => room && subjectOf(room);
  let room = asking?.stage ? windowsOpen().find((view) => view === asking) : topWindow();
  let subject = shown();
  queueMicrotask(() => {
    if (!room || isOpen(room)) return;
    room = topWindow();
    subject = shown();
  });
  return () => App.SceneMgr.getCurrScene() === scene && (!room || (isOpen(room) && shown() === subject))
    && !hasTurnedAway(askedAt, room) && !hasTurnedPage(askedAt);
}
places.remember = askedHere;

/** The window that lies above all others. */
export const topWindow = (): BaseUiView | undefined => windowsOpen().at(-1);

/** The windows that are read: a page lies over its frame, and whatever has a shade hides the rest. */
export function windowsSeen(): BaseUiView[] {
  const windows = windowsOpen();
  return windows.slice(Math.max(0, windows.findLastIndex((view) => view.hasShade())));
}

/** Whether no other window lies over the one that holds a part. Countdowns that lead on run only while one looks at them. */
export function isLookedAt(part: DisplayObject): boolean {
  const top = topWindow();
  return !top || top.contains(part);
}

/** Whether players are in a window, and a part is none of it: such as a button of the bar at the foot of the screen. */
export function isOutsideWindows(part: DisplayObject): boolean {
  return isInWindow() && !windowsOpen().some((view) => view.contains(part));
}

/** The reveals and celebrations that show now, the first one lowest. */
export const momentsNow = (): BaseUiView[] => views().filter((view) => view.holds() === 'moment');

onReset(() => {
  draws.clear();
});
