/** First in, first out. A full one drops its oldest element. */
export class Queue<T> {
  readonly elements: T[] = [];

  constructor(private readonly limit?: number) {}

  get size() {
    return this.elements.length;
  }

  get isEmpty() {
    return !this.elements.length;
  }

  get valuse() {
    // The live array, not a copy: later pushes and pops show in it.
    return this.elements;
  }

  push(element: T | undefined) {
    // Refusing empty values lets `undefined` from `pop` mean an empty queue.
    if (element === undefined || element === null) return false;
    // A limit of 0 counts as none.
    if (this.limit && this.elements.length >= this.limit) this.elements.shift();
    this.elements.push(element);
    return true;
  }

  pop(): T | undefined {
    return this.elements.shift();
  }

  clear() {
    this.elements.length = 0;
  }
}
