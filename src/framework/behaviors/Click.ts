import { LoginUtil } from '../../boot/LoginUtil.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import type { DisplayObject } from '../../engine/display/DisplayObject.ts';
import { isWithin } from '../../engine/display/hits.ts';
import { subjectOf } from '../../engine/display/subjects.ts';
import { hasAnswered, isHit, isInRow, isStep, lastTapped, pressedAt, READ_MS, wasForNothing } from '../../engine/display/taps.ts';
import { type FingerEvent, TOUCH_TAP } from '../../engine/events.ts';
import { after, callLater, now } from '../../engine/loop.ts';
import { onReset } from '../../engine/reset.ts';
import { REDRAW_MS, whenHere } from '../../engine/state.ts';
import { EventBehavior } from './EventBehavior.ts';
import { isAwaited, Wait } from './Wait.ts';
import { Recycler } from '../data/Recycler.ts';
import { PARAM_TIMEOUT, SocketClient, wasTold } from '../network/SocketClient.ts';
import { beginErrand, steps } from '../place.ts';
import { singleton } from '../singleton.ts';
import { SoundMgr } from '../SoundMgr.ts';
import { SceneMgr } from '../views/SceneMgr.ts';
import { ViewMgr } from '../views/ViewMgr.ts';
import { wishes } from '../views/wishes.ts';

const DROPPED_AFTER = 6000;
let pool = new Recycler<Click>(DROPPED_AFTER);
/** Those that others wait for while they are busy. */
const holding = new Set<Click>();

/**
 * Turns taps into one call of an action. Further taps are ignored until what it has set off stands on the screen: its
 * promise has settled, and the windows that it asked for are there. Of those that take each tap of a row (`taps` of their button), steps
 * ask at once, for what shows then, until a ring turns on the button, and claims follow one after the other.
 */
export class Click extends EventBehavior {
  static override _supportRecycle = true;
  trigger: ((event: FingerEvent) => unknown) | undefined;
  /** A false answer drops the tap. */
  onClickBefore: ((event: FingerEvent) => boolean) | undefined;
  clickSoundOn = true;
  /** The runs that are under way, by what the button was for: it may be for something else before they end. */
  readonly #runs = new Map<string, object>();
  /** Buttons and pages that wait for it. */
  beside: readonly DisplayObject[] = [];
  /** What was last done. */
  #answered = { subject: '', at: -Infinity };
  /** Claims that were tapped during another one. */
  #waiting: FingerEvent[] = [];
  #hasEffect = false;

  static __create(): Click | undefined {
    return pool.pop();
  }

  __release() {
    pool.push(this);
  }

  get isMissionCompleted() {
    return !this.#runs.size;
  }

  /** What it has been tapped for is on its way, for what the button shows now: those beside it wait. */
  holdsUp(part: DisplayObject): boolean {
    const { $owner: owner } = this;
    return part !== owner && this.#runs.has(subjectOf(owner)) && this.beside.some((waiting) => isWithin(part, waiting));
  }

