import { ObjectPool } from '../../engine/ObjectPool.ts';

/** Released objects of one class, dropped when none has come back for a while. */
export class Recycler<T = any> extends ObjectPool<T> {}
