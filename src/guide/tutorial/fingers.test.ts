import { expect, test, vi } from 'vitest';
import { tell } from '../../../standin/game/events.ts';
import { login } from '../../../standin/login.ts';
import { BagPage } from '../../core/items/Item.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { SceneId } from '../../core/kinds/SceneId.ts';
import { TaskKind } from '../../core/kinds/TaskKind.ts';
import { HeroViewTab } from '../../core/kinds/heroKinds.ts';
import { layerViews } from '../../core/layerViews.ts';
import { route } from '../../core/route.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { loadView, openView, viewOf } from '../../core/views.ts';
import { advance } from '../../engine/testing.ts';
import { App } from '../../framework/App.ts';
import { GuideConfig } from './GuideConfig.ts';
import { fingerTargetMap } from './GuideConst.ts';

const DEPLOY = { commands: { 1: { tid: 74001, lv: 0, star: 0 } }, last: 1, worn: {} };
const FRAGMENTS = Object.fromEntries(Array.from({ length: 7 }, (_, hero) => [3001 + hero, '60']));
const heroes = { list: [21001, 21002, 22001, 22002, 22003, 23001].map((id) => ({ id, lv: 1, star: 0, awk: 0, adv: 0, an: 0 })) };
/** What steps before have left open. */
const BEFORE: Readonly<Record<number, () => unknown>> = {
  12: () => openView('BottomMoreView', { x: 0, y: 0 }),
  19: () => openView('BattleResultWinView', services.battle.getBattleStat()),
  24: () => route(106, BagPage.fragment),
  25: () => route(ITEM, { data: ItemConfig.getData(3001) }),
  26: () => openView('GetArticleView', { ob: [{ k: 2, v: '1' }] }),
  64: () => openView('ExpeditionCustomsView', 1),
  65: () => openView('ExpediCustomDetaView', 101),
  68: () => user.arena.openChallengeReq(user.arena.arenaInfo!.rankList[0], 0),
  // better camps, which train others, are open by now
  70: () => {
    void openView('FortTrainPopView');
    App.TimerMgr.doTimer(200, 1, () => services.fort.setSelectTrainId(1), {});
  },
  72: () => services.fort.lookEnemyArray(Object.values(user.fort.ff!.ne!)[0].tid, 1, Number(Object.keys(user.fort.ff!.ne!)[0])),
  73: () => openView('FortMainView'),
  75: () => openView('FortCoinPopView', services.fort.fortCoinBuildDatas[0]),
  81: () => services.task.jumpToView(TaskKind.GLROY),
  84: () => services.hero.jumpToView(0, HeroViewTab.INFO),
  88: () => services.hero.jumpToView(0, HeroViewTab.STAR),
  91: () => openView('HeroStarResultPopView', { ...user.hero.getHero(21001)!.snapshot(), star: 0 }),
  97: () => services.braveTrialsView.fightNextLookArray(),
  99: () => openView('BottomMoreView', { x: 0, y: 0 }),
  102: () => openView('DeployInfoView', 74001),
  103: () => services.deploy.jumpToView(),
};
const ITEM = 20000;
const AT_HOME = [40, 55, 60, 61, 66, 93, 94, 110];

test.each([
  [SceneId.IDLE, Object.keys(fingerTargetMap).map(Number).filter((finger) => finger && !AT_HOME.includes(finger))],
  [SceneId.HOME, AT_HOME],
])('fingers find their targets in scene %i', async (scene, fingers) => {
  const { role } = await login({ levels: { passed: 60 }, bag: FRAGMENTS, deploy: DEPLOY, heroes });
  // nothing was claimed yet of what the last level has brought
  tell(role, 'levelPassed', { level: 3 });
  vi.spyOn(GuideConfig, 'getParamByStep').mockReturnValue(1);
  await loadView('CoinSupplyView');
  if (App.SceneMgr.getCurrScene() !== scene) App.SceneMgr.runScene(scene);
  await advance(1500);
  const missing: number[] = [];
  for (const finger of fingers) {
    const { viewClass, find, jumpFunc = () => openView(viewClass) } = fingerTargetMap[finger]!;
    await loadView(viewClass);
    (BEFORE[finger] ?? jumpFunc)();
    const isFound = () => viewOf(viewClass)?.stage && find()?.stage;
    for (let look = 0; look < 10 && !isFound(); look++) await advance(100);
    if (!isFound()) missing.push(finger);
    layerViews.clearOtherLayers();
  }
  expect(missing).toEqual([]);
});
