/*
 * Checks how effects change the damage, critical chance and aftermath of single attacks. Most
 * expectations start from a plain hit of 100 on a unit with 1000 hit points, so a share can be
 * read straight from the result. attack returns the damage of each hit, while strikes by effects
 * show up only in the hit points left. Draws come from battle.chances in the order block, critical
 * hit, then whatever the effects need. Conditions such as burns, anger or low hit points have to
 * be set before the attack that is measured.
 */
import { expect, test } from 'vitest';
import type { AIUnit } from '../units/AIUnit.ts';
import { TestBattle } from '../testing.ts';

const BURN = 207;
const buffs = { 1: { type: BURN, value: '0.1' }, 2: { type: 200, value: '102,0.5' } };

interface Case {
  effect: [type: number, value: string];
  /** Brings about what the effect waits for. */
  given?: (units: { own: AIUnit; enemy: AIUnit; battle: TestBattle }) => void;
  monster?: object;
  /**
   * Expected damage of the one hit, with the effect's condition fulfilled.
   */
  damage: number;
}

/**
 * The burn comes from outside the attack, so it is already there when the effect looks at its
 * target.
 */
const burning: Case['given'] = ({ battle, enemy }) => void battle.buff(enemy, 1);

// a hit does 100; a share of 0.5 makes it 150
const attacking: Record<string, Case> = {
  'burning targets': { effect: [306, '207,0.5'], given: burning, damage: 150 },
  'targets of a vocation': { effect: [312, '2,0.5'], monster: { vocation: 2 }, damage: 150 },
  'targets of a sex': { effect: [348, '1,0.5'], monster: { sex: 1 }, damage: 150 },
  'targets with little anger': { effect: [323, '1,30,0.5'], damage: 150 },
  'targets with much anger': { effect: [323, '2,30,0.5'], given: ({ enemy }) => enemy.setAnger(31), damage: 150 },
  'few targets': { effect: [333, '0,3,0.1'], damage: 120 },
  'many targets': { effect: [333, '0,0,0.1'], damage: 90 },
  'hits that are not critical': { effect: [336, '0.5'], damage: 150 },
  'healthy targets': { effect: [337, '2,0.5,0.5'], damage: 150 },
  'weak targets': { effect: [337, '1,0.5,0.5'], given: ({ enemy }) => enemy.setHp(500), damage: 150 },
  'a buff of the attacker': {
    effect: [341, '200,0.5'],
    // The buff itself lifts the attacker from 100 to 150, and the effect adds half of that again,
    // hence 225.
    given: ({ battle, own }) => void battle.buff(own, 2),
    damage: 150 * 1.5,
  },
};

// The two cases about the number of targets scale with the distance to a base: one target against
// 3 gives twice 0.1 more, and against 0 it gives 0.1 less.
test.each(Object.entries(attacking))(
  'more or less damage: %s',
  (_, { effect: [type, value], given, monster, damage }) => {
    // Type 341 is tied to a node of its own, unlike the other types in the table.
    const battle = new TestBattle({
      heroes: { 1: { effects: [1] } },
      monsters: { 1: { ...monster } },
      buffs,
      effects: { 1: { type, value, effectnode: type === 341 ? 7 : 0 } },
    });
    given?.({ own: battle.own(1), enemy: battle.enemy(1), battle });
    expect(battle.attack(battle.own(1))).toEqual([damage]);
  },
);

test('nobody else takes more', () => {
  for (const [type, value] of [
    [306, '207,0.5'],
    [312, '2,0.5'],
    [323, '2,30,0.5'],
    [337, '1,0.5,0.5'],
    [341, '200,0.5'],
  ]) {
    // These rows repeat effects from the table above without their conditions: the default monster
    // isn't burning, has another vocation, little anger and full hit points, and the attacker
    // carries no buff.
    const battle = new TestBattle({ heroes: { 1: { effects: [1] } }, buffs, effects: { 1: { type, value } } });
    expect(battle.attack(battle.own(1)), `effect ${type}`).toEqual([100]);
  }
});

