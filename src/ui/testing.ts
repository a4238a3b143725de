import { GameData } from '../core/GameData.ts';
import { setFiles, until } from '../engine/testing.ts';
import { loadAllSkins } from '../engine/skins/loadSkins.ts';
import { startFramework } from '../framework/testing.ts';
import './skinClasses.ts';
import { Layer } from './views/Layer.ts';

/** For tests: ticks, components, layers, and the skins and pictures of the resource pack. */
export async function startKit() {
  startFramework();
  Layer.init();
  GameData.readyNotify = true;
  setFiles('.cache/pack');
  await until(loadAllSkins());
}
