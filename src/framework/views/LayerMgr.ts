import { onReset } from '../../engine/reset.ts';
import type { BaseUiLayer } from './BaseUiLayer.ts';

/** All layers by name. */
export class LayerMgr {
  static readonly layerMap = new Map<string, BaseUiLayer>();

  static getLayer(name: string | undefined) {
    return LayerMgr.layerMap.get(name ?? '');
  }

  static regLayer(layer: BaseUiLayer) {
    LayerMgr.layerMap.set(layer.name, layer);
  }

  static removeAllLayer() {
    for (const layer of LayerMgr.layerMap.values()) layer.removeChildren();
  }
}

onReset(() => LayerMgr.layerMap.clear());
