import { Group } from '../../engine/components/Group.ts';
import { Rect } from '../../engine/components/Rect.ts';
import type { DisplayObject } from '../../engine/display/DisplayObject.ts';
import { shade } from '../../engine/display/shade.ts';
import { isWide } from '../../engine/display/touches.ts';
import { now, offFrame, onFrame } from '../../engine/loop.ts';
import { onReset } from '../../engine/reset.ts';

/** A reply that comes sooner needs no word. */
const SOON_MS = 500;
const FADE_MS = 250;
/** The button gets darker and lighter again. */
const BREATH = { ms: 1400, least: 0.22, most: 0.52 };

const waits = new Set<Wait>();

/** A bare field that takes the taps of what it lies on shows nothing itself. */
function faceOf(button: DisplayObject): DisplayObject {
  const { parent } = button;
  const children = button instanceof Group ? button.children : [];
  const isBare = children.length > 0 && children.every((part) => part instanceof Rect && !part.fillAlpha);
  return isBare && parent?.width === button.width && parent.height === button.height ? parent : button;
}

/** What one tap on a button has asked the server for: while that takes long, the button breathes in the shade. */
export class Wait {
  readonly #button: DisplayObject;
  #replies = 0;
  #since: number | undefined;

  constructor(button: DisplayObject) {
    this.#button = faceOf(button);
  }

  for(reply: Promise<unknown>) {
    this.#since ??= now();
    this.#replies++;
    waits.add(this);
    onFrame(show);
    const settled = () => {
      if (!--this.#replies) this.end();
    };
    reply.then(settled, settled);
  }

  end() {
    if (!waits.delete(this)) return;
    shade(this.#button, 0);
    if (!waits.size) offFrame(show);
  }

  /** Players see on a part that it waits. */
  isSeenOn(part: DisplayObject): boolean {
    const button = this.#button;
    const isOn = part === button || (button instanceof Group && !isWide(button) && button.contains(part));
    return isOn && now() - this.#since! >= SOON_MS;
  }

  show() {
    const button = this.#button;
    if (!button.stage) {
      this.end();
      return;
    }
    const time = now() - this.#since! - SOON_MS;
    // what is grey stays as it is, and no tap anywhere darkens the screen
    if (time < 0 || button.filters?.length || isWide(button)) return;
    const { ms, least, most } = BREATH;
    const breath = (1 - Math.cos((2 * Math.PI * (time - FADE_MS)) / ms)) / 2;
    shade(button, time < FADE_MS ? (most * time) / FADE_MS : most - (most - least) * breath);
  }
}

/** What a tap on a part has asked for is late: nothing can be done there yet, and it says so. */
export const isAwaited = (part: DisplayObject): boolean => [...waits].some((wait) => wait.isSeenOn(part));

const show = () => {
  for (const wait of waits) wait.show();
};

onReset(() => waits.clear());