test('what a target gets during the attack does not count as what it had before', () => {
  const battle = new TestBattle({
    heroes: { 1: { effects: [1, 2] } }, buffs,
    effects: { 1: { type: 302, value: '1,1', effectnode: 5, targetid: 1 }, 2: { type: 306, value: '207,0.5' } },
  });
  // The burn arrives in the middle of this attack, and the damage still follows the state from
  // before it. The next attack finds the burn in place and does 150.
  expect(battle.attack(battle.own(1))).toEqual([100]);
  expect(battle.enemy(1).isHoldEffectBuffByType(BURN)).toBe(true);
  expect(battle.attack(battle.own(1))).toEqual([150]);
});

test.each([
  ['from a sex', 315, '1,-0.5', { sex: 1 }, 50],
  ['from burning attackers', 324, '207,-0.5', {}, 50],
  ['at first more than later', 332, '0.3,0.1,0.15', {}, 70],
])('less damage taken: %s', (_, type, value, monster, damage) => {
  const battle = new TestBattle({
    heroes: { 1: { effects: [1] } }, monsters: { 1: monster }, buffs, effects: { 1: { type, value } },
  });
  // Only the second case needs the burn; the other two are not affected by it.
  battle.buff(battle.enemy(1), 1);
  // The effect belongs to the defender here, so it is the monster that attacks.
  expect(battle.attack(battle.enemy(1))).toEqual([damage]);
});

test('extra critical chances add up', () => {
  const battle = new TestBattle({
    heroes: { 1: { effects: [1, 2], values: { 405: 2 } } }, buffs,
    effects: { 1: { type: 311, value: '207,0.2' }, 2: { type: 352, value: '1,0.3' } },
  });
  battle.buff(battle.enemy(1), 1);
  const notBlocked = 0.9;
  // The chances of 0.2 and 0.3 add up to 0.5. A draw of exactly 0.5 is still critical and doubles
  // the damage, while 0.51 below is not.
  battle.chances = [notBlocked, 0.5];
  expect(battle.attack(battle.own(1))).toEqual([200]);
  battle.chances = [notBlocked, 0.51];
  expect(battle.attack(battle.own(1))).toEqual([100]);
});

test('a sure critical hit is drawn between its bounds, and then never blocked', () => {
  const battle = new TestBattle({
    heroes: { 1: { effects: [1], values: { 403: 0.3, 405: 2 } } }, monsters: { 1: { values: { 401: 1 } } },
    effects: { 1: { type: 334, value: '2,0.1,0.5' } },
  });
  // 0.3 twice is above the upper bound
  battle.chances = [0.5];
  // The doubled chance of 0.6 is cut to 0.5, which the draw just meets. The monster would
  // otherwise block for certain, so 200 shows that the critical hit bypassed the block.
  expect(battle.attack(battle.own(1))).toEqual([200]);
  // Two draws are taken for the hit, although only one value was given above.
  expect(battle.draws).toBe(2);
  battle.chances = [0.51];
  // Just past the bound the hit is not critical, and the certain block halves it.
  expect(battle.attack(battle.own(1))).toEqual([50]);
});

