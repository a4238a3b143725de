import './headless.ts';
import { isPaused, runFrame, runtime } from './loop.ts';
import { resetAll } from './reset.ts';

// Tests move the engine's clock by hand: nothing happens between two calls of `advance`.
// The stage is 720 x 1280 and has no renderer; all else works as in the game.

interface Timer {
  at: number;
  order: number;
  fn: () => void;
}

export const FRAME = 1000 / 60;
/** What rounding may leave over of a frame. */
const TINY = 1e-6;
const START = Date.UTC(2026, 0, 5, 4);
/** The runtime's own, in case a test replaces it. */
const { setImmediate } = globalThis;

let time = 0;
let timers: Timer[] = [];
let order = 0;
const { random } = runtime;

Object.assign(runtime, {
  now: () => time,
  wallTime: () => START + time,
  setTimer(ms: number, fn: () => void) {
    const timer = { at: time + ms, order: order++, fn };
    timers.push(timer);
    return timer;
  },
  clearTimer(timer: Timer) {
    timers = timers.filter((t) => t !== timer);
  },
} satisfies Partial<typeof runtime>);

/** Moves time on in frames of normal length, the last one shorter. */
export async function advance(ms: number) {
  for (let left = ms; left > TINY; left -= FRAME) {
    await tick(left < FRAME + TINY ? left : FRAME);
  }
}

/** One frame of any length, after the host timers that are due in it. `tick(10_000)` is a stall. */
export async function tick(ms = FRAME) {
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

/** Runs frames until the promise settles, and gives its value or failure. */
export async function until<T>(promise: Promise<T>): Promise<T> {
  let settled = false;
  const done = () => {
    settled = true;
  };
  promise.then(done, done);
  await settle();
  while (!settled) await tick();
  return promise;
}

/** Replaces the engine's `random` until the test ends. */
export function setRandom(fn: () => number) {
  runtime.random = fn;
}

/** Back to an empty stage and a clock at zero. The test set-up does it after each test. */
export function reset() {
  resetAll();
  time = 0;
  timers = [];
  runtime.random = random;
}

/** All promise jobs that are ready, and whatever they make ready. */
function settle() {
  return new Promise<void>((resolve) => {
    setImmediate(resolve);
  });
}

function nextTimer(end: number) {
  let next: Timer | undefined;
  for (const timer of timers) {
    if (timer.at > end + TINY) continue;
    if (!next || timer.at < next.at || (timer.at === next.at && timer.order < next.order)) next = timer;
  }
  return next;
}
