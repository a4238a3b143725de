import { observableRef } from 'mobx';
import { socket } from '../../../core/socket.ts';
import { TableReader } from '../../../core/tables/TableReader.ts';
import { user } from '../../../core/user.ts';

interface Earned {
  /** How often each reward was earned. */
  og?: Record<number, number>;
}

declare global {
  interface Protocol {
    4573: () => Earned;
    4580: () => Earned;
  }
}

export interface SingleRepay {
  confData: Tables['repayshop_oncerecharge'];
  remaBuyNum: number;
}

/** Rewards for single recharges. The server counts, and sends what was earned by mail. */
export class SingleRepayModel {
  /** What can be earned now, or could be to the end. */
  @observableRef accessor sinRepayDatas: readonly SingleRepay[] = [];

  async loadData(): Promise<void> {
    const body = await socket.fetch(4573);
    socket.removeListener(4580);
    socket.addListener(4580, (push) => this.#take(push.body));
    this.#take(body);
  }

  getReddot(): boolean {
    return false;
  }

  #take({ og = {} }: Earned) {
    const today = user.server.creatRoleDays;
    this.sinRepayDatas = TableReader.rows('repayshop_oncerecharge')
      .filter(({ day, iflast }) => {
        const [first, last] = day.split('-').map(Number);
        return first <= today && (today <= last || Boolean(iflast));
      })
      .sort((a, b) => a.id - b.id)
      .map((confData) => ({ confData, remaBuyNum: confData.limitnum - (og[confData.id] ?? 0) }));
  }
}
