/*
 * Keeps the shared state of one frame animation: resource keys, waiting callbacks, factory, use
 * count and time of last use.
 */
import type { ClipFactory } from '../../engine/animation/Clip.ts';
import { now } from '../../engine/loop.ts';
import { resources } from '../../engine/resources/resources.ts';

export type AnimCallback = (this: any, factory: ClipFactory | undefined, name: string | undefined) => unknown;

/** One frame animation's file and picture, who waits for them and how many use them. */
export class AnimGroup {
  readonly subkey: string[];
  loading: { callback: AnimCallback; owner: unknown }[] = [];
  factory: ClipFactory | undefined;
  ref = 0;
  last = 0;

  constructor(readonly name: string, ...suffixes: string[]) {
    // Name 'a' with suffixes '.json' and '.png' gives the keys 'a.json' and 'a.png'.
    this.subkey = suffixes.map((suffix) => name + suffix);
  }

  hit(add = true) {
    this.ref += add ? 1 : -1;
    // Releasing leaves the time alone, so last tells when the group was last taken.
    if (add) this.last = now();
  }

  destroy() {
    for (const key of this.subkey) resources.destroy(key);
    this.factory?.clearCache();
    this.factory = undefined;
    // Callbacks still waiting are dropped without being called.
    this.loading = [];
    this.ref = this.last = 0;
  }
}
