import { frameSteps } from './animation/frameSteps.ts';
import { uiHooks } from './hooks.ts';
import { onReset } from './reset.ts';

// One frame, in this order: what was asked for between frames (`callLater`), the frame callbacks,
// tweens, scrolling, the library's animations, clips, skeletons; then `callLater` and layout in
// turn until both are idle; then drawing. Touches, replies and host timers come between frames.

/** Owners are what a function is called on, and half of its identity. */
type Fn = (this: any, ...args: any[]) => unknown;

interface Call {
  fn: Fn;
  owner: unknown;
  args: readonly unknown[];
}

/** How often a hidden game looks whether it shows again. */
const HIDDEN_STEP = 500;
/** What rounding may leave over of a wait, in milliseconds: too little for a clock to move on. */
const TINY = 1e-6;
/** How often call-later functions and layout may call for each other in one frame. */
const MAX_ROUNDS = 20;

/** Where time and chance come from. Tests put a clock here that they move by hand. */
export const runtime = {
  now: (): number => performance.now(),
  wallTime: (): number => Date.now(),
  random: (): number => Math.random(),
  setTimer: (ms: number, fn: () => void): unknown => setTimeout(fn, ms),
  clearTimer: (timer: any): void => clearTimeout(timer),
  /** Frames run only by hand, whatever the display does. */
  isHeld: false,
};

const timers = new Map<number, unknown>();
let lastTimer = 0;
let later: Call[] = [];
let frameCalls: readonly Call[] = [];
let pauseCalls: readonly Call[] = [];
let resumeCalls: readonly Call[] = [];
let paused = false;
/** When the host hid the game, and how long it did so before. */
let hiddenAt = 0;
let hiddenMs = 0;

/** Milliseconds since the engine started, with fraction. */
export function now(): number {
  return runtime.now();
}

/** As `now`, but it stands still while the host hides the game. */
export function visibleTime(): number {
  return (paused ? hiddenAt : now()) - hiddenMs;
}

/** Wall-clock milliseconds since 1970. */
export function wallTime(): number {
  return runtime.wallTime();
}

/** Uniform from 0 up to 1, for everything but the battle's seeded rolls. */
export function random(): number {
  return runtime.random();
}

/** Calls `fn` once, `ms` from now, between frames. Answers an id above 0 for `cancel`. */
export function after(ms: number, fn: Fn, owner?: unknown): number {
  const id = ++lastTimer;
  timers.set(id, runtime.setTimer(Math.max(0, ms), () => {
    timers.delete(id);
    callSafely({ fn, owner, args: [] });
  }));
  return id;
}

/** As `after`, in the time that the player sees the game. */
export function afterVisible(ms: number, fn: Fn, owner?: unknown): number {
  const id = ++lastTimer;
  const due = visibleTime() + ms;
  const wait = () => {
    timers.set(id, runtime.setTimer(Math.max(due - visibleTime(), paused ? HIDDEN_STEP : 0), () => {
      if (paused || due - visibleTime() > TINY) {
        wait();
        return;
      }
      timers.delete(id);
      callSafely({ fn, owner, args: [] });
    }));
  };
  wait();
  return id;
}

/** Calls `fn` every `ms` milliseconds, between frames. */
export function every(ms: number, fn: Fn, owner?: unknown): number {
  const id = ++lastTimer;
  const interval = Math.max(1, ms);
  let due = now() + interval;
  const run = () => {
    // beats missed in a stall are not made up for
    due = Math.max(due + interval, now());
    timers.set(id, runtime.setTimer(due - now(), run));
    callSafely({ fn, owner, args: [] });
  };
  timers.set(id, runtime.setTimer(interval, run));
  return id;
}

export function cancel(id: number | undefined): void {
  if (id === undefined || !timers.has(id)) return;
  runtime.clearTimer(timers.get(id));
  timers.delete(id);
}

/** Calls `fn` once per frame with the frame's time, in order of adding. */
export function onFrame(fn: Fn, owner?: unknown): void {
  frameCalls = withCall(frameCalls, fn, owner);
}

export function offFrame(fn: Fn, owner?: unknown): void {
  frameCalls = frameCalls.filter((call) => call.fn !== fn || call.owner !== owner);
}

/** Runs `fn` once at the next call-later point of a frame. Equal calls are not merged. */
export function callLater(fn: Fn, owner?: unknown, ...args: unknown[]): void {
  later.push({ fn, owner, args });
}

/** The host hides the game: no frames from here on, but the clocks run. */
export function onPause(fn: Fn, owner?: unknown): void {
  pauseCalls = withCall(pauseCalls, fn, owner);
}

export function onResume(fn: Fn, owner?: unknown): void {
  resumeCalls = withCall(resumeCalls, fn, owner);
}

export function isPaused() {
  return paused;
}

/** For the host page: the game was hidden, or shows again. */
export function setPaused(value: boolean) {
  if (paused === value) return;
  if (value) hiddenAt = now();
  else hiddenMs += now() - hiddenAt;
  paused = value;
  for (const call of value ? pauseCalls : resumeCalls) callSafely(call);
}

/** One frame. The host calls it, or a test. */
export function runFrame() {
  const time = now();
  runLater();
  for (const call of frameCalls) {
    // a callback removed by an earlier one in this frame does not run
    if (frameCalls.includes(call)) callSafely(call, time);
  }
  attempt(frameSteps.tweens, time);
  attempt(uiHooks.scrollStep, time);
  attempt(uiHooks.animationStep, time);
  attempt(frameSteps.clips, time);
  attempt(frameSteps.skeletons, time);
  attempt(frameSteps.particles, time);
  for (let round = 0; round < MAX_ROUNDS; round++) {
    const ran = runLater();
    if (!attempt(frameSteps.layout) && !ran) break;
  }
  attempt(frameSteps.draw);
}

function withCall(calls: readonly Call[], fn: Fn, owner: unknown) {
  const held = calls.some((call) => call.fn === fn && call.owner === owner);
  return held ? calls : [...calls, { fn, owner, args: [] }];
}

function runLater() {
  if (!later.length) return false;
  const calls = later;
  later = [];
  for (const call of calls) callSafely(call);
  return true;
}

/** One that fails is reported; the others still run. */
function callSafely({ fn, owner, args }: Call, time?: number) {
  try {
    if (time === undefined) fn.apply(owner, args as unknown[]);
    else fn.call(owner, time);
  } catch (error) {
    console.error(error);
  }
}

function attempt<R>(step: (time: number) => R, time = 0): R | undefined {
  try {
    return step(time);
  } catch (error) {
    console.error(error);
    return undefined;
  }
}

onReset(() => {
  for (const timer of timers.values()) runtime.clearTimer(timer);
  timers.clear();
  later = [];
  frameCalls = pauseCalls = resumeCalls = [];
  paused = false;
  hiddenMs = 0;
});
