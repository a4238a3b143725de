import { action, observable } from 'mobx';
import type { AwardEntry } from '../../core/items/Item.ts';
import { services } from '../../core/services.ts';
import { socket } from '../../core/socket.ts';
import { wallTime } from '../../engine/loop.ts';

interface Counters {
  /** Free supplies taken today, and all of them. */
  freeNum?: number;
  totalNum?: number;
  fcd?: number;
}

declare global {
  interface Protocol {
    4301: () => Counters;
    4302: () => Counters;
    4303: (asked: { num: number }) => { dailyFree?: number; total?: number; cd?: number; ob?: AwardEntry[]; r?: number[] };
  }
}

const DONE = 200;

/** Gold for free or for diamonds, some times a day. */
export class CoinSupplyModel {
  @observable accessor freeNum = 0;
  @observable accessor totalNum = 0;
  fcd = 0;
  lastTime = 0;

  async loadData(): Promise<void> {
    const counters = await socket.fetch(4302);
    socket.removeListener(4301);
    socket.addListener(4301, ({ head, body }) => {
      if (head.state === DONE) this.#merge(body);
    });
    this.#merge(counters);
  }

  async coinSupply(num: number): Promise<void> {
    const { dailyFree, total, cd, ob, r } = await socket.fetch(4303, { num });
    this.#merge({ freeNum: dailyFree, totalNum: total, fcd: cd });
    if (ob && r) services.coinSupply.showCoinTween(ob, r);
  }

  getReddot(): boolean {
    return services.coinSupply.isRed;
  }

  @action #merge({ freeNum, totalNum, fcd }: Counters) {
    this.freeNum = freeNum ?? this.freeNum;
    this.totalNum = totalNum ?? this.totalNum;
    this.fcd = fcd ?? this.fcd;
    this.lastTime = wallTime();
  }
}
