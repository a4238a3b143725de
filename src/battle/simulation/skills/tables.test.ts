/*
 * Fights one battle with each skill of type 101 in the tables, checks that the effects which
 * skills and talents name exist, and pins how cells are read when they hold numbers, texts or
 * nothing. Building a TestBattle supplies the tables, so the last test builds one before it asks
 * SkillConfig for templates.
 */
import { expect, test, vi } from 'vitest';
import { table } from '../../../../standin/tables.ts';
import { createEffect } from '../effects/EffectFactory.ts';
import { TestBattle } from '../testing.ts';
import { SkillConfig } from './SkillConfig.ts';

const names = ['skill_base', 'skill_target', 'fight_style'];
const kits = Object.values(table('skill_base')).filter(({ type }) => type === 101);

test('every skill of the game can be fought with', () => {
  // The spy only listens, so errors still print. An unknown kind of trigger or hit points that
  // become NaN are reported on the console and not thrown, so a battle could otherwise end
  // normally in spite of them.
  const error = vi.spyOn(console, 'error');
  const effects = Object.keys(table('skill_effect')).map(Number);
  const tables = Object.fromEntries(names.map((name) => [name, table(name)]));
  // Every fighter holds every effect id, so each skill is fought with while all the effects are
  // present. The tested skill takes the second place, that of the anger skill.
  const fighter = (skill: number) => ({
    skills: [1102, skill], effects, values: { 101: 300, 201: 100, 301: 9000, 403: 0.2, 405: 1.5, 412: 100 },
  });
  for (const { id } of kits) {
    const battle = new TestBattle({
      tables,
      effects: table('skill_effect'),
      buffs: table('skill_buff'),
      mecha: 1951,
      heroes: { 1: fighter(Number(id)), 4: fighter(1202) },
      monsters: { 1: fighter(1203), 2: fighter(1201), 5: fighter(1208) },
    });
    for (const effect of effects) expect(createEffect(effect), `effect ${effect}`).toBeDefined();
    battle.until('WaitForDead');
  }
  expect(error).not.toHaveBeenCalled();
  error.mockRestore();
});

test.each(['skill_base', 'hero_talent'] as const)('the effects that "%s" names are there', (name) => {
  // The filter drops empty parts and 0, so "7;;0" would name effect 7 alone.
  const named = Object.entries(table(name)).flatMap(([id, { effect }]) => (
    String(effect ?? '').split(';').filter(Number).map((one) => ({ id, effect: one }))
  ));
  // Without this, a column that yields no ids would let the next check pass on an empty list.
  expect(named.length).toBeGreaterThan(0);
  expect(named.filter(({ effect }) => !table('skill_effect')[Number(effect)])).toEqual([]);
});

test('cells as the tables have them: numbers, texts, or nothing', () => {
  new TestBattle({ tables: { skill_base: {
    5: { type: '101', skilltype: '2', targetid: '1', value: 0, effect: '7;8', useani: '1' },
    6: { type: 101, skilltype: 1, targetid: 1, value: '', effect: '', useani: 2 },
  } }, buffs: { 1: { type: 200, value: '101,1', disappear: 5 } } });
  const config = SkillConfig.getInstance();
  const [anger, usual] = [5, 6].map((id) => config.getSkillTemplate(id)!);
  // The text '2' has to become a number before isAngerSkill can match it. A useani of 1 overrules
  // the anger skill's usual answer, so isSkillAction is false, and a value of 0 falls back to a
  // ratio of 1.
  expect([anger.effectList, anger.skillRatio, anger.isAngerSkill(), anger.isSkillAction()]).toEqual([
    [7, 8],
    1,
    true,
    false,
  ]);
  expect([usual.effectList, usual.skillRatio, usual.isAngerSkill(), usual.isSkillAction()]).toEqual([
    [],
    1,
    false,
    true,
  ]);
  const buff = config.getBuffTemplate(1)!;
  expect([buff.getBuffCode(), buff.isNextRoundCountOne()]).toEqual([3, true]);
});