  /** The owner shrinks a little while it is pressed. */
  set clickEffectOn(on: boolean) {
    if (on === this.#hasEffect) return;
    this.#hasEffect = on;
    LoginUtil.setPressLook(this.$owner, on);
  }

  override onStart() {
    super.onStart();
    this.on(TOUCH_TAP, this.#onTap).initialize();
  }

  override onDestroy() {
    super.onDestroy();
    this.trigger = this.onClickBefore = undefined;
    this.clickEffectOn = false;
    this.beside = [];
    holding.delete(this);
    // what still runs ends for itself: it must not free the next owner's button
    this.#runs.clear();
    this.#waiting = [];
    this.clickSoundOn = true;
    this.$owner = undefined!;
    this.__release();
  }

  #onTap(event: FingerEvent) {
    if (isEmptyRow(this.$owner) || this.onClickBefore?.(event) === false || !this.trigger) return;
    if (isHeldUp(this.$owner)) {
      wasForNothing();
      return;
    }
    const subject = subjectOf(this.$owner);
    // a finger that came down before the answer was for want of it, however late it leaves
    if (this.$owner.taps === 'once' && subject === this.#answered.subject && pressedAt() < this.#answered.at) return;
    // steps follow each other until the ring turns: who taps on it does so for want of an answer
    if (!this.#runs.has(subject) || (this.#isStep && !isAwaited(this.$owner))) void this.#act(this.trigger, event);
    else if (this.#isClaim) this.#waiting.push(event);
  }

  get #isStep() {
    return this.$owner?.taps === 'step';
  }

  get #isClaim() {
    return this.$owner?.taps === 'claim';
  }

  /** Players have agreed to what a tap on it has asked them, or come back from where it has led: it is busy with that, too. */
  async goOnWith(agreed: Promise<unknown>) {
    if (!this.$owner) return;
    const subject = subjectOf(this.$owner);
    const run = {};
    this.#runs.set(subject, run);
    new Wait(this.$owner, false, this.beside).for(agreed);
    await Promise.allSettled([agreed]);
    if (this.#runs.get(subject) === run) this.#runs.delete(subject);
  }

  /** The next claim, unless players have turned to something else: then none of them waits any longer. */
  #goOn({ isTappedOn }: Wait) {
    if (this.#runs.has(subjectOf(this.$owner))) return;
    const isHere = lastTapped().includes(this.$owner);
    // nothing more can be claimed there: they have only tapped for want of an answer
    if (this.#waiting.length && isTappedOn && !this.#isClaim) hasAnswered(READ_MS);
    this.#waiting = this.#waiting.filter((event) => isHere && this.#isClaim && isHit(this.$owner, event));
    const next = this.#waiting.shift();
    if (next) this.#onTap(next);
  }

  async #act(trigger: (event: FingerEvent) => unknown, event: FingerEvent) {
    const run = {};
    const subject = subjectOf(this.$owner);
    this.#runs.set(subject, run);
    const goesOn = () => this.#runs.get(subject) === run;
    const before = new Set(coming());
    const scene = singleton(SceneMgr).getCurrScene();
    const wait = new Wait(this.$owner, false, this.beside);
    const failures = new Set<unknown>();
    const waitFor = (reply: Promise<unknown>) => {
      wait.for(reply);
      reply.catch((error: unknown) => failures.add(error));
    };
    const { taps } = singleton(SocketClient);
    taps.add(waitFor);
    const { later } = beginErrand(true, this.#isClaim);
    const hasCome = () => {
      taps.delete(waitFor);
      wait.end();
    };
    try {
      if (this.clickSoundOn) singleton(SoundMgr).playClick();
      steps.isOneMore = isStep(this.$owner.taps) && isInRow();
      const result = whenHere(() => trigger(event));
      steps.isOneMore = false;
      // what another scene is made of comes whatever players tap next
      if (singleton(SceneMgr).getCurrScene() === scene) {
        for (const wish of wishes.values()) if (!before.has(wish)) wish.tapped = lastTapped();
      }
      // an action that is done at once leaves the button free at once
      if (result instanceof Promise) {
        await result.finally(hasCome);
        await Promise.all(later);
        if (goesOn() && !this.#isStep) await drawnAnew();
      }
      const opens = () => goesOn() && coming().some((view) => !before.has(view));
      if (opens()) {
        while (opens()) await frames(1);
        hasCome();
      }
    } catch (error) {
      steps.isOneMore = false;
      if (goesOn()) this.#waiting = [];
      if (!wasTold(error)) console.error(error);
    }
    taps.delete(waitFor);
    // the server may have done it all the same: nobody pays again before the data are back
    if (failures.has(PARAM_TIMEOUT)) {
      const known = singleton(SocketClient).caughtUp();
      wait.for(known);
      await known;
    }
    if (!goesOn()) return;
    this.#runs.delete(subject);
    this.#answered = { subject, at: now() };
    this.#goOn(wait);
  }
}

/**
 * For buttons that take of the same, such as one level and ten, and for a yes with its no: while one is busy, the others take no taps.
 * Single steps change little.
 */
export function takeTurns(...buttons: readonly DisplayObject[]): void {
  for (const button of buttons) if (button.taps !== 'step') holdsUp(button, ...buttons.filter((other) => other !== button));
}

/** While a button is busy, nothing on these parts takes taps: what it brings takes the place of what they show. */
export function holdsUp(button: DisplayObject, ...parts: readonly DisplayObject[]): void {
  const click = button.getComponent(Click)!;
  click.beside = parts;
  holding.add(click);
}

/** Whether a part waits for what a button beside it has asked for. */
export const isHeldUp = (part: DisplayObject): boolean => [...holding].some((click) => click.holdsUp(part));

/** Windows whose code or pictures still load. */
const coming = (): object[] => [...wishes.values(), ...[...singleton(ViewMgr)._opens.values()].filter(({ isOpening }) => isOpening)];

/** By then lists show what a reply has brought, and the window that tells of it stands. */
async function drawnAnew() {
  await new Promise<void>((done) => void after(REDRAW_MS, done));
  await frames(2);
}

async function frames(count: number) {
  for (let left = count; left; left--) await new Promise<void>((done) => callLater(done));
}

/** In the first frames of a window some rows have nothing to show yet: no tap can be meant for them. */
function isEmptyRow(object: DisplayObject | undefined): boolean {
  for (let at = object; at; at = at.parent) if (at instanceof ListRow) return !at.hasData;
  return false;
}

onReset(() => {
  holding.clear();
  pool = new Recycler(DROPPED_AFTER);
});
