import { action, observable, observableRef } from 'mobx';
import type { AwardEntry } from '../../core/items/Item.ts';
import { services } from '../../core/services.ts';
import { socket } from '../../core/socket.ts';
import { LuckyDrawConfig } from './LuckyDrawConfig.ts';

/** Somebody has won a share of the pool. */
export interface LuckyWin {
  /** Name. */
  n: string;
  id: number;
  /** Percent of the pool. */
  per?: number;
}

export interface LuckyDrawState {
  /** 1 while the wheel can be turned. */
  s?: 0 | 1;
  /** What the pool holds. */
  j?: number;
  /** All wins, the oldest first. */
  rs?: LuckyWin[];
  /** Wins that are new. */
  urs?: LuckyWin[];
}

declare global {
  interface Protocol {
    4751: () => LuckyDrawState;
    4752: (asked: { num: number }) => { hl: number[]; ob: AwardEntry[] };
    4753: () => LuckyDrawState;
  }
}

const OPEN = 1;
const SUCCESS = 200;

/** A wheel that all players turn for the same pool. */
export class LuckyDrawModel {
  /** 1 while the wheel can be turned. */
  @observable accessor s: number | undefined;
  /** What the pool holds. */
  @observable accessor j: number | undefined;
  /** The last wins, the oldest first. */
  @observableRef accessor rs: readonly LuckyWin[] = [];

  get isOpen(): boolean {
    return this.s === OPEN;
  }

  async loadData(): Promise<void> {
    LuckyDrawConfig.init();
    const state = await socket.fetch(4751);
    socket.removeListener(4753);
    socket.addListener(4753, ({ head, body }) => head.state === SUCCESS && this.updateData(body));
    this.updateData(state);
  }

  /** What a message leaves out stays as it is. */
  @action updateData({ s, j, rs, urs }: LuckyDrawState): void {
    this.s = s ?? this.s;
    this.j = j ?? this.j;
    this.rs = [...(rs ?? this.rs), ...(urs ?? [])].slice(-Number(LuckyDrawConfig.text('rewardsTextMax')));
  }

  async luckDraw(num: number): Promise<void> {
    const { hl, ob } = await socket.fetch(4752, { num });
    services.luckyDraw.setHlAndOb(hl, ob);
  }

  getReddot(): boolean {
    return services.luckyDraw.luckDrawDisRed || services.luckyDraw.isShowRed;
  }
}
