/*
 * Checks the drawn side of the battle against its timing: run-up and strike, falling, bars, coins
 * and the effects on a unit. `beforeEach` builds a fresh battle that draws through
 * `IdleBattleDrawing`, and the frame timers set there move the picture whenever a test advances
 * time. Floating texts are recorded in `floated` instead of being drawn. The expected moments
 * follow from the times in `settings` and the skills' `hittime`.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { MCDataCaches } from '../../core/clips/MCDataCaches.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { SceneId } from '../../core/kinds/SceneId.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { playWith, user } from '../../core/user.ts';
import { Group } from '../../engine/components/Group.ts';
import { resources } from '../../engine/resources/resources.ts';
import { stage } from '../../engine/display/Stage.ts';
import { advance } from '../../engine/testing.ts';
import { App } from '../../framework/App.ts';
import { SpineAnimator } from '../../framework/animation/SpineAnimator.ts';
import { startKit } from '../../ui/testing.ts';
import { AttackAction } from '../simulation/actions/AttackAction.ts';
import type { AIUnit } from '../simulation/units/AIUnit.ts';
import { BattleMgr } from '../simulation/BattleMgr.ts';
import { BuffVoCode } from '../simulation/displayRecords.ts';
import { FightInit } from '../simulation/FightInit.ts';
import { TestBattle } from '../simulation/testing.ts';
import { BuffEntity } from './effects/BuffEntity.ts';
import { BuffProcessor } from './effects/BuffProcessor.ts';
import { FlutterTextProcessor } from './effects/FlutterTextProcessor.ts';
import { IdleBattleDrawing } from './IdleBattleDrawing.ts';
import { SkillRenderManager } from './skills/SkillRenderManager.ts';
import { BattleRaid } from './stage/BattleRaid.ts';
import { StateType } from './states/AIUnitState.ts';
import { GoldDropEntity } from './units/GoldDropEntity.ts';
import type { RoleEntity } from './units/RoleEntity.ts';
import { UnitAnger } from './units/UnitAnger.ts';
import type { UnitBar } from './units/UnitBar.ts';
import { UnitHp } from './units/UnitHp.ts';
import { World } from './World.ts';

/**
 * An attack takes 200 + 600 + 200 = 1000 ms with its runs, and a unit has room for two effects.
 */
const settings = { atkTime: 600, skillTime: 900, runTime1: 200, runTime2: 200, bloodTime: 300, showEffLimit: 2 };
/**
 * The array index serves as the row's key, and the place is a text: position 1 at x 200 gives
 * '200,701'.
 */
const coordinates = [[1, 1, 200], [2, 1, 500], [1, 2, 200], [2, 2, 500]].map(([camp, position, x], id) =>
  [id, { camp, position, coordinate: `${x},${700 + position}` }] as const);
const skill_base = {
  1: { type: 101, skilltype: 1, targetid: 1, releasetype: 1, range: 1, hittime: 250 },
  2: { type: 101, skilltype: 2, targetid: 2, releasetype: 2, range: 1, hittime: 250 },
};
/**
 * This row has no `show` value, so effects 7 to 9 have no rank among themselves. `clip` moves the
 * anchor to 0, and the effects made from it get a `show` of their own.
 */
const mark = { anchorx: -80, anchory: 70, duringtype: 1, effecticonu: 'zd_mc_hit', effecticond: 'zd_mc_hit' };
const clip = { ...mark, anchorx: 0, anchory: 0 };

let battle: TestBattle;
let [own, enemy]: AIUnit[] = [];
let floated: string[];
const roleOf = (unit: AIUnit): RoleEntity => unit.drawing.getEntity();

