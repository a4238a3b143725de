/*
 * Holds the moves of the monkey and the means to choose, carry out and tell them. `plan` draws a
 * kind by its weight and asks it what can be done on the stage or in the world just now; `act`
 * later hands the numbers and texts of that move back to the same kind. Chance enters through the
 * dice given to `plan` alone, so a noted move can be played again without them. Faults set on the
 * world stay until a `mend` clears them.
 */
import { hitTest } from '../../src/engine/display/hits.ts';
import { fingerDown, fingerMoved, fingerUp } from '../../src/engine/display/touches.ts';
import { Container } from '../../src/engine/display/Container.ts';
import type { DisplayObject } from '../../src/engine/display/DisplayObject.ts';
import { stage } from '../../src/engine/display/Stage.ts';
import { TOUCH_BEGIN, TOUCH_TAP } from '../../src/engine/events.ts';
import { setPaused } from '../../src/engine/loop.ts';
import { advance, nameOf, spend, tick, type } from '../../src/engine/testing.ts';
import { TextInput } from '../../src/engine/text/TextInput.ts';
import { commands, route, ROUTE_CUSTOM } from '../../src/core/route.ts';
import { runCommand } from '../game/commands.ts';
import { dayEnd } from '../game/game.ts';
import { table } from '../tables.ts';
import type { World } from '../game/World.ts';
import { occasions, orderAll, tellOccasion } from './occasions.ts';

/** From 0 up to 1. */
export type Dice = () => number;

/** Something that happens while the monkey plays: plain data, so that it can happen again. */
export interface Move {
  kind: keyof typeof kinds;
  /** Where, what, how much. */
  at: readonly (number | string)[];
  /** For people: what was tapped. */
  on?: string;
}

export const HOUR = 3_600_000;
/**
 * Awkward input: nothing, blanks, markup, a negative and a huge number, placeholders, joined
 * emoji, great length and a line break.
 */
const TEXTS = ['孤狼', '', ' ', '<font color="#ff0000">红</font>', '12', '-1', '99999999999999999999', '{0}&lt;%s', '😀👨‍👩‍👧', 'a'.repeat(200), '换\n行'];

/**
 * A throw below 1 keeps the index inside the list; an empty list gives undefined.
 */
export const pick = <T>(dice: Dice, list: readonly T[]): T => list[Math.floor(dice() * list.length)];
/**
 * Both ends can come up, each half as often as a number between them, because of the rounding.
 */
const between = (dice: Dice, least: number, most: number) => Math.round(least + dice() * (most - least));
const anywhere = (dice: Dice) => [between(dice, 0, stage.stageWidth), between(dice, 0, stage.stageHeight)];

/** What shows, in the order in which it is drawn. */
export function* shown(object: DisplayObject): Generator<DisplayObject> {
  // A hidden container hides all that is in it, so its children are not visited either.
  if (!object.visible) return;
  yield object;
  if (object instanceof Container) for (const child of object.children) yield* shown(child);
}

const middle = (object: DisplayObject) => object.toStage(object.width / 2, object.height / 2);

function isWithin(object: DisplayObject | undefined, ancestor: DisplayObject) {
  for (let at = object; at; at = at.parent) if (at === ancestor) return true;
  return false;
}

/** Whether a tap on its middle is for it. */
export function isInReach(object: DisplayObject) {
  // The hit may be a child, such as the label on a button, so any descendant counts. Callers lay
  // out the stage first, or the middle may be an old one.
  const { x, y } = middle(object);
  return x >= 0 && y >= 0 && x < stage.stageWidth && y < stage.stageHeight && isWithin(hitTest(stage, x, y), object);
}

/** In long frames, which nobody looks at. */
async function slowly(ms: number) {
  // Rounds up to whole frames: 120 ms take three of them, 150 ms.
  for (let passed = 0; passed < ms; passed += 50) await tick(50);
}

function tapAt(x: number, y: number) {
  // Touches are aimed at positions, which have to be up to date before the finger comes down.
  stage.layoutNow();
  fingerDown(stage, 1, x, y);
  fingerUp(stage, 1);
}

/** Who keeps to something comes back to it so often. */
const FAITHFUL = 0.1;

/**
 * One sort of move. `often` is its weight against the others, and what `plan` returns in `at`
 * comes back to `act` as arguments in the same order.
 */
interface Kind {
  often: number;
  /** What can be done now; nothing if there is no way. */
  plan(dice: Dice, world: World, asked: readonly number[], about: string): Omit<Move, 'kind'> | undefined;
  act(world: World, ...at: any[]): unknown;
}

