import { expect, test, vi } from 'vitest';
import { tell } from '../../../standin/game/events.ts';
import { login } from '../../../standin/login.ts';
import { BagPage } from '../../core/items/Item.ts';
import { SceneId } from '../../core/kinds/SceneId.ts';
import { HeroViewTab } from '../../core/kinds/heroKinds.ts';
import { layerViews } from '../../core/layerViews.ts';
import { route } from '../../core/route.ts';
import { services } from '../../core/services.ts';
import { loadView, openView, viewOf } from '../../core/views.ts';
import { advance } from '../../engine/testing.ts';
import { App } from '../../framework/App.ts';
import { FINGERS } from './fingerTargets.ts';
import { GuideConfig } from './GuideConfig.ts';

const DEPLOY = { commands: { 1: { tid: 74001, lv: 0, star: 0 } }, last: 1, worn: {} };
const FRAGMENTS = Object.fromEntries(Array.from({ length: 7 }, (_, hero) => [3001 + hero, '60']));
/** What steps before have left open. */
const BEFORE: Readonly<Record<number, () => unknown>> = {
  24: () => route(106, BagPage.fragment),
  102: () => openView('DeployInfoView', 74001),
  103: () => services.deploy.jumpToView(),
  64: () => openView('ExpeditionCustomsView', 1),
  65: () => openView('ExpediCustomDetaView', 101),
  97: () => services.braveTrialsView.fightNextLookArray(),
  84: () => services.hero.jumpToView(0, HeroViewTab.INFO),
};

test.each([
  [SceneId.IDLE, [14, 21, 24, 27, 34, 36, 41, 42, 50, 51, 52, 53, 62, 63, 64, 65, 78, 84, 96, 97, 100, 101, 102, 103, 104, 105]],
  [SceneId.HOME, [40, 93]],
])('fingers find their targets in scene %i', async (scene, fingers) => {
  const { role } = await login({ levels: { passed: 60 }, bag: FRAGMENTS, deploy: DEPLOY });
  // nothing was claimed yet of what the last level has brought
  tell(role, 'levelPassed', { level: 3 });
  vi.spyOn(GuideConfig, 'getParamByStep').mockReturnValue(1);
  await loadView('CoinSupplyView');
  if (App.SceneMgr.getCurrScene() !== scene) App.SceneMgr.runScene(scene);
  await advance(1500);
  const missing: number[] = [];
  for (const finger of fingers) {
    const { view, find, jump = () => openView(view) } = FINGERS[finger];
    await loadView(view);
    (BEFORE[finger] ?? jump)();
    const isFound = () => viewOf(view)?.stage && find()?.stage;
    for (let look = 0; look < 10 && !isFound(); look++) await advance(100);
    if (!isFound()) missing.push(finger);
    layerViews.clearOtherLayers();
  }
  expect(missing).toEqual([]);
});
