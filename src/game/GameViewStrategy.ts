import { EventMgr } from '../boot/EventMgr.ts';
import { layerViews, viewsIn, WINDOW_LAYERS } from '../core/layerViews.ts';
import { closeView, isOneOf, noteSeen, openView, type ViewName } from '../core/views.ts';
import { closes, comesAgain, comesFromScene, endWays, endWaysTo, goBack, hasTappedInWindow, noteOpened, takesPlace } from '../core/wayBack.ts';
import { callLater } from '../engine/loop.ts';
import { hasComeUnseen, isOver, lastTapped, sinceTap } from '../engine/display/taps.ts';
import { App } from '../framework/App.ts';
import { Click } from '../framework/behaviors/Click.ts';
import type { BaseUiView } from '../framework/views/BaseUiView.ts';
import { popIn, popOut } from '../framework/views/motion.ts';
import { LayerMgr } from '../framework/views/LayerMgr.ts';
import { showWhole } from '../framework/views/wholeViews.ts';
import { dropWishesBefore } from '../framework/views/wishes.ts';
import type { ViewClass } from '../framework/views/ViewDesc.ts';
import type { ViewStrategy } from '../framework/views/ViewMgr.ts';
import { Layer } from '../ui/views/Layer.ts';

declare global {
  interface BusData {
    /** The key of the view that was closed. */
    'event.view.close': number;
  }
}

/** What a view closes that opens in one of these layers. */
const CLOSED_ABOVE: Readonly<Record<string, readonly string[]>> = {
  [Layer.UI_Main]: [Layer.UI_Main_Pop, Layer.UI_Main_Top, Layer.UI_Popup_Top],
  [Layer.UI_Main_Pop]: [Layer.UI_Main_Top, Layer.UI_Popup_Top],
  [Layer.UI_Main_Top]: [Layer.UI_Popup_Top],
};

/** Whole screens take each other's place: only what lies over them pops up. */
const SCREENS: readonly string[] = [Layer.UI, Layer.UI_Main];
const isScreen = (view: BaseUiView) => SCREENS.includes(view.getDesc()!.layer);
const popsUp = (view: BaseUiView) => view.popsUp() && !isScreen(view);

/** So long after a tap, what it has asked for still comes to the front, and later if its button has waited for that. */
const ASKED_MS = 1000;
const isAskedFor = () => sinceTap() <= ASKED_MS || lastTapped().some((object) => object.getComponent(Click)?.isMissionCompleted === false);

const { clearLayerChildren } = layerViews;
const isFilled = (layer: string) => viewsIn(layer).length > 0;

const coversOf = (layer: string) => (CLOSED_ABOVE[layer] ?? []).flatMap(viewsIn);

/** A page lies right over its frame, below all that has come over that. */
function keepOver(page: BaseUiView, views: readonly BaseUiView[]): void {
  const frame = views.findIndex((view) => view.pageOver() === page);
  if (frame < 0) return;
  for (const view of views.slice(frame + 1)) if (view !== page) App.ViewMgr.toFront(view);
}

/** The status bar shows as long as there is a main page or a page over it. */
function checkStatusBar(): void {
  if (!isFilled(Layer.UI_Main) && !isFilled(Layer.UI_Main_Pop)) closeView('StatusBar');
}

/** Takes all off the layers without closing it: views that are opened again come back as they were. What they were to tell is told otherwise. */
export function detach(...layers: string[]): void {
  for (const view of layers.flatMap(viewsIn)) App.ViewMgr.passOver(view);
  for (const layer of layers) LayerMgr.getLayer(layer)?.removeChildren();
  comesFromScene();
  checkStatusBar();
}

/** How views stack: one main page at a time, and no pop-ups left from before. */
export class GameViewStrategy implements ViewStrategy {
  /** The standing views of the main screen are made once. */
  static readonly ViewNotReleaseConst: readonly ViewName[] = [
    'BattleView', 'HomeHeadView', 'HomeBaseView', 'BottomNavigateView',
    'ReportPlayerView', 'GuideView', 'HomeTopView', 'ChatMiniComponent', 'CloudView',
  ];

  readonly _pools = new Map<number, BaseUiView>();

  createView(type: ViewClass, key: number): BaseUiView {
    return this._pools.get(key) ?? new type();
  }

