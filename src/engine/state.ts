import { autorun, configure, reaction } from 'mobx';
import { after } from './loop.ts';

configure({ enforceActions: 'never' });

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
    onError: (error) => console.error(error),
  });
}

/** Calls `effect` at once with the first value of `expression`, then with each new one. */
export function react<T>(expression: () => T, effect: (value: T) => void, { delay = 0 }: { delay?: number } = {}) {
  let first = true;
  return reaction(expression, (value) => effect(value), {
    fireImmediately: true,
    scheduler: (run) => {
      if (first || !delay) {
        first = false;
        run();
      } else after(delay, run);
    },
    onError: (error) => console.error(error),
  });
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

