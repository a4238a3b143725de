import { afterAll, expect, test, vi } from 'vitest';
import { platform } from '../../src/boot/PlatformAdapter.ts';
import { untilAnswered } from '../../src/boot/hosts/untilAnswered.ts';
import { advance, tap } from '../../src/engine/testing.ts';
import { when } from '../game/events.ts';
import { eachButton, everyWindow, FRAME_MS } from './everyWindow.ts';
import { asPrice, priceOn } from './priceOn.ts';

/** There are many buttons. */
const LONG_MS = 1_200_000;
/** What `npm run monkey` wishes. */
const { seed = 0, minutes = 0 } = JSON.parse(process.env.MONKEY ?? '{}') as { seed?: number; minutes?: number };

/** Impatient fingers: so many taps, so far apart. */
const FINGERS = [{ count: 2, apart: 100 }, { count: 2, apart: 180 }, { count: 2, apart: 250 }, { count: 8, apart: 150 }];
const REPLIES = [20, 60, 150];
const WAYS = FINGERS.flatMap((finger) => REPLIES.map((late) => ({ ...finger, late })));
type Way = (typeof WAYS)[number];

/** What the requests since the last look have taken: the prices of each that took something. */
let paid: string[][] = [];
let price: string[] = [];
afterAll(when('spent', (_role, { id, count }) => {
  price.push(asPrice(id, count));
}));
afterAll(when('answered', () => {
  if (price.length) paid.push(price);
  price = [];
}));

/** `npm test` visits every fifth place. */
const SOME = { at: 0, of: 5 };

/** Taps each button of the game, or of some places, in one of the ways. */
async function tapAll(wayOf: (button: number) => Way, share?: typeof SOME) {
  const wrong: string[] = [];
  const broken: unknown[] = [];
  // what the server refuses is told too
  vi.spyOn(console, 'error').mockImplementation((what) => void (what instanceof Error && broken.push(what)));
  const tried = new Set<string>();
  const payers = new Set<string>();
  await everyWindow('veteran', async (_place, open, world) => {
    vi.spyOn(platform, 'pay').mockImplementation(({ money }) => {
      paid.push([`¥${money}`]);
      return untilAnswered(() => {});
    });
    await eachButton(open, tried, async (button, kind) => {
      const { count, apart, late } = wayOf(tried.size);
      const finger = button.toStage(button.width / 2, button.height / 2);
      const shown = priceOn(button);
      const isStep = button.taps === 'step';
      world.faults.late = late;
      paid = [];
      for (let taps = 0; taps < count; taps++) {
        tap(finger);
        await advance(apart, FRAME_MS);
      }
      await advance(Math.max(2 * late + 4 * FRAME_MS - apart, FRAME_MS), FRAME_MS);
      world.faults.late = 0;
      if (!paid.length) return;
      payers.add(kind);
      if (isStep) return;
      // one tap may use things of several kinds, each by a request of its own
      const taken = paid.flatMap((prices) => [...new Set(prices.map((one) => one.replace(/[\d.]+\w?$/, '')))]);
      if (new Set(taken).size < taken.length || (shown && String(paid[0]) !== shown)) {
        wrong.push(`${kind}, ${count} taps ${apart} ms apart, replies after ${late} ms: ${shown ?? ''}, but paid ${paid.join(' and ')}`);
      }
    });
  }, { share });
  expect([wrong, broken]).toEqual([[], []]);
  return { payers, tried };
}

test.skipIf(minutes)('impatient taps on a button pay once, and what stood on it', async () => {
  const { payers } = await tapAll((button) => WAYS[button % WAYS.length], SOME);
  expect(payers.size).toBeGreaterThan(20);
}, LONG_MS);

const end = performance.now() + minutes * 60_000;
/** Each seed begins with another one. */
const inTurn = WAYS.map((_, i) => WAYS[(seed + i) % WAYS.length]);
test.runIf(minutes).each(inTurn)('$count taps $apart ms apart, replies after $late ms: every button pays once', async (way) => {
  if (performance.now() > end) return;
  const { payers, tried } = await tapAll(() => way);
  expect(payers.size).toBeGreaterThan(80);
  // also what stands on the lands of wars
  for (const land of ['LegionWarSceneView', 'GunFightSceneView']) expect([...tried].some((kind) => kind.startsWith(land))).toBe(true);
}, LONG_MS);
