import { LoginUtil } from '../../boot/LoginUtil.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import type { DisplayObject } from '../../engine/display/DisplayObject.ts';
import { isHit } from '../../engine/display/aim.ts';
import { upFrom } from '../../engine/display/hits.ts';
import { subjectOf } from '../../engine/display/subjects.ts';
import { givesInRows, goesOnInRows, isAsking, paysInRows as markPaysInRows } from '../../engine/display/tapMarks.ts';
import { lastTapped, REACTION_MS, renew, rowBegan } from '../../engine/display/taps.ts';
import { type FingerEvent, TOUCH_TAP } from '../../engine/events.ts';
import { callLater, now } from '../../engine/loop.ts';
import { onReset } from '../../engine/reset.ts';
import { whenHere } from '../../engine/state.ts';
import { EventBehavior } from './EventBehavior.ts';
import { Wait } from './Wait.ts';
import { Recycler } from '../data/Recycler.ts';
import { PARAM_TIMEOUT, SocketClient } from '../network/SocketClient.ts';
import { singleton } from '../singleton.ts';
import { SoundMgr } from '../SoundMgr.ts';
import { SceneMgr } from '../views/SceneMgr.ts';
import { wishes } from '../views/wishes.ts';

const DROPPED_AFTER = 6000;
/** A reply's window is often asked for in the frame after it, and stands in the next one. */
const FRAMES_AFTER_REPLY = 3;
/** Steps that follow each other so soon are a row. */
const ROW_MS = 700;
/** A tap on one more claim waits so long for each reply before it. */
const CLAIM_MS = 2000;
const ANY = 'any';
let pool = new Recycler<Click>(DROPPED_AFTER);

/**
 * Turns taps into one call of an action. Further taps are ignored until what it has set off stands on the screen: its
 * promise has settled, and the windows that it asked for are there.
 */
export class Click extends EventBehavior {
  static override _supportRecycle = true;
  /**
   * The action that runs now is one of a row of steps. Who runs out of what they cost taps on for a moment, and
   * doesn't ask where to get more: nothing leads them elsewhere.
   */
  static isInRow = false;

  trigger: ((event: FingerEvent) => unknown) | undefined;
  /** A false answer drops the tap. */
  onClickBefore: ((event: FingerEvent) => boolean) | undefined;
  clickSoundOn = true;
  /**
   * For steps that players take many times in a row, such as one level: a tap that comes shortly before the last one's
   * reply counts, too. Otherwise taps do when players have had time to see what the last one has brought, and a row that
   * has paid for something pays for nothing more.
   */
  get isQuick() {
    return this.#isQuick;
  }
  set isQuick(isQuick: boolean) {
    this.#isQuick = isQuick;
    this.paysInRows = isQuick;
    goesOnInRows(this.$owner, isQuick);
  }
  #isQuick = false;
  /** For gifts that are taken one after the other: each tap of a row takes the one that has come under the finger by then. */
  set isClaim(isClaim: boolean) {
    this.isQuick = this.#isClaim = isClaim;
    givesInRows(this.$owner, isClaim);
  }
  #isClaim = false;
  /** For several such steps at once: each tap of a row counts when players have had time to see what the last one has brought. */
  set paysInRows(paysInRows: boolean) {
    this.#paysInRows = paysInRows;
    markPaysInRows(this.$owner, paysInRows);
  }
  #paysInRows = false;
  /** The runs that are under way, by what the button was for: it may be for something else before they end. */
  readonly #runs = new Map<string, object>();
  /** Quick taps that came during a run for the same, and when. */
  #waiting: { event: FingerEvent; time: number; subject: string }[] = [];
  #hasEffect = false;
  #tappedAt = -Infinity;

  static __create(): Click | undefined {
    return pool.pop();
  }

  __release() {
    pool.push(this);
  }

  get isMissionCompleted() {
    return !this.#runs.size;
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
    // what still runs ends for itself: it must not free the next owner's button
    this.#runs.clear();
    isAsking(this.$owner, false);
    this.#waiting = [];
    this.clickSoundOn = true;
    this.isClaim = false;
    this.#tappedAt = -Infinity;
    this.$owner = undefined!;
    this.__release();
  }

  #onTap(event: FingerEvent) {
    if (isEmptyRow(this.$owner) || this.onClickBefore?.(event) === false || !this.trigger) return;
    // a celebration that the row has closed meanwhile doesn't end it; gifts cost nothing that could run out
    const isRow = this.#paysInRows && !this.#isClaim && (now() - this.#tappedAt < ROW_MS || this.#tappedAt >= rowBegan());
    this.#tappedAt = now();
    const subject = this.#subject;
    if (!this.#isBusy(subject)) void this.#act(this.trigger, event, isRow);
    else if (this.isQuick) this.#waiting.push({ event, time: now(), subject });
  }

