import { EventMgr } from '../boot/EventMgr.ts';
import { layerViews, viewsIn, WINDOW_LAYERS } from '../core/layerViews.ts';
import { closeView, isOneOf, noteSeen, openView, type ViewName } from '../core/views.ts';
import { comesFrom, goBack } from '../core/wayBack.ts';
import { App } from '../framework/App.ts';
import type { BaseUiView } from '../framework/views/BaseUiView.ts';
import { popIn, popOut } from '../framework/views/motion.ts';
import { LayerMgr } from '../framework/views/LayerMgr.ts';
import { showWhole } from '../framework/views/wholeViews.ts';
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

const { clearLayerChildren } = layerViews;
const isFilled = (layer: string) => viewsIn(layer).length > 0;

/** The status bar shows as long as there is a main page or a page over it. */
function checkStatusBar(): void {
  if (!isFilled(Layer.UI_Main) && !isFilled(Layer.UI_Main_Pop)) closeView('StatusBar');
}

/** Takes all off the layers without closing it: views that are opened again come back as they were. */
export function detach(...layers: string[]): void {
  for (const layer of layers) LayerMgr.getLayer(layer)?.removeChildren();
  comesFrom();
  checkStatusBar();
}

/** How views stack: one main page at a time, and no pop-ups left from before. */
export class GameViewStrategy implements ViewStrategy {
  /** The standing views of the main screen are made once. */
  static readonly ViewNotReleaseConst: readonly ViewName[] = [
    'BattleView', 'HomeHeadView', 'HomeBaseView', 'BottomNavigateView',
    'ReportPlayerView', 'GuideView', 'HomeTopView', 'ChatMiniComponent',
  ];

  readonly _pools = new Map<number, BaseUiView>();
  readonly #openedWith = new WeakMap<BaseUiView, unknown>();

  createView(type: ViewClass, key: number): BaseUiView {
    return this._pools.get(key) ?? new type();
  }

  beforeOpen(_view: BaseUiView): boolean {
    EventMgr.inst.event('CommEvent_TOP_CHANGE');
    return true;
  }

  afterOpen(view: BaseUiView, argument?: unknown): void {
    const { layer } = view.getDesc()!;
    this.#openedWith.set(view, argument);
    noteSeen(view);
    // what comes with a movement of its own has begun it
    if (view.popsUp()) showWhole(view, undefined, () => popIn(view));
    else if (!view.hasShade() && WINDOW_LAYERS.includes(layer)) showWhole(view, viewsIn(layer).find((other) => other !== view), () => {});
    if (layer === Layer.UI_Main) {
      this.#noteWayBack(view);
      clearLayerChildren(layer, [view.constructor as ViewClass]);
    }
    const isStatusBar = isOneOf(view, ['StatusBar']);
    if (isFilled(Layer.UI_Main) || (isFilled(Layer.UI_Main_Pop) && !isStatusBar)) void openView('StatusBar');
    for (const above of CLOSED_ABOVE[layer] ?? []) clearLayerChildren(above);
  }

  /** Nothing covers a window that the player asks for. Only what they have just won stays over it. */
  openAgain(view: BaseUiView): void {
    const { layer } = view.getDesc()!;
    if (!WINDOW_LAYERS.includes(layer)) return;
    LayerMgr.getLayer(layer)!.raise(view);
    for (const above of CLOSED_ABOVE[layer] ?? []) {
      for (const other of viewsIn(above)) if (other.holds() !== 'moment') App.ViewMgr.closeView(other);
    }
  }

  beforeClose(view: BaseUiView): boolean {
    if (view.popsUp() && view.parent) popOut(view);
    EventMgr.inst.event('CommEvent_TOP_CHANGE');
    return true;
  }

  afterClose(view: BaseUiView): void {
    noteSeen(view);
    EventMgr.inst.event('event.view.close', view.getDesc()!.key);
    checkStatusBar();
  }

  afterLeave(): void {
    goBack();
  }

  #noteWayBack(view: BaseUiView) {
    const last = viewsIn(Layer.UI_Main).find((other) => other !== view);
    const type = last?.constructor as ViewClass;
    if (view.isPlace()) comesFrom();
    else if (last?.isPlace()) comesFrom(() => App.ViewMgr.open(type, this.#openedWith.get(last)));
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
