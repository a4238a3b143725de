/*
 * Lets the monkey play at random in one of two ways. With `minutes` set in `MONKEY` it plays until
 * the time is up, writes faults out as they come and lists the views it has never seen; otherwise
 * three fixed seeds are played briefly.
 */
import { expect, test } from 'vitest';
import type { Feature } from '../../src/core/Feature.ts';
import * as features from '../../src/game/features.ts';
import * as firstFeatures from '../../src/game/firstFeatures.ts';
import { playAtRandom } from './Monkey.ts';

/** What `npm run monkey` wishes. */
const { seed, minutes, about } = JSON.parse(process.env.MONKEY ?? '{}') as { seed?: number; minutes?: number; about?: string };
const LONG_MS = 3_600_000;
const tell = (text: string) => void process.stdout.write(`${text}\n\n`);

test.runIf(minutes)('random play for some minutes', async () => {
  const end = performance.now() + minutes! * 60_000;
  let played = 0;
  // The comparison with 0 is only there to store the count. Once time is up it is not reached, so
  // `played` stays one behind, hence the `+ 1` below.
  const isOver = (visits: number) => performance.now() > end || (played = visits) < 0;
  const seen = new Set<string>();
  const reports = await playAtRandom({ seed: seed!, moves: 100, about, isOver, onFault: tell, seen });
  const screens = Object.values({ ...features, ...firstFeatures }).flatMap((feature: Feature) => Object.keys(feature.views ?? {}));
  tell(`never seen: ${screens.filter((name) => !seen.has(name)).join(' ')}`);
  tell(`seed ${seed}: ${played + 1} visits, ${reports.length} faults`);
  expect(reports.length).toBe(0);
}, LONG_MS);

test.skipIf(minutes).each([1, 2, 3])('random play, seed %i', async (fixed) => {
  expect(await playAtRandom({ seed: fixed, moves: 40, isOver: (visits) => visits === 1 })).toEqual([]);
});
