/*
 * Checks buffs by their effect on units in small battles. Each test hands `TestBattle` the table
 * rows it needs, puts them on units by row id with `battle.buff`, and mostly reads the outcome
 * from the unit: attack, hit points, whether it can fire. No battle runs by itself; the tests set
 * off attacks and events by hand, so the order of the calls is the order of the battle. The
 * expected numbers rest on units that start with 100 attack and 1000 hit points.
 */
import { expect, test, vi } from 'vitest';
import type { BuffVo } from '../displayRecords.ts';
import { NodeData } from '../NodeData.ts';
import { TestBattle } from '../testing.ts';
import { Attrib } from '../units/Attrib.ts';
import { BuffObserver } from './BuffObserver.ts';

/**
 * Written out as a table row holds them; they equal the entries of `BuffType`.
 */
const SHIELD = 204;
const SHIELD2 = 208;
const BURN = 207;
const VERTIGO = 201;

test('a stack holds one more than its limit; the oldest leaves', () => {
  const row = { type: 200, value: '101,1' };
  const battle = new TestBattle({ buffs: { 1: { ...row, overlap: 1 }, 2: { ...row, overlap: -1 } } });
  const unit = battle.own(1);
  // Keeps the buff objects themselves, since three buffs of one row can't be told apart by their
  // values.
  const [first, second, third] = [1, 2, 3].map(() => battle.buff(unit, 1)[0].getTargetBuffs()[0].v);
  expect([first, second, third].map((buff) => unit.containBuff(buff))).toEqual([false, true, true]);
  expect(unit.getFinalAtk()).toBe(102);
  // Row 2 has a stack of its own: its three points come on top of the 102 that row 1 still gives.
  for (let i = 0; i < 3; i++) battle.buff(unit, 2);
  expect(unit.getFinalAtk(), 'without a limit').toBe(105);
});

test('buffs that weaken add up, until nothing is left', () => {
  const battle = new TestBattle({
    heroes: { 1: { values: { 202: 0.1 } } }, buffs: { 1: { type: 200, value: '202,-0.3' }, 2: { type: 203, value: '202,-0.2' } },
  });
  const unit = battle.own(1);
  // From the hero's 0.1, two buffs of -0.3 lead to -0.2 and -0.5, row 2 to -0.7, and the next -0.3
  // to exactly -1. That is the floor, so the fifth buff changes nothing.
  const left = [1, 1, 2, 1, 1].map((id) => {
    battle.buff(unit, id);
    // Sums of such fractions aren't exact in floating point, and `toEqual` would see the
    // difference.
    return Number(unit.getTotalAttrVal(202).toFixed(2));
  });
  expect(left).toEqual([-0.2, -0.5, -0.7, -1, -1]);
  unit.setExtraBuff(new Attrib(202, 0.25));
  // The plain sum is 0.1 - 4 * 0.3 - 0.2 = -1.3, and 0.25 on top of that would still end at the
  // floor. The bonus counts from -1 instead, which gives -0.75.
  expect(unit.getTotalAttrVal(202), 'a bonus gives back no more than it is worth').toBe(-0.75);
});

test('of a plain value buffs take what there is', () => {
  const battle = new TestBattle({ buffs: { 1: { type: 200, value: '101,-40' } } });
  const unit = battle.own(1);
  const left = [1, 1, 1].map((id) => {
    battle.buff(unit, id);
    return unit.getTotalAttrVal(101);
  });
  // 100 loses 40 twice; the third buff finds only 20 and takes those, so the value stops at 0.
  expect(left).toEqual([60, 20, 0]);
});