test('thorns give part of a hit back: of blocked ones, or to heroes of the others', () => {
  const effects = {
    1: { type: 316, value: '0.2' },
    2: { type: 317, value: '0.1' },
    3: { type: 317, value: '0.1' },
    4: { type: 318, value: '0.5' },
  };
  const battle = new TestBattle({
    heroes: { 1: { effects: [1, 2, 3, 4], values: { 401: 0.5 } } }, effects, buffs: { 1: { type: 204, value: '1' } },
  });
  const enemy = battle.enemy(1);
  // Equal to the block chance of 0.5, so the hit is blocked and halved; 0.6 further down gets
  // through.
  battle.chances = [0.5];
  expect(battle.attack(enemy)).toEqual([50]);
  // The blocked hit returns 0.2 + 0.1 + 0.1 of its 50. The effect for unblocked hits stays out of
  // it.
  expect(enemy.getHP()).toBe(1000 - 50 * 0.4);
  battle.chances = [0.6];
  expect(battle.attack(enemy)).toEqual([100]);
  // Now only the effect for unblocked hits answers, with half of 100, and the supporting shares
  // don't count towards it.
  expect(enemy.getHP()).toBe(1000 - 50 * 0.4 - 100 * 0.5);
  battle.buff(battle.own(1), 1);
  expect(battle.attack(enemy)).toEqual([0]);
  expect(enemy.getAnger(), 'a shield took all: nothing strikes back, which would give anger').toBe(0);
});

test('a mecha feels no thorns', () => {
  const battle = new TestBattle({ mecha: 4, effects: { 1: { type: 318, value: '0.5' } }, tables: {
    skill_base: { 5: { type: 101, skilltype: 1, targetid: 1, effect: '1;' } },
  }, monsters: { 1: { skills: [5] } } });
  const mecha = battle.own(8);
  expect(battle.attack(mecha)).toEqual([101]);
  // Half of 101 would be far more than its single hit point, so a mecha that is still standing has
  // not been struck at all.
  expect(mecha.getHP()).toBe(1);
});

test('further damage by hit points, and by attack for each buff', () => {
  const byHp = new TestBattle({ heroes: { 1: { effects: [1] } }, effects: { 1: { type: 327, value: '0,0.05' } } });
  byHp.attack(byHp.own(1));
  // The plain hit does 100, and 0.05 of the attacker's 1000 hit points adds 50.
  expect(byHp.enemy(1).getHP()).toBe(1000 - 100 - 50);

  const byAttack = new TestBattle({
    heroes: { 1: { effects: [1, 2] } }, buffs,
    effects: { 1: { type: 328, value: '0.1,207,0.3' }, 2: { type: 329, value: '0.2' } },
  });
  // Three burns raise the chance from 0.1 to 0.4, so the draws of 0.4 and 0.41 lie on either side
  // of the border.
  for (let i = 0; i < 3; i++) byAttack.buff(byAttack.enemy(1), 1);
  const [notBlocked, notCritical] = [0.9, 0.9];
  byAttack.chances = [notBlocked, notCritical, 0.4];
  byAttack.attack(byAttack.own(1));
  // The supporting effect raises the share from 0.3 to 0.5 of an attack of 100.
  expect(byAttack.enemy(1).getHP()).toBe(1000 - 100 - 50);
  byAttack.chances = [notBlocked, notCritical, 0.41];
  byAttack.attack(byAttack.own(1));
  expect(byAttack.enemy(1).getHP()).toBe(1000 - 2 * 100 - 50);
});

test('burns are detonated, each for one more share', () => {
  const battle = new TestBattle({
    heroes: { 1: { effects: [1] } }, monsters: { 1: {}, 2: {}, 3: {} }, buffs,
    effects: { 1: { type: 330, value: '0.1', effectnode: 17 } },
  });
  battle.buff(battle.enemy(2), 1);
  for (let i = 0; i < 3; i++) battle.buff(battle.enemy(3), 1);
  battle.attack(battle.own(1));
  // One burn counts as two shares of 0.1 and three burns as four. Enemy 1 took the attack itself
  // and is left out.
  expect([2, 3].map((position) => battle.enemy(position).getHP())).toEqual([1000 - 20, 1000 - 40]);
  expect(battle.enemy(3).isHoldEffectBuffByType(BURN)).toBe(false);
});

