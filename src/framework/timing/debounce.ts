import { wallTime } from '../../engine/loop.ts';

/** Drops calls of a method that come too soon after the last one that ran, on the same object. */
export function debounce(ms = 300) {
  return function <This extends object, Args extends unknown[], Result>(
    method: (this: This, ...args: Args) => Result,
    context: ClassMethodDecoratorContext<This>,
  ) {
    const last = `__last_${String(context.name)}`;
    return function (this: This, ...args: Args): Result | undefined {
      const times = this as Record<string, number | undefined>;
      const time = wallTime();
      // either way: a clock that was set back must not hold calls up until it has caught up
      if (Math.abs(time - (times[last] ?? 0)) <= ms) return undefined;
      times[last] = time;
      return method.apply(this, args);
    };
  };
}
