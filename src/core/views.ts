import { host } from '../engine/host.ts';
import { after, now } from '../engine/loop.ts';
import { onReset } from '../engine/reset.ts';
import { App } from '../framework/App.ts';
import { isStillHere, noteWish, steps } from '../framework/place.ts';
import type { BaseUiView } from '../framework/views/BaseUiView.ts';
import type { ViewClass } from '../framework/views/ViewDesc.ts';
import { wishes } from '../framework/views/wishes.ts';
import { allHere } from './arrival.ts';
import { GameData } from './GameData.ts';
import type { Brought, ViewName } from './Feature.ts';

export type { ViewName };
/** A file that exports the view under its name. */
type Loaders = Partial<Record<ViewName, () => object | Promise<object>>>;
type FileOf<Name extends ViewName> = Awaited<ReturnType<Brought<'views'>[Name]>>;
type View<Name extends ViewName> = FileOf<Name> extends Record<Name, new (...args: any[]) => infer T> ? T : BaseUiView;
type Argument<Name extends ViewName> = FileOf<Name> extends Record<Name, new (...args: any[]) => infer T extends BaseUiView>
  ? Parameters<T['open']>[0] : unknown;

const FIRST_PAUSE_MS = 1000;
const LONGEST_PAUSE_MS = 16_000;
const FAILED: unique symbol = Symbol('failed');

let loaders: Loaders = {};
const classes = new Map<ViewName, ViewClass>();
/** When a screen was last opened or closed. */
let seenAt = new WeakMap<ViewClass, number>();

/** Says where the code of screens is: it loads when a screen first opens. */
export function provideViews(more: Loaders): void {
  Object.assign(loaders, more);
  for (const name of Object.keys(more)) classes.delete(name as ViewName);
}

/** Brings the code of all screens. */
export const loadAllViews = (): Promise<unknown> => Promise.all((Object.keys(loaders) as ViewName[]).map(loadView));

/** The class of a screen, as soon as its code is there. */
export async function loadView(name: ViewName): Promise<ViewClass | undefined> {
  const from = loaders;
  const type = classes.get(name) ?? ((await fileOf(name)) as Record<string, ViewClass> | undefined)?.[name];
  if (type && from === loaders) classes.set(name, type);
  return type;
}

/** What doesn't come with the first scene's code has neither skins nor tables before all features are here. */
async function fileOf(name: ViewName) {
  const file = loaders[name]?.();
  if (file && !(file instanceof Promise)) return file;
  const [code] = await Promise.all([file, allHere()]);
  return code ?? loaders[name]?.();
}

/**
 * Opens a screen as soon as its code is there, unless it is closed before that. Without a line it tries again, as long as the scene
 * that wants it stands. In a fast row of steps (`steps`) it does nothing, and doesn't say so. With a late reply it opens only where the
 * player has tapped for it, and for nothing else since. `orElse` tells what it was to tell when it doesn't open, or closes before the
 * player has closed it.
 */
export async function openView<Name extends ViewName>(name: Name, argument?: Argument<Name>, orElse?: () => unknown): Promise<void> {
  if (steps.isOneMore) return;
  // nothing is told over the login screen
  const tell = orElse && (() => GameData.readyNotify && orElse());
  noteWish();
  const type = isStillHere() ? classes.get(name) ?? (await loadWished(name, FIRST_PAUSE_MS)) : undefined;
  if (type) App.ViewMgr.open(type, argument, tell);
  else tell?.();
}

/** Opens a screen that has its moment: when its code takes longer than `ms`, it doesn't open any more. */
export function openViewWithin<Name extends ViewName>(ms: number, name: Name, argument?: Argument<Name>): void {
  void openView(name, argument);
  const wish = wishes.get(name);
  if (wish) after(ms, () => wishes.get(name) === wish && wishes.delete(name));
}

/** Whether a screen shows or is on its way: its code still loads. One that a scene change took off the screen doesn't show. */
export function isOpenOrComing(name: ViewName): boolean {
  const view = App.ViewMgr.getOpenView(classes.get(name));
  return wishes.has(name) || (view !== undefined && (view.isOpening || view.parent !== undefined));
}

