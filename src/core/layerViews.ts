import type { DisplayObject } from '../engine/display/DisplayObject.ts';
import { App } from '../framework/App.ts';
import { BaseUiView } from '../framework/views/BaseUiView.ts';
import { LayerMgr } from '../framework/views/LayerMgr.ts';
import type { ViewClass } from '../framework/views/ViewDesc.ts';

/** The layers that windows and pop-ups open in. */
export const WINDOW_LAYERS: readonly string[] = ['UI_Main', 'UI_Main_Pop', 'UI_Main_Top', 'UI_Popup_Top'];

/** The views that lie in a layer now: closing one takes it off. */
export function viewsIn(name: string): BaseUiView[] {
  return (LayerMgr.getLayer(name)?.children ?? []).filter((child) => child instanceof BaseUiView);
}

/** Which views are open in the layers, and closing them. */
export const layerViews = {
  isHaveUiOpen: () => WINDOW_LAYERS.some((name) => LayerMgr.getLayer(name)?.numChildren),

  /** Closes all windows and pop-ups but those of some classes. */
  clearOtherLayers(kept: readonly ViewClass[] = []) {
    layerViews.clearLayers(WINDOW_LAYERS, kept);
  },

  /** Also those that have just been asked for: they lie in their layer only at the end of the frame. */
  clearLayers(layers: readonly string[], kept: readonly ViewClass[] = []) {
    for (const layer of layers) layerViews.clearLayerChildren(layer, kept);
    for (const view of [...App.ViewMgr._opens.values()]) {
      const isKept = kept.includes(view.constructor as ViewClass);
      if (view.isOpening && !isKept && layers.includes(view.getDesc()!.layer)) App.ViewMgr.closeView(view);
    }
  },

  clearLayerChildren(layer: string, kept: readonly ViewClass[] = []) {
    const staying = kept.map((type) => App.ViewMgr.getOpenView(type));
    for (const view of viewsIn(layer)) if (!staying.includes(view)) App.ViewMgr.closeView(view);
  },

  /** The key of the view that an object lies in. */
  getParentViewId(object: DisplayObject): number | undefined {
    for (let at: DisplayObject | undefined = object.parent; at; at = at.parent) {
      const desc = (at as Partial<BaseUiView>).getDesc?.();
      if (desc) return desc.key;
    }
    console.warn('no view around', object.name);
    return undefined;
  },
};
