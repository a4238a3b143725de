/*
 * Taps repeatedly on the buttons of a share of the windows and gathers prices in `paid`, which
 * both the 'spent' listener and the mocked `platform.pay` fill. The first tap sorts the button: if
 * it costs, the button is done; if it sends something without a price, it counts as free and gets
 * up to ten taps instead of three. A price after that is wrong when the free button's window was
 * still there before the tap, or when another button took the tap.
 */
import { afterAll, expect, test, vi } from 'vitest';
import { platform } from '../../src/boot/PlatformAdapter.ts';
import { untilAnswered } from '../../src/boot/hosts/untilAnswered.ts';
import { PushButton } from '../../src/engine/components/PushButton.ts';
import { buttonOf, hitTest } from '../../src/engine/display/hits.ts';
import { stage } from '../../src/engine/display/Stage.ts';
import type { Point } from '../../src/engine/display/space.ts';
import { lastTapped } from '../../src/engine/display/taps.ts';
import { advance, tap } from '../../src/engine/testing.ts';
import { App } from '../../src/framework/App.ts';
import { when } from '../game/events.ts';
import { eachButton, everyWindow, FRAME_MS, newestWindow } from './everyWindow.ts';
import { asPrice } from './priceOn.ts';

/** There are many buttons. */
const LONG_MS = 1_200_000;
/** `npm test` plays one part of the windows, `FREE_FIRST=3` another one, `FREE_FIRST=all` all of them. */
const PARTS = 12;
const { FREE_FIRST = '0' } = process.env;
const share = FREE_FIRST === 'all' ? undefined : { at: Number(FREE_FIRST), of: PARTS };

const TAPS = 10;
/** Where the first tap has asked for nothing. */
const FEW = 3;
const APART_MS = 600;
/** People tap somewhere on a button: parts of its width and height, its middle first. */
const PLACES = [0.5, 0.15, 0.85];
const buttonAt = ({ x, y }: Point) => buttonOf(hitTest(stage, x, y));

let paid: string[] = [];
afterAll(when('spent', (_role, { id, count }) => void paid.push(asPrice(id, count))));

test('whoever taps on pays for nothing, where something was free or has opened a window', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const sent = vi.spyOn(App.Socket, 'send');
  const wrong: string[] = [];
  const tried = new Set<string>();
  let free = 0;
  await everyWindow('veteran', async (_place, open) => {
    vi.spyOn(platform, 'pay').mockImplementation(({ money }) => {
      paid.push(`¥${money}`);
      return untilAnswered(() => {});
    });
    await eachButton(open, tried, async (button, kind) => {
      // Nine points, the middle first, since both factors start with 0.5.
      const places = PLACES.flatMap((down) => PLACES.map((across) => button.toStage(across * button.width, down * button.height)));
      let [finger] = places;
      const window = newestWindow()?.constructor;
      sent.mockClear();
      paid = [];
      const aimed = buttonAt(finger);
      const isOther = (at: Point) => buttonAt(at) !== aimed && buttonAt(at) instanceof PushButton;
      // Taken before the first tap, so that `isOther` can tell afterwards which of these points
      // have gone to another push button.
      const own = places.filter((at) => buttonAt(at) === aimed);
      let isFree = false;
      // The bound is read anew in each round: a free first tap raises it from 3 to 10.
      for (let taps = 0; taps < (isFree ? TAPS : FEW); taps++) {
        // Has to be read before the tap, which may itself open or close a window.
        const isThere = newestWindow()?.constructor === window;
        tap(finger);
        const tapped = buttonOf(lastTapped()[0]);
        await advance(APART_MS, FRAME_MS);
        stage.layoutNow();
        // another button may have come below a part of it
        if (!taps) finger = own.find(isOther) ?? finger;
        // what costs from the start
        if (!taps && paid.length) return;
        if (!taps && sent.mock.calls.length) {
          isFree = true;
          free++;
        }
        if (paid.length && ((isFree && isThere) || tapped !== aimed)) wrong.push(`${kind}: ${paid}`);
        if (paid.length) return;
      }
    });
  }, { share });
  expect(wrong).toEqual([]);
  // Without this the test would also pass if no tap had ever been free.
  expect(free).toBeGreaterThan(10);
}, LONG_MS);
