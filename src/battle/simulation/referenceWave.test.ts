import { expect, test } from 'vitest';
import { ReferenceWave } from './referenceWave.ts';

// Seed 12345 gives these draws: 0.413 0.014 0.352 | 0.221 0.265 | 0.204 0.720 0.014 | 0.027 | 0.329 ...

test('the first round, hit by hit', () => {
  const wave = new ReferenceWave();
  const hits: [position: number, damage: number][] = [];
  wave.battle.drawing = {
    createUnit: (unit) => ({ afterDamage: ({ damage }) => void hits.push([unit.upos, damage]) }),
  };
  wave.seed = 12345;
  wave.battle.setState('loadRes');
  wave.until('InBattle');
  while (hits.length < 5) wave.tick();

  const up = Math.ceil;
  expect(hits).toEqual([
    // A on C: attack 1000 and morale, defence 600; not blocked (0.15), critical (0.25), nothing extra (0.1)
    [1, up(1000 * 1.1 * (1 - 600 / 5600) * 1.5)],
    // C on A: neither blocked (0.1) nor critical (0.2)
    [1, up(700 * (1 - 500 / 5500))],
    // B stands behind its column, whose next neighbour is D: no critical hit (0.1), a quarter avoided (0.2)
    [2, up(800 * 1.1 * (1 - 300 / 5300) * (1 - 0.25))],
    // D on A: blocked (0.1)
    [1, up(600 * (1 - 500 / 5500) * 0.5)],
    // the mecha on D: the average of both heroes, which starts its sum at 1; nothing is drawn
    [2, up(((1 + 1000 * 1.1 + 800 * 1.1) / 2) * 0.8)],
  ]);
  expect(hits.map(([, damage]) => damage)).toEqual([1474, 637, 623, 273, 793]);
  expect(wave.draws).toBe(9);

  const state = (unit: ReturnType<typeof wave.own>) => [unit.getHP(), unit.getAnger()];
  // anger: 50 for acting, and for a hit 5 and half of the share of hit points lost, rounded up
  expect(state(wave.own(1))).toEqual([
    8000 * 1.2 - 637 - 273,
    50 + up(50 * (637 / 9600) + 5) + up(50 * (273 / 9600) + 5),
  ]);
  expect(state(wave.own(3))).toEqual([7000 * 1.2, 50 + 50]);
  expect(state(wave.enemy(1))).toEqual([9000 - 1474, up(50 * (1474 / 9000) + 5) + 50]);
  expect(state(wave.enemy(2))).toEqual([6000 - 623 - 793, up(50 * (623 / 6000) + 5) + 50 + up(50 * (793 / 6000) + 5)]);
});

test('a seed gives the same wave every time, whatever was fought before', () => {
  const wave = new ReferenceWave();
  const expected = { rst: '1:0.49;3:0.69|1:0.00;2:0.00,1:1474', rounds: 5, ticks: 748, draws: 59, state: 149708 };
  expect(wave.play(12345)).toEqual(expected);
  expect(wave.play(777)).not.toEqual(expected);
  expect(wave.play(12345)).toEqual(expected);
});

test('a tap draws its target from the same generator, and changes all that follows', () => {
  expect(new ReferenceWave().play(12345, { tap: true }))
    .toEqual({ rst: '1:0.49;3:0.69|1:0.00;2:0.00,1:1277', rounds: 6, ticks: 783, draws: 64, state: 206713 });
});
