import { expect, test } from 'vitest';
import { EventMgr } from '../../src/boot/EventMgr.ts';
import { BattleRaid } from '../../src/battle/presentation/stage/BattleRaid.ts';
import { DisplayObject } from '../../src/engine/display/DisplayObject.ts';
import { stage } from '../../src/engine/display/Stage.ts';
import { advance, nameOf } from '../../src/engine/testing.ts';
import { App } from '../../src/framework/App.ts';
import { LayerMgr } from '../../src/framework/views/LayerMgr.ts';
import { everyWindow, FRAME_MS } from './everyWindow.ts';

/** There are many windows. */
const LONG_MS = 600_000;
/** `npm test` looks at one part of the windows, `FORGETS=3` at another one, `FORGETS=all` at all of them. */
const PARTS = 8;
const { FORGETS = '1' } = process.env;
const share = FORGETS === 'all' ? undefined : { at: Number(FORGETS), of: PARTS };
const SETTLES_MS = 600;

test('what lasts as long as the game holds no part of a closed window: it would stay in memory for ever', async () => {
  await everyWindow('veteran', () => {}, { share });
  // also those that are kept for the next opening
  App.ViewMgr.clear();
  await advance(SETTLES_MS, FRAME_MS);
  // there is one battlefield, which lasts as well
  const isBattlefield = (part: DisplayObject | undefined): boolean => part !== undefined && (part instanceof BattleRaid || isBattlefield(part.parent));
  const lasting = { stage, bus: EventMgr.inst, ...Object.fromEntries(LayerMgr.layerMap) };
  const held = Object.entries(lasting).flatMap(([name, from]) => [...from.listeners(), ...from.listeners(true)].flatMap(({ type, owner }) => (
    owner instanceof DisplayObject && !owner.stage && !isBattlefield(owner) ? `${name} holds ${owner.constructor.name} ${nameOf(owner)} by "${type}"` : []
  )));
  expect([...new Set(held)]).toEqual([]);
}, LONG_MS);
