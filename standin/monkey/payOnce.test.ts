import { afterAll, expect, test, vi } from 'vitest';
import { advance, tap } from '../../src/engine/testing.ts';
import { when } from '../game/events.ts';
import { eachButton, everyWindow, FRAME_MS } from './everyWindow.ts';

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
  const twice: string[] = [];
  const broken: unknown[] = [];
  // what the server refuses is told too
  vi.spyOn(console, 'error').mockImplementation((what) => void (what instanceof Error && broken.push(what)));
  const tried = new Set<string>();
  const payers = new Set<string>();
  await everyWindow('veteran', async (_place, open, world) => {
    world.faults.late = LATE_MS;
    await eachButton(open, tried, async (button, kind) => {
      const finger = button.toStage(button.width / 2, button.height / 2);
      paid = [];
      tap(finger);
      await advance(BETWEEN_TAPS_MS);
      tap(finger);
      await advance(2 * LATE_MS + 4 * FRAME_MS, FRAME_MS);
      if (paid.length) payers.add(kind);
      if (paid.length > 1) twice.push(`${kind}: ${paid}`);
    });
    world.faults.late = 0;
  });
  expect([twice, broken]).toEqual([[], []]);
  expect(payers.size).toBeGreaterThan(80);
}, LONG_MS);
