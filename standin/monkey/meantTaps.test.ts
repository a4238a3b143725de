/*
 * Taps one button, picks another one that lies elsewhere, and taps that after the time a player
 * needs to aim, while replies are held back for different lengths of time. The second tap counts
 * as lost if its button hears nothing or if its `Click` was not yet free to act. Buttons that have
 * moved or been covered in the meantime are left out.
 */
import { expect, test, vi } from 'vitest';
import { platform } from '../../src/boot/PlatformAdapter.ts';
import { untilAnswered } from '../../src/boot/hosts/untilAnswered.ts';
import { loadAllViews } from '../../src/core/views.ts';
import type { DisplayObject } from '../../src/engine/display/DisplayObject.ts';
import { buttonOf, hitTest } from '../../src/engine/display/hits.ts';
import type { Point } from '../../src/engine/display/space.ts';
import { stage } from '../../src/engine/display/Stage.ts';
import { TOUCH_TAP } from '../../src/engine/events.ts';
import { advance, nameOf, tap } from '../../src/engine/testing.ts';
import { Click } from '../../src/framework/behaviors/Click.ts';
import { eachButton, everyWindow, FRAME_MS, offered } from './everyWindow.ts';

/** There are many buttons. */
const LONG_MS = 1_200_000;
/** `npm test` plays one part of the windows, `MEANT_TAPS=3` another one, `MEANT_TAPS=all` all of them. */
const PARTS = 12;
const { MEANT_TAPS = '0' } = process.env;
const share = MEANT_TAPS === 'all' ? undefined : { at: Number(MEANT_TAPS), of: PARTS };

/** Replies come before, together with and after the next tap. */
const REPLIES = [60, 600, 1500];
/** From a look at the next button to the tap on it. The results of fights take as long to come in. */
const AIMS_MS = 1000;
const middleOf = (button: DisplayObject) => button.toStage(button.width / 2, button.height / 2);
const isThere = (button: DisplayObject, { x, y }: Point) => buttonOf(hitTest(stage, x, y)) === button;
const FAR = 60;

test('whoever goes on to another button that lies there gets it, whether the last reply is there or not', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const lost: string[] = [];
  const tried = new Set<string>();
  let count = 0;
  await everyWindow('veteran', async (_place, open, world) => {
    vi.spyOn(platform, 'pay').mockImplementation(() => untilAnswered(() => {}));
    await loadAllViews();
    await eachButton(open, tried, async (button, kind) => {
      const finger = middleOf(button);
      // The next tap falls 1300 ms after this one: replies after 60 or 600 ms are there by then,
      // those after 1500 ms are not.
      world.faults.late = REPLIES[tried.size % REPLIES.length];
      tap(finger);
      await advance(300, FRAME_MS);
      const others = offered().filter((other) => {
        const at = middleOf(other);
        return other.getComponent(Click) && Math.hypot(at.x - finger.x, at.y - finger.y) > FAR && isThere(other, at);
      });
      // With no other button the remainder is NaN and `next` undefined, so the check below skips
      // this round.
      const next = others[tried.size % others.length];
      const at = next && middleOf(next);
      await advance(AIMS_MS, FRAME_MS);
      stage.layoutNow();
      // Asked again after the wait, at the place aimed for: a reply may have changed the window.
      if (at && isThere(next, at)) {
        count++;
        // Read before the tap, which may change it.
        const isFree = next.getComponent(Click)!.isMissionCompleted;
        const heard = vi.fn();
        next.on(TOUCH_TAP, heard);
        tap(at);
        next.remove(TOUCH_TAP, heard);
        if (!heard.mock.calls.length || !isFree) lost.push(`${kind}, then ${nameOf(next)}`);
      }
      // Longer than the latest reply, so that nothing of this round reaches the next one.
      await advance(2000, FRAME_MS);
      world.faults.late = 0;
    });
  }, { share });
  expect(lost).toEqual([]);
  expect(count).toBeGreaterThan(30);
}, LONG_MS);
