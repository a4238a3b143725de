/*
 * Casts the three lead skills on small battles whose rows are set below, so that each figure can
 * be worked out by hand. The first tests call the battle directly and check hits and draws. The
 * next go through `castSkill`, where a check or the server can stop the cast before it reaches the
 * battle. The last reads the times of a report from the waits it asks for.
 */
import { expect, test, vi } from 'vitest';
import { CharacterSkill } from './CharacterSkill.ts';
import { TestBattle } from '../testing.ts';

const { SKILL_1, SKILL_2, SKILL_3 } = CharacterSkill;
/**
 * `parm` holds a ratio of the average attack and a share of the target's full hit points; skill 3
 * puts the number of shots before them, and skill 2 has the ratio alone.
 */
const skills = {
  [SKILL_1]: { number: 2, parm: '0.5,0.1', effectid: 21 },
  [SKILL_2]: { number: 2, parm: '0.025', time: 900 },
  [SKILL_3]: { number: 2, parm: '3,0.5,0.1', distance: 100, effectid: 21, time: 900 },
};
const tables = { avatar_skill: skills, skill_base: { 21: { hittime: 300 } } };

test('strikes all enemies, heals all heroes', async () => {
  const battle = new TestBattle({
    tables,
    heroes: { 1: {}, 2: {} },
    monsters: { 1: {}, 2: {} },
    host: { averageAttack: () => 100 },
  });
  const { battle: mgr } = battle;
  battle.enemy(2).setHp(0);
  mgr.characterSkill(SKILL_1);
  // Lets pending promises run before the hit points are read.
  await new Promise(setImmediate);
  // 100 * 0.5 plus a tenth of 1000 makes 150 damage. Anger is 50 * 0.15 + 5 = 12.5, rounded up.
  expect([battle.enemy(1).getHP(), battle.enemy(1).getAnger()]).toEqual([1000 - 50 - 100, 13]);
  expect([mgr.idleBattRoleSumHurt, mgr.maxHurtString]).toEqual([150, '0:0']);

  for (const position of [1, 2]) battle.own(position).setHp(500);
  mgr.characterSkill(SKILL_2);
  await new Promise(setImmediate);
  // 2.5 are rounded to 2
  expect([1, 2].map((position) => battle.own(position).getHP())).toEqual([502, 502]);
});

test('each shot draws its target; nobody left: no shots and no draws', async () => {
  const battle = new TestBattle({ tables, monsters: { 1: {}, 2: {} }, host: { averageAttack: () => 100 } });
  // Of two enemies 0.1 picks the first, 0.6 and 0.7 the second: one hit of 150 and two.
  battle.chances = [0.1, 0.6, 0.7];
  battle.battle.characterSkill(SKILL_3);
  await new Promise(setImmediate);
  expect([1, 2].map((position) => battle.enemy(position).getHP())).toEqual([850, 700]);
  expect(battle.draws).toBe(3);
  for (const position of [1, 2]) battle.enemy(position).setHp(0);
  battle.battle.characterSkill(SKILL_3);
  expect(battle.draws).toBe(3);
});

test.each([
  ['locked', { getSkillIsOpen: () => false, getSkillOpenLv: () => 30 }, [[194, 30]], true],
  ['cooling down', { getSkillCd: () => 0.5 }, [], true],
  ['used up', { getSkillRemaUseNum: () => 0 }, [[193]], true],
])('%s: the player learns why, and nothing is sent', async (_, levels, tips, detail) => {
  const tip = vi.fn();
  const openSkillDetail = vi.fn();
  const castSkill = vi.fn(() => Promise.resolve());
  new TestBattle({ tables, levels: { castSkill, ...levels }, host: { tip, openSkillDetail } });
  await CharacterSkill.getInst().castSkill(SKILL_1);
  expect([tip.mock.calls, openSkillDetail.mock.calls, castSkill.mock.calls]).toEqual([
    tips,
    detail ? [[SKILL_1]] : [],
    [],
  ]);
  // the tutorial only asks
  expect(CharacterSkill.getInst().judeCanUseSkill(SKILL_1, false)).toBe(false);
  // Still the one call from the cast above: a check that is not interactive opens no details.
  expect(openSkillDetail).toHaveBeenCalledTimes(1);
});

test('a refused cast leaves the battle untouched', async () => {
  const battle = new TestBattle({ tables, levels: { castSkill: () => Promise.reject(new Error('refused')) } });
  // The rejection leaves `castSkill` before it gets to the battle.
  await expect(CharacterSkill.getInst().castSkill(SKILL_1)).rejects.toThrow('refused');
  expect(battle.enemy(1).getHP()).toBe(1000);
});

test('in a report the results on one unit follow each other', async () => {
  // These waits are never resolved, so no result is applied and only the times asked for are kept.
  const waits: [ms: number, done: () => void][] = [];
  new TestBattle({ tables, host: { sleep: (ms) => new Promise((resolve) => waits.push([ms, resolve])) } });
  const results = ['a', 'b', 'a'].map((uid) => ({ uid }));
  const schedule = (skillId: number) => {
    waits.length = 0;
    const { start, finish, effect } = CharacterSkill.getInst().castSkillReportMode(skillId, results, {
      effect: () => {},
    });
    void effect();
    return { start, finish, at: waits.map(([ms]) => ms) };
  };
  expect(schedule(SKILL_1)).toEqual({ start: 0, finish: 0, at: [300, 300, 300] });
  expect(schedule(SKILL_2)).toEqual({ start: 0, finish: 900, at: [900, 900, 900] });
  // The second shot at "a" comes 100 later than its first, while "b" has no earlier one. The last
  // delay also moves the end from 900 to 1000.
  expect(schedule(SKILL_3)).toEqual({ start: 0, finish: 1000, at: [300, 300, 400] });
});
