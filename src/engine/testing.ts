import './headless.ts';
import './skins/skinClasses.ts';
import { AsyncLocalStorage } from 'node:async_hooks';
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { FileMissing, files } from './resources/files.ts';
import { List } from './components/List.ts';
import type { ListRow } from './components/ListRow.ts';
import { Container } from './display/Container.ts';
import { DisplayObject } from './display/DisplayObject.ts';
import { isPaused, runFrame, runtime } from './loop.ts';
import { resetAll } from './reset.ts';
import type { Point } from './display/space.ts';
import { stage, windowResized } from './display/Stage.ts';
import { hitTest } from './display/hits.ts';
import { hasLooked } from './display/taps.ts';
import { fingerBroken, fingerDown, fingerMoved, fingerUp } from './display/touches.ts';
import { own } from './display/own.ts';
import { blur, focus, type TextInput, write } from './text/TextInput.ts';
import { Texture } from './display/Texture.ts';

// Tests move the engine's clock by hand: nothing happens between two calls of `advance`.
// The stage is 720 x 1280 and has no renderer; all else works as in the game.

/** An object stands for its middle. */
type Place = DisplayObject | Point;

interface Timer {
  at: number;
  order: number;
  fn: () => void;
}

export const FRAME = 1000 / 60;
/** Number of times that `advance` waits for code. */
const FRAMES_BETWEEN_CODE = 12;
/** What rounding may leave over of a frame. */
const TINY = 1e-6;
/** Two looks at the clock never show the same time: they don't in a browser, either. */
const LOOK = 1e-5;
const PHONE = { innerWidth: 720, innerHeight: 1280 };
/** Early on a Monday, by the servers' clock. */
const START = Date.UTC(2026, 0, 4, 20);
/** The runtime's own, in case a test replaces it. */
const { setImmediate } = globalThis;

let time = 0;
/** What the looks at the clock have taken so far. */
let looked = 0;
let timers: Timer[] = [];
let order = 0;
/** Who asks for time, and whose it is. */
const asking = new AsyncLocalStorage<object>();
let test: object | undefined;
/** The dice of a test fall as they did last time: a battle that is won by luck would fail a test now and then. */
function diceOf(seed: number) {
  let state = seed;
  return () => {
    state = (state * 48_271) % 2_147_483_647;
    return state / 2_147_483_647;
  };
}
const SEED = 20_261;
let settleCode = async () => {};

Object.assign(globalThis, PHONE);

Object.assign(runtime, {
  now: () => time + (looked += LOOK),
  wallTime: () => START + time,
  setTimer(ms: number, fn: () => void) {
    const timer = { at: time + ms, order: order++, fn };
    timers.push(timer);
    return timer;
  },
  clearTimer(timer: Timer) {
    timers = timers.filter((t) => t !== timer);
  },
  random: diceOf(SEED),
} satisfies Partial<typeof runtime>);

/**
 * Moves time on in frames of normal length, or of another, the last one shorter. Code that is on its way comes first,
 * also what a window asks for meanwhile: it loads in real time, which nobody's clock should see.
 */
export async function advance(ms: number, frameMs = FRAME) {
  for (let left = ms, frame = 0; left > TINY; left -= frameMs, frame++) {
    if (frame % FRAMES_BETWEEN_CODE === 0) await codeSettled();
    await tick(left < frameMs + TINY ? left : frameMs);
  }
}

/** The test runner says how to wait for code that a test has asked for. */
export function waitForCodeBy(fn: () => Promise<void>) {
  settleCode = fn;
}

/** Done when all code that was asked for is there, and what waited for it has gone on. */
export async function codeSettled() {
  await settleCode();
  await settle();
}

/** A test has the clock for itself: what an earlier one has left behind, or one that ran out of time, gets no further. */
export async function runTest(run: () => Promise<void>) {
  test = {};
  try {
    await asking.run(test, run);
  } finally {
    test = undefined;
  }
}

/** One frame of any length, after the host timers that are due in it. `tick(10_000)` is a stall. */
export async function tick(ms = FRAME) {
  if (asking.getStore() !== test) await new Promise(() => {});
  const end = time + ms;
  for (let timer = nextTimer(end); timer; timer = nextTimer(end)) {
    timers = timers.filter((t) => t !== timer);
    time = Math.max(time, timer.at);
    timer.fn();
    await settle();
  }
  time = Math.max(time, end);
  if (!isPaused()) runFrame();
  await settle();
}

/** Inside a callback: time passes there. */
export function spend(ms: number) {
  time += ms;
}

/** Runs frames until the promise settles, and gives its value or failure. Time doesn't pass while code is on its way. */
export async function until<T>(promise: Promise<T>): Promise<T> {
  let settled = false;
  const done = () => {
    settled = true;
  };
  promise.then(done, done);
  await settle();
  while (!settled) {
    await codeSettled();
    await tick();
  }
  return promise;
}

/** A finger goes down on the middle of an object, which the player has looked at; or on a point of the stage, in whatever haste. */
export function press(at: Place, id = 1) {
  stage.layoutNow();
  if (at instanceof DisplayObject) hasLooked();
  const { x, y } = pointOf(at);
  fingerDown(stage, id, x, y);
}

export function move(to: Place, id = 1) {
  const { x, y } = pointOf(to);
  fingerMoved(id, x, y);
}

export function lift(id = 1) {
  fingerUp(stage, id);
}

/** The host breaks the touch off. */
export function breakOff(id = 1) {
  fingerBroken(id);
}

/** A player's tap on an object: what lies over it is an error. On a point, whatever is there gets the tap. */
export function tap(at: Place) {
  if (at instanceof DisplayObject) {
    if (!at.stage) throw new Error(`${nameOf(at)} is not on the stage`);
    stage.layoutNow();
    const over = objectOver(at);
    if (over) throw new Error(`${nameOf(over)} lies over ${nameOf(at)}`);
  }
  press(at);
  lift();
}