  beforeOpen(view: BaseUiView): boolean {
    comesAgain(view);
    EventMgr.inst.event('CommEvent_TOP_CHANGE');
    return true;
  }

  afterOpen(view: BaseUiView, argument?: unknown): void {
    const { layer } = view.getDesc()!;
    noteOpened(view, argument);
    noteSeen(view);
    keepOver(view, viewsIn(layer));
    // what comes with a movement of its own has begun it
    if (popsUp(view)) {
      showWhole(view, undefined, () => popIn(view));
    } else if ((!view.hasShade() || isScreen(view)) && WINDOW_LAYERS.includes(layer)) showWhole(view, viewsIn(layer).find((other) => other !== view), () => {});
    if (WINDOW_LAYERS.includes(layer)) {
      if (view.holds() !== 'moment' && sinceTap() <= ASKED_MS) dropWishesBefore(lastTapped()[0]);
      const others = layer === Layer.UI_Main ? viewsIn(layer).filter((other) => other !== view) : [];
      takesPlace(view, [...others, ...coversOf(layer)]);
      // a tap that went through what has just been won leads on: the player reads that in lines
      if (view.holds() !== 'moment') for (const other of [...viewsIn(layer), ...coversOf(layer)]) if (other.holds() === 'moment' && hasComeUnseen(other)) App.ViewMgr.closeView(other);
    }
    if (layer === Layer.UI_Main) clearLayerChildren(layer, [view.constructor as ViewClass]);
    const isStatusBar = isOneOf(view, ['StatusBar']);
    if (isFilled(Layer.UI_Main) || (isFilled(Layer.UI_Main_Pop) && !isStatusBar)) void openView('StatusBar');
    for (const above of CLOSED_ABOVE[layer] ?? []) clearLayerChildren(above);
  }

  openAgain(view: BaseUiView, argument?: unknown): boolean {
    const wasCovered = this.#uncover(view);
    if (argument !== undefined) noteOpened(view, argument);
    return wasCovered;
  }

  /** Nothing covers a window that the player asks for. Only what they have just won stays over it. What asks later, they read on. */
  #uncover(view: BaseUiView): boolean {
    const { layer } = view.getDesc()!;
    if (!WINDOW_LAYERS.includes(layer) || (hasTappedInWindow() && !isAskedFor())) return false;
    const top = viewsIn(layer).at(-1);
    App.ViewMgr.toFront(view);
    const covers = coversOf(layer).filter((other) => other.holds() !== 'moment');
    // what has come with the tap that leads back here was not for the player: nothing leads back to it
    if (covers.length) takesPlace(view, covers.filter((other) => !hasComeUnseen(other)), true);
    for (const other of covers) App.ViewMgr.closeView(other);
    return covers.length > 0 || (top !== view && top !== view.pageOver());
  }

  beforeClose(view: BaseUiView): boolean {
    closes(view);
    if (popsUp(view) && view.parent) popOut(view);
    // a fight has taken it off, and must not bring it back
    if (!view.parent && !view.isOpening) endWaysTo(view.constructor as ViewClass);
    EventMgr.inst.event('CommEvent_TOP_CHANGE');
    return true;
  }

  afterClose(view: BaseUiView): void {
    noteSeen(view);
    EventMgr.inst.event('event.view.close', view.getDesc()!.key);
    checkStatusBar();
    // after `goBack`, when the player has closed it
    callLater(callLater, undefined, endWays);
  }

  closeAgain(type: ViewClass): void {
    endWaysTo(type);
  }

  /** Its frame closes a little after a page. */
  afterLeave(view: BaseUiView): void {
    dropWishesBefore(lastTapped()[0], view);
    // a window that came over the page at that very moment leaves with it, unless it tells what they have won
    const { layer } = view.getDesc()!;
    const over = [...viewsIn(layer).filter((other) => isOver(other, view)), ...coversOf(layer)];
    for (const other of over) if (hasComeUnseen(other) && other.holds() !== 'moment') App.ViewMgr.closeView(other);
    goBack();
    callLater(goBack);
  }

  beforeDestory(view: BaseUiView, key: number): boolean {
    if (!isOneOf(view, GameViewStrategy.ViewNotReleaseConst)) return true;
    this._pools.set(key, view);
    return false;
  }

  /** Another role must not see them. */
  destroyPools(): void {
    for (const view of this._pools.values()) view.destroy();
    this._pools.clear();
  }
}
