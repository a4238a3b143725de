import { now } from '../engine/loop.ts';

/** Writes down how long the method took. */
export function timed<This, Arguments extends any[], Result>(
  method: (this: This, ...args: Arguments) => Result, { name }: ClassMethodDecoratorContext,
) {
  return function (this: This, ...args: Arguments): Result {
    const start = now();
    const result = method.apply(this, args);
    console.log(String(name), '运行耗时', now() - start);
    return result;
  };
}
