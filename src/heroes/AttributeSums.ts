import { createAtom } from 'mobx';
import type { Attributes } from './HeroVo.ts';

/** Sums of attributes for each camp, row, vocation or hero. Who draws them draws again when they change. */
export class AttributeSums {
  readonly #sums = new Map<number, Record<number, number>>();
  readonly #changes = createAtom('sums');

  clear(): void {
    this.#sums.clear();
    this.#changes.reportChanged();
  }

  add(key: number, attributes: readonly { k: number; v: number }[]): void {
    const sum = this.#sums.get(key) ?? {};
    this.#sums.set(key, sum);
    for (const { k, v } of attributes) sum[k] = (sum[k] ?? 0) + Number(v);
    this.#changes.reportChanged();
  }

  addAll(map: ReadonlyMap<number, Attributes>): void {
    for (const [key, { ats }] of map) this.add(key, ats);
  }

  get(key: number, attribute: number): number {
    this.#changes.reportObserved();
    return this.#sums.get(key)?.[attribute] ?? 0;
  }
}