/** What takes the taps on a point of an object, its middle unless given, in its place; nothing if they go to it, or through it to what is below. */
export function objectOver(object: DisplayObject, { x, y } = pointOf(object)): DisplayObject | undefined {
  const hit = hitTest(stage, x, y);
  if (!hit) return undefined;
  const [to, from] = [wayTo(hit), wayTo(object)];
  const parts = to.findIndex((step, i) => step !== from[i]);
  if (parts < 1 || parts === from.length) return undefined;
  const { children } = to[parts - 1][own];
  return children.indexOf(to[parts]) > children.indexOf(from[parts]) ? hit : undefined;
}

/** From the stage down to the object. */
function wayTo(object: DisplayObject): DisplayObject[] {
  return object.parent ? [...wayTo(object.parent), object] : [object];
}

/** "btnClose of BagView": the object as the code calls it. */
export function nameOf(object: DisplayObject): string {
  for (let at: any = object.parent; at; at = at.parent) {
    const name = Object.keys(at).find((key) => at[key] === object);
    if (name) return `${name} of ${at.constructor.name}`;
  }
  return object.parent ? `${object.constructor.name} in ${nameOf(object.parent)}` : object.constructor.name;
}

/** The rows that the first list within shows now, from its top on. */
export function rowsIn<Row extends ListRow = ListRow & Record<string, any>>(within: DisplayObject): Row[] {
  const list = listIn(within);
  if (!list) throw new Error('There is no list');
  return Array.from({ length: list.numChildren }, (_, i) => list.getChildAt(i) as Row);
}

/** How far below its place a row is drawn: one that moves takes its taps where it belongs already. */
export function drawnBelow(row: DisplayObject): number {
  const { content, view } = row[own];
  return content === view ? 0 : content.y;
}

function listIn(within: DisplayObject): List | undefined {
  if (within instanceof List || !(within instanceof Container)) return within instanceof List ? within : undefined;
  for (let i = 0; i < within.numChildren; i++) {
    const list = listIn(within.getChildAt(i)!);
    if (list) return list;
  }
  return undefined;
}

/** Writes into an input like a player, who then leaves it. */
export function type(input: TextInput, text: string) {
  input[focus]();
  input[write](text);
  input[blur]();
}

/** The window takes another size, in page pixels. */
export function resizeWindow(width: number, height: number) {
  Object.assign(globalThis, { innerWidth: width, innerHeight: height });
  stage[windowResized](width, height);
}

/** Replaces the engine's `random` until the test ends. */
export function setRandom(fn: () => number) {
  runtime.random = fn;
}

/**
 * Where the engine reads its files until the test ends: a folder, or a table of addresses whose
 * values are bytes, text, or anything else as JSON. A picture is known by its size.
 */
export function setFiles(source: string | Record<string, unknown>) {
  files.showsWebp = async () => false;
  files.read = async (address) => {
    const path = decodeURI(address.split('?', 1)[0]);
    // at once: a test's frames do not wait for a disk
    if (typeof source === 'string') return readFileSync(join(source, path));
    const file = source[path];
    if (file === undefined) throw new FileMissing(address);
    if (file instanceof Uint8Array) return file;
    return new TextEncoder().encode(typeof file === 'string' ? file : JSON.stringify(file));
  };
}

/** The bytes of a picture that has nothing but a size. */
export function picture(width: number, height: number) {
  const bytes = new Uint8Array(24);
  new DataView(bytes.buffer).setUint32(16, width);
  new DataView(bytes.buffer).setUint32(20, height);
  return bytes;
}

/** Back to an empty stage and a clock at zero. The test set-up does it after each test. */
export function reset() {
  resetAll();
  Object.assign(globalThis, PHONE);
  time = looked = 0;
  timers = [];
  runtime.random = diceOf(SEED);
  setFiles({});
}

/** The files of pictures, by their textures' sources: for tests that look at them. */
export const pictureFiles = new WeakMap<object, Uint8Array>();

const JPEG = 0xffd8;
const isFrame = (marker: number) => marker >= 0xffc0 && marker <= 0xffcf && marker !== 0xffc4 && marker !== 0xffc8 && marker !== 0xffcc;

/** The size stands in the head of a PNG file, and in the first frame of a JPEG. */
function sizeOf(bytes: Uint8Array): [width: number, height: number] {
  const data = new DataView(bytes.buffer, bytes.byteOffset, bytes.length);
  if (data.getUint16(0) !== JPEG) return [data.getUint32(16), data.getUint32(20)];
  let at = 2;
  while (!isFrame(data.getUint16(at))) at += 2 + data.getUint16(at + 2);
  return [data.getUint16(at + 7), data.getUint16(at + 5)];
}

files.picture = async (bytes, width) => {
  const [across, down] = sizeOf(bytes);
  const texture = Texture.blank(width ?? across, width ? (down * width) / across : down);
  pictureFiles.set(texture.pixi.source, bytes);
  return texture;
};

/** All promise jobs that are ready, and whatever they make ready. */
function settle() {
  return new Promise<void>((resolve) => {
    setImmediate(resolve);
  });
}

function pointOf(at: Place): Point {
  return at instanceof DisplayObject ? at.toStage(at.width / 2, at.height / 2) : at;
}

function nextTimer(end: number) {
  let next: Timer | undefined;
  for (const timer of timers) {
    if (timer.at > end + TINY) continue;
    if (!next || timer.at < next.at || (timer.at === next.at && timer.order < next.order)) next = timer;
  }
  return next;
}
