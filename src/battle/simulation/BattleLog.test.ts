/*
 * Checks the battle log through a spy on `console.debug`: first the exact wording of its lines,
 * then that switching it on leaves a battle's result unchanged.
 */
import { readFileSync } from 'node:fs';
import { afterEach, beforeEach, expect, type MockInstance, test, vi } from 'vitest';
import { BattleLog } from './BattleLog.ts';
import { FightInit } from './FightInit.ts';
import { ReferenceWave } from './referenceWave.ts';
import { TestBattle } from './testing.ts';

/**
 * Relative to the working directory, so the tests must run from the folder that holds `resource`.
 */
const file = 'resource/assets/config/battle_log_str.json';
let debug: MockInstance<typeof console.debug>;

beforeEach(() => {
  debug = vi.spyOn(console, 'debug').mockReturnValue();
});
afterEach(() => {
  // The flag is static and would otherwise stay on for the next test.
  FightInit.isOpenLog = false;
});

test('lines take their texts from the data file', async () => {
  const { battle } = new TestBattle({ host: { loadResource: async () => JSON.parse(readFileSync(file, 'utf8')) } });
  await BattleLog.load();
  const [unit] = battle.getUnits(true);
  BattleLog.println(BattleLog.LOG16, 3);
  BattleLog.println(BattleLog.LOG16, 3, true, 0.5);
  BattleLog.println('TargetFilterFactory', 99);
  BattleLog.printlnEffect(343, unit);
  BattleLog.printlnBuffEffect(208, 1);
  // The first 3 lands inside the text; the further values, true and 0.5, are appended after
  // spaces.
  expect(debug.mock.calls.flat()).toEqual([
    '[BattleLog]----------------第3回合-------------',
    '[BattleLog]----------------第3回合------------- true 0.5',
    '[BattleLog]技能目标类型 99 未知！',
    '[BattleLog]回复自身最大生命百分比的生命值 [方位:右方,类型:英雄,位置:1,名称:monster 1]',
    '[BattleLog] 1',
  ]);
  expect([BattleLog.effectTriggerMap.size, BattleLog.buffMap.size, BattleLog.effectMap.size]).toEqual([15, 8, 55]);
});

test('the log changes nothing, and says nothing while it is off', () => {
  const wave = new ReferenceWave();
  const expected = wave.play(99);
  expect(debug).not.toHaveBeenCalled();
  FightInit.isOpenLog = true;
  expect(wave.play(99)).toEqual(expected);
  // Without this, the equality above would also hold if the log had stayed silent.
  expect(debug.mock.calls.length).toBeGreaterThan(100);
});
