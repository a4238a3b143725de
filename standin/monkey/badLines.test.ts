import { afterAll, expect, onTestFinished, test, vi } from 'vitest';
import type { DisplayObject } from '../../src/engine/display/DisplayObject.ts';
import { advance, tap } from '../../src/engine/testing.ts';
import { App } from '../../src/framework/App.ts';
import { ItemUtils } from '../../src/ui/items/ItemUtils.ts';
import { ToastUtils } from '../../src/ui/tips/ToastUtils.ts';
import { when } from '../game/events.ts';
import type { World } from '../game/World.ts';
import { eachButton, everyWindow, FRAME_MS } from './everyWindow.ts';

/** There are many buttons. */
const LONG_MS = 900_000;
/** `npm test` plays one part of the windows, `BAD_LINES=3` another one, `BAD_LINES=all` all of them. */
const PARTS = 12;
const { BAD_LINES = '4' } = process.env;
const share = BAD_LINES === 'all' ? undefined : { at: Number(BAD_LINES), of: PARTS };

const LATE_MS = 6000;
/** What a tap asks for leaves so soon. */
const ASKS_MS = 100;
const SHOWS_MS = 1200;
/** Wheels turn so long before they tell. */
const TELLS_MS = 12_000;
/** There it shows on the page itself. */
const ON_PAGE = /CoinSupplyView|MineWarShopView|saoBtn of SpaceTimeView/;

/** They open without a tap. */
const BY_ITSELF = /AirdropView|NoticeView|GunFightResultView/;

/** What the army wins by itself, meanwhile. */
const WAVE = 3530;

/** The requests since the last look that have brought more than they took. */
let winners: number[] = [];
const changes = new Map<number, number>();
const count = (sign: 1 | -1) => (_role: unknown, one: { id: number; count: number }) => void changes.set(one.id, (changes.get(one.id) ?? 0) + sign * one.count);
afterAll(when('gained', count(1)));
afterAll(when('spent', count(-1)));
afterAll(when('answered', (_role, { opcode }) => {
  if (opcode !== WAVE && [...changes.values()].some((change) => change > 0)) winners.push(opcode);
  changes.clear();
}));

/** What happens to the requests of a tap that has just asked for these opcodes. Done when the game has got over it. */
const faults: Record<string, (world: World, asked: readonly number[]) => Promise<void>> = {
  async late(world) {
    await advance(LATE_MS - ASKS_MS, 500);
    world.faults.late = 0;
  },
  async 'lost with the line'(world, asked) {
    world.faults.cut.add(asked[0]);
    await advance(3000, FRAME_MS);
    world.faults.cut.clear();
  },
};

test.each(Object.keys(faults))('what a tap has won shows when the reply is %s', async (fault) => {
  for (const level of ['error', 'warn', 'log'] as const) vi.spyOn(console, level).mockImplementation(() => {});
  const unseen: string[] = [];
  const broken: unknown[] = [];
  // what is never answered has been told to the player, whoever has asked
  const listeners = process.rawListeners('unhandledRejection') as ((reason: unknown) => void)[];
  process.removeAllListeners('unhandledRejection');
  process.on('unhandledRejection', (reason) => void (reason instanceof Error && broken.push(reason)));
  onTestFinished(() => {
    process.removeAllListeners('unhandledRejection');
    for (const listener of listeners) process.on('unhandledRejection', listener);
  });
  const sent = vi.spyOn(App.Socket, 'send');
  const award = vi.spyOn(ItemUtils, 'showAward');
  const lines = vi.spyOn(ItemUtils, 'showRealyItemGet');
  const tip = vi.spyOn(ToastUtils, 'showTipsDownToUp');
  const tried = new Set<string>();
  const act = async (world: World, button: DisplayObject, kind: string) => {
    for (const spy of [sent, award, lines, tip]) spy.mockClear();
    winners = [];
    changes.clear();
    const before = new Set(App.ViewMgr._opens.values());
    const hasOpened = () => [...App.ViewMgr._opens.values()].some((view) => !before.has(view) && !BY_ITSELF.test(view.constructor.name));
    world.faults.late = fault === 'late' ? LATE_MS : 2 * ASKS_MS;
    tap(button.toStage(button.width / 2, button.height / 2));
    await advance(ASKS_MS, FRAME_MS);
    const asked = sent.mock.calls.map(([{ protoType }]) => protoType).filter((opcode) => opcode !== WAVE);
    if (asked.length) await faults[fault](world, asked);
    world.faults.late = 0;
    await advance(asked.length ? SHOWS_MS : 300, FRAME_MS);
    if (!asked.some((opcode) => winners.includes(opcode))) return;
    const isTold = () => lines.mock.calls.length > 0 || award.mock.calls.some(([awards]) => awards?.length)
      || tip.mock.calls.some(([text]) => !text?.startsWith('网络')) || hasOpened();
    for (let waited = 0; waited < TELLS_MS && !isTold(); waited += SHOWS_MS) await advance(SHOWS_MS, FRAME_MS);
    if (!isTold() && !ON_PAGE.test(kind)) unseen.push(`${kind}: ${winners}`);
  };
  await everyWindow('veteran', (_place, open, world) => eachButton(open, tried, (button, kind) => act(world, button, kind)),
    { share });
  expect([unseen, broken]).toEqual([[], []]);
}, LONG_MS);
