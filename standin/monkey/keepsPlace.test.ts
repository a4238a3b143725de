import { expect, test, vi } from 'vitest';
import type { DisplayObject } from '../../src/engine/display/DisplayObject.ts';
import { socket } from '../../src/core/socket.ts';
import { stage } from '../../src/engine/display/Stage.ts';
import { now } from '../../src/engine/loop.ts';
import { advance, nameOf, until } from '../../src/engine/testing.ts';
import { App } from '../../src/framework/App.ts';
import { caughtUp } from '../../src/game/catchUp.ts';
import { CommonListBase } from '../../src/ui/lists/CommonListBase.ts';
import { everyWindow, FRAME_MS, newestWindow } from './everyWindow.ts';
import { shown } from './moves.ts';

/** There are many windows. */
const LONG_MS = 600_000;
/** `npm test` looks at one part of the windows, `KEEPS_PLACE=3` at another one, `KEEPS_PLACE=all` at all of them. */
const PARTS = 10;
const { KEEPS_PLACE = '6' } = process.env;
const share = KEEPS_PLACE === 'all' ? undefined : { at: Number(KEEPS_PLACE), of: PARTS };

/** How far a player has scrolled. */
const SCROLLED = 140;
const SETTLES_MS = 800;

interface Tabs extends DisplayObject { currentIndex: number; onButtonClick(index: number): void; dataList: readonly unknown[] }
const isTabs = (object: DisplayObject): object is Tabs => 'onButtonClick' in object && 'dataList' in object;

const inWindow = () => {
  stage.layoutNow();
  const view = newestWindow();
  return view ? [...shown(view)] : [];
};
const lists = () => inWindow().filter((object) => object instanceof CommonListBase);

/** Where the player is: the window, its tabs, and how far its lists are scrolled. */
const place = () => [
  newestWindow()?.constructor.name,
  ...inWindow().filter(isTabs).map((tabs) => `${nameOf(tabs)} at ${tabs.currentIndex}`),
  ...lists().map((list) => `${nameOf(list.parent ?? list)} scrolled ${Math.round(list.getScrollV())}, ${Math.round(list.getScrollH())}`),
];

test('who is somewhere in a window stays there while all data are fetched anew', async () => {
  for (const level of ['error', 'warn', 'log'] as const) vi.spyOn(console, level).mockImplementation(() => {});
  const moved: string[] = [];
  let [looked, fetched] = [0, 0];
  await everyWindow('veteran', async () => {
    if (!newestWindow()) return;
    inWindow().find(isTabs)?.onButtonClick(1);
    await advance(SETTLES_MS, FRAME_MS);
    for (const list of lists()) {
      const { contentHeight, height, contentWidth, width } = list.itemList;
      if (contentHeight > height + SCROLLED) list.setScrollV(SCROLLED);
      else if (contentWidth > width + SCROLLED) list.setScrollH(SCROLLED);
    }
    await advance(SETTLES_MS, FRAME_MS);
    const before = place();
    const sent = vi.spyOn(App.Socket, 'send');
    socket.lostAt = now();
    await until(caughtUp());
    fetched += sent.mock.calls.length;
    sent.mockRestore();
    await advance(SETTLES_MS, FRAME_MS);
    const after = place();
    looked++;
    if (before.join() !== after.join()) moved.push(`${before.join('; ')} → ${after.join('; ')}`);
  }, { share });
  expect(moved).toEqual([]);
  expect([looked > 10, fetched > 30 * looked]).toEqual([true, true]);
}, LONG_MS);
