import { Dispatcher } from './Dispatcher.ts';

/** The rows of a list: a copy of what it is given. */
export declare class ArrayCollection<T = any> extends Dispatcher {
  constructor(list?: readonly T[]);
  readonly length: number;
  replaceAll(list: readonly T[]): void;
  replaceAt(item: T, index: number): void;
  add(item: T): void;
  indexOf(item: T): number;
  getAt(index: number): T | undefined;
  refresh(): void;
  itemUpdated(item: T): void;
  clear(): void;
}