test('an execution kills the weak, but no boss', () => {
  const battle = new TestBattle({
    heroes: { 1: { effects: [1] } }, monsters: { 1: {}, 2: {}, 3: { mt: 2 } },
    effects: { 1: { type: 339, value: '0.3', effectnode: 17, targetid: 2 } },
  });
  // 299 of 1000 is just under the limit of 0.3, so only being a boss can save enemy 3.
  for (const position of [2, 3]) battle.enemy(position).setHp(299);
  battle.attack(battle.own(1));
  expect([1, 2, 3].map((position) => battle.enemy(position).getHP())).toEqual([900, 0, 299]);
});

test('damage heals, and what shields took does not', () => {
  const battle = new TestBattle({
    heroes: { 1: { effects: [1] } }, effects: { 1: { type: 340, value: '0,0.5', effectnode: 9 } },
    buffs: { 1: { type: 204, value: '0.03' } },
  });
  battle.buff(battle.enemy(1), 1);
  // Lowered first to leave room for the healing.
  battle.own(1).setHp(500);
  battle.attack(battle.own(1));
  // The shield takes 30 of the 100, and half of the remaining 70 comes back.
  expect(battle.own(1).getHP()).toBe(500 + (100 - 30) / 2);
});

test('a hero draws the damage of an attack onto itself', () => {
  const drawn = { 1: { type: 344, value: '-0.5,0.2' } };
  const heroes = { 1: { effects: [1] }, 2: {} };
  const together = new TestBattle({ heroes, effects: drawn });
  // Enough anger for the skill, which reaches both heroes instead of one.
  together.enemy(1).setAnger(100);
  expect(together.attack(together.enemy(1))).toEqual([120, 50]);

  // also when each strike is seen to land by itself
  const single = new TestBattle({ heroes, effects: drawn });
  const enemy = single.enemy(1);
  enemy.setAnger(100);
  enemy.releaseSkill();
  const action = enemy.actionFire(enemy.getActionType());
  action.enter();
  // The other hero is struck before the one that draws the damage, so the shares must not depend
  // on the order of the strikes.
  for (const position of [2, 1]) action.execSingleTarget(single.own(position).getInfo().uid);
  expect([1, 2].map((position) => single.own(position).getHP())).toEqual([880, 950]);
});

test('power above the opponent’s raises an attribute', () => {
  const battle = new TestBattle({
    settings: { attMettle: 1, constantAM: 100, minAM: 0.5, defMettle: 1, constantDM: 100, minDM: 0.5 },
    heroes: { 1: { effects: [1, 2, 3, 4, 5], values: { 413: 300, 414: 100, 401: 0.1 } } },
    monsters: { 1: { values: { 414: 100, 401: 0.1 } } },
    effects: {
      1: { type: 401, value: '101,40' },
      2: { type: 403, value: '101,10' },
      3: { type: 345, value: '401,-0.15' },
      4: { type: 402, value: '201,20' },
      5: { type: 404, value: '201,4' },
    },
  });
  const [own, enemy] = [battle.own(1), battle.enemy(1)];
  // The effect of 40 and its addition of 10 make 50. The factor is 200 / 400 + 0.5 = 1, so the
  // attribute ends at 150.
  expect(own.getOffensiveTotalAttrVal(101, enemy)).toBe(100 + 50 * ((300 - 100) / (300 + 100) + 0.5));
  // Attribute 201 is raised only by the defensive pair of effects, which do not count on this
  // side.
  expect(own.getOffensiveTotalAttrVal(201, enemy)).toBe(0);
  // Taking 0.15 from 0.1 would fall below zero, and the result stops at 0.
  expect(enemy.getDefensiveTotalAttrVal(401, own)).toBe(0);
  // The lowering works only on the opponent of its holder, so the hero keeps its own 0.1.
  expect(own.getDefensiveTotalAttrVal(401, enemy)).toBe(0.1);
  // Here 20 and 4 add up to 24. The factor is again 1, as 100 / 200 + 0.5.
  expect(own.getDefensiveTotalAttrVal(201, enemy)).toBe(24 * (100 / (100 + 100) + 0.5));
});
