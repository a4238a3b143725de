import { GameData } from '../core/GameData.ts';
import { onFrame } from '../engine/loop.ts';
import { loadAllSkins } from '../engine/skins/loadSkins.ts';
import { App } from '../framework/App.ts';
import { EngineExtension } from '../framework/behaviors/EngineExtension.ts';
import '../ui/skinClasses.ts';
import { Layer } from '../ui/views/Layer.ts';

/** What pages with parts of the interface kit need: skins by name, ticks, components and layers. */
export async function startKit() {
  await loadAllSkins();
  EngineExtension.instance.resgiter();
  onFrame(App.TimerMgr.onEnterFrame, App.TimerMgr);
  Layer.init();
  GameData.readyNotify = true;
}
