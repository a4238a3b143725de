import { tolerate } from '../../../engine/faults.ts';
import { onReset } from '../../../engine/reset.ts';
import { App } from '../../../framework/App.ts';
import { openViewWithin } from '../../../core/views.ts';

/** Clouds have closed over the screen by then, and stay closed for as long. */
export const CLOUDED_MS = 800;
/** On a bad line clouds part without what lies below them. */
const LONGEST_MS = 5000;

let awaited: Promise<unknown> = Promise.resolve();

/** Clouds that come later would close over what has taken the old place already; those that are there stay closed for as long again. */
export const openClouds = () => openViewWithin(CLOUDED_MS, 'CloudView', true);

/** Clouds that are closed don't part before this has come. Answers when whoever waits for it goes on, at the latest after a few seconds. */
export function partAfter(coming: Promise<unknown>): Promise<unknown> {
  return (awaited = Promise.race([coming.catch(tolerate), App.TimerMgr.sleep(LONGEST_MS)]));
}

/** What clouds wait for before they part. */
export const underClouds = (): Promise<unknown> => awaited;

onReset(() => (awaited = Promise.resolve()));
