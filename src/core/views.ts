import { onReset } from '../engine/reset.ts';
import { App } from '../framework/App.ts';
import type { BaseUiView } from '../framework/BaseUiView.ts';
import type { ViewClass } from '../framework/ViewDesc.ts';
import type { viewLoaders } from '../game/views.ts';

/** Screens that others than their own feature open, by the name of their class. */
export type ViewName = keyof typeof viewLoaders;
type Loaders = Record<ViewName, () => Promise<ViewClass | undefined>>;

let loaders: Partial<Loaders> = {};
const classes = new Map<ViewName, ViewClass>();
/** The newest wish for a view that still loads its code: its argument, unless it was closed again. */
const waiting = new Map<ViewName, { argument: unknown }>();

/** Says where the code of the screens is: it loads when a screen first opens. */
export function provideViews(all: Partial<Loaders>): void {
  loaders = all;
}

/** The class of a screen; nothing when it isn't built yet. */
export async function loadView(name: ViewName): Promise<ViewClass | undefined> {
  const type = classes.get(name) ?? (await loaders[name]?.());
  if (type) classes.set(name, type);
  return type;
}

/** Opens a screen, as soon as its code is there. Answers whether it is built. */
export async function openView(name: ViewName, argument?: unknown): Promise<boolean> {
  const known = classes.get(name);
  if (known) {
    App.ViewMgr.open(known, argument);
    return true;
  }
  const wish = { argument };
  waiting.set(name, wish);
  const type = await loadView(name);
  if (type && waiting.get(name) === wish) {
    waiting.delete(name);
    App.ViewMgr.open(type, argument);
  }
  return type !== undefined;
}

export function closeView(name: ViewName, argument?: unknown): void {
  waiting.delete(name);
  const type = classes.get(name);
  if (type) App.ViewMgr.close(type, argument);
}

/** The open instance of a screen. */
export function viewOf<T extends BaseUiView = BaseUiView>(name: ViewName): T | undefined {
  return App.ViewMgr.getOpenView(classes.get(name)) as T | undefined;
}

/** Whether an instance is of one of these screens. */
export function isOneOf(view: BaseUiView, names: readonly ViewName[]): boolean {
  return names.some((name) => classes.get(name) === view.constructor);
}

/** Screens whose code still loads don't open any more: the scene that wanted them is left. */
export function forgetWaitingViews(): void {
  waiting.clear();
}

onReset(() => {
  loaders = {};
  classes.clear();
  waiting.clear();
});
