/*
 * Runs a test battle with the real `gameHost`, while the player's data and the other features are
 * small objects made in `start`. The first test follows numbers from that data into units, shot
 * and damage. The second brings a wave to its end with a story due, and checks that the story
 * waits until the player is back in the idle scene.
 */
import { expect, test, vi } from 'vitest';
import { EventMgr } from '../boot/EventMgr.ts';
import { GameEvent } from '../core/GameEvent.ts';
import { SceneId } from '../core/kinds/SceneId.ts';
import { provideServices } from '../core/services.ts';
import { playWith } from '../core/user.ts';
import { App } from '../framework/App.ts';
import { BaseScene } from '../framework/views/BaseScene.ts';
import { MonsterTest } from './simulation/armies/MonsterTest.ts';
import { setHost } from './simulation/BattleHost.ts';
import { BattleState } from './simulation/BattleMgr.ts';
import { gameHost } from './gameHost.ts';
import { TestBattle } from './simulation/testing.ts';

const falcon = { id: 21001, skin: 0, getAttrbutes: () => [{ k: 101, v: 100 }, { k: 301, v: 1000 }] };

/** A player with one hero, a mecha and a weapon. */
function start({ story }: { story?: { state: number; dramaid: number } } = {}) {
  const battle = new TestBattle({ tables: {
    hero_base: { 21001: { name: 'Falcon', baseskill: '1;2' } }, mecha_base: { 50001: { name: 'Titan', skill: 4 } },
    skill_base: { 10013: { hittime: 0 } },
  } });
  // Set before the battle is started below, so that loading already draws on `gameHost`.
  setHost(gameHost);
  const storyMgr = { isShowStoryBattle: () => story, battleStoryType: 0, setState: vi.fn() };
  const idle = { openWin: vi.fn(), openLose: vi.fn(), showEnable: true };
  provideServices({
    // The id is returned as attribute 101, so the mecha's attack reveals which id was passed.
    mechaUtils: () => ({ getMechaTotalAttrs: (id: number) => [{ k: 101, v: id }] }),
    heroAverageAttack: () => ({ getValue: () => 100 }),
    avatarConfig: () => ({
      getAvatarAppVoByType: (kind: number, id: number) => (kind === 5 && id === 3001 ? { skillid: '1001' } : undefined),
    }),
    guide: () => ({ getIsPauseBattle: () => false }),
    story: () => storyMgr,
    idle: () => idle,
  });
  playWith({
    levels: battle.levels as never,
    hero: {
      getHeroInBattle: () => new Map([[1, MonsterTest.getHero(falcon)]]), totalEffectList: [], fightIds: [], getHero: () => falcon as never,
    },
    mecha: { getMechaInBattle: () => ({ id: 7, tid: 50001 }) },
    level: { getConfig: () => ({ click: 10, clickparm: '0.2' }) } as never,
    appearance: { weaponId: 0, skin: 100003 } as never,
  });
  // Loading is entered by hand, and the battle then ticks until the fight itself has begun; tests
  // get it in that state.
  battle.battle.setState(BattleState.LoadRes);
  battle.tick();
  battle.until('InBattle');
  return { battle, storyMgr, idle };
}

test('the battle finds its world in the player’s data and the other features', () => {
  const { battle } = start();
  const army = battle.battle.getUnits(false);
  // The hero's 100 is its attribute 101. The mecha's 7 is its `id`, not its `tid` of 50001.
  expect(army.map((unit) => [unit.upos, unit.getInfo().name, unit.getFinalAtk()])).toEqual([
    [1, 'Falcon', 100],
    [8, 'Titan', 7],
  ]);
  // Weapon 0 falls back to 3001, whose skill id is 1001; skin 100003 ends in 3, and the two joined
  // make 10013.
  expect(gameHost.shotTemplate()?.id).toBe(10013);
  battle.battle.characterAtk();
  // The 30 agrees with the level row and the average attack: 10 + 0.2 × 100.
  expect(battle.enemy(1).getHP()).toBe(1000 - 30);
});

test('a story that is due takes the place of the next wave, which waits while the player is elsewhere', async () => {
  const { battle, storyMgr } = start({ story: { state: 1, dramaid: 4 } });
  const enter = vi.fn();
  App.SceneMgr.register(SceneId.STORY, Object.assign(new BaseScene(), { onEnter: enter }));
  for (const id of [SceneId.HOME, SceneId.IDLE]) App.SceneMgr.register(id, new BaseScene());
  const fight = async (isOver: () => unknown) => {
    while (!isOver()) {
      // Yielding between ticks lets pending promises settle, which a plain loop would never allow.
      await new Promise(setImmediate);
      battle.tick();
    }
  };
  App.SceneMgr.runScene(SceneId.HOME);
  // With one point left, the next hit finishes the wave and the story falls due.
  battle.enemy(1).setHp(1);
  await fight(() => battle.battle.getState() === BattleState.Story);
  let ticks = 0;
  // neither other heroes nor a lost line begin the level anew
  EventMgr.inst.event(GameEvent.BATTLE_FORMATION_RESET);
  EventMgr.inst.event('DO_SOCKET_CLOSE');
  // Some 500 further ticks show that the waiting is stable: the state stays `Story` and the story
  // scene is not entered.
  await fight(() => ++ticks > 500);
  expect([battle.battle.getState(), enter.mock.calls.length]).toEqual([BattleState.Story, 0]);
  // Back in the idle scene the story starts, and its `state` of 1 has become `battleStoryType`.
  App.SceneMgr.runScene(SceneId.IDLE);
  await fight(() => enter.mock.calls.length);
  expect([storyMgr.battleStoryType, storyMgr.setState.mock.calls]).toEqual([1, [['storynone']]]);
});
