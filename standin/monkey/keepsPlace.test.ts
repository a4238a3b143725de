import { expect, test, vi } from 'vitest';
import { GameData } from '../../src/core/GameData.ts';
import { socket } from '../../src/core/socket.ts';
import { ListRow } from '../../src/engine/components/ListRow.ts';
import { UiImage } from '../../src/engine/components/UiImage.ts';
import { Container } from '../../src/engine/display/Container.ts';
import type { DisplayObject } from '../../src/engine/display/DisplayObject.ts';
import { stage } from '../../src/engine/display/Stage.ts';
import { now } from '../../src/engine/loop.ts';
import { advance, nameOf, tap, until } from '../../src/engine/testing.ts';
import { Label } from '../../src/engine/text/Label.ts';
import { App } from '../../src/framework/App.ts';
import type { BaseUiView } from '../../src/framework/views/BaseUiView.ts';
import { caughtUp } from '../../src/game/catchUp.ts';
import { CommonListBase } from '../../src/ui/lists/CommonListBase.ts';
import type { World } from '../game/World.ts';
import { arrived, everyWindow, FRAME_MS, newestWindow } from './everyWindow.ts';
import { isInReach, shown } from './moves.ts';

/** There are many windows. */
const LONG_MS = 600_000;
/** `npm test` looks at one part of the windows, `KEEPS_PLACE=3` at another one, `KEEPS_PLACE=all` at all of them. */
const PARTS = 20;
const { KEEPS_PLACE = '6' } = process.env;
const share = KEEPS_PLACE === 'all' ? undefined : { at: Number(KEEPS_PLACE), of: PARTS };

/** How far a player has scrolled. */
const SCROLLED = 140;
const SETTLES_MS = 800;
/** Within a row, where it has nothing but its ground. */
const EDGE = 12;
const AWAY_MS = 500;
/** They count on. */
const FIGURES = /[\d.:]+/g;

interface Tabs extends DisplayObject { currentIndex: number; onButtonClick(index: number): void; dataList: readonly unknown[] }
const isTabs = (object: DisplayObject): object is Tabs => 'onButtonClick' in object && 'dataList' in object;

const inWindow = () => {
  stage.layoutNow();
  const view = newestWindow();
  return view ? [...shown(view)] : [];
};
const lists = () => inWindow().filter((object) => object instanceof CommonListBase);

/** The pictures and texts of a window, each with the row that it stands in. */
function looksOf(view: BaseUiView): Set<string> {
  const looks = new Set<string>();
  const look = (object: DisplayObject, row: string) => {
    if (!object.visible) return;
    if (object instanceof Label) looks.add(`${row}${object.text.replace(FIGURES, '#')}`);
    else if (object instanceof UiImage) looks.add(`${row}${String(object.source)}`);
    if (!(object instanceof Container)) return;
    for (const child of object.children) look(child, child instanceof ListRow ? `${row}row ${child.itemIndex}: ` : row);
  };
  stage.layoutNow();
  look(view, '');
  return looks;
}

/** Taps a second row. What is new by that in its window tells which row is chosen. */
async function choose(): Promise<() => string[]> {
  const view = newestWindow()!;
  const before = looksOf(view);
  const row = lists().flatMap(({ itemList }) => itemList.children).find((child) => child instanceof ListRow && child.itemIndex === 1 && isInReach(child));
  if (!row) return () => [];
  // beside its buttons, which may lead elsewhere
  tap(row.toStage(EDGE, row.height / 2));
  await advance(SETTLES_MS, FRAME_MS);
  await arrived();
  const chosen = [...looksOf(view)].filter((look) => !before.has(look));
  return () => {
    const looks = looksOf(view);
    return newestWindow() === view ? chosen.filter((look) => looks.has(look)) : [];
  };
}

/** Where the player is: the window, its tabs, and how far its lists are scrolled. */
const place = () => [
  newestWindow()?.constructor.name,
  ...inWindow().filter(isTabs).map((tabs) => `${nameOf(tabs)} at ${tabs.currentIndex}`),
  ...lists().map((list) => `${nameOf(list.parent ?? list)} scrolled ${Math.round(list.getScrollV())}, ${Math.round(list.getScrollH())}`),
];

/** What gets lost. Done when all data are there anew. */
const faults: Record<string, (world: World) => Promise<unknown>> = {
  'a reply'() {
    socket.lostAt = now();
    return until(caughtUp());
  },
  async 'the line'(world) {
    world.goAway();
    await advance(AWAY_MS, FRAME_MS);
    world.comeBack();
    do await advance(AWAY_MS, FRAME_MS); while (!world.playing().length || !GameData.readyNotify);
    await until(caughtUp());
  },
};

test.each(Object.entries(faults))('who is somewhere in a window stays there when %s gets lost', async (_what, lose) => {
  for (const level of ['error', 'warn', 'log'] as const) vi.spyOn(console, level).mockImplementation(() => {});
  const moved: string[] = [];
  let [looked, fetched] = [0, 0];
  await everyWindow('veteran', async (_place, _open, world) => {
    if (!newestWindow()) return;
    inWindow().find(isTabs)?.onButtonClick(1);
    await advance(SETTLES_MS, FRAME_MS);
    const choice = await choose();
    for (const list of lists()) {
      const { contentHeight, height, contentWidth, width } = list.itemList;
      if (contentHeight > height + SCROLLED) list.setScrollV(SCROLLED);
      else if (contentWidth > width + SCROLLED) list.setScrollH(SCROLLED);
    }
    await advance(SETTLES_MS, FRAME_MS);
    const before = [...place(), ...choice()];
    const sent = vi.spyOn(App.Socket, 'send');
    await lose(world);
    fetched += sent.mock.calls.length;
    sent.mockRestore();
    await advance(SETTLES_MS, FRAME_MS);
    const after = [...place(), ...choice()];
    looked++;
    const left = before.filter((one) => !after.includes(one));
    if (left.length) moved.push(`${before[0]}: ${left.join('; ')} → ${after.filter((one) => !before.includes(one)).join('; ')}`);
  }, { share });
  expect(moved).toEqual([]);
  expect([looked > 5, fetched > 30 * looked]).toEqual([true, true]);
}, LONG_MS);
