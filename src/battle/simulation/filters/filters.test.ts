/*
 * Runs a table of rules against two equal armies of six and compares the positions found. Each
 * case first sets the hit points of absent units to 0, then asks for the targets of one own unit.
 * The later tests cover what the table does not: an order of chance with a fixed random number,
 * rules that make a skill fail, and a kind that has no filter.
 */
import { expect, test, vi } from 'vitest';
import { runtime } from '../../../engine/loop.ts';
import { TestBattle } from '../testing.ts';
import { findTargets } from './TargetFilterFactory.ts';

const ENEMIES = 1;
const OWN = 2;

interface Case {
  rule: Record<string, number>;
  /** Positions held by the army that is searched. */
  held?: number[];
  /**
   * Position of the own unit that acts, 1 when left out.
   */
  from?: number;
  /**
   * Compared as a list, so the order counts: the strongest are 6 and then 5.
   */
  found: number[];
}

/**
 * Where 1, 3 and 5 are held, 5 has the wanted vocation 2, but the front row is not empty:
 * `preferred` falls back to 1 and 3, and the back row is not looked at.
 */
const cases: Record<string, Case> = {
  'the first row that holds anybody': { rule: { type: 1, position: 1, number: 2 }, held: [3, 4, 5, 6], found: [3] },
  'the other row when it is empty': { rule: { type: 1, position: 3, number: 2 }, held: [4, 5, 6], found: [4, 5] },
  'the own column first, then its neighbours': {
    rule: { type: 7, position: 1, number: 6 },
    from: 3,
    found: [3, 2, 1, 6, 5, 4],
  },
  'from the middle to the left first': {
    rule: { type: 7, position: 2, number: 6 },
    from: 2,
    found: [5, 4, 6, 2, 1, 3],
  },
  'no column among one’s own': {
    rule: { type: 7, range: OWN, position: 1, number: 6 },
    from: 3,
    found: [1, 2, 3, 4, 5, 6],
  },
  'no positions': { rule: { type: 7, position: -1, number: 6 }, found: [] },
  'oneself': { rule: { type: 3, range: OWN, position: 3, number: 1 }, from: 5, found: [5] },
  'nobody when the army is dead': { rule: { type: 3, position: 3, number: 1 }, held: [], found: [] },
  'the least anger, equals in order': { rule: { type: 4, position: 3, number: 3 }, found: [3, 4, 5] },
  'the strongest': { rule: { type: 5, position: 3, number: 2 }, found: [6, 5] },
  'a vocation': { rule: { type: 6, position: 3, number: 2, special: 2 }, found: [2, 5] },
  'any vocation of the near row before the right one behind': {
    rule: { type: 6, position: 1, number: 2, special: 2 },
    held: [1, 3, 5],
    found: [1, 3],
  },
  'the weakest by share of hit points': { rule: { type: 8, position: 3, number: 2 }, found: [4, 1] },
  'a region, all of it': { rule: { type: 9, position: 3, number: 1, special: 1 }, found: [1, 3, 5] },
  'who stands opposite': { rule: { type: 10, position: 3, number: 1 }, from: 5, found: [5] },
  'nobody opposite': { rule: { type: 10, position: 3, number: 1 }, from: 5, held: [1], found: [] },
  'the weakest of the others': { rule: { type: 11, range: OWN, position: 3, number: 1 }, from: 4, found: [1] },
};

// six of each side: anger 9 for 1 and 2, attack by position, vocations 1 to 3, region 1 at odd ones
function army() {
  // Attack grows with the position, so 6 ranks first; ((position - 1) % 3) + 1 gives vocation 2 to
  // positions 2 and 5.
  return Object.fromEntries(
    [1, 2, 3, 4, 5, 6].map((position) => [
      position,
      {
        values: { 101: 100 + position, 412: position < 3 ? 9 : 0 },
        vocation: ((position - 1) % 3) + 1,
        region: position % 2,
      },
    ]),
  );
}

test.each(Object.entries(cases))('%s', (_, { rule, held = [1, 2, 3, 4, 5, 6], from = 1, found }) => {
  const battle = new TestBattle({
    heroes: army(),
    monsters: army(),
    tables: { skill_target: { 9: { range: ENEMIES, ...rule } } },
  });
  // True asks for the enemies, also when the rule names no range, since undefined differs from
  // OWN.
  const searched = battle.battle.getUnits(rule.range !== OWN);
  for (const unit of searched) {
    // Whoever is not held dies first, even 1 or 4. Alive, 4 has the smallest share of hit points
    // and 1 the next, which the kinds 8 and 11 rely on.
    if (!held.includes(unit.upos)) unit.setHp(0);
    else if (unit.upos === 4) unit.setHp(100);
    else if (unit.upos === 1) unit.setHp(200);
  }
  const template = { range: ENEMIES, ...rule } as never;
  expect(findTargets(battle.own(from), template).map((unit) => unit.upos)).toEqual(found);
});

test('a choice of chance leaves the battle’s generator alone', () => {
  const battle = new TestBattle({ heroes: { 1: {} }, monsters: army() });
  const find = (position: number) =>
    findTargets(battle.own(1), { type: 2, range: ENEMIES, position, number: 4 } as never).map((unit) => unit.upos);
  // With 0.99 each step of `shuffled` swaps in the last entry: 1 to 6 become 6, 1, 2, 3, 4, 5, and
  // four are taken. With a preferred row only its three units come back, although the rule asks
  // for four.
  const random = vi.spyOn(runtime, 'random').mockReturnValue(0.99);
  expect([find(3), find(1), find(2), find(-1)]).toEqual([[6, 1, 2, 3], [3, 1, 2], [6, 4, 5], []]);
  expect(battle.draws).toBe(0);
  random.mockRestore();
});

test('a rule that makes no sense: the skill hits nobody and its unit makes no action', () => {
  const error = vi.spyOn(console, 'error').mockImplementation(() => {});
  // Rule 1 has an unknown range and rule 2 an unknown position; skill 6 is tied to rule 2 by its
  // `targetid`.
  const rules = { 1: { type: 1, range: 7, position: 1, number: 1 }, 2: { type: 1, range: 1, position: 7, number: 1 } };
  const battle = new TestBattle({ tables: {
    skill_target: rules, skill_base: { 6: { type: 101, skilltype: 1, targetid: 2 } },
  }, heroes: { 1: { skills: [1] }, 2: { skills: [6] }, 3: { skills: [77] } } });
  for (const position of [1, 2, 3]) {
    for (let i = 0; i < 2; i++) expect(battle.own(position).releaseSkill()).toBe(false);
  }
  // Six attempts leave three errors, so a repeated fault is not logged again. A missing skill
  // comes without an error object, hence the undefined.
  expect(error.mock.calls.map(([text, id, fault]) => [text, id, fault?.message])).toEqual([
    ['targets of skill', 1, '阵营筛选类型匹配不到！7'],
    ['targets of skill', 6, '站位筛选类型匹配不到！7'],
    ['no such skill', 77, undefined],
  ]);
  error.mockRestore();
});

test('an unknown kind looks for the nearest, and is told of once', () => {
  const debug = vi.spyOn(console, 'debug').mockImplementation(() => {});
  const battle = new TestBattle({ monsters: army() });
  const rule = { type: 99, range: ENEMIES, position: 1, number: 2 } as never;
  for (let i = 0; i < 2; i++) expect(findTargets(battle.own(1), rule).map((unit) => unit.upos)).toEqual([1, 2]);
  expect(debug).toHaveBeenCalledTimes(1);
  debug.mockRestore();
});
