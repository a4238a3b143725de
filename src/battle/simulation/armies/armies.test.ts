/*
 * Checks turn order, damage statistics, defeat, unit descriptors, limits of hit points and anger,
 * and where attackers stand. Each test makes its own TestBattle with just the heroes, tables or
 * host answers that it needs. Where MonsterTest or FightMath is called directly, the battle is
 * still made first, for the tables and settings passed to it. Expected values are worked out by
 * hand from these small inputs.
 */
import { expect, test, vi } from 'vitest';
import { FightInit } from '../FightInit.ts';
import { FightMath } from '../FightMath.ts';
import { TestBattle } from '../testing.ts';
import { MonsterTest } from './MonsterTest.ts';
import { UnitArray } from './UnitArray.ts';

test('heroes act in pairs by their rank, then the mecha', () => {
  const battle = new TestBattle({ heroes: { 1: {}, 3: {}, 4: {} }, monsters: { 1: {}, 2: {}, 5: {} }, mecha: 4 });
  const order: string[] = [];
  for (const unit of [...battle.battle.getUnits(false), ...battle.battle.getUnits(true)]) {
    // Replaces each unit's turn with a note of who got it, so no skill is used and nobody falls
    // while the order is recorded.
    unit.enterPersonalRound = () => void order.push(`${unit.side === 1 ? 'own' : 'enemy'} ${unit.upos}`);
  }
  // Three heroes, three monsters and the mecha make seven turns; with fewer the loop would not
  // end.
  while (order.length < 7) battle.tick();
  expect(order).toEqual(['own 1', 'enemy 1', 'own 3', 'enemy 2', 'own 4', 'enemy 5', 'own 8']);
});

test('the average attack starts its sum at 1', () => {
  const { battle } = new TestBattle({
    heroes: { 1: { values: { 101: 100 } }, 2: { values: { 101: 200 } }, 3: { values: { 101: 299 } } },
  });
  // (1 + 100 + 200 + 299) / 3 is exactly 200; without the 1 it would be about 199.67.
  expect(battle.actArray.getHeroAvgAtk()).toBe(200);
});

test('who did best: heroes but not the mecha, and the lead character on a tie', () => {
  const { battle } = new TestBattle({ host: { player: () => ({ name: 'Lead', headPicture: 'p' }) } });
  const army = new UnitArray();
  // With no damage at all the percentage has to be 0, not the NaN of 0 / 0.
  expect(army.getBattleStat(0)).toMatchObject({ total: 0, percent: 0, mvpName: 'Lead' });
  army.addDmg(101, 201, 500, 1, 1);
  army.addDmg(50001, 201, 900, 8, 1);
  // The total is 500 + 900 + 300 = 1700. The mecha's 900 counts in it but can't be the best, so
  // the hero's 500 is, and 500 / 1700 gives 29 percent.
  expect(army.getBattleStat(300)).toMatchObject({ total: 1700, mvpDmg: 500, percent: 29 });
  expect(army.getBattleStat(500)).toMatchObject({ mvpDmg: 500, mvpName: 'Lead', quality: 0 });
  // Damage taken is summed per target whoever dealt it: 500 + 900.
  expect(army.def_damage).toEqual({ '201_1': 1400 });
  // The army above stands alone, so its damage must not show up in the battle's own statistics.
  expect(battle.getBattleStat().total).toBe(0);
});

test('a fatal blow: what it took counts for the statistics, all of it as the largest hit', () => {
  const battle = new TestBattle({ heroes: { 1: { values: { 101: 500 } } } });
  battle.enemy(1).setHp(120);
  battle.attack(battle.own(1));
  // The blow of 500 meets 120 hit points: the statistics take 120, the largest hit keeps 500 after
  // the attacker's position.
  expect([battle.battle.actArray.atk_damage, battle.battle.maxHurtString]).toEqual([{ '101_1': 120 }, '1:500']);
});

test('up to a level of the tutorial the player’s side can’t be beaten', () => {
  const { battle } = new TestBattle({ host: { invincibleLevel: () => 1 } });
  for (const unit of [...battle.getUnits(false), ...battle.getUnits(true)]) unit.setHp(0);
  expect([battle.actArray.isAllDead(), battle.pasArray.isAllDead()]).toEqual([false, true]);
});

test('descriptors count up, whoever they are for', () => {
  new TestBattle({ tables: { skin_base: { 5: { picture: 'p', distance: 40 } } }, settings: { size: 1.5 } });
  const monster = MonsterTest.getMonster({ id: 1, n: 'm', q: 1, sk1: 1, mr: 5, s: 1.2 });
  const hero = MonsterTest.getBaseMonster(101, 2, 5, 2);
  // Only the difference is compared, since the number itself depends on how many descriptors were
  // made before.
  expect(Number(hero.uid) - Number(monster.uid)).toBe(1);
  // The monster's own scale of 1.2 is multiplied by the size setting of 1.5; the hero has just the
  // setting. The range of 40 is the distance in the skin's row.
  expect([monster.scale, hero.scale, hero.range, hero.pos]).toEqual([1.8, 1.5, 40, 2]);
});

test('bounds of hit points and anger; what is no number is refused', () => {
  const { battle } = new TestBattle();
  const [unit] = battle.getUnits(false);
  unit.setHp(5000);
  unit.setAnger(5000);
  expect([unit.getHP(), unit.getAnger()]).toEqual([1000, 100]);
  const error = vi.spyOn(console, 'error').mockImplementation(() => {});
  unit.setHp(NaN);
  unit.setAnger(NaN);
  expect(error.mock.calls).toEqual([['setHp NaN ', NaN], ['setAnger NaN ', NaN]]);
  error.mockRestore();
  unit.setHp(-1);
  // Anger is still 100, so the refused NaN left the old value in place.
  expect([unit.getHP(), unit.getAnger()]).toEqual([0, 100]);
});

test('where an attacker stands', () => {
  new TestBattle({ tables: {
    fight_babycoordina: {
      1: { coordinate: '360,500', camp: 1, position: 100 }, 2: { coordinate: '600,300', camp: 2, position: 2 },
      3: { coordinate: '650,350', camp: 2, position: 5 }, 4: { coordinate: '620,200', camp: 3, position: 102 },
    },
  } });
  const attack = (type: number, side: number) =>
    FightMath.getAtkPos({ range: 30, coord: { x: 500, y: 400 }, side }, type);
  // The attacker stops 30, the target's range, short of it: left of a target of side 2, right of
  // one of side 1.
  expect([attack(1, 2), attack(1, 1)]).toEqual([{ x: 470, y: 400 }, { x: 530, y: 400 }]);
  // Here the target's coordinates don't matter: 360,500 from the table is shifted by 50, to the
  // right for side 1 and to the left for side 2.
  expect([attack(3, 1), attack(3, 2)]).toEqual([{ x: 410, y: 500 }, { x: 310, y: 500 }]);
  expect(attack(5, 2)).toEqual({ x: 620, y: 200 });

  const spot = (positions: number[]) =>
    FightMath.getLocal4Target(30, { targetid: 1 } as never, positions.map((pos) => ({ pos, side: 2 }))).coord;
  // Position 4 alone leads to spot 5, not to its own; with a target at 2 as well, spot 2 is taken
  // although 4 comes first in the list.
  expect([spot([4, 2]), spot([4])]).toEqual([FightInit.COORD_RIGHT[2], FightInit.COORD_RIGHT[5]]);
});
