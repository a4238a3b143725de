import { expect, test } from 'vitest';
import type { AIUnit } from '../units/AIUnit.ts';
import { PursuitSkill } from '../skills/Skill.ts';
import { TestBattle } from '../testing.ts';

type Values = Record<number, number>;

// by the ids of attributes: 100 attack against no defence, but for what is named
test.each<[string, { own?: Values; enemy?: Values; chances?: number[]; damage: number; draws?: number }]>([
  ['defence', { enemy: { 201: 5000 }, damage: 50 }],
  ['never nothing', { own: { 101: 0 }, damage: 1 }],
  ['a bonus less the reduction', { own: { 415: 0.5 }, enemy: { 416: 0.25 }, damage: 125 }],
  ['a reduction has a limit', { enemy: { 416: 7 }, damage: 10 }],
  ['usual skills', { own: { 409: 0.5, 407: 3 }, enemy: { 410: 0.25, 408: 3 }, damage: 125 }],
  ['anger skills', { own: { 407: 0.5, 409: 3, 412: 100 }, enemy: { 408: 0.25, 410: 3 }, damage: 125 }],
  ['blocked', { own: { 402: 0.25 }, enemy: { 401: 0.5 }, chances: [0.25], damage: 50, draws: 1 }],
  ['not blocked', { own: { 402: 0.25 }, enemy: { 401: 0.5 }, chances: [0.26], damage: 100 }],
  ['critical', { own: { 403: 0.5, 405: 2 }, enemy: { 404: 0.25, 411: 0.5 }, chances: [1, 0.25], damage: 150 }],
  ['not critical', { own: { 403: 0.5, 405: 2 }, enemy: { 404: 0.25 }, chances: [1, 0.26], damage: 100 }],
  ['blocked, with more damage, of which some is avoided', {
    own: { 417: 0.5, 418: 0.75 }, enemy: { 401: 0.5, 419: 0.5, 420: 0.25 },
    chances: [0.5, 0.5, 0.5], damage: 75, draws: 3,
  }],
  ['almost all avoided', { enemy: { 419: 1, 420: 3 }, damage: 10, draws: 3 }],
])('a hit: %s', (_, { own = {}, enemy = {}, chances = [], damage, draws = 2 }) => {
  const battle = new TestBattle({ heroes: { 1: { values: own } }, monsters: { 1: { values: enemy } } });
  battle.chances = [...chances];
  expect([battle.attack(battle.own(1)), battle.draws]).toEqual([[damage], draws]);
});

const VERTIGO = { 1: { type: 201 } };
const PROTECT_TIME = 2000;

/** The first hero attacks three enemies, and one strike is seen to land. */
function strikeOnce() {
  const battle = new TestBattle({
    heroes: { 1: { values: { 412: 100 } } }, monsters: { 1: {}, 2: {}, 3: {} }, buffs: VERTIGO,
  });
  const own = battle.own(1);
  own.releaseSkill();
  const action = own.actionFire(own.getActionType());
  action.enter();
  const strike = () => action.execSingleTarget(battle.enemy(2).getInfo().uid);
  strike();
  strike();
  return { battle, own, action, left: () => [1, 2, 3].map((position) => battle.enemy(position).getHP()) };
}

test('strikes that nobody sees land together at last; all are drawn again, none hurts twice', () => {
  const { battle, action, left } = strikeOnce();
  expect([left(), battle.draws]).toEqual([[1000, 900, 1000], 2]);
  expect([action.Update(PROTECT_TIME - 1), left()]).toEqual([false, [1000, 900, 1000]]);
  expect([action.Update(1), left()]).toEqual([true, [900, 900, 900]]);
  expect(battle.draws).toBe(2 + 3 * 2);
});

test('who is stunned in the middle of an attack strikes no more', () => {
  const { battle, own, action, left } = strikeOnce();
  battle.buff(own, 1);
  expect([action.Update(PROTECT_TIME), left()]).toEqual([true, [1000, 900, 1000]]);
});

test('a pursuit gives no anger, neither to who strikes nor to who is struck', () => {
  const battle = new TestBattle();
  const units: AIUnit[] = [battle.own(1), battle.enemy(1)];
  units[0].addPursuitSkill(new PursuitSkill(3, 1));
  expect(battle.attack(units[0])).toEqual([100]);
  expect(units.map((unit) => unit.getAnger())).toEqual([0, 0]);
});
