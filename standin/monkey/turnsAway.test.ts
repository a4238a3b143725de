/*
 * Taps a button while replies are held back two seconds and, if that sent anything, opens another
 * window meanwhile. From there on it notes views that open and a change of scene, and the test
 * expects none. Buttons that sent nothing within 100 ms are passed over.
 */
import { expect, test, vi } from 'vitest';
import { openView, viewOf } from '../../src/core/views.ts';
import { isUnasked } from '../../src/engine/display/taps.ts';
import { advance, tap, until } from '../../src/engine/testing.ts';
import { App } from '../../src/framework/App.ts';
import { eachButton, everyWindow, FRAME_MS } from './everyWindow.ts';

/** There are many buttons. */
const LONG_MS = 900_000;
/** `npm test` plays one part of the windows, `TURNS_AWAY=3` another one, `TURNS_AWAY=all` all of them. */
const PARTS = 12;
const { TURNS_AWAY = '2' } = process.env;
const share = TURNS_AWAY === 'all' ? undefined : { at: Number(TURNS_AWAY), of: PARTS };

/** They come and go by themselves, and lie over nothing. */
const BESIDE = /NoticeView|AvatarScoreView|AirdropView/;
const LATE_MS = 2000;
const ASKS_MS = 100;
/** Animations may come after the reply. */
const SHOWS_MS = 3000;

test('on a slow line nothing opens over what players have turned to since they tapped', async () => {
  for (const level of ['error', 'warn', 'log'] as const) vi.spyOn(console, level).mockImplementation(() => {});
  const sent = vi.spyOn(App.Socket, 'send');
  const over: string[] = [];
  const tried = new Set<string>();
  await everyWindow('veteran', (_place, open, world) => eachButton(open, tried, async (button, kind) => {
    sent.mockClear();
    world.faults.late = LATE_MS;
    tap(button.toStage(button.width / 2, button.height / 2));
    await advance(ASKS_MS, FRAME_MS);
    // Read before the next window opens, whose own requests would otherwise count as the button's.
    const asked = sent.mock.calls.map(([{ protoType }]) => protoType);
    if (asked.length) {
      await advance(400, FRAME_MS);
      tap({ x: 1, y: 1 });
      // Where the bag is open already, the shop is opened instead, so that something new comes up.
      const name = viewOf('BagView') ? 'ShopMainView' : 'BagView';
      await until(openView(name));
      await advance(400, FRAME_MS);
      const scene = App.SceneMgr.getCurrScene();
      // Taken at least 900 ms after the tap (100 + 400 + 400), so what the tap opened at once
      // counts as old.
      const before = new Set(App.ViewMgr._opens.values());
      await advance(LATE_MS + SHOWS_MS, FRAME_MS);
      const news = [...App.ViewMgr._opens.values()].filter((view) => !before.has(view) && !isUnasked(view) && !view.makesRoom() && !BESIDE.test(view.constructor.name));
      if (App.SceneMgr.getCurrScene() !== scene) over.push(`${kind}: scene`);
      for (const view of news) over.push(`${kind}: ${view.constructor.name} (${asked})`);
    }
    world.faults.late = 0;
    await advance(300, FRAME_MS);
    // The detour has opened another window, so this one is asked for again, once replies are
    // prompt.
    if (asked.length) await open();
  }), { share });
  expect(over).toEqual([]);
}, LONG_MS);
