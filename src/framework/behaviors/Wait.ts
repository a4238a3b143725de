import { Group } from '../../engine/components/Group.ts';
import { Rect } from '../../engine/components/Rect.ts';
import type { DisplayObject } from '../../engine/display/DisplayObject.ts';
import { shade } from '../../engine/display/shade.ts';
import type { Point } from '../../engine/display/space.ts';
import { stage } from '../../engine/display/Stage.ts';
import { subjectOf } from '../../engine/display/subjects.ts';
import { hasAnswered, hasTappedSince, lastPlace, lastTapped, leaves, pressedAt, READ_MS, standsIn } from '../../engine/display/taps.ts';
import { WaitingRing } from '../../engine/display/WaitingRing.ts';
import { isWide } from '../../engine/display/hits.ts';
import { now, offFrame, onFrame } from '../../engine/loop.ts';
import { onReset } from '../../engine/reset.ts';

/** A reply that comes sooner needs no word. Single steps go on for a second before players look what has become of the first one. */
const SOON_MS = 250;
const FADE_MS = 250;
/** So much darker the button is below the ring. */
const SHADE = 0.5;
const SPOT = { size: 84, alpha: 0.7 };

const waits = new Set<Wait>();

/** A bare field that takes the taps of what it lies on shows nothing itself. */
function faceOf(button: DisplayObject): DisplayObject {
  const { parent } = button;
  const children = button instanceof Group ? button.children : [];
  const isBare = children.length > 0 && children.every((part) => part instanceof Rect && !part.fillAlpha);
  return isBare && parent?.width === button.width && parent.height === button.height ? parent : button;
}

const spotAt = ({ x, y }: Point) =>
  Object.assign(new Rect(), { x: x - SPOT.size / 2, y: y - SPOT.size / 2, width: SPOT.size, height: SPOT.size, corner: SPOT.size / 2, fillAlpha: 0 });

/**
 * What one tap on a button has asked the server for: while that takes long, a ring turns on the button, in the shade. The button takes the
 * next tap when players can have seen that go. Have they tapped once more for want of the answer, nothing takes a tap at that place
 * until they can have stopped.
 */
export class Wait {
  readonly #button: DisplayObject;
  readonly #isList: boolean;
  readonly #isOnce: boolean;
  readonly #takesMore: boolean;
  readonly #soon: number;
  /** Its row or window may show something else before the reply. */
  readonly #subject: string;
  /** Where it was tapped, unless it is most of the screen, and what was tapped for it. */
  readonly #place: Point | undefined;
  readonly #tapped = lastTapped();
  /** The window has closed with the tap: this lies where the button was until the reply, so that who taps on buys nothing below. The ring turns on it. */
  #spot: Rect | undefined;
  /** These take no taps either while it waits. */
  readonly #beside: readonly DisplayObject[];
  #replies = 0;
  #since: number | undefined;
  #ring: WaitingRing | undefined;

  /** A list shows it however large it is: its rows are what has been asked for. */
  constructor(button: DisplayObject, isList = false, beside: readonly DisplayObject[] = []) {
    this.#beside = beside;
    this.#isList = isList;
    this.#isOnce = !isList && button.taps === 'once';
    this.#takesMore = button.taps === 'step';
    this.#soon = this.#takesMore ? READ_MS : SOON_MS;
    this.#button = faceOf(button);
    this.#subject = subjectOf(this.#button);
    this.#place = isWide(this.#button) ? undefined : lastPlace();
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
    const isDark = this.#ring !== undefined;
    // steps follow each other, but nobody begins a row of them with the ring before their eyes
    const isForSame = subjectOf(this.#button) === this.#subject;
    const rests = this.isTappedOn && (this.#isOnce || (!this.#isList && this.isSeenOn(this.#button, pressedAt()))) && isForSame;
    hasAnswered(rests ? READ_MS : 0);
    this.#clear();
    if (rests) this.#lighten(READ_MS);
    // those cost something else now
    if (isDark) for (const part of this.#beside) standsIn(part, 0);
    if (!waits.size) offFrame(show);
  }

  /** A button that takes no taps yet looks so, and lightens then. */
  #lighten(ms: number) {
    const button = this.#button;
    const end = now() + ms + FADE_MS;
    const draw = () => {
      const isAsked = [...waits].some((wait) => wait.#button === button);
      const left = this.#isShown ? Math.max(0, end - now()) : 0;
      if (isAsked) return;
      shade(button, SHADE * Math.min(1, left / FADE_MS));
      if (!left) offFrame(draw);
    };
    onFrame(draw);
  }

  #clear() {
    this.#cover(undefined);
    this.#endRing();
  }

  #endRing() {
    if (!this.#ring) return;
    this.#darken(0);
    this.#ring.end();
    this.#ring = undefined;
  }

  #darken(share: number) {
    for (const part of [this.#button, ...this.#beside]) shade(part, share);
  }

  #cover(place: Point | undefined) {
    if (place) {
      this.#spot ??= stage.addChild(spotAt(place));
    } else if (this.#spot) {
      leaves(this.#spot, false);
      this.#spot = void this.#spot.removeSelf();
    }
  }

  /** Players have tapped there once more for want of the answer: a double tap is one tap. */
  get isTappedOn() {
    return hasTappedSince(this.#since! + SOON_MS) && lastTapped().includes(this.#button);
  }

  /** Players haven't tapped elsewhere since. */
  #isLast() {
    const tapped = lastTapped();
    return tapped === this.#tapped || (this.#spot !== undefined && tapped.includes(this.#spot));
  }

  /** Players see on a part that it waits. */
  isSeenOn(part: DisplayObject, at: number): boolean {
    const button = this.#button;
    const isOn = part === button || (button instanceof Group && !isWide(button) && button.contains(part));
    return isOn && at - this.#since! >= this.#soon && subjectOf(button) === this.#subject;
  }

  /** What is grey or hidden stays as it is, and no tap anywhere darkens the screen; a closed window may open again meanwhile. */
  get #isShown(): boolean {
    const button = this.#button;
    return Boolean(button.stage) && !button.filters?.length && button.visible && (this.#isList || !isWide(button)) && subjectOf(button) === this.#subject;
  }

  show() {
    const button = this.#button;
    const time = now() - this.#since! - this.#soon;
    const isShown = this.#isShown;
    this.#cover(button.stage || !this.#isLast() ? undefined : this.#place);
    if (time < 0 || !(isShown || this.#spot)) {
      this.#endRing();
      return;
    }
    // a button that takes one step after the other stays dark until all of them are there
    if (this.#takesMore) for (const wait of waits) if (wait.#button === button && wait.#subject === this.#subject) wait.#since = this.#since;
    const share = Math.min(1, time / FADE_MS);
    if (isShown) this.#darken(SHADE * share);
    if (this.#spot) this.#spot.fillAlpha = SPOT.alpha * share;
    this.#ring ??= new WaitingRing();
    this.#ring.show(this.#spot ?? button, time, share);
  }
}

/** What a tap on a part has asked for is late: nothing can be done there yet, and it says so. */
export const isAwaited = (part: DisplayObject): boolean => [...waits].some((wait) => wait.isSeenOn(part, now()));

const show = () => {
  for (const wait of waits) wait.show();
};

onReset(() => waits.clear());
