import { onFrame } from '../engine/loop.ts';
import { App } from './App.ts';
import { BaseUiLayer } from './views/BaseUiLayer.ts';
import { EngineExtension } from './behaviors/EngineExtension.ts';
import { LayerMgr } from './views/LayerMgr.ts';

declare global {
  interface SkinParts {
    /** A skin that a test brings itself. */
    'skins.TestSkin': object;
  }
}

/** For tests: ticks, components, and the layers that views open in. */
export function startFramework(...layers: string[]) {
  App.init();
  EngineExtension.instance.resgiter();
  onFrame(App.TimerMgr.onEnterFrame, App.TimerMgr);
  for (const name of layers) {
    const layer = new BaseUiLayer(name);
    LayerMgr.regLayer(layer);
    App.StageUtils.getUIStage().addChild(layer);
  }
}
