/*
 * Plays short battles on a TestBattle and checks what effects do to hit points, anger, buffs and
 * attributes. A test describes heroes, monsters, buffs and effects as small tables, sets the
 * starting hit points or anger, lets a unit attack, and compares the result with sums written out
 * by hand. The effects are set off by the battle itself and not called directly, so parsing,
 * triggering and targeting are exercised along with them. Every test builds its own battle, and
 * only the buff table is shared.
 */
import { expect, test, vi } from 'vitest';
import type { EffectTargetVo, PassiveEffectVo } from '../displayRecords.ts';
import { TestBattle } from '../testing.ts';

const BURN = 207;
/**
 * Keyed by buff id. The second 2 in effect 349's '2,2' and the numbers given to `battle.buff` are
 * such ids, while the 207 in the values of effects 320 and 322 is a type.
 */
const buffs = {
  1: { type: BURN, value: '0.1' },
  2: { type: 200, value: '101,10', round: -1, form: 1 },
  3: { type: 203, value: '102,-0.5' },
  4: { type: 206 },
};

test('a rescue leaves one hit point, and later ones bring buffs', () => {
  const battle = new TestBattle({
    heroes: { 1: { effects: [1, 2] } }, buffs,
    effects: { 1: { type: 307, value: '0,0,0,1' }, 2: { type: 349, value: '2,2' } },
  });
  const hero = battle.own(1);
  // Hit points go back to 50 before each hit, so that all four are fatal. Effect 307 allows one
  // rescue and 349 two more, and only those two bring buff 2. The fourth hit finds three rescues
  // used and kills.
  const fatalHits = Array.from({ length: 4 }, () => {
    hero.setHp(50);
    battle.attack(battle.enemy(1));
    return [hero.getHP(), hero.getBuffGroup(200)?.getAllBuffs().length ?? 0];
  });
  expect(fatalHits).toEqual([[1, 0], [1, 1], [1, 2], [0, 2]]);
  // A rescued hit counts only the 49 points really lost, from 50 down to 1; the last one counts
  // all 50.
  expect(battle.battle.pasArray.atk_damage).toEqual({ '201_1': 49 * 3 + 50 });
});

test('a rescue brings anger and healing, its own and that of other effects', () => {
  const battle = new TestBattle({
    heroes: { 1: { effects: [1, 2], values: { 501: 0.5 } } },
    effects: { 1: { type: 307, value: '0,20,0.1,1' }, 2: { type: 308, value: '0,10,0.1' } },
  });
  const hero = battle.own(1);
  hero.setHp(50);
  battle.attack(battle.enemy(1));
  // 50 * 0.049 + 5 = 7.45, rounded up to 8: the anger for the 49 points lost, on top of the 30
  // from the two effects.
  const forTheHit = Math.ceil(50 * (49 / 1000) + 5);
  // The shares add up to 0.2 of 1000 hit points, and the hero's 0.5 for attribute 501 halves that:
  // 1 + 100 = 101.
  expect([hero.getHP(), hero.getAnger()]).toEqual([1 + 1000 * 0.2 * 0.5, 20 + 10 + forTheHit]);
});

test('anger: what is reported is what was really changed', () => {
  const shown: (EffectTargetVo[] | undefined)[] = [];
  const battle = new TestBattle({
    heroes: { 1: { effects: [1] } },
    effects: { 1: { type: 342, value: '30', effectnode: 17, targetid: 1, effecttypeid: 1 } },
  });
  battle.battle.drawing = { processPe: (record: PassiveEffectVo) => void shown.push(record.ts) };
  const [own, enemy] = [battle.own(1), battle.enemy(1)];
  enemy.setAnger(4);
  battle.attack(own);
  // the enemy has gained 10 from the hit
  expect([own.getAnger(), enemy.getAnger()]).toEqual([50 + 14, 0]);
  // The effect asks for 30, but the enemy has only 4 + 10 to lose, so 14 moves. Both changes
  // belong to a single record, the loser first.
  expect(shown).toEqual([[{ uid: enemy.getInfo().uid, ca: -14 }, { uid: own.getInfo().uid, ca: 14 }]]);

  own.setAnger(90);
  // Anger stops at 100, so only 10 of the 30 is reported.
  expect(own.changeAnger(30)).toBe(10);
});

test('depressed units change their anger less, frozen ones only lose it', () => {
  const battle = new TestBattle({
    heroes: { 1: { effects: [1] } }, monsters: { 1: {}, 2: {} }, buffs, effects: { 1: { type: 319, value: '-0.1' } },
  });
  const [unit, other] = [battle.enemy(1), battle.enemy(2)];
  battle.buff(unit, 3);
  // Buff 3 takes away half: 12.5 becomes 13, and -10 becomes -5.
  expect([unit.changeAnger(25), unit.changeAnger(-10)]).toEqual([13, -5]);
  battle.buff(unit, 4);
  expect([unit.changeAnger(25), unit.changeAnger(-10)]).toEqual([0, -5]);
  battle.buff(other, 3, battle.own(1));
  // The hero who gives this buff has effect 319, whose -0.1 is added to the buff's -0.5: 25 * 0.4
  // = 10.
  expect(other.changeAnger(25)).toBe(10);
});

