import { expect, test, vi } from 'vitest';
import { TOUCH_TAP } from '../../engine/events.ts';
import { advance, tap, tick } from '../../engine/testing.ts';
import { stage } from '../../engine/display/Stage.ts';
import { BaseUiView } from './BaseUiView.ts';
import { awaitPicture, showWhole } from './wholeViews.ts';

test('a window shows when its pictures are there, or have taken too long', async () => {
  const view = stage.addChild(new BaseUiView());
  const then = vi.fn();
  const seen = () => [view.alpha, then.mock.calls.length];

  const arrived = awaitPicture(view);
  showWhole(view, undefined, then);
  await tick();
  expect(seen()).toEqual([0, 0]);
  arrived();
  await advance(50);
  expect(seen()).toEqual([1, 1]);
  showWhole(view, undefined, then);
  expect(seen()).toEqual([1, 2]);

  awaitPicture(view);
  showWhole(view, undefined, then);
  await advance(500);
  expect(seen()).toEqual([1, 3]);

  // closed meanwhile, it is kept for its next opening
  showWhole(view, undefined, then);
  view.removeSelf();
  await tick();
  expect(seen()).toEqual([1, 3]);
});

test('what shows late takes taps when players have seen it', async () => {
  const view = stage.addChild(Object.assign(new BaseUiView(), { hollow: false }));
  const tapped = vi.fn();
  view.on(TOUCH_TAP, tapped);
  awaitPicture(view);
  showWhole(view, undefined, () => {});
  const counts = [];
  for (const pause of [350, 450, 450]) {
    await advance(pause);
    tap({ x: 50, y: 50 });
    counts.push(tapped.mock.calls.length);
  }
  expect(counts).toEqual([0, 1, 2]);
});
