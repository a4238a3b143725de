import { expect, test } from 'vitest';
import { AirdropBuffSystem } from './AirdropBuffSystem.ts';
import { FightMath } from '../FightMath.ts';
import { TestBattle } from '../testing.ts';

const airdrop_triggerrewards = {
  1: { type: 1 },
  2: { type: 4, parameter: '1,101,50,5,60' },
  3: { type: 4, parameter: '1,0,0.5,0,60' },
  4: { type: 5, parameter: '0.2,1' },
  5: { type: 6, parameter: '0.5,60' },
  6: { type: 4, parameter: '2,101,50,2,60' },
};

function start() {
  const battle = new TestBattle({
    tables: { airdrop_triggerrewards }, heroes: { 1: {}, 4: {} }, monsters: { 1: { vocation: 1 }, 2: { vocation: 2 } },
    host: { averageAttack: () => 100 },
  });
  const system = AirdropBuffSystem.getInst();
  const attacks = () =>
    [battle.own(1), battle.own(4), battle.enemy(1), battle.enemy(2)].map((unit) => unit.getFinalAtk());
  return { battle, system, attacks };
}

test('an attribute for a group of heroes: until the next buff, and in the next wave too', () => {
  const { battle, system, attacks } = start();
  system.parseBuff(2);
  expect(attacks()).toEqual([150, 100, 100, 100]);
  system.parseBuff(6);
  expect(attacks()).toEqual([100, 100, 150, 100]);
  system.parseBuff(1);
  battle.battle.setState('loadRes');
  battle.tick();
  battle.until('InBattle');
  expect(attacks()).toEqual([100, 100, 150, 100]);
  system.terminate();
  expect(attacks()).toEqual([100, 100, 100, 100]);
});

test('healing acts once and ends the running buff', () => {
  const { battle, system, attacks } = start();
  system.parseBuff(2);
  battle.own(1).setHp(500);
  battle.own(4).setHp(0);
  system.parseBuff(4);
  expect([battle.own(1).getHP(), battle.own(4).getHP(), attacks()[0]]).toEqual([700, 0, 100]);
});

test('taps hit harder, and hits give more anger to the player’s side', () => {
  const { system } = start();
  system.parseBuff(3);
  expect([FightMath.characterAttack(), FightMath.characterSkillAttack()]).toEqual([150, 100]);
  system.parseBuff(5);
  // half of 0 lost, at least 1, and 5; half as much again
  expect([FightMath.hitRestoreRage(1, 0, 1000), FightMath.hitRestoreRage(2, 0, 1000)]).toEqual([9, 6]);
});