  /** Claims follow each other, whatever has come under the finger. */
  get #subject() {
    return this.#isClaim ? ANY : subjectOf(this.$owner);
  }

  #isBusy(subject: string) {
    return this.#runs.has(ANY) || this.#runs.has(subject);
  }

  /** What the last step has changed, or laid over the button, ends a row of quick ones; so does a button that is for something else now. */
  #goOn() {
    const meant = this.#subject;
    this.#waiting = this.#waiting.filter(({ time, subject }) =>
      this.isQuick && subject === meant && now() - time < (this.#isClaim ? CLAIM_MS : REACTION_MS));
    if (this.#isBusy(meant)) return;
    const next = this.#waiting.shift();
    if (!next || !isHit(this.$owner, next.event)) return;
    if (this.#isClaim) for (const claim of this.#waiting) claim.time = now();
    this.#onTap(next.event);
  }

  async #act(trigger: (event: FingerEvent) => unknown, event: FingerEvent, isRow: boolean) {
    const run = {};
    const subject = this.#subject;
    this.#runs.set(subject, run);
    isAsking(this.$owner, true);
    const goesOn = () => this.#runs.get(subject) === run;
    /** The button is still for the same, or its list has moved: another window has nothing to do with this. */
    const isHere = () => goesOn() && (subject === this.#subject || isRowOf(this.$owner));
    const before = new Set(wishes.values());
    const scene = singleton(SceneMgr).getCurrScene();
    const wait = new Wait(this.$owner);
    const failures = new Set<unknown>();
    const waitFor = (reply: Promise<unknown>) => {
      wait.for(reply);
      reply.catch((error: unknown) => failures.add(error));
    };
    const { taps } = singleton(SocketClient);
    taps.add(waitFor);
    const hasCome = () => {
      taps.delete(waitFor);
      wait.end();
    };
    /** The server may have done it all the same: the button stays blocked, and says so, until the client knows. */
    const caughtUp = async () => {
      const known = singleton(SocketClient).caughtUp();
      wait.for(known);
      await known;
    };
    try {
      if (this.clickSoundOn) singleton(SoundMgr).playClick();
      Click.isInRow = isRow;
      const result = whenHere(() => trigger(event));
      Click.isInRow = false;
      // what another scene is made of comes whatever players tap next
      if (singleton(SceneMgr).getCurrScene() === scene) {
        for (const wish of wishes.values()) if (!before.has(wish)) [wish.tapped] = lastTapped();
      }
      // an action that is done at once leaves the button free at once
      if (result instanceof Promise) {
        await result.finally(hasCome);
        // an action that tolerates its failure doesn't know what became of the request, either
        if (failures.has(PARAM_TIMEOUT)) await caughtUp();
        if (isHere() && !this.isQuick) renew(this.$owner);
        const wasClaim = this.#isClaim;
        if (goesOn() && (!this.isQuick || this.#isClaim)) await frames(FRAMES_AFTER_REPLY);
        // the list has moved up: the button under the finger leads on, or sells
        if (goesOn() && wasClaim && !this.#isClaim) renew(this.$owner);
      }
      const opens = () => goesOn() && [...wishes.values()].some((wish) => !before.has(wish));
      if (opens()) {
        while (opens()) await frames(1);
        hasCome();
      }
    } catch (error) {
      Click.isInRow = false;
      if (goesOn()) this.#waiting = [];
      console.error(error);
      // nobody shall pay again before they see what became of it
      if (error === PARAM_TIMEOUT) {
        await caughtUp();
        // it may be the button for the next step now
        if (isHere()) renew(this.$owner);
      }
    } finally {
      taps.delete(waitFor);
      if (goesOn()) {
        this.#runs.delete(subject);
        isAsking(this.$owner, this.#runs.size > 0);
        this.#goOn();
      }
    }
  }
}

async function frames(count: number) {
  for (let left = count; left; left--) await new Promise<void>((done) => callLater(done));
}

/** A tap turns something over: on and off, or folded and unfolded. The second one of a double tap doesn't turn it back. */
export function onTurn(button: DisplayObject, turn: () => unknown): void {
  button.addComponent(Click).trigger = () => {
    renew(button);
    return turn();
  };
}

const isRowOf = (object: DisplayObject) => upFrom(object).some((at) => at instanceof ListRow);

/** In the first frames of a window some rows have nothing to show yet: no tap can be meant for them. */
function isEmptyRow(object: DisplayObject | undefined): boolean {
  for (let at = object; at; at = at.parent) if (at instanceof ListRow) return !at.hasData;
  return false;
}

onReset(() => {
  pool = new Recycler(DROPPED_AFTER);
});
