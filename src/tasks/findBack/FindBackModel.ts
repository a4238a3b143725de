import { action, observable } from 'mobx';
import type { AwardEntry } from '../../core/items/Item.ts';
import { socket } from '../../core/socket.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';

/** Systems found back already, by the way it was done: `Way`. */
type Found = Record<number, number[]>;

interface Missed {
  /** Systems with rewards that were missed. */
  r: number[];
  /** What chooses each system's row of rewards. */
  cha: Record<number, number>;
  /** How many times each was missed. */
  cnt: Record<number, number>;
  /** What was found back. */
  hr: Found;
}
interface Claimed { hr: Found; ob: AwardEntry[] }

declare global {
  interface Protocol {
    5161: () => Missed;
    5162: () => Partial<Missed>;
    5163: (asked: { sid: number; type: number }) => Claimed;
    5164: () => Claimed;
  }
}

export const Way = { free: 1, paid: 2 } as const;

/** Rewards of the last days that the player missed and can still have. */
export class FindBackModel {
  /** Systems with rewards that were missed. */
  @observable accessor r: number[] = [];
  @observable accessor cha: Record<number, number> = {};
  @observable accessor cnt: Record<number, number> = {};
  /** What was found back. */
  @observable accessor hr: Found = {};

  async loadData(): Promise<void> {
    const body = await socket.fetch(5161);
    socket.removeListener(5162);
    socket.addListener(5162, ({ body: missed }) => this.updateData(missed));
    this.updateData(body);
  }

  async getBack(sid: number, type: number): Promise<void> {
    this.#take(await socket.fetch(5163, { sid, type }));
  }

  async getAllBack(): Promise<void> {
    this.#take(await socket.fetch(5164));
  }

  @action updateData({ r, cha, cnt, hr }: Partial<Missed>): void {
    this.r = r ?? this.r;
    this.cha = cha ?? this.cha;
    this.cnt = cnt ?? this.cnt;
    this.hr = hr ?? this.hr;
  }

  updateHr(found: Found = {}): void {
    const all = Object.entries(found).map(([way, ids]) => [way, [...(this.hr[Number(way)] ?? []), ...ids]]);
    this.hr = { ...this.hr, ...Object.fromEntries(all) };
  }

  #take({ hr, ob }: Claimed) {
    this.updateHr(hr);
    ItemUtils.showAward(ob);
  }
}
