import { frameSteps } from '../engine/animation/frameSteps.ts';
import { runFrame, runtime } from '../engine/loop.ts';

/** Time of a frame at 60 a second. */
const FRAME_MS = 1000 / 60;
/** Two looks at the clock never show the same time: they don't when it runs, either. */
const LOOK_MS = 1e-5;
/** More than any chain of promises takes that a frame sets off. */
const STEPS = 50;

/**
 * Takes the time into one's own hands: from now on it moves only by the function that this answers, in
 * frames of equal length. So a picture shows exactly the moment that was asked for, on any machine. `onFrame`
 * hears what each frame's script has taken. `unseen`: only the last frame is drawn, which is most of the work. `step`: the
 * length of these frames, long when hours go by.
 */
export function holdTime(frameMs = FRAME_MS) {
  let time = runtime.now();
  let looked = 0;
  let timers: { at: number; fn: () => void }[] = [];
  const { clearTimer } = runtime;
  const ahead = runtime.wallTime() - time;
  runtime.now = () => time + (looked += LOOK_MS);
  runtime.wallTime = () => time + ahead;
  runtime.setTimer = (ms, fn) => {
    const timer = { at: time + ms, fn };
    timers.push(timer);
    return timer;
  };
  runtime.clearTimer = (timer) => {
    timers = timers.filter((one) => one !== timer);
    // it may be from before, and would come after all
    clearTimer(timer);
  };
  runtime.isHeld = true;
  return async (ms: number, onFrame?: (spent: number) => void, unseen = false, step = frameMs) => {
    const { draw } = frameSteps;
    for (let passed = 0; passed < ms; passed += step) {
      frameSteps.draw = unseen && passed + step < ms ? () => {} : draw;
      time += step;
      const due = timers.filter(({ at }) => at <= time);
      timers = timers.filter(({ at }) => at > time);
      for (const { fn } of due) fn();
      const start = performance.now();
      runFrame();
      onFrame?.(performance.now() - start);
      // what the frame has set off step by step, such as the hits of a report, belongs to it
      for (let steps = 0; steps < STEPS; steps++) await undefined;
      // what loads may arrive, and the graphics process catches up
      await new Promise((resolve) => setTimeout(resolve));
    }
  };
}

/** A page's moment, in ms, from its address; nothing when it just runs. */
export function wantedMoment() {
  const at = new URLSearchParams(location.search).get('at');
  return at === null ? undefined : Number(at);
}
