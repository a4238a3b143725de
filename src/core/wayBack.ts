import { subjectOf } from '../engine/display/subjects.ts';
import { lastTapped } from '../engine/display/taps.ts';
import { onReset } from '../engine/reset.ts';
import { App } from '../framework/App.ts';
import { BaseUiView } from '../framework/views/BaseUiView.ts';
import type { ViewClass } from '../framework/views/ViewDesc.ts';
import { wishes } from '../framework/views/wishes.ts';
import { held, windowsOpen } from './attention.ts';
import { WINDOW_LAYERS } from './layerViews.ts';
import { isClassOf, type ViewName, viewOf } from './views.ts';

// An X leads back to where the player was: when they have closed a window, those whose place it had taken come again.

interface Left {
  /** None: the place of a fight, which has a way of its own. */
  type?: ViewClass;
  /** What was chosen in it. */
  subject?: string;
  /** Players come back to it also when the bar has led them on. */
  isPlace: boolean;
  /** False: it is over. */
  open(): unknown;
  /** Chooses in it what was chosen, as soon as it has opened. */
  chooseAgain?(): unknown;
}

/** It lasts as long as something is open where it has led, or about to open. */
interface Way {
  /** What had to close, the lowest first. */
  from: readonly Left[];
  /** What has stayed open behind it. */
  behind: readonly unknown[];
}

let ways: Way[] = [];
/** What the last fight that was watched elsewhere has interrupted: the windows, the lowest first, and the ways that had led there. */
let interrupted: { ways: Way[]; windows: readonly Left[] } = { ways: [], windows: [] };
/** The last tap before players came back from it. What opens before the next one belongs to that. */
let returnedAfter: unknown;
/** Left for what is still to open. */
let aside: readonly Left[] = [];
/** The window that closes, or has closed last. */
let closed: Pick<Left, 'type' | 'subject'> = {};
const openedWith = new WeakMap<BaseUiView, unknown>();

/** Players go on from the scene itself. */
export function comesFromScene(): void {
  ways = [];
  aside = [];
}

/** A fight that is watched elsewhere begins, and takes all windows off. */
export function goesToFight(): void {
  interrupted = { ways, windows: leave(windowsOpen()) };
}

/** It is over, and opens the window where it began. */
export function returnsFromFight(): void {
  returnedAfter = lastTapped();
}

/** Whether players come back from a fight that has begun in windows, and this one was none of them. */
export const hasFoughtWithout = (name: ViewName): boolean =>
  hasJustReturned() && interrupted.windows.length > 0 && !interrupted.windows.some(({ type }) => isClassOf(type, [name]));

/** Players go elsewhere from its result, and come back to where it began. */
export function goesOnFromFight(comeBack: () => unknown): void {
  ways = [];
  const open = () => {
    returnsFromFight();
    return comeBack();
  };
  aside = [{ isPlace: true, open }];
}

/** A window is about to open. After a fight those come first that it lay over, and it is as the player has left it. */
export function comesAgain({ constructor }: BaseUiView): void {
  const { windows } = interrupted;
  const place = windows.findIndex(({ type }) => type === constructor);
  if (place < 0 || !hasJustReturned()) return;
  ways = interrupted.ways;
  interrupted.windows = windows.slice(place + 1);
  for (const { open } of windows.slice(0, place)) open();
  windows[place].chooseAgain?.();
}

/** What a window was opened with, it opens with again. */
export const noteOpened = (view: BaseUiView, argument: unknown): unknown => openedWith.set(view, argument);

/** A window closes for the place that it has led to. A change of scene has taken it off already. */
export function stepAside(name: ViewName): void {
  const view = viewOf(name) as BaseUiView | undefined;
  if (!view?.parent) return;
  aside = [...aside, ...leave([view])];
  App.ViewMgr.closeView(view);
}

/** Whoever was to be led elsewhere has been told why not: what opens next is none of that. */
export function staysAway(): void {
  const isComing = wishes.size > 0 || [...App.ViewMgr._opens.values()].some(({ isOpening }) => isOpening);
  if (!isComing) aside = [];
}

