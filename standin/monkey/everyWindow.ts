import { held } from '../../src/core/attention.ts';
import { commands, route, ROUTE_CUSTOM } from '../../src/core/route.ts';
import type { Container } from '../../src/engine/display/Container.ts';
import type { DisplayObject } from '../../src/engine/display/DisplayObject.ts';
import { own } from '../../src/engine/display/own.ts';
import { stage } from '../../src/engine/display/Stage.ts';
import { TOUCH_TAP } from '../../src/engine/events.ts';
import { runtime, wallTime } from '../../src/engine/loop.ts';
import { advance, nameOf } from '../../src/engine/testing.ts';
import { App } from '../../src/framework/App.ts';
import { BaseUiView } from '../../src/framework/views/BaseUiView.ts';
import { furnish } from '../game/game.ts';
import { seasonedWith } from '../game/guide/guide.ts';
import { makeVeteran } from '../game/veteran.ts';
import { type Role, World } from '../game/World.ts';
import { enter } from '../login.ts';
import { isInReach, shown } from './moves.ts';
import { occasions, openingOf, orderAll } from './occasions.ts';

/** Frames of a slow phone are enough to look at windows. */
export const FRAME_MS = 50;
/** What lies over all windows, or beside them. */
const BESIDE = /Notice|StatusBar|Guide|ChatMini|AvatarScore/;

export function newestWindow(): BaseUiView | undefined {
  return [...shown(stage)]
    .filter((object): object is BaseUiView => object instanceof BaseUiView && !object.makesRoom() && !BESIDE.test(object.constructor.name)).at(-1);
}

/** Takes taps now, and doesn't scroll away under what stands beside its list. */
function isOffered(object: DisplayObject): boolean {
  for (let at: Container | undefined = object.parent; at; at = at.parent) {
    if (!at.touchChildren || at[own].clipped) return false;
  }
  return object.has(TOUCH_TAP) && object.touchEnabled && !('enabled' in object && !object.enabled);
}

/** What the newest window offers to a finger. */
export function offered(): DisplayObject[] {
  stage.layoutNow();
  const view = newestWindow();
  return view ? [...shown(view)].filter(isOffered) : [];
}

/** Clouds cover a land until it stands. */
export async function arrived() {
  for (let waits = 0; waits < MOST_WAITS && held().has('travel'); waits++) await advance(WAIT_MS, FRAME_MS);
}

/** A countdown is the same button each second. */
const SECONDS = /\d+ ?秒/;
const WAIT_MS = 300;
const MOST_WAITS = 20;
const LEAVES = /[bB]ack|[cC]lose/;
/** A window may open itself anew for ever. */
const MOST = 80;

/**
 * Tries each kind of button of a window, and of the windows that it leads to, once. `tried` holds the kinds; a button's
 * words tell it from others of its row.
 */
export async function eachButton(open: () => Promise<void>, tried: Set<string>, act: (button: DisplayObject, kind: string) => Promise<unknown>) {
  const first = newestWindow()?.constructor;
  const kindOf = (button: DisplayObject) =>
    [newestWindow()?.constructor.name, nameOf(button), 'label' in button && String(button.label).replace(SECONDS, '')].join(' ');
  const next = () => {
    stage.layoutNow();
    const view = newestWindow();
    return view && [...shown(view)].find((object) => {
      const takesTaps = object.has(TOUCH_TAP) && object.touchEnabled && !('enabled' in object && !object.enabled);
      return takesTaps && !LEAVES.test(nameOf(object)) && !tried.has(kindOf(object)) && isInReach(object);
    });
  };
  for (let count = 0; count < MOST; count++) {
    await arrived();
    let button = next();
    if (!button && newestWindow()?.constructor !== first) {
      await open();
      button = next();
    }
    if (!button) return;
    const kind = kindOf(button);
    tried.add(kind);
    await act(button, kind);
  }
}

const SCENE_MS = 200;
/** What the scene shows by itself, below all windows and beside them. */
let behind = new Set<BaseUiView>();

/** Whether a place has brought the view; with no window open, the scene's own count. */
export const isBrought = (view: BaseUiView) => !behind.has(view) || behind.has(newestWindow()!);

interface Journey {
  /** Changes the role before it logs in. */
  prepare?(role: Role): void;
  /** Windows open over this scene, as players see them; otherwise over nothing, which is quicker. */
  scene?: number;
  /** Only every so many of them, from the first, second ... on. */
  share?: { at: number; of: number };
}

/** Opens all windows that places lead to, one after the other, those of events too, and looks at each. */
export async function everyWindow(
  player: string, look: (place: number, open: () => Promise<void>, world: World) => unknown, { prepare, scene, share: { at, of } = { at: 0, of: 1 } }: Journey = {},
): Promise<void> {
  const world = new World({ now: wallTime, random: () => runtime.random() });
  const role = world.role(`qv_${player}`, 16);
  if (player === 'veteran') makeVeteran(role);
  else furnish(role, seasonedWith({ levels: { passed: 100 } }));
  prepare?.(role);
  await enter({ world, player });
  const visit = async (place: number, argument?: number) => {
    const open = async () => {
      App.ViewMgr.closeAll();
      if (scene) {
        App.SceneMgr.runScene(scene);
        await advance(SCENE_MS, FRAME_MS);
        behind = new Set(App.ViewMgr._opens.values());
      }
      route(place, argument);
      await advance(1200, FRAME_MS);
      await arrived();
    };
    await open();
    await look(place, open, world);
  };
  let count = 0;
  const isOurs = () => count++ % of === at;
  for (const occasion of occasions()) {
    if (!isOurs()) continue;
    const { place, argument, orders } = occasion;
    const [command, ...body] = (openingOf(occasion) ?? orders[0]).split(' ');
    orderAll(world, command, body.join(' '));
    await advance(200, FRAME_MS);
    await visit(place, argument);
  }
  for (const place of commands.keys()) if (place < ROUTE_CUSTOM && isOurs()) await visit(place);
}