/**
 * A fault strikes one opcode out of those asked so far; before the first request there is none to
 * choose.
 */
const fault = (often: number, set: (world: World, opcode: number) => unknown): Kind => ({
  often,
  plan: (dice, _world, asked) => (asked.length ? { at: [pick(dice, asked)] } : undefined),
  act: set,
});

/** Whatever listens to taps is a button: nobody has to tell the monkey of a new one. */
const planTap = (dice: Dice) => planTouch(dice, TOUCH_TAP);

function planTouch(dice: Dice, type: string, more: readonly number[] = []) {
  stage.layoutNow();
  const all = [...shown(stage)].filter((object) => object !== stage && object.has(type));
  // Each object drawn is taken out, so the loop ends even if none is in reach. The root favours
  // the end of the list: of 100 objects a throw of 0.25 takes number 50, and three quarters of all
  // throws fall into the upper half.
  while (all.length) {
    // the newest windows lie on top, at the end
    const [object] = all.splice(Math.floor(Math.sqrt(dice()) * all.length), 1);
    if (!isInReach(object)) continue;
    const { x, y } = middle(object);
    return { at: [Math.round(x), Math.round(y), ...more], on: nameOf(object) };
  }
  return undefined;
}

/**
 * `satisfies` checks each entry but keeps the exact keys, from which the type of `Move.kind` is
 * made.
 */
const kinds = {
  tap: {
    often: 60,
    plan: planTap,
    act: (_world, x, y) => tapAt(x, y),
  },
  doubleTap: {
    often: 10,
    plan: planTap,
    act(_world, x, y) {
      tapAt(x, y);
      tapAt(x, y);
    },
  },
  /** Taps at once on whatever comes up. */
  hurry: {
    often: 12,
    // Six throws are stored instead of places, since what there will be to tap is known only after
    // each tap before.
    plan: (dice) => ({ at: Array.from({ length: 6 }, () => Math.floor(dice() * 100) / 100) }),
    async act(_world, ...thrown) {
      for (const one of thrown) {
        // The stored throw serves as the dice, so the same number on the same screen finds the
        // same button.
        const tap = planTap(() => one);
        if (tap) tapAt(tap.at[0], tap.at[1]);
        await tick();
      }
    },
  },
  tapSomewhere: { often: 8, plan: (dice) => ({ at: anywhere(dice) }), act: (_world, x, y) => tapAt(x, y) },
  drag: {
    often: 5,
    plan: (dice) => ({ at: [...anywhere(dice), ...anywhere(dice)] }),
    async act(_world, x, y, toX, toY) {
      fingerDown(stage, 1, x, y);
      for (let step = 1; step <= 5; step++) {
        // From 100 to 200 the finger passes 120, 140, 160 and 180.
        fingerMoved(1, x + ((toX - x) * step) / 5, y + ((toY - y) * step) / 5);
        await advance(16);
      }
      fingerUp(stage, 1);
    },
  },
  write: {
    often: 4,
    plan(dice) {
      const count = [...shown(stage)].filter((object) => object instanceof TextInput).length;
      return count ? { at: [between(dice, 0, count - 1), pick(dice, TEXTS)] } : undefined;
    },
    act(_world, place, text) {
      // Looked up again by its number, as the field may have gone since the move was planned.
      const input = [...shown(stage)].filter((object) => object instanceof TextInput)[place];
      if (input) type(input, text);
    },
  },
  route: {
    often: 8,
    plan: (dice) => ({ at: [pick(dice, [...commands.keys()].filter((id) => id < ROUTE_CUSTOM))] }),
    act: (_world, id) => route(id),
  },
  /** For what goes on as long as a finger is down. */
  hold: {
    often: 4,
    plan: (dice) => planTouch(dice, TOUCH_BEGIN, [between(dice, 200, 3000)]),
    async act(_world, x, y, ms) {
      stage.layoutNow();
      fingerDown(stage, 1, x, y);
      await slowly(ms);
      fingerUp(stage, 1);
    },
  },
  wait: { often: 6, plan: (dice) => ({ at: [between(dice, 500, 6000)] }), act: (_world, ms) => slowly(ms) },
  lookAway: {
    often: 1,
    plan: (dice) => ({ at: [between(dice, 1000, 20_000)] }),
    async act(_world, ms) {
      // The game is paused while frames go on, unlike in `sleep`, where the hours pass in one
      // leap.
      setPaused(true);
      await slowly(ms);
      setPaused(false);
    },
  },
  sleep: {
    often: 2,
    plan: (dice) => ({ at: [between(dice, 1, 30)] }),
    async act(_world, hours) {
      setPaused(true);
      // nothing runs meanwhile
      spend(hours * HOUR);
      await tick();
      setPaused(false);
    },
  },
  midnight: {
    often: 2,
    plan: () => ({ at: [] }),
    async act(world) {
      setPaused(true);
      // Leaps to one second before the end of the day, so that the 3000 ms of running frames below
      // cross it.
      spend(dayEnd(world.now()) - world.now() - 1000);
      await tick();
      setPaused(false);
      await slowly(3000);
    },
  },
  /** For money, which also raises the VIP level. */
  purchase: {
    often: 4,
    plan: (dice) => ({ at: [pick(dice, Object.keys(table('recharge_base')))] }),
    act: (world, pid) => orderAll(world, '/buy', JSON.stringify({ pid })),
  },
  /** The servers begin or end something, and the player goes there. */
  occasion: {
    often: 6,
    plan(dice, _world, _asked, about) {
      // One matching word is enough. Some occasion has to match, as there is nothing to take apart
      // otherwise.
      const words = about.split(',');
      const { place, argument, orders } = pick(dice, occasions().filter((one) => words.some((word) => tellOccasion(one).includes(word))));
      // Only the first blank parts command and body; the others are put back, so that blanks
      // inside the body survive.
      const [command, ...body] = pick(dice, orders).split(' ');
      return { at: [place, argument ?? '', command, body.join(' ')] };
    },
    async act(world, place, argument, command, body) {
      // The order goes first and gets 300 ms to reach the client, so that the route meets the new
      // state.
      orderAll(world, command, body);
      await slowly(300);
      route(place, argument || undefined);
    },
  },
  gift: {
    often: 4,
    plan: (dice) => ({ at: [pick(dice, Object.keys(table('item_base'))), between(dice, 1, 300)] }),
    act: (world, item, count) => runCommand(world, '/grant', JSON.stringify({ awards: `${item}:${count}` })),
  },
  late: { often: 1, plan: (dice) => ({ at: [between(dice, 100, 7000)] }), act: (world, ms) => (world.faults.late = ms) },
  silent: fault(1, ({ faults }, opcode) => faults.silent.add(opcode)),
  refuse: fault(1, ({ faults }, opcode) => faults.refuse.set(opcode, 1001)),
  garble: fault(1, ({ faults }, opcode) => faults.garble.add(opcode)),
  cut: fault(1, ({ faults }, opcode) => faults.cut.add(opcode)),
  gone: { often: 1, plan: () => ({ at: [] }), act: (world) => world.goAway() },
  mend: {
    often: 8,
    plan: () => ({ at: [] }),
    act(world) {
      world.faults.clear();
      world.comeBack();
    },
  },
} satisfies Record<string, Kind>;

