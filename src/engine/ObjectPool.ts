import { offFrame, onFrame } from './loop.ts';

/** Keeps used objects for the next one who needs them, and drops them when nobody has come for long. */
export class ObjectPool<T = any> {
  #objects: T[] = [];
  readonly #countdown: number;
  #framesLeft = 0;

  /** After so many frames without a `push` the content is dropped. */
  constructor(countdown = 3600) {
    this.#countdown = countdown;
  }

  get length(): number {
    return this.#objects.length;
  }

  push(object: T): void {
    this.#objects.push(object);
    this.#framesLeft = this.#countdown;
    onFrame(this.#nextFrame, this);
  }

  pop(): T | undefined {
    return this.#objects.pop();
  }

  /** Drops the content, which `onDispose` gets to see first. */
  dispose(): void {
    offFrame(this.#nextFrame, this);
    this.onDispose(this.#objects);
    this.#objects = [];
  }

  /** Overridable. */
  onDispose(_list: T[]): void {}

  #nextFrame() {
    if (--this.#framesLeft <= 0) this.dispose();
  }
}
