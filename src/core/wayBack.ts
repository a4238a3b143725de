import { lastTapped } from '../engine/display/touches.ts';
import { onReset } from '../engine/reset.ts';
import { App } from '../framework/App.ts';
import { BaseUiView } from '../framework/views/BaseUiView.ts';
import type { ViewClass } from '../framework/views/ViewDesc.ts';
import { wishes } from '../framework/views/wishes.ts';
import { held, windowsOpen } from './attention.ts';
import { WINDOW_LAYERS } from './layerViews.ts';
import { type ViewName, viewOf } from './views.ts';

// An X leads back to where the player was: when they have closed a window, those whose place it had taken come again.

interface Way {
  /** The first window that opened there. */
  to?: ViewClass;
  /** What had to close for it. */
  from: readonly ViewClass[];
  /** What has stayed open behind it. */
  behind: readonly unknown[];
  open(): unknown;
}

interface Left {
  type: ViewClass;
  open(): unknown;
}

let ways: Way[] = [];
/** Closed for the place that they lead to, which is still to open. */
let aside: Left[] = [];
const openedWith = new WeakMap<BaseUiView, unknown>();
/** Opened by the way back. */
const returning = new Set<unknown>();

/** Where the player comes from who goes elsewhere now. Without it they have come from the scene itself. */
export function comesFrom(open?: () => unknown): void {
  ways = open ? [{ from: [], behind: [], open }] : [];
  aside = [];
}

/** What a window was opened with, it opens with again. */
export const noteOpened = (view: BaseUiView, argument: unknown): unknown => openedWith.set(view, argument);

/** A window closes for the place that it has led to. */
export function stepAside(name: ViewName): void {
  const view = viewOf(name) as BaseUiView | undefined;
  if (!view) return;
  aside.push(...leave([view]));
  App.ViewMgr.closeView(view);
}

/** A window has opened, or has come to the front, and others will close for it. */
export function takesPlace(view: BaseUiView, closing: readonly BaseUiView[]): void {
  // what a celebration closes has served its purpose
  if (view.holds() === 'moment') return;
  const to = view.constructor as ViewClass;
  const left = [...aside, ...leave(isLedByWindow() ? closing : closing.filter((other) => other.isPlace()))];
  aside = [];
  if (returning.delete(to)) return;
  const last = ways.at(-1);
  const behind = windowsOpen().filter((other) => other !== view && !closing.includes(other)).map(({ constructor }) => constructor);
  if (last && !last.to) last.to = to;
  else if (view.isPlace() && closing.some((other) => other.isPlace())) ways = [];
  else if (left.length) go({ to, from: left.map(({ type }) => type), behind, open: () => left.forEach(({ open }) => open()) });
  else if (!closing.length && !behind.length && last?.to !== to) ways = [];
}

/** The player has closed a window. */
export function goBack(): void {
  const way = ways.at(-1);
  if (!way) return;
  const there = windowsOpen().map(({ constructor }) => constructor as ViewClass).filter((type) => !way.behind.includes(type));
  if (there.length || wishes.size) {
    // they are on their way to something else there
    if (!way.to || !there.includes(way.to)) way.to = there[0];
    return;
  }
  ways.pop();
  way.open();
}

/** Who goes to where they have come from is back, and not one step further. */
function go(way: Way) {
  const start = ways.findIndex(({ from }) => from.includes(way.to!));
  if (start < 0) ways.push(way);
  else ways.length = start;
}

/** Windows as they are now. Their pages come with them. */
function leave(views: readonly BaseUiView[]): Left[] {
  const pages = views.map((view) => view.pageOver());
  return views.filter((view) => view.comesBack() && !pages.includes(view)).map((view) => {
    const type = view.constructor as ViewClass;
    const argument = openedWith.get(view);
    const openAgain = view.wayBack() ?? (() => App.ViewMgr.open(type, argument));
    const open = () => {
      returning.add(type);
      openAgain();
    };
    return { type, open };
  });
}

/** Whether the last tap was in a window: buttons outside, such as those at the foot of the screen, lead on from the scene. */
export function hasTappedInWindow(): boolean {
  const view = lastTapped().find((object) => object instanceof BaseUiView);
  return WINDOW_LAYERS.includes(view?.getDesc()?.layer ?? '');
}

/** A guide knows its own way. */
function isLedByWindow() {
  const holds = held();
  return hasTappedInWindow() && !holds.has('guide') && !holds.has('lesson');
}

onReset(() => {
  comesFrom();
  returning.clear();
});
