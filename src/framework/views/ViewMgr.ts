import { shows } from '../../engine/display/subjects.ts';
import { warn } from '../../engine/host.ts';
import { callLater, now } from '../../engine/loop.ts';
import { theme } from '../../engine/skins/theme.ts';
import { BaseClass } from '../BaseClass.ts';
import type { BaseUiView } from './BaseUiView.ts';
import { LayerMgr } from './LayerMgr.ts';
import { Log } from '../Log.ts';
import { KEY_LAYER, KEY_VIEW, nextViewKey, skinOf, type ViewClass, type ViewDesc, type ViewMarks } from './ViewDesc.ts';

/** What the game has to say about openings and closings. */
export interface ViewStrategy {
  createView(type: ViewClass, key: number): BaseUiView;
  /** False keeps it from opening. */
  beforeOpen(view: BaseUiView, argument?: any): boolean;
  afterOpen(view: BaseUiView, argument?: any): void;
  /** It is open and on the screen, and is wanted again. True: it has come out from under another window. */
  openAgain?(view: BaseUiView, argument?: any): boolean;
  /** False keeps it open. */
  beforeClose(view: BaseUiView, argument?: any): boolean;
  afterClose(view: BaseUiView, argument?: any): void;
  /** It isn't open, and something wants it closed: it has lost its sense. */
  closeAgain?(type: ViewClass): void;
  /** The player has closed it. */
  afterLeave?(view: BaseUiView): void;
  /** False: the game keeps the view itself. */
  beforeDestory(view: BaseUiView, key: number, argument?: any): boolean;
}

/** Finds the file of a skin. */
export interface SkinRouter {
  routerSkin(name: string): string | undefined;
}

interface Opening {
  view: BaseUiView;
  argument: unknown;
}

const CACHED = 3;
const SLOW = 15;
/** Classes declare themselves while their files load, before and beside any manager. */
const views = new Map<number, ViewDesc>();

/**
 * Opens and closes views by class; at most one of a class is open. The three that were closed last
 * are kept for the next opening.
 */
export class ViewMgr extends BaseClass {
  static readonly EVENT_VIEW_OPEN = 'viewMgr.open';

  readonly _views = views;
  readonly _opens = new Map<number, BaseUiView>();
  hotTop: BaseUiView[] = [];
  strategy: ViewStrategy | undefined;
  router: SkinRouter | undefined;
  /** By view key: the openings that are not complete yet. */
  readonly #openings = new Map<number, Opening>();
  /** By view key: what it tells next, when the player has closed it. */
  readonly #next = new Map<number, [argument: unknown, orElse?: () => unknown][]>();
  /** By view key: what else tells all that, while the player hasn't closed it. */
  readonly #unread = new Map<number, (() => unknown)[]>();

  register(key: number, view: ViewClass | undefined, layer: string) {
    if (!view) return;
    if (this.isRegister(key)) Log.trace(`duplicate register view[${key}],replace now!`);
    views.set(key, { key, view, layer });
  }

  isRegister(key: number) {
    return views.has(key);
  }

  unregister(key: number) {
    const desc = views.get(key);
    if (desc) this.close(desc.view);
    views.delete(key);
  }

  setViewStrategy(strategy: ViewStrategy) {
    this.strategy = strategy;
  }