beforeEach(async () => {
  for (const level of ['warn', 'error'] as const) vi.spyOn(console, level).mockImplementation(() => {});
  vi.spyOn(MCDataCaches, 'getMCData').mockResolvedValue(undefined);
  await startKit();
  await resources.loadConfig('default.res.json', 'resource/');
  playWith({ appearance: { skinModel: { picture: 'lead1' }, weaponId: 0 } as object, levels: {} });
  BattleRaid.addRaid(stage);
  // The drawing is in place before the battle is made, so that the battle's units get their
  // figures from it.
  BattleMgr.getInst().drawing = IdleBattleDrawing.getInst();
  battle = new TestBattle({
    settings,
    tables: {
      skill_base,
      fight_babycoordina: Object.fromEntries(coordinates),
      skill_effecttype: {
        1: { ...clip, show: 5 }, 2: { ...clip, show: 3 }, 3: { ...clip, show: 4 }, 4: { ...clip, show: 2 },
        5: { ...clip, show: 9, followid: 6, followtime: 500 }, 6: { ...clip, show: 9 }, 7: mark, 8: mark, 9: mark,
      },
    },
    buffs: Object.fromEntries([1, 2, 3, 4, 5, 7, 8, 9].map((id) => [id, { type: 207, effecttypeid: id }])),
  });
  [own, enemy] = [battle.own(1), battle.enemy(1)];
  floated = [];
  const texts = FlutterTextProcessor.getInst();
  texts.context = battle.battle;
  for (const kind of ['damage', 'crit', 'blocked', 'healing'] as const) {
    // The kind and the amount are kept as text, such as 'damage 100', in the order in which they
    // would have floated up.
    vi.spyOn(texts, kind).mockImplementation((_role: unknown, amount?: number) => void floated.push(`${kind} ${amount}`));
  }
  // Figures and skills are rendered by two separate timers; without them, advancing time would
  // leave the picture standing still.
  App.TimerMgr.doFrame(1, 0, (ms) => World.instance.render(ms), battle);
  App.TimerMgr.doFrame(1, 0, (ms) => SkillRenderManager.getInst().render(ms), battle);
  // Vitest runs a function returned from `beforeEach` after the test, which here takes the spies
  // away again.
  return () => void vi.restoreAllMocks();
});

/** An attack of the own unit begins. */
function attack(unit = own) {
  // The unit's turn is played by hand up to the entered action, so that a test can watch that one
  // attack without ticking the battle.
  unit.enterPersonalRound();
  unit.releaseSkill();
  const action = unit.actionFire(unit.getActionType()) as AttackAction;
  action.enter();
  return action;
}

test('a melee fighter runs up, hits when its strike is seen, and runs back', async () => {
  const action = attack();
  const { x } = roleOf(own);
  // At 150 ms the run-up of 200 ms is still going on: the figure has moved, but nobody is hit.
  await advance(150);
  expect(roleOf(own).x).toBeGreaterThan(x);
  expect(enemy.getHP()).toBe(1000);
  // The strike lands at 200 + 250 = 450 ms, so at 500 ms the damage of 100 has been dealt.
  await advance(350);
  expect([enemy.getHP(), floated]).toEqual([900, ['damage 100']]);
  // An update by 0 adds no time and merely asks whether the action is over: no at 500 ms, yes at
  // 1200 ms, since it lasts 1000.
  expect(action.Update(0)).toBe(false);
  await advance(700);
  expect(roleOf(own).x).toBe(x);
  expect(action.Update(0)).toBe(true);
});

test('what nobody sees takes as long as if it were shown', () => {
  // The scene is set directly, without entering or leaving one.
  App.SceneMgr._currScene = SceneId.HOME;
  battle.battle.setBackGround(true);
  // Out of sight the length is still 200 + 600 + 200, so the fight's pace does not depend on being
  // watched.
  expect(attack().totalTime).toBe(1000);
  battle.battle.setBackGround(false);
});

test('what a figure has begun out of sight is seen when the battle shows again', () => {
  const raid = BattleRaid.getInstance();
  const role = roleOf(own);
  role.spine = new SpineAnimator();
  const play = vi.spyOn(role.spine, 'play');
  // With the raid off the stage, the action is merely remembered; putting the raid back plays it
  // exactly once with the same arguments.
  raid.removeSelf();
  role.playAction('idle', true);
  expect(play).not.toHaveBeenCalled();
  stage.addChild(raid);
  expect(play.mock.calls).toEqual([['idle', true]]);
});

test('who is hit for the last time falls without its bars, and its figure is free again', async () => {
  const role = roleOf(enemy);
  const hasBars = () => [role.getEntity(UnitHp), role.getEntity(UnitAnger)].map(Boolean);
  expect(hasBars()).toEqual([true, true]);
  const result = { damage: 1000, isBlocked: false, isCritical: true };
  // The points are lowered by hand because this test goes straight to the drawing, which is told
  // of the result in the next step.
  enemy.setHp(0);
  enemy.drawing.afterDamage(result as never);
  expect(floated).toEqual(['crit 1000']);
  // Half of the 300 ms of `bloodTime` has passed, so the figure still stands. At 300 ms it falls
  // and loses its bars, and 600 ms later it is destroyed and the unit has no figure.
  await advance(150);
  expect(role.getCurType()).toBe(StateType.STAND);
  await advance(150);
  expect(role.getCurType()).toBe(StateType.DIE);
  expect(hasBars()).toEqual([false, false]);
  await advance(600);
  expect([role.isDestroy, roleOf(enemy)]).toEqual([true, undefined]);
});

