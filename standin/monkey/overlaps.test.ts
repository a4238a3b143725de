import { afterEach, expect, test, vi } from 'vitest';
import { SceneId } from '../../src/core/kinds/SceneId.ts';
import { advance, resizeWindow, tap } from '../../src/engine/testing.ts';
import { giveLongNames } from '../game/longNames.ts';
import { eachButton, everyWindow, FRAME_MS, newestWindow } from './everyWindow.ts';
import { type Fault, findFaults } from './overlaps.ts';
import { isMeant, placeOf } from './skinPlace.ts';

/** What `npm run overlaps` wishes; `npm test` looks at a sixth of all windows, without their pop-ups, on a common phone. */
const { OVERLAPS: wish, OVERLAPS_PART: part = wish ? '1/1' : '1/6' } = process.env;
const SIZES = (wish ?? '720x1280').split(' ');
/** "2/5": the second fifth. */
const [PART, PARTS] = part.split('/').map(Number);
const SHARE = { at: PART - 1, of: PARTS };
/** There are many windows, and pages and pop-ups in them. */
const LONG_MS = 900_000;
const OPENS_MS = 600;
const MOVES_MS = 150;

let shortenNames = () => {};
afterEach(() => shortenNames());

/** What moves is on its way, and no fault. */
async function lastingFaults(): Promise<Fault[]> {
  const before = await findFaults();
  if (!before.length) return [];
  await advance(MOVES_MS, FRAME_MS);
  const after = await findFaults();
  return before.filter(({ object, what, box }) => after.some((one) =>
    one.object === object && one.what === what && Math.hypot(one.box.left - box.left, one.box.top - box.top) < 1));
}

test.each(SIZES)('at %s texts and buttons have their places for themselves', async (size) => {
  const [width, height] = size.split('x').map(Number);
  // the same pop-ups at every size
  const popups = wish !== undefined && size === SIZES[0];
  resizeWindow(width, height);
  // what the server refuses has been told to the player
  const { error } = console;
  vi.spyOn(console, 'error').mockImplementation((...what) => what.some((part) => part instanceof Object && 'state' in part) || error(...what));
  // between the findings
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  const found = new Map<string, string>();
  const tried = new Set<string>();
  const look = async (place: number) => {
    for (const { object, other, what } of await lastingFaults()) {
      const fault = `${placeOf(object)} ${what}`;
      if (found.has(fault) || isMeant(object) || (other && isMeant(other))) continue;
      found.set(fault, [newestWindow()!.constructor.name, place, ...(other ? [`by ${placeOf(other)}`] : [])].join(', '));
      // it takes long, and may be broken off
      if (wish) process.stdout.write(`${fault} (${found.get(fault)})\n`);
    }
  };
  await everyWindow('veteran', async (place, open) => {
    await look(place);
    if (popups) await eachButton(open, tried, async (button) => {
      tap(button.toStage(button.width / 2, button.height / 2));
      await advance(OPENS_MS, FRAME_MS);
      await look(place);
    });
  }, { scene: SceneId.IDLE, share: SHARE, prepare: (role) => void (shortenNames = giveLongNames(role)) });
  expect([...found].map(([fault, window]) => `${fault} (${window})`)).toEqual([]);
}, LONG_MS);
