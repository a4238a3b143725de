/*
 * Taps seven times on one spot of a button, 900 ms apart, with replies held back 600 ms, and
 * gathers the ids that the `spent` event reports. Once something else lies on that spot after a
 * payment, the ids paid so far are kept, and the test fails if a later tap pays one of them again.
 */
import { afterAll, expect, test, vi } from 'vitest';
import { platform } from '../../src/boot/PlatformAdapter.ts';
import { untilAnswered } from '../../src/boot/hosts/untilAnswered.ts';
import { loadAllViews } from '../../src/core/views.ts';
import { buttonOf, hitTest } from '../../src/engine/display/hits.ts';
import { stage } from '../../src/engine/display/Stage.ts';
import { advance, tap } from '../../src/engine/testing.ts';
import { when } from '../game/events.ts';
import { eachButton, everyWindow, FRAME_MS } from './everyWindow.ts';

/** There are many buttons. */
const LONG_MS = 1_200_000;
/** `npm test` plays one part of the windows, `TAPS_ON=3` another one, `TAPS_ON=all` all of them. */
const PARTS = 12;
const { TAPS_ON = '0' } = process.env;
const share = TAPS_ON === 'all' ? undefined : { at: Number(TAPS_ON), of: PARTS };
const TAPS = 7;
const APART_MS = 900;
const REPLY_MS = 600;

/**
 * Each button gets a new array; the listener reads the variable anew, so it pushes into the
 * current one.
 */
let paid: (number | string)[] = [];
afterAll(when('spent', (_role, { id }) => void paid.push(id)));

test('whoever taps on where they have paid doesn\'t tap the window away that tells of it, to pay again', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const again: string[] = [];
  const tried = new Set<string>();
  let windows = 0;
  await everyWindow('veteran', async (_place, open, world) => {
    vi.spyOn(platform, 'pay').mockImplementation(() => untilAnswered(() => {}));
    await loadAllViews();
    await eachButton(open, tried, async (button, kind) => {
      const isOnce = button.taps === 'once';
      const finger = button.toStage(button.width / 2, button.height / 2);
      world.faults.late = REPLY_MS;
      paid = [];
      let told: typeof paid | undefined;
      for (let taps = 0; taps < TAPS; taps++) {
        tap(finger);
        await advance(APART_MS, FRAME_MS);
        // A copy, since `paid` goes on growing, and `??=` keeps the first. If 7 is paid, the
        // button is covered and 7 is paid again, `told` is [7] and `paid` [7, 7], whose slice from
        // 1 shows the repeat.
        if (paid.length && buttonOf(hitTest(stage, finger.x, finger.y)) !== button) told ??= [...paid];
      }
      world.faults.late = 0;
      if (!isOnce || !told) return;
      windows++;
      if (paid.slice(told.length).some((id) => told.includes(id))) again.push(`${kind}: ${paid.join(', ')}`);
    });
  }, { share });
  expect(again).toEqual([]);
  // Without this the test would pass even if no tap ever paid.
  expect(windows).toBeGreaterThan(0);
}, LONG_MS);
