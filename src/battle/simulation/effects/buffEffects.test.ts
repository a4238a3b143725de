/*
 * Runs small simulated battles that pin down when buffs given by effects appear, stack up and go.
 * A TestBattle is built from rows of heroes, monsters, buffs and effects, then units attack, heal
 * or die, and the tests check layers, skills or damage. The comma-separated values of an effect
 * row decide the expected numbers. Where chance matters, battle.chances supplies the draws in the
 * order in which the simulation takes them. State carries over from step to step within a test, so
 * the order of the steps counts.
 */
import { expect, test } from 'vitest';
import type { AIUnit } from '../units/AIUnit.ts';
import { NodeData } from '../NodeData.ts';
import { TestBattle } from '../testing.ts';

const ATTRIBUTE = 200;
const BURN = 207;
const buffs = {
  1: { type: ATTRIBUTE, value: '101,10', round: -1, form: 1 },
  2: { type: BURN, value: '0.1' },
  3: { type: 201, control: 1 },
};
/**
 * A unit may have no group for this type at all, which counts as zero layers.
 */
const layers = (unit: AIUnit) => unit.getBuffGroup(ATTRIBUTE)?.getAllBuffs().length ?? 0;

test('a buff has one chance for each target: improved, and lowered by resistance to control', () => {
  const battle = new TestBattle({
    settings: { controlParm: 0.1 },
    heroes: { 1: { effects: [1, 2, 3] } },
    monsters: { 1: { values: { 406: 0.5 } }, 2: {} },
    buffs,
    effects: {
      1: { type: 321, value: '207,201,0.2' },
      2: { type: 303, value: '1,201,0.1' },
      3: { type: 302, value: '0.5,3', effectnode: 5, targetid: 2 },
    },
  });
  const stunned = () => [1, 2].map((position) => battle.enemy(position).isHoldEffectBuffByType(201));
  // The burn has to be there before the attack: effect 1 marks burning targets before the action,
  // and only the marked get its extra 0.2.
  battle.buff(battle.enemy(1), 2);
  // (0.5 + 0.1 + 0.2) / 2 for the burning one, 0.6 for the other
  battle.chances = [0.41, 0.61];
  battle.attack(battle.own(1));
  expect(stunned()).toEqual([false, false]);
  // A draw equal to the chance succeeds, so 0.4 and 0.6 are the exact borders that 0.41 and 0.61
  // just missed.
  battle.chances = [0.4, 0.6];
  battle.attack(battle.own(1));
  expect(stunned()).toEqual([true, true]);
});

test.each([
  ['while hit points are low', '1,0.5,1', [[400, 1], [300, 1], [500, 0]]],
  ['while hit points are high', '2,0.5,1', [[600, 1], [500, 0]]],
])('a buff %s', (_, value, steps) => {
  const battle = new TestBattle({ heroes: { 1: { effects: [1] } }, buffs, effects: { 1: { type: 305, value } } });
  const hero = battle.own(1);
  for (const [hp, expected] of steps) {
    // Healing the last point lets the effect check its condition at exactly hp. Both comparisons
    // with 0.5 are strict, so 500 of 1000 ends either buff, and going from 400 to 300 adds no
    // second layer.
    hero.setHp(hp - 1);
    hero.recoveryed(1, hero);
    expect(layers(hero), `${hp} hit points`).toBe(expected);
  }
});

test('a buff for each step of hit points lost, also in the next wave', () => {
  const battle = new TestBattle({
    heroes: { 1: { effects: [1] } },
    buffs,
    effects: { 1: { type: 335, value: '0.1,1' } },
  });
  const hero = battle.own(1);
  const at = (hp: number) => {
    hero.setHp(hp - 1);
    hero.recoveryed(1, hero);
    return layers(hero);
  };
  // At 650 a share of 0.35 is lost, which makes three whole steps of 0.1; at 850 it is 0.15, one
  // step, so two layers come off again.
  expect([at(650), at(850)]).toEqual([3, 1]);
  // Clearing also sets the counted steps back to zero; otherwise 850 would show no difference from
  // before and give no layer.
  hero.clear();
  expect([layers(hero), at(850)]).toEqual([0, 1]);
});

test('a buff while the enemies are fewer', () => {
  const battle = new TestBattle({
    heroes: { 1: { effects: [1] }, 2: {} },
    monsters: { 1: {}, 2: {} },
    buffs,
    effects: { 1: { type: 304, value: '1,1' } },
  });
  const hero = battle.own(1);
  const kill = (victim: AIUnit, killer: AIUnit) => {
    victim.setHp(1);
    battle.attack(killer);
    return layers(hero);
  };
  expect(kill(battle.enemy(1), hero)).toBe(1);
  // With one left on each side the difference is zero, which is no longer in the holder's favour.
  expect(kill(battle.own(2), battle.enemy(2))).toBe(0);
});

