import { _isComputingDerivation, autorun, configure, Reaction, runInAction } from 'mobx';
import { after, callLater } from './loop.ts';

configure({ enforceActions: 'never' });

/** Redraws wait so long for further changes. */
export const REDRAW_MS = 30;
const NOTHING = Symbol('no value yet');

/** Somebody asked for what is still on its way. An observer that meets it stays quiet, and runs again when that is here. */
export class NotHereYet extends Error {
  constructor(what: string, readonly arrival: Promise<void>) {
    super(`${what} isn't here yet`);
  }
}

/** Runs it. If it asks for what is still on its way, it runs once more as soon as that is here. */
export function whenHere<T>(run: () => T): T | Promise<T> {
  try {
    return run();
  } catch (error) {
    if (error instanceof NotHereYet) return error.arrival.then(run);
    throw error;
  }
}

/**
 * Runs `fn` at once, then again `delay` ms after the first of any changes to what it read.
 * Answers the function that ends it.
 */
export function follow(fn: () => void, { name, delay = 0 }: { name?: string; delay?: number } = {}) {
  let first = true;
  return autorun(fn, {
    name,
    scheduler: (run) => {
      if (first || !delay) {
        first = false;
        run();
      } else after(delay, run);
    },
    onError,
  });
}

function onError(error: unknown) {
  if (!(error instanceof NotHereYet)) console.error(error);
}

/**
 * For parts of a view: runs `draw` at once, and `redraw` when what it read has changed. The views redraw first: whoever has
 * been drawn anew by them ends this with the function that it answers. What an observer draws is followed by that one.
 */
export function drawPart(draw: () => void, redraw: () => void, name: string): () => void {
  if (_isComputingDerivation()) {
    draw();
    return () => {};
  }
  const again = () => {
    if (!part.isDisposed) redraw();
  };
  // the frame between the two gives rows the data that views have for them
  const part: Reaction = new Reaction(name, () => after(REDRAW_MS, () => callLater(() => after(0, again))), onError);
  part.track(draw);
  return () => part.dispose();
}

/** Calls `effect` at once with the first value of `expression`, then with each new one. */
export function react<T>(expression: () => T, effect: (value: T) => void, options: { name?: string; delay?: number } = {}) {
  let last: T | typeof NOTHING = NOTHING;
  return follow(() => {
    const value = expression();
    if (Object.is(value, last)) return;
    last = value;
    runInAction(() => effect(value));
  }, options);
}

/** Marks a method that redraws something: it runs again whenever what it read has changed. */
export function observer(_method: unknown, context: ClassMethodDecoratorContext) {
  context.addInitializer(function (this: any) {
    const type = this.constructor;
    const name = String(context.name);
    if (!Object.hasOwn(type, '__update__')) type.__update__ = [...(type.__update__ ?? [])];
    if (!type.__update__.includes(name)) type.__update__.push(name);
  });
}

/**
 * Marks an accessor of a store whose value is changed in place: whoever reads it follows the counter that the store's
 * `notify` raises. So nobody names that counter by hand.
 */
export function noted(counter = 'observer') {
  return <Store extends object, Value>({ get }: ClassAccessorDecoratorTarget<Store, Value>, _context: ClassAccessorDecoratorContext<Store, Value>) => ({
    get(this: Store): Value {
      void (this as Record<string, unknown>)[counter];
      return get.call(this);
    },
  });
}