test('shields take hits of skills, the first kind before the second', () => {
  const battle = new TestBattle({
    buffs: { 1: { type: SHIELD, value: '0.1' }, 2: { type: SHIELD2, value: '0.02,0.04' } },
  });
  const unit = battle.own(1);
  const pass = (kind: typeof SHIELD | typeof SHIELD2, damage: number) =>
    unit.getBuffGroup(kind)!.costShield(unit, damage);
  battle.buff(unit, 1);
  battle.buff(unit, 1);
  // `costShield` returns the damage that gets through. Two shields of a tenth of 1000 hit points
  // hold 200: 150 leaves 50, the next hit uses these up, and the third passes whole.
  expect([pass(SHIELD, 150), pass(SHIELD, 50), pass(SHIELD, 50)]).toEqual([0, 0, 50]);
  expect(unit.getBuffGroup(SHIELD)!.getAllBuffs()).toEqual([]);

  // 60 of the second kind: two hundredths of all hit points and four of what is left
  battle.buff(unit, 2);
  // The attack is worth 100; the 60 of the shield (20, then 40) come off first, and 40 reach the
  // hit points.
  battle.attack(battle.enemy(1));
  expect(unit.getHP()).toBe(1000 - 40);
});

test('invincible: no damage, no buffs, and those that harmed are gone', () => {
  const battle = new TestBattle({
    buffs: { 1: { type: 202, form: 1 }, 2: { type: BURN, value: '1' }, 3: { type: SHIELD, value: '0.1', form: 1 } },
  });
  const unit = battle.own(1);
  // The invincible buff comes last on purpose: the burn and the shield must already be there to
  // show that it removes the one and leaves the other.
  for (const id of [2, 3, 1]) battle.buff(unit, id);
  expect(unit.isHoldEffectBuffByType(BURN)).toBe(false);
  expect(battle.buff(unit, 2)).toEqual([]);
  battle.attack(battle.enemy(1));
  expect([unit.getHP(), unit.getAnger()]).toEqual([1000, 0]);
  // The shield of 100 still takes 90, so the attack on the invincible unit hasn't used it up.
  expect(unit.getBuffGroup(SHIELD)!.costShield(unit, 90)).toBe(0);
});

test.each([['burns', BURN], ['poisonings', 205]])('all %s make one hit, at the event of the first one', (_, type) => {
  const shown: BuffVo[] = [];
  const battle = new TestBattle({
    heroes: { 1: {}, 2: { effects: [1], values: { 101: 200 } } },
    buffs: { 1: { type, value: '0.1', trigger: 3 }, 2: { type, value: '0.1', trigger: 19 } },
    // the second hero's do half as much again
    effects: { 1: { type: 326, value: `${type},0.5` } },
  });
  // In place before the buffs are added, yet the list ends up with one record: the hit, under the
  // row of the first buff.
  battle.battle.drawing = { processBuff: (record) => void shown.push(record) };
  const enemy = battle.enemy(1);
  battle.buff(enemy, 1, battle.own(1));
  battle.buff(enemy, 2, battle.own(2));
  enemy.notifyEffectUpdate(NodeData.ofNaturalRoundEnd());
  expect(enemy.getHP()).toBe(1000);
  enemy.notifyEffectUpdate(NodeData.ofPersonalRoundBefore());
  // The first hero's burn is a tenth of 100 attack, 10. The second's is a tenth of 200, raised by
  // half to 30. Together they make one hit of 40.
  expect(enemy.getHP()).toBe(1000 - 40);
  expect(shown).toEqual([{ uid: enemy.getInfo().uid, bid: 1, c: 3, d: 40, ca: 7 }]);
});

test('an unknown row is reported once, and nothing happens', () => {
  const error = vi.spyOn(console, 'error').mockImplementation(() => {});
  const battle = new TestBattle({ buffs: { 1: { type: 999 } } });
  // Asks twice for a row that isn't in the tables: both calls give an empty list, but only the
  // first one reports, because `complain` remembers text and id.
  for (let i = 0; i < 2; i++) expect(battle.buff(battle.own(1), 7)).toEqual([]);
  expect(error.mock.calls).toEqual([['buff模板不存在！id:', 7]]);
  // Here the row exists but its kind has no class, so there is a result without a buff in it.
  expect(battle.buff(battle.own(1), 1)[0].isEmpty()).toBe(true);
  error.mockRestore();
});

/**
 * These codes are sent by hand below. The last column of the table says how many notifications the
 * buff needs to end: with 1 the first one ends it, with 2 the first one passes without effect.
 */