  /**
   * Shows the class's view. It is complete before the next tick, unless it is closed before that. `orElse` tells what it was to tell
   * when something else than the player closes it, or a scene takes it off.
   */
  open(type: ViewClass, argument?: any, orElse?: () => unknown) {
    const open = this.getOpenView(type);
    const key = keyOf(type);
    if (orElse) this.#unread.set(key, [...(this.#unread.get(key) ?? []), orElse]);
    if (open) {
      if (argument !== undefined && open.tellsEach() && (open.isOpening || open.parent)) {
        this.#next.set(key, [...(this.#next.get(key) ?? []), [argument, orElse]]);
      } else if (!open.isOpening) this.#openAgain(open, argument);
      open.setVisible(true);
      return;
    }
    let view: BaseUiView | undefined;
    try {
      view = this.#create(type, key);
      if (!view) {
        warn(`create view[${key}] fail`);
        return;
      }
      if (this.strategy?.beforeOpen(view, argument) === false) return;
      this._opens.set(key, view);
      view.isOpening = true;
      view.isClosed = false;
      const opening = { view, argument };
      this.#openings.set(key, opening);
      callLater(this.#complete, this, key, opening);
    } catch (error) {
      console.error(`open view[${type.name}] exception:`, error);
      if (view) this.#closeBroken(key, view);
    }
  }

  close(type: ViewClass, argument?: any) {
    const view = this.getOpenView(type);
    if (!view) this.strategy?.closeAgain?.(type);
    if (!view || this.strategy?.beforeClose(view, argument) === false) return;
    this.#close(keyOf(type), view, argument);
    this.strategy?.afterClose(view, argument);
  }

  closeView(view: BaseUiView) {
    this.close(view.constructor as ViewClass);
  }

  /** It lies over the others of its layer, and is the last one of those that are open. */
  toFront(view: BaseUiView) {
    const { key, layer } = view.getDesc()!;
    LayerMgr.getLayer(layer)!.raise(view);
    this._opens.delete(key);
    this._opens.set(key, view);
  }

  /** The player closes it, not something else that needs its room. */
  leave(view: BaseUiView) {
    const type = view.constructor as ViewClass;
    const next = this.#next.get(keyOf(type)) ?? [];
    this.#unread.delete(keyOf(type));
    if (!view.isClosed) this.closeView(view);
    if (!view.isClosed) return;
    this.strategy?.afterLeave?.(view);
    for (const [argument, orElse] of next) this.open(type, argument, orElse);
  }

  /** The player can't see any more what it tells, and would tell next. */
  passOver(view: BaseUiView) {
    const key = keyOf(view.constructor as ViewClass);
    for (const orElse of this.#unread.get(key) ?? []) callLater(orElse);
    this.#unread.delete(key);
    this.#next.delete(key);
  }

  closeAll() {
    for (const [key, view] of [...this._opens].toSorted(([a], [b]) => a - b)) {
      // a view may close others with it
      if (this._opens.get(key) === view) this.#close(key, view);
    }
  }

  isOpen(type: ViewClass) {
    return this.getOpenView(type)?.parent !== undefined;
  }

  getOpenView<T extends BaseUiView>(type: ViewClass<T> | undefined): T | undefined {
    return type && (this._opens.get(keyOf(type)) as T | undefined);
  }

  loadSkin(name: string, callback: (skin: string | undefined) => void) {
    const file = this.router?.routerSkin(name);
    if (file) {
      theme.loadSkin(file, callback);
      return;
    }
    console.error(`${name}: the router gives no path of a skin file`);
    callback(undefined);
  }

  /** The window has changed: the open views fit themselves in. */
  adaptViews() {
    for (const view of this._opens.values()) view.autoAdapter();
  }

  /** Destroys every view that is open or kept: another role must not see them. */
  clear() {
    this.closeAll();
    for (const view of this.hotTop) this.#destroy(view);
    this.hotTop = [];
  }

  /** Another window may cover it. Or a scene change took it off the screen without closing it: then an argument starts it afresh. */
  #openAgain(view: BaseUiView, argument: any) {
    if (argument !== undefined) shows(view, argument);
    if (view.parent) {
      const wasCovered = this.strategy?.openAgain?.(view, argument);
      if (argument !== undefined && wasCovered && view.startsAfresh()) {
        view.close();
        view.removeFromParent();
      } else if (argument !== undefined) view.reopen(argument);
    }
    if (!view.parent) {
      view.addToParent();
      if (argument !== undefined) view.open(argument);
    }
    const page = view.pageOver();
    if (page) this.open(page.constructor as ViewClass);
  }

  #create(type: ViewClass, key: number) {
    const desc = views.get(key);
    if (!desc) {
      Log.trace(`view[${key}] not register`);
      return undefined;
    }
    const view = this.#takeCached(key) ?? this.strategy?.createView(type, key) ?? new type();
    view.setDesc(desc);
    view.autoAdapter();
    return view;
  }

  #takeCached(key: number) {
    const view = this.hotTop.find((cached) => cached.getDesc()?.key === key);
    this.hotTop = this.hotTop.filter((cached) => cached !== view);
    return view;
  }

  #complete(key: number, opening: Opening) {
    // closed meanwhile, and perhaps opened anew with another argument
    if (this.#openings.get(key) !== opening) return;
    this.#openings.delete(key);
    const { view, argument } = opening;
    const start = now();
    const skin = skinOf(view.constructor);
    try {
      view.$setSkin(skin);
      view.addToParent();
      view.setVisible(true);
      shows(view, argument);
      view.open(argument);
    } catch (error) {
      // left open, it would never run `open` again
      console.error(`open view[${skin}] exception:`, error);
      if (this._opens.get(key) === view) this.#closeBroken(key, view);
      return;
    }
    // it found nothing to show and closed itself, and may have been opened anew
    if (this._opens.get(key) !== view || this.#openings.has(key)) return;
    view.dispatchEventWith(ViewMgr.EVENT_VIEW_OPEN);
    const cost = now() - start;
    if (cost > SLOW) warn(`open view[${skin}] timeout，cost=${cost}ms > ${SLOW}ms`);
    this.strategy?.afterOpen(view, argument);
    view.isOpening = false;
  }

  #close(key: number, view: BaseUiView, argument?: any) {
    this._opens.delete(key);
    this.#openings.delete(key);
    this.passOver(view);
    try {
      if (!view.isOpening) view.close(argument);
    } catch (error) {
      console.error(`close view[${key}] exception:`, error);
    }
    view.isClosed = true;
    view.removeFromParent();
    if (this.strategy?.beforeDestory(view, key, argument) === false) return;
    while (this.hotTop.length >= CACHED) this.#destroy(this.hotTop.pop()!);
    this.hotTop.unshift(view);
  }

  #closeBroken(key: number, view: BaseUiView) {
    this._opens.delete(key);
    this.passOver(view);
    try {
      view.close();
      view.removeFromParent();
      view.destroy();
    } catch (error) {
      console.error(`errorClose view[${key}] exception:`, error);
    }
    view.isClosed = true;
  }

  #destroy(view: BaseUiView) {
    // closed before it had any parts, it has nothing to clear away
    if (view.isOpening && !view.skinName) return;
    try {
      view.destroy();
    } catch (error) {
      console.error(`destroy view[${view.constructor.name}] exception:`, error);
    }
  }
}

/** A class that inherits its marks from another one is a view of its own. */
function keyOf(type: ViewClass) {
  const marks = type as unknown as ViewMarks;
  if (marks[KEY_VIEW] !== undefined && !Object.hasOwn(marks, KEY_VIEW)) {
    const key = nextViewKey();
    marks[KEY_VIEW] = key;
    views.set(key, { key, view: type, layer: marks[KEY_LAYER]! });
  }
  return marks[KEY_VIEW] ?? -1;
}
