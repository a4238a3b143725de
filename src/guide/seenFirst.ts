import type { Container } from '../engine/display/Container.ts';
import { stage } from '../engine/display/Stage.ts';
import { hitTest, isWithin } from '../engine/display/hits.ts';
import { handDown, isNear, lastPlace } from '../engine/display/taps.ts';
import { type FingerEvent, TOUCH_TAP } from '../engine/events.ts';
import { after, now } from '../engine/loop.ts';

const SEES_MS = 800;
const LOOK_MS = 100;
const LONGEST_MS = 8000;

/**
 * Who hurries through the last words of a story taps where the next thing comes: they see it before it takes taps, and all
 * of it if it `goesOn`. Who has had time to look by then, and taps elsewhere, means what they tap.
 */
export function seenFirst(parts: readonly (Container | undefined)[], ms = SEES_MS, goesOn = () => false): void {
  const from = now();
  const end = from + LONGEST_MS;
  const read = lastPlace();
  let isOver = false;
  const hear = (event: FingerEvent) => {
    const { stageX: x, stageY: y } = event;
    if (now() - from < SEES_MS || isNear(read, { x, y })) return;
    take(true);
    const hit = hitTest(stage, x, y);
    // what lies over them has taken the tap itself
    if (hit && parts.some((part) => part && isWithin(hit, part))) handDown(stage, event);
    else take(false);
  };
  const take = (areTaken: boolean) => {
    isOver = areTaken;
    for (const part of parts) if (part) part.touchChildren = areTaken;
    if (areTaken) stage.remove(TOUCH_TAP, hear);
    else stage.on(TOUCH_TAP, hear);
  };
  const look = () => {
    if (isOver) return;
    if (goesOn() && now() < end) after(LOOK_MS, look);
    else take(true);
  };
  take(false);
  after(ms, look);
}
