import { setFlagsFromString } from 'node:v8';
import { runInNewContext } from 'node:vm';
import { ReferenceWave } from '../../src/battle/simulation/referenceWave.ts';
import type { Figure } from '../bench.ts';

const WARM_UP = 300;
const WAVES = 3000;
const MANY = 10_000;

/** How fast battles are simulated on one core, and what many of them leave behind. */
export async function measure(): Promise<Figure[]> {
  const wave = new ReferenceWave();
  const run = async (count: number) => {
    for (let seed = 1; seed <= count; seed++) {
      wave.play(seed);
      await undefined;
    }
  };
  await run(WARM_UP);
  const start = performance.now();
  await run(WAVES);
  const seconds = (performance.now() - start) / 1000;

  const before = heap();
  await run(MANY);
  return [
    { name: 'reference waves a second', value: WAVES / seconds, unit: '' },
    { name: `heap left by ${MANY} waves`, value: (heap() - before) / 1024, unit: 'KB' },
  ];
}

function heap() {
  setFlagsFromString('--expose-gc');
  const gc = runInNewContext('gc') as () => void;
  gc();
  gc();
  return process.memoryUsage().heapUsed;
}