/** Opens several screens, the first one lowest, whichever code comes first. */
export async function openViews(...names: ViewName[]): Promise<void> {
  const areLoaded = names.every((name) => classes.has(name));
  const types = areLoaded ? names.map((name) => classes.get(name)) : await Promise.all(names.map((name) => loadWished(name)));
  for (const type of types) if (type) App.ViewMgr.open(type);
}

export function closeView(name: ViewName, argument?: unknown): void {
  wishes.delete(name);
  const type = classes.get(name);
  if (type) App.ViewMgr.close(type, argument);
}

/** Screens whose code still loads don't open any more: the scene that wanted them is left. */
export function dropWishes(): void {
  wishes.clear();
}

/** The open instance of a screen. One that has no parts yet isn't open: nobody can do anything with it. */
export function viewOf<Name extends ViewName>(name: Name): View<Name> | undefined {
  const view = App.ViewMgr.getOpenView(classes.get(name));
  return (view?.isOpening && !view.skinName ? undefined : view) as View<Name> | undefined;
}

/**
 * Brings an open screen to the front, and answers it: to turn it to one of its pages. One that is only on its way
 * takes the page from its view model.
 */
export function raise<Name extends ViewName>(name: Name): View<Name> | undefined {
  const view = viewOf(name) as BaseUiView | undefined;
  if (!view || view.isOpening) return undefined;
  App.ViewMgr.open(view.constructor as ViewClass);
  return view as View<Name>;
}

/** Whether the player sees a screen: a battle takes open ones off without closing them. */
export const isShown = (name: ViewName): boolean => viewOf(name)?.parent !== undefined;

/** The player has a screen before them, or has just closed it. */
export function noteSeen(view: BaseUiView): void {
  seenAt.set(view.constructor as ViewClass, now());
}

/** Whether a screen has been there at that time or later. */
export function isSeenSince(name: ViewName, time: number): boolean {
  const type = classes.get(name);
  return type !== undefined && (seenAt.get(type) ?? -Infinity) >= time;
}

/** Whether a view has opened after that time. */
export const hasOpenedSince = (view: BaseUiView, time: number): boolean => (seenAt.get(view.constructor as ViewClass) ?? -Infinity) > time;

/** Whether a class is that of one of these screens. */
export const isClassOf = (type: ViewClass | undefined, names: readonly ViewName[]): boolean =>
  type !== undefined && names.some((name) => classes.get(name) === type);

/** Whether an instance is of one of these screens. */
export function isOneOf(view: BaseUiView, names: readonly ViewName[]): boolean {
  return isClassOf(view.constructor as ViewClass, names);
}

/**
 * The class of a screen or page that waits for its code. Without a line the code doesn't come: with a pause it tries
 * again, ever more slowly, until it is there or nobody wants it any more. What a newer version has replaced never comes.
 */
export async function loadWanted(name: ViewName, isWanted: () => boolean, pause = FIRST_PAUSE_MS): Promise<ViewClass | undefined> {
  let type = await loadView(name).catch(failed);
  for (let ms = pause; type === FAILED && ms && isWanted() && !host.isOutdated; ms = Math.min(2 * ms, LONGEST_PAUSE_MS)) {
    await new Promise<void>((done) => void after(ms, done));
    if (isWanted()) type = await loadView(name).catch(failed);
  }
  return type === FAILED || !isWanted() ? undefined : type;
}

async function loadWished(name: ViewName, pause = 0) {
  const wish = {};
  wishes.set(name, wish);
  const isWanted = () => wishes.get(name) === wish;
  const type = await loadWanted(name, isWanted, pause);
  if (isWanted()) wishes.delete(name);
  return type;
}

function failed(error: unknown): typeof FAILED {
  console.error(error);
  return FAILED;
}

onReset(() => {
  loaders = {};
  classes.clear();
  seenAt = new WeakMap();
  wishes.clear();
});
