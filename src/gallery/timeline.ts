import { runFrame, runtime, setPaused } from '../engine/loop.ts';

/** Time of a frame at 60 a second. */
const FRAME_MS = 1000 / 60;

/**
 * Takes the time into one's own hands: from now on it moves only by the function that this answers, in
 * frames of equal length. So a picture shows exactly the moment that was asked for.
 */
export function holdTime() {
  let time = runtime.now();
  runtime.now = () => time;
  setPaused(true);
  return async (ms: number) => {
    for (let passed = 0; passed < ms; passed += FRAME_MS) {
      time += FRAME_MS;
      runFrame();
      // what loads may arrive
      await new Promise((resolve) => setTimeout(resolve));
    }
  };
}

/** A page's moment, in ms, from its address; nothing when it just runs. */
export function wantedMoment() {
  const at = new URLSearchParams(location.search).get('at');
  return at === null ? undefined : Number(at);
}
