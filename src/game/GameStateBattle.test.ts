import { expect, test, vi } from 'vitest';
import { battleSpeed } from '../battle/simulation/battleSpeed.ts';
import { SceneId } from '../core/kinds/SceneId.ts';
import { provideServices } from '../core/services.ts';
import { App } from '../framework/App.ts';
import { BaseScene } from '../framework/views/BaseScene.ts';
import { GameStateBattle } from './GameStateBattle.ts';

test('battles run at the speed of their scene', () => {
  const battle = { init: vi.fn(), updateFrame: vi.fn(), isPreLoadSuccess: () => true };
  const story = { init: vi.fn(), updateFrame: vi.fn() };
  provideServices({ battle: () => battle, story: () => story });
  for (const id of [SceneId.IDLE, SceneId.STORY]) App.SceneMgr.register(id, new BaseScene());
  battleSpeed.timeScale = 2;
  const ticks = GameStateBattle.inst;
  App.SceneMgr.runScene(SceneId.IDLE);
  ticks.Update(100);
  App.SceneMgr.runScene(SceneId.STORY);
  ticks.Update(100);
  ticks.throwError();
  ticks.Update(100);
  expect(battle.updateFrame.mock.calls).toEqual([[200], [100]]);
  expect(story.updateFrame.mock.calls).toEqual([[200], [100]]);
  expect([battle.init.mock.calls.length, ticks.isPreLoadSuccess]).toEqual([1, true]);
});
