/** Used objects of one kind, kept for reuse up to a number. */
export class Pool<T> {
  readonly #objects: T[] = [];

  constructor(private readonly capacity: number) {}

  get(): T | undefined {
    return this.#objects.pop();
  }

  put(object: T): void {
    if (this.#objects.length < this.capacity) this.#objects.push(object);
  }
}