/**
 * Not only lost replies: late ones count as well.
 */
const LINE: readonly Move['kind'][] = ['late', 'silent', 'refuse', 'garble', 'cut', 'gone'];
const names = Object.keys(kinds) as Move['kind'][];
/**
 * Each name stands here as often as its weight says. The weights add up to 150, so a plain tap
 * makes up 60 of 150 draws.
 */
const all = names.flatMap((name) => Array.from({ length: kinds[name].often }, () => name));

/** `about`: words of the occasions that the player keeps to, parted by commas. */
export function plan(dice: Dice, world: World, asked: readonly number[], about = ''): Move {
  // Kinds with nothing to do are drawn again. This ends because some, such as `wait`, can be done
  // at any time.
  for (;;) {
    // The extra throw is made only if `about` is given, so the same seed plays differently with
    // and without it.
    const kind = about && dice() < FAITHFUL ? 'occasion' : pick(dice, all);
    const found = (kinds[kind] as Kind).plan(dice, world, asked, about);
    if (found) return { kind, ...found };
  }
}

/** Whether requests may get lost by it. */
export const breaksLine = ({ kind }: Move) => LINE.includes(kind);

export const act = (world: World, { kind, at }: Move) => (kinds[kind] as Kind).act(world, ...at);

/**
 * Gives a line such as "tap 320 500 (name)".
 */
export const tellMove = ({ kind, at, on }: Move) => [kind, ...at, ...(on ? [`(${on})`] : [])].join(' ');
