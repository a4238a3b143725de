import { Dispatcher } from '../Dispatcher.ts';
import { COLLECTION } from '../events.ts';

/** What a `COLLECTION` event brings as its data. Without an index it concerns all rows. */
export interface CollectionChange {
  kind: 'reset' | 'replace' | 'add' | 'refresh' | 'update';
  index?: number;
}

/** The rows of a list: a copy of what it is given. */
export class ArrayCollection<T = any> extends Dispatcher {
  #items: T[];

  constructor(list: readonly T[] = []) {
    super();
    this.#items = [...list];
  }

  get length(): number {
    return this.#items.length;
  }

  getAt(index: number): T | undefined {
    return this.#items[index];
  }

  indexOf(item: T): number {
    return this.#items.indexOf(item);
  }

  /** Every row in view is drawn again, also for equal items. */
  replaceAll(list: readonly T[]): void {
    this.#items = [...list];
    this.#tell('reset');
  }

  clear(): void {
    this.replaceAll([]);
  }

  replaceAt(item: T, index: number): void {
    if (!(index in this.#items)) return;
    this.#items[index] = item;
    this.#tell('replace', index);
  }

  add(item: T): void {
    this.#items.push(item);
    this.#tell('add', this.#items.length - 1);
  }

  /** The items are the same, but what they hold has changed. */
  refresh(): void {
    this.#tell('refresh');
  }

  itemUpdated(item: T): void {
    const index = this.indexOf(item);
    if (index >= 0) this.#tell('update', index);
  }

  #tell(kind: CollectionChange['kind'], index?: number) {
    this.dispatchEventWith(COLLECTION, false, { kind, index } satisfies CollectionChange);
  }
}
