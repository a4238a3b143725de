let lastId = 0;

/** Calls an object's own listeners of one phase. For dispatching code only. */
export const callListeners = Symbol('callListeners');
/** An event begins its way from its target. */
export const setOut = Symbol('setOut');
/** Whether somebody has ended an event's way. */
export const stopped = Symbol('stopped');
const sent = Symbol('sent');
/** Counts listeners and events, to know which came first. */
let moment = 0;

/** Base of everything in the engine: an object with an identity. */
export class EngineObject {
  readonly objectId: number = ++lastId;
}

/** Listeners are called on their `owner` with one event. */
export type Listener = (this: any, event: any) => unknown;

interface Entry {
  type: string;
  fn: Listener;
  owner: unknown;
  capture: boolean;
  priority: number;
  once: boolean;
  since: number;
  gone?: boolean;
}

/** An event that something happened; display events also travel through the display tree. */
export class DisplayEvent extends EngineObject {
  target: Dispatcher | undefined;
  currentTarget: Dispatcher | undefined;
  [stopped] = false;
  [sent] = 0;

  constructor(public type: string, public bubbles = false, public cancelable = false, public data?: any) {
    super();
  }

  stopPropagation() {
    this[stopped] = true;
  }

  [setOut](target: Dispatcher) {
    this.target = target;
    this[stopped] = false;
    this[sent] = ++moment;
  }
}

export class Dispatcher extends EngineObject {
  #entries: Entry[] = [];

  /** Calls `fn` on `owner` at each event of the type. The same pair is held once per type and phase. */
  on(type: string, fn: Listener, owner?: unknown, capture = false, priority = 0) {
    const held = this.#entries.some(
      (e) => !e.once && e.type === type && e.fn === fn && e.owner === owner && e.capture === capture,
    );
    if (!held) this.#add({ type, fn, owner, capture, priority, once: false });
  }

  /** As `on`, for one event; each registration counts on its own. */
  once(type: string, fn: Listener, owner?: unknown, capture = false, priority = 0) {
    this.#add({ type, fn, owner, capture, priority, once: true });
  }

  remove(type: string, fn: Listener, owner?: unknown, capture = false) {
    this.#entries = this.#entries.filter((e) => {
      const hit = e.type === type && e.fn === fn && e.owner === owner && e.capture === capture;
      if (hit) e.gone = true;
      return !hit;
    });
  }

  has(type: string) {
    return this.#entries.some((e) => e.type === type);
  }

  listeners(capture = false): { type: string; fn: Listener; owner: unknown }[] {
    return this.#entries.filter((e) => e.capture === capture).map(({ type, fn, owner }) => ({ type, fn, owner }));
  }

  dispatch(event: DisplayEvent) {
    event[setOut](this);
    this[callListeners](event, false);
  }

  dispatchEventWith(type: string, bubbles = false, data?: any) {
    this.dispatch(new DisplayEvent(type, bubbles, false, data));
  }

  [callListeners](event: DisplayEvent, capture: boolean) {
    if (!this.#entries.length) return;
    event.currentTarget = this;
    for (const entry of this.#entries.filter((e) => e.type === event.type && e.capture === capture)) {
      // one added on the event's way waits for the next event
      if (entry.gone || entry.since > event[sent]) continue;
      if (entry.once) {
        entry.gone = true;
        this.#entries = this.#entries.filter((e) => e !== entry);
      }
      try {
        entry.fn.call(entry.owner, event);
      } catch (error) {
        console.error(error);
      }
    }
  }

  #add(listener: Omit<Entry, 'since'>) {
    const entry = { ...listener, since: ++moment };
    const at = this.#entries.findIndex((e) => e.priority < entry.priority);
    // a new list: a dispatch that is under way goes on with the one it started with
    this.#entries = this.#entries.slice();
    this.#entries.splice(at < 0 ? this.#entries.length : at, 0, entry);
  }
}
