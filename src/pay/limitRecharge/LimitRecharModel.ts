import { action, computed, observable } from 'mobx';
import { socket } from '../../core/socket.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { wallTime } from '../../engine/loop.ts';

interface Round {
  /** Recharged in this round. */
  cnt: number;
  /** Seconds until it ends. */
  rt?: number;
}

declare global {
  interface Protocol {
    4851: () => Round;
    4852: () => Round;
  }
}

export type LimitRecharStep = Tables['repayshop_limitrecharge'];

const SECOND = 1000;

/** What is recharged within some days brings rewards, step by step. The server counts, and sends them by mail. */
export class LimitRecharModel {
  @observable accessor hadRecharNum = 0;
  /** When the round ends, in ms since 1970. */
  @observable accessor end = 0;

  /** What is still to be reached comes first. */
  @computed get limitRecharDatas(): LimitRecharStep[] {
    const isReached = ({ rechargenum }: LimitRecharStep) => Number(rechargenum <= this.hadRecharNum);
    return TableReader.rows('repayshop_limitrecharge').sort((a, b) => isReached(a) - isReached(b) || a.id - b.id);
  }

  async loadData(): Promise<void> {
    const body = await socket.fetch(4851);
    socket.removeListener(4852);
    socket.addListener(4852, (push) => this.#take(push.body));
    this.#take(body);
  }

  getReddot(): boolean {
    return false;
  }

  @action #take({ cnt, rt }: Round) {
    this.hadRecharNum = cnt;
    if (rt != null) this.end = wallTime() + rt * SECOND;
  }
}