test('bars are gone while their unit leaps for joy', () => {
  const role = roleOf(own);
  role.spine = new SpineAnimator();
  const shown = (action: string) => {
    // The bars are read right after the action is set, so they must change at once and not with
    // the next frame. 'walk' after 'vict' shows that they come back.
    role.playAction(action, true);
    return [UnitHp, UnitAnger].map((type) => !role.getEntity<UnitBar>(type)!.isHidden);
  };
  expect([shown('idle'), shown('vict'), shown('walk')]).toEqual([[true, true], [false, false], [true, true]]);
});

test('a few icons stand for a level\'s awards, however large they are', () => {
  vi.spyOn(TableReader, 'getInit').mockReturnValue({ barrierDrop: '2' } as Tables['dragon_init']);
  vi.spyOn(ItemConfig, 'getData').mockReturnValue({ icon: 'i00002_png' });
  // The amounts add up to 2081, yet ten icons are expected.
  user.levels.currentChallengeAward = [{ k: 2, v: '2080' }, { k: 3, v: '1' }];
  battle.battle.battleData.isBossWave = true;
  const { dropDisplay } = roleOf(enemy).getEntity(GoldDropEntity)!;
  enemy.setHp(0);
  roleOf(enemy).$owner!.onDead();
  expect(dropDisplay.numChildren).toBe(10);
});

test('coins on their way fly on when the next field comes', async () => {
  const raid = BattleRaid.getInstance();
  // The flight is given 600 ms, which the waits below are measured against.
  vi.spyOn(raid, 'getCoinTerminalTarget').mockReturnValue({ display: stage.addChild(new Group()), ms: 600 });
  const drop = roleOf(enemy).getEntity(GoldDropEntity)!;
  drop.createDropItems(1, 'gold_png');
  await advance(500);
  const [coin] = drop.dropDisplay.children;
  raid.dropPropEff();
  await advance(500);
  // The coin is 500 ms into its flight. If this second call began the flight anew, the 120 ms that
  // follow would not bring it to its target; going on, it has had 620 of 600.
  raid.dropPropEff();
  await advance(120);
  // it has arrived
  expect(coin.toStage(0, 0)).toEqual({ x: 0, y: 0 });
});

test('an attack whose attacker is gone changes nothing any more', async () => {
  const action = attack();
  await advance(150);
  // The attacker leaves at 150 ms, before the strike due at 450 ms, and even 900 ms later the
  // enemy has lost nothing.
  action.exit();
  await advance(900);
  expect(enemy.getHP()).toBe(1000);
});

// which effects a unit shows, of which there is room for two

const show = (...ids: number[]) => {
  // Effects are added one after another, so the order of the ids matters. Called without ids,
  // `show` just reports which effects the unit has now.
  for (const bid of ids) BuffProcessor.getInst().processBuff({ uid: own.getInfo().uid, bid, c: BuffVoCode.ADD }, battle.battle);
  return [1, 2, 3, 4, 5, 6, 7, 8, 9].filter((id) => roleOf(own).getEntity(BuffEntity)!.hasEffect(id));
};

// Ranks come from `show`. Effects 1, 2 and 3 have 5, 3 and 4, so the third pushes out the second;
// effect 4 has 2 and finds no place beside 5 and 3. Marks have no rank, and there the oldest goes.
test.each([
  ['the more important ones', [1, 2, 3], [1, 3]],
  ['no lesser one for them', [1, 2, 4], [1, 2]],
  ['one of each', [1, 1], [1]],
  ['the latest marks', [7, 8, 9], [8, 9]],
])('a unit shows %s', (_, added, shown) => {
  expect(FightInit.showEffLimit).toBe(2);
  expect(show(...added)).toEqual(shown);
});

// Effect 6 follows 5 after 500 ms and is there at 600. In the second case 5 and 2 already fill
// both places, and 2 has to make way. Removing 5 takes 6 with it.
test.each([[[5]], [[5, 2]]])('what follows an effect comes and goes with it, also where there is no room left: %o', async (ids) => {
  expect(show(...ids)).toContain(5);
  await advance(600);
  expect(show()).toEqual([5, 6]);
  BuffProcessor.getInst().processBuff({ uid: own.getInfo().uid, bid: 5, c: BuffVoCode.REMOVE }, battle.battle);
  expect(show()).toEqual([]);
});