test('anger by chance, likelier on who is marked', () => {
  const battle = new TestBattle({
    heroes: { 1: { effects: [1, 2] } }, monsters: { 1: {}, 2: {} }, buffs,
    effects: { 1: { type: 322, value: '207,0.3' }, 2: { type: 301, value: '0.2,-50', effectnode: 9, targetid: 2 } },
  });
  const enemies = [battle.enemy(1), battle.enemy(2)];
  battle.buff(enemies[0], 1);
  for (const enemy of enemies) enemy.setAnger(60);
  // The last two draws decide about the two enemies. A draw of 0.5 succeeds against 0.2 + 0.3 for
  // the burning one and fails against the plain 0.2 for the other.
  battle.chances = [1, 1, 0.5, 0.5];
  battle.attack(battle.own(1));
  expect(enemies.map((enemy) => enemy.getAnger())).toEqual([60 + 10 - 50, 60]);
});

test('anger for burning enemies, and for heavy hits', () => {
  const battle = new TestBattle({
    heroes: { 1: { effects: [1, 2] } }, monsters: { 1: {}, 2: {}, 3: {} }, buffs,
    effects: { 1: { type: 320, value: '207,7', effectnode: 17 }, 2: { type: 338, value: '10,0.05', effectnode: 10 } },
  });
  for (const position of [1, 2]) battle.buff(battle.enemy(position), 1);
  const hero = battle.own(1);
  battle.attack(hero);
  // Two burning enemies at 7 each give 14, beside the 50 for attacking.
  expect(hero.getAnger()).toBe(50 + 14);
  hero.setAnger(0);
  battle.attack(battle.enemy(1));
  // The hit takes 100 of 1000 hit points, a share of 0.1. That holds 0.05 twice, so the effect
  // gives 20 beside the usual 10 for being hit.
  expect(hero.getAnger()).toBe(10 + 10 * (0.1 / 0.05));
});

test('healing by the own hit points, or by an attribute', () => {
  const battle = new TestBattle({
    heroes: { 1: { effects: [1, 2] }, 2: { values: { 501: 0.5 } } },
    effects: {
      1: { type: 343, value: '0.1', effectnode: 17 },
      2: { type: 347, value: '100,0.5', effectnode: 17, targetid: 3 },
    },
  });
  for (const position of [1, 2]) battle.own(position).setHp(500);
  battle.attack(battle.own(1));
  // Hero 1 gets a tenth of its 1000 hit points and half of its attack of 100. Hero 2 gets only the
  // latter, halved by its attribute 501.
  expect([1, 2].map((position) => battle.own(position).getHP())).toEqual([500 + 100 + 50, 500 + 25]);
});

test('comrades give attributes: for one wave, while they live', () => {
  const battle = new TestBattle({
    heroes: { 1: { effects: [1, 2] }, 2: { values: { 101: 200 } }, 3: {} },
    effects: { 1: { type: 346, value: '100,0.1' }, 2: { type: 310, value: '201,5' } },
  });
  const hero = battle.own(1);
  // A tenth of the comrades' attack, 200 and 100; the hero's own doesn't count.
  expect(hero.getFinalAtk()).toBe(100 + 30);
  hero.resetTotalAttrs();
  expect(hero.getTotalAttrVal(201)).toBe(2 * 5);

  battle.own(3).setHp(1);
  // With full anger the enemy's attack also reaches hero 3, who dies of it and no longer counts
  // for effect 310.
  battle.enemy(1).setAnger(100);
  battle.attack(battle.enemy(1));
  hero.resetTotalAttrs();
  expect(hero.getTotalAttrVal(201)).toBe(5);

  hero.clear();
  expect(hero.getFinalAtk()).toBe(100);
});

test('effects that set each other off without end do not hold the battle up', () => {
  const error = vi.spyOn(console, 'error').mockImplementation(() => {});
  // Both heals fire on a change of hit points and cause one themselves, so each sets off the next.
  // The test expects full hit points and two logged errors instead of an endless loop.
  const HP_CHANGE = 23;
  const heal = { type: 343, value: '0.01', effectnode: HP_CHANGE };
  const battle = new TestBattle({ heroes: { 1: { effects: [1, 2] } }, effects: { 1: heal, 2: heal } });
  const hero = battle.own(1);
  hero.setHp(500);
  battle.attack(battle.enemy(1));
  expect([hero.getHP(), error.mock.calls.length]).toEqual([1000, 2]);
  error.mockRestore();
});
