/** Keeps used objects for the next one who needs them, for a while. */
export declare class ObjectPool<T = any> {
  constructor(countdown?: number);
  readonly length: number;
  push(object: T): void;
  pop(): T | undefined;
  dispose(): void;
  onDispose(list: T[]): void;
}
export declare class Recycler<T = any> extends ObjectPool<T> {}
