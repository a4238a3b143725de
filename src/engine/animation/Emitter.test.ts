import { expect, test } from 'vitest';
import { stage } from '../display/Stage.ts';
import { advance } from '../testing.ts';
import { Emitter, type ParticleLook } from './Emitter.ts';

const SPARK: ParticleLook = { width: 4, height: 2, colours: [0xffffff], ms: [200, 300], speed: [50, 90], gravity: 100 };

test('particles come after their delay and go by themselves; too many and those off the stage are left out', async () => {
  const emitter = new Emitter();
  emitter.emit(SPARK, 5, 0, 0);
  expect(emitter.count).toBe(0);
  stage.addChild(emitter);
  emitter.emit(SPARK, 5, 10, 10, 400);
  await advance(450);
  expect(emitter.count).toBe(5);
  await advance(300);
  expect(emitter.count).toBe(0);
  emitter.emit(SPARK, 5000, 0, 0);
  expect(emitter.count).toBeLessThan(500);
  emitter.removeSelf();
  expect(emitter.count).toBe(0);
});