test('a buff for each living enemy, and for each burning one', () => {
  const living = new TestBattle({
    heroes: { 1: { effects: [1] } },
    monsters: { 1: {}, 2: {}, 3: {} },
    buffs,
    effects: { 1: { type: 331, value: '1' } },
  });
  // Building the battle has already run the preparation, so the layers are there before anyone
  // acts.
  expect(layers(living.own(1))).toBe(3);
  living.enemy(1).setHp(1);
  living.attack(living.own(1));
  expect(layers(living.own(1))).toBe(2);

  const burning = new TestBattle({
    heroes: { 1: { effects: [1] } }, monsters: { 1: {}, 2: {} }, buffs, effects: { 1: { type: 325, value: '207,1' } },
  });
  const hero = burning.own(1);
  for (const position of [1, 2]) burning.buff(burning.enemy(position), 2, hero);
  expect(layers(hero)).toBe(2);
  burning.enemy(1).removeBuff2(BURN);
  expect(layers(hero)).toBe(1);
});

test('a buff for each burning enemy that makes others burn', () => {
  const battle = new TestBattle({
    heroes: { 1: { effects: [1] } }, monsters: { 1: {}, 2: {}, 3: {} }, buffs,
    effects: { 1: { type: 325, value: `${BURN},2`, targetid: 2 } },
  });
  // The first burn earns one layer, which burns all three enemies; that calls for two more layers,
  // each burning all three again. It stops at three because there are no further enemies to count.
  battle.buff(battle.enemy(1), 2, battle.own(1));
  const burns = [1, 2, 3].map((position) => battle.enemy(position).getBuffGroup(BURN)!.getAllBuffs().length);
  expect(burns).toEqual([1 + 3, 3, 3]);
});

test('a halo ends with who gives it', () => {
  const battle = new TestBattle({
    heroes: { 1: { effects: [1] }, 2: {} },
    buffs,
    effects: { 1: { type: 309, value: '1', effectnode: 1, targetid: 3 } },
  });
  expect(layers(battle.own(2))).toBe(1);
  battle.own(1).setHp(1);
  battle.attack(battle.enemy(1));
  expect(layers(battle.own(2))).toBe(0);
});

test('pursuits pick their skill by weight, and prolong a burn that is there already', () => {
  const battle = new TestBattle({
    heroes: { 1: { effects: [1, 2, 3, 4] } }, buffs,
    effects: {
      1: { type: 313, value: '1,1', effectnode: 9 },
      2: { type: 314, value: '30,1;70,3' },
      3: { type: 350, value: '207,1' },
      4: { type: 302, value: '1,2', trigger: 2, triggervalue: '3', triggernode: 9, effecttype: 0, targetid: 1 },
    },
  });
  const [hero, enemy] = [battle.own(1), battle.enemy(1)];
  const burns = () => enemy.getBuffGroup(BURN)?.getAllBuffs().length ?? 0;
  const [notBlocked, notCritical] = [1, 1];
  // The third draw picks the pursuit's skill: 0.3 of the total weight of 100 falls on the border
  // of the first 30 and already selects type 3.
  battle.chances = [notBlocked, notCritical, 0.3];
  battle.attack(hero);
  // The second follow returns false because one attack earned a single pursuit, which releaseSkill
  // has used up.
  expect([hero.follow(), hero.releaseSkill(), hero.getReleaseSkillSkillType(), hero.follow()]).toEqual([
    true,
    true,
    3,
    false,
  ]);

  battle.buff(enemy, 2, hero);
  battle.chances = [notBlocked, notCritical, 0.3];
  battle.attack(hero);
  // This second attack is the pursuit, whose skill brings the second burn.
  battle.attack(hero);
  expect(burns()).toBe(2);
  const endOfTurn = 2;
  enemy.notifyBuffObservers(endOfTurn);
  enemy.notifyBuffObservers(endOfTurn);
  expect(burns()).toBe(1);
  // Unprolonged, both burns would have run out together; this further end of turn is the added
  // round.
  enemy.notifyBuffObservers(endOfTurn);
  expect(burns()).toBe(0);
});

test('one effect takes the place of another, in the hero or in its skill', () => {
  const rows = { 1: { type: 351, value: '2,3' }, 2: { type: 336, value: '1' }, 3: { type: 336, value: '2' } };
  const inHero = new TestBattle({ heroes: { 1: { effects: [1, 2] } }, effects: rows });
  // Effect 3 replaces effect 2, so a hit of 100 grows by a share of 2 instead of 1.
  expect(inHero.attack(inHero.own(1))).toEqual([300]);
  const inSkill = new TestBattle({
    heroes: { 1: { effects: [1], skills: [5] } }, effects: rows,
    tables: { skill_base: { 5: { type: 101, skilltype: 1, targetid: 1, effect: '2' } } },
  });
  expect(inSkill.attack(inSkill.own(1))).toEqual([300]);
});

test('what applies a buff at any event is not set off by that buff', () => {
  const battle = new TestBattle({
    heroes: { 1: { effects: [1] } }, effects: { 1: { type: 302, value: '1,1' } }, buffs: { 1: { type: 200, value: '101,1' } },
  });
  const own = battle.own(1);
  const before = own.getFinalAtk();
  // Applying the buff is an event too, and the effect has no node to limit it. If it reacted to
  // its own buff, attack would rise by more than 1.
  own.notifyEffectUpdate(NodeData.ofHpChange());
  expect(own.getFinalAtk()).toBe(before + 1);
});
