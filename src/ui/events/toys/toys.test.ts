import { beforeEach, expect, test } from 'vitest';
import { login } from '../../../../standin/login.ts';
import { stage } from '../../../engine/display/Stage.ts';
import { advance, tick } from '../../../engine/testing.ts';
import { CapsuleMachine } from './CapsuleMachine.ts';
import { Die } from './Die.ts';
import { DigPlot } from './DigPlot.ts';
import { PrizeRing } from './PrizeRing.ts';
import { PrizeWheel } from './PrizeWheel.ts';
import { rushing, staged } from './rhythms.ts';
import { RunningLight } from './RunningLight.ts';
import { ScratchCard } from './ScratchCard.ts';
import type { Toy } from './Toy.ts';
import { TurningCard } from './TurningCard.ts';
import { Walker } from './Walker.ts';

const AWARD = { k: 1, v: 5 };
const PLACES = Array.from({ length: 8 }, (_, i) => ({ x: i * 120, y: 0 }));

/** Each toy at play, and how it stands afterwards. */
const toys: [name: string, play: () => [Toy, Promise<boolean>, () => unknown], after: unknown][] = [
  ['die', () => {
    const die = stage.addChild(new Die());
    return [die, die.throwTo(4), () => die.face];
  }, 4],
  ['card', () => {
    const card = stage.addChild(new TurningCard());
    return [card, card.turn(AWARD), () => card.isOpen];
  }, true],
  ['scratch card', () => {
    const card = stage.addChild(new ScratchCard());
    return [card, card.scratch(AWARD), () => card.isOpen];
  }, true],
  ['wheel', () => {
    const wheel = stage.addChild(new PrizeWheel());
    return [wheel, wheel.turn(3), () => wheel.angle % 360];
  }, 252],
  ['ring', () => {
    const ring = stage.addChild(new PrizeRing());
    ring.setPlaces(PLACES);
    return [ring, ring.run(5), () => ring.cells.findIndex(({ isLit }) => isLit)];
  }, 5],
  ['plot', () => {
    const plot = stage.addChild(new DigPlot());
    return [plot, plot.dig('open', AWARD), () => plot.imgOpen.visible];
  }, true],
  ['machine', () => {
    const machine = stage.addChild(new CapsuleMachine());
    return [machine, machine.draw(5), () => machine.isPlaying];
  }, false],
  ['walker', () => {
    const walker = stage.addChild(new Walker());
    return [walker, walker.walk([{ x: 50, y: 10 }, { x: 90, y: 30, facing: -1 }]), () => [walker.x, walker.y, walker.scaleX]];
  }, [90, 30, -1]],
];

beforeEach(() => login());

test.each(toys)('%s: who waits for it hears of its end, also when the page closes in between', async (_name, play, after) => {
  const [, seen, state] = play();
  await advance(9000);
  expect([await seen, state()]).toEqual([true, after]);

  const [toy, broken, rest] = play();
  await advance(120);
  expect(toy.isPlaying).toBe(true);
  toy.removeSelf();
  expect([await broken, rest()]).toEqual([false, after]);
});

test('a light comes to rest on its cell, at the pace that was asked for', async () => {
  const passed: number[] = [];
  const light = new RunningLight(10, (cell) => passed.push(cell));
  let ended = 0;
  const run = async (target: number, rhythm = staged([[20, 50], [10, 100], [Infinity, 200]], 40)) => {
    passed.length = ended = 0;
    for (const done = light.run(target, rhythm).then(() => (ended = 1)); !ended; await tick(50)) void done;
    return [light.at, passed.length];
  };
  expect(await run(2)).toEqual([2, 43]);
  // it goes on from where it stands
  expect(await run(2)).toEqual([2, 40]);
  // a prize that the ring doesn't have
  expect((await run(99))[1]).toBeGreaterThan(30);
  light.at = -1;
  expect(await run(3, rushing(300, 3000, 4000))).toEqual([3, 54]);
});
