/**
 * Holds two values side by side; both can be reassigned later.
 */
export class Pair<K = any, V = any> {
  constructor(public k: K, public v: V) {}
}