const {
  BUFF_PERSONAL_ROUND_BEFORE: BEFORE,
  BUFF_PERSONAL_ROUND_AFTER: AFTER,
  BUFF_NATURAL_ROUND: ROUND,
} = BuffObserver;
const { BUFF_ATTACKED_AFTER: ATTACKED, BUFF_SKILL_AFTER: SKILL } = BuffObserver;

// on whom a count goes by: 1 the releaser, 2 the holder
test.each([
  ['before a turn of the holder, not the next', { disappear: 1, consult: 2 }, BEFORE, 2],
  ['before a turn of the releaser', { disappear: 1, consult: 1 }, BEFORE, 1],
  ['after a turn of the holder', { disappear: 2, consult: 2 }, AFTER, 1],
  ['after a turn of the releaser, not this one', { disappear: 2, consult: 1 }, AFTER, 2],
  ['after a natural round', { disappear: 3, consult: 2 }, ROUND, 1],
  ['after the next natural round', { disappear: 4, consult: 2 }, ROUND, 2],
  ['when the holder has been hit', { disappear: 6, consult: 2 }, ATTACKED, 1],
  ['after an action of the releaser, not this one', { disappear: 7, consult: 1 }, SKILL, 2],
])('a buff of one round ends %s', (_, row, code, counts) => {
  const battle = new TestBattle({ buffs: { 1: { type: VERTIGO, round: 1, ...row } } });
  const [releaser, holder] = [battle.own(1), battle.enemy(1)];
  battle.buff(holder, 1, releaser);
  // Only the unit that `consult` names is notified, so the buff must listen to that one and not
  // simply to its holder.
  const counting = row.consult === 1 ? releaser : holder;
  let needed = 0;
  // Counting up to the end, instead of checking after a fixed number, also catches a buff that
  // goes too early.
  while (holder.isHoldEffectBuffByType(VERTIGO)) {
    counting.notifyBuffObservers(code);
    needed++;
  }
  expect(needed).toBe(counts);
});

test('some buffs do nothing before the next natural round', () => {
  const battle = new TestBattle({ buffs: { 1: { type: VERTIGO, round: 1, disappear: 5 } } });
  const unit = battle.own(1);
  battle.buff(unit, 1);
  const able = [unit.isCanFire()];
  // The first natural round switches the stun on, the second uses up its single round.
  for (let i = 0; i < 2; i++) {
    unit.notifyBuffObservers(ROUND);
    able.push(unit.isCanFire());
  }
  expect(able).toEqual([true, false, true]);
});

test('the dead count what they released, and a permanent buff stays for the wave', () => {
  const battle = new TestBattle({
    buffs: { 1: { type: VERTIGO, round: 1, consult: 1, disappear: 3 }, 2: { type: 200, value: '101,10', round: -1 } },
  });
  const [releaser, holder] = [battle.own(1), battle.enemy(1)];
  battle.buff(holder, 1, releaser);
  battle.buff(holder, 2);
  // The stun counts by its releaser, so it can run out only if a dead unit still passes the event
  // on.
  releaser.setHp(0);
  battle.battle.actArray.notifyBuffObservers(ROUND);
  battle.battle.pasArray.notifyBuffObservers(ROUND);
  expect([holder.isCanFire(), holder.getFinalAtk()]).toEqual([true, 110]);
  // The buff with `round: -1` has outlived the natural round; clearing the unit ends it, and the
  // attack falls from 110 to 100.
  holder.clear();
  expect(holder.getFinalAtk()).toBe(100);
});

test('a burn that acts at every loss is not set off by its own damage', () => {
  const battle = new TestBattle({ buffs: { 1: { type: BURN, value: '0.1', trigger: 23 } } });
  const enemy = battle.enemy(1);
  battle.buff(enemy, 1, battle.own(1));
  battle.attack(battle.own(1));
  // 100 from the attack and 10 from the burn. If the burn answered its own loss too, more would be
  // missing.
  expect(enemy.getHP()).toBe(1000 - 100 - 10);
});