/** A window has opened, or has come to the front, and others will close for it. One that was below them comes back with them. */
export function takesPlace(view: BaseUiView, closing: readonly BaseUiView[], wasBelow = false): void {
  // what a celebration closes has served its purpose
  if (view.holds() === 'moment') return;
  const others = windowsOpen().filter((other) => other !== view && !closing.includes(other));
  const isOver = others.length > 0 && !closing.length && !aside.length;
  if (isOver) return;
  const isLed = hasJustReturned() || isLedByWindow();
  if (!isLed) cutWays((from) => from.filter(({ isPlace }) => isPlace));
  const isAfterFight = aside.some(({ type }) => !type);
  const from = isAfterFight ? aside : [...leave(isLed ? [...(wasBelow ? [view] : []), ...closing] : closing.filter((other) => other.isPlace())), ...aside];
  aside = [];
  const start = ways.findIndex((way) => way.from.some(({ type }) => type === view.constructor));
  // who goes to where they have come from is back, and not one step further
  if (start >= 0) ways.length = start;
  else if (view.isPlace() && closing.some((other) => other.isPlace())) ways = [];
  else if (from.length) ways.push({ from, behind: isAfterFight ? [] : others.map(({ constructor }) => constructor) });
}

/** What it shows is known until then. */
export function closes(view: BaseUiView): void {
  closed = { type: view.constructor as ViewClass, subject: subjectOf(view) };
}

/** The player has closed a window. What can't open any more is passed over, with all that lay over it. */
export function goBack(): void {
  while (isLastLeft()) {
    const { from } = ways.pop()!;
    // they had turned back to that page themselves
    const wasThere = from.some(({ type, subject }) => subject && subject === closed.subject && type === closed.type);
    if (!wasThere) from.every(({ open }) => open() !== false);
  }
}

/** Something else has closed windows: nobody is there any more who could go back. */
export function endWays(): void {
  while (isLastLeft()) ways.pop();
}

/** No way leads back to a window any more, nor to what lay over it. */
export function endWaysTo(type: ViewClass): void {
  forget((from) => {
    const index = from.findIndex((left) => left.type === type);
    return index < 0 ? from : from.slice(0, index);
  });
}

/** No way leads back to some windows any more, nor to what lay over them, where one of the others lay below. */
export function endWaysOver(below: readonly ViewName[], over: readonly ViewName[]): void {
  forget((from) => {
    const base = from.findIndex(({ type }) => isClassOf(type, below));
    const index = from.findIndex(({ type }, place) => place > base && isClassOf(type, over));
    return base < 0 || index < 0 ? from : from.slice(0, index);
  });
}

/** Whether nothing is open any more where the last way has led. */
function isLastLeft() {
  const way = ways.at(-1);
  return way !== undefined && !wishes.size && windowsOpen().every(({ constructor }) => way.behind.includes(constructor));
}

type Cut = (from: readonly Left[]) => readonly Left[];

const shorten = (all: readonly Way[], cut: Cut) => all.map(({ from, behind }) => ({ from: cut(from), behind })).filter(({ from }) => from.length);

function cutWays(cut: Cut) {
  aside = cut(aside);
  ways = shorten(ways, cut);
}

/** Also what a fight has interrupted has lost its sense. */
function forget(cut: Cut) {
  cutWays(cut);
  interrupted = { ways: shorten(interrupted.ways, cut), windows: cut(interrupted.windows) };
}

/** Windows as they are now. Their pages come with them. */
function leave(views: readonly BaseUiView[]): Left[] {
  const pages = views.map((view) => view.pageOver());
  return views.filter((view) => view.comesBack() && !pages.includes(view)).map((view) => {
    const type = view.constructor as ViewClass;
    const argument = openedWith.get(view);
    const back = view.wayBack() ?? (() => App.ViewMgr.open(type, argument));
    const choose = view.keepChoice();
    const chooseAgain = () => choose && App.TimerMgr.nextFrame().then(choose);
    const open = () => {
      void chooseAgain();
      return back();
    };
    return { type, subject: subjectOf(view), isPlace: view.isPlace(), open, chooseAgain };
  });
}

/** Whether the last tap was in a window: buttons outside, such as those at the foot of the screen, lead on from the scene. */
export function hasTappedInWindow(): boolean {
  const view = lastTapped().find((object) => object instanceof BaseUiView);
  return WINDOW_LAYERS.includes(view?.getDesc()?.layer ?? '');
}

const hasJustReturned = () => returnedAfter === lastTapped();

/** A guide knows its own way. */
function isLedByWindow() {
  return hasTappedInWindow() && !held().has('guide');
}

onReset(() => {
  comesFromScene();
  interrupted = { ways: [], windows: [] };
  returnedAfter = undefined;
});
