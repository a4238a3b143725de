import { afterAll, expect, test } from 'vitest';
import { advance, nameOf, tap } from '../../src/engine/testing.ts';
import { when } from '../game/events.ts';
import { everyWindow, FRAME_MS, newestWindow, offered } from './everyWindow.ts';
import { isInReach } from './moves.ts';

/** There are many buttons. */
const LONG_MS = 600_000;
const LATE_MS = 150;
const BETWEEN_TAPS_MS = 60;

/** What the requests since the last look have cost: an opcode for each that took something. */
let paid: number[] = [];
let isPaying = false;
afterAll(when('spent', () => {
  isPaying = true;
}));
afterAll(when('answered', (_role, { opcode }) => {
  if (isPaying) paid.push(opcode);
  isPaying = false;
}));

test('two quick taps on a button pay once, also while the reply is on its way', async () => {
  const twice = new Set<string>();
  let payers = 0;
  await everyWindow('veteran', async (place, open, world) => {
    world.faults.late = LATE_MS;
    const window = newestWindow();
    for (let i = 0; i < offered().length; i++) {
      const button = offered()[i];
      if (!isInReach(button)) continue;
      const finger = button.toStage(button.width / 2, button.height / 2);
      paid = [];
      tap(finger);
      await advance(BETWEEN_TAPS_MS);
      tap(finger);
      await advance(2 * LATE_MS + 4 * FRAME_MS, FRAME_MS);
      payers += paid.length ? 1 : 0;
      if (new Set(paid).size < paid.length) twice.add(`${place}: ${nameOf(button)} ${paid}`);
      if (newestWindow() !== window) await open();
    }
    world.faults.late = 0;
  });
  expect([...twice]).toEqual([]);
  expect(payers).toBeGreaterThan(20);
}, LONG_MS);
