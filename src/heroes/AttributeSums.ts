import type { Attributes } from './HeroVo.ts';

/** Sums of attributes for each camp, row, vocation or hero. */
export class AttributeSums {
  #sums = new Map<number, Record<number, number>>();

  clear(): void {
    this.#sums.clear();
  }

  add(key: number, attributes: readonly { k: number; v: number }[]): void {
    const sum = this.#sums.get(key) ?? {};
    this.#sums.set(key, sum);
    for (const { k, v } of attributes) sum[k] = (sum[k] ?? 0) + Number(v);
  }

  addAll(map: ReadonlyMap<number, Attributes>): void {
    for (const [key, { ats }] of map) this.add(key, ats);
  }

  get(key: number, attribute: number): number {
    return this.#sums.get(key)?.[attribute] ?? 0;
  }
}
