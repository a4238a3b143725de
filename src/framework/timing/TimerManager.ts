import { now } from '../../engine/loop.ts';
import { BaseClass } from '../BaseClass.ts';
import { Pool } from '../data/Pool.ts';
import { afterRest } from '../place.ts';

type Callback = (this: any, elapsed: number) => unknown;
type Completion = (this: any) => unknown;
type Timing = [
  delay: number, repeatCount: number, method: Callback, methodObj: unknown,
  complateMethod?: Completion, complateMethodObj?: unknown,
];

/** One timer. It counts ticks or milliseconds. */
class TimerExec {
  id = 0;
  userFrame = false;
  delay = 0;
  /** Runs until it is removed. */
  repeat = false;
  repeatCount = 0;
  /** The tick or the time from which on the next call is due. */
  exeTime = 0;
  /** Tick time of the last call. */
  dealTime = 0;
  method: Callback | undefined;
  methodObj: unknown;
  complateMethod: Completion | undefined;
  complateMethodObj: unknown;
  /** Finished or removed: never called again. */
  $isDel = false;
}

const POOLED = 5;
/** Calls missed longer ago are not made up for: after a night the game would be busy with them for minutes. */
const MADE_UP_MS = 60_000;

/** The game's only tick: everything that happens later or again and again is called from here. */
export class TimerManager extends BaseClass {
  readonly #timers = new Map<number, TimerExec>();
  readonly #pool = new Pool<TimerExec>(POOLED);
  #dropped: number[] = [];
  #lastId = 0;
  #paused = false;
  _currFrame = 0;
  _currTime = now();

  /** How many timers there are, those removed since the last tick included. */
  get count() {
    return this.#timers.size;
  }

  /** Calls `method` every `delay` ms: `repeatCount` times, or until removed with 0. */
  doTimer(...timing: Timing) {
    return this.#create(false, timing);
  }

  /** As `doTimer`, every `delay` ticks. */
  doFrame(...timing: Timing) {
    return this.#create(true, timing);
  }

  /** Done after that time, which stands still while time timers are paused. */
  sleep(ms: number): Promise<void> {
    if (ms <= 0) return Promise.resolve();
    return new Promise((done) => this.doTimer(ms, 1, afterRest(done), this));
  }

  nextFrame(ticks = 1): Promise<void> {
    return new Promise((done) => this.doFrame(ticks, 1, afterRest(done), this));
  }

  remove(method: Callback, methodObj: unknown) {
    const timer = this.#find(method, methodObj);
    if (timer) this.#drop(timer);
  }

  removeByHandler(id: number | undefined) {
    const timer = this.#timers.get(id ?? 0);
    if (timer) this.#drop(timer);
  }

  removeAll(methodObj: unknown) {
    for (const timer of this.#timers.values()) if (timer.methodObj === methodObj) this.#drop(timer);
  }

  isExists(method: Callback, methodObj: unknown) {
    return this.#find(method, methodObj) !== undefined;
  }

  isExistsByHandler(id: number) {
    const timer = this.#timers.get(id);
    return timer !== undefined && !timer.$isDel;
  }

  /** Stops and restarts all timers that count milliseconds. */
  setDoTimerPause(paused: boolean) {
    this.#paused = paused;
  }

  /** One tick: called once a frame. */
  onEnterFrame() {
    this._currFrame++;
    this._currTime = now();
    const newest = this.#lastId;
    for (const timer of this.#timers.values()) {
      if (timer.id > newest) break;
      if (timer.$isDel || (this.#paused && !timer.userFrame)) continue;
      if (timer.exeTime <= (timer.userFrame ? this._currFrame : this._currTime)) this.#call(timer);
    }
    const dropped = this.#dropped;
    this.#dropped = [];
    for (const id of dropped) this.#forget(id);
  }

  #call(timer: TimerExec) {
    try {
      timer.method!.call(timer.methodObj, this._currTime - timer.dealTime);
    } catch (error) {
      console.error(error);
    }
    timer.dealTime = this._currTime;
    // from the old due time on: a late timer makes up its missed calls, one a tick
    timer.exeTime += timer.delay;
    if (timer.repeat && !timer.userFrame) timer.exeTime = Math.max(timer.exeTime, this._currTime - MADE_UP_MS);
    if (timer.repeat || --timer.repeatCount > 0) return;
    try {
      timer.complateMethod?.call(timer.complateMethodObj);
    } catch (error) {
      console.error(error);
    }
    this.#drop(timer);
  }

  #create(userFrame: boolean, timing: Timing) {
    const [delay, repeatCount, method, methodObj, complateMethod, complateMethodObj] = timing;
    if (delay < 0 || repeatCount < 0 || !method) return undefined;
    this.remove(method, methodObj);
    const id = ++this.#lastId;
    const timer = Object.assign(this.#pool.get() ?? new TimerExec(), {
      id, userFrame, delay, repeatCount, method, methodObj, complateMethod, complateMethodObj,
      repeat: repeatCount === 0,
      exeTime: delay + (userFrame ? this._currFrame : this._currTime),
      dealTime: this._currTime,
    });
    this.#timers.set(id, timer);
    return id;
  }

  #find(method: Callback, methodObj: unknown) {
    for (const timer of this.#timers.values()) {
      if (!timer.$isDel && timer.method === method && timer.methodObj === methodObj) return timer;
    }
    return undefined;
  }

  #drop(timer: TimerExec) {
    if (timer.$isDel) return;
    timer.$isDel = true;
    this.#dropped.push(timer.id);
  }

  #forget(id: number) {
    const timer = this.#timers.get(id)!;
    this.#timers.delete(id);
    this.#pool.put(Object.assign(timer, new TimerExec()));
  }
}
