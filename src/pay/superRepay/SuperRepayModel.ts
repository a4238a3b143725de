import { action, observable, observableRef } from 'mobx';
import { checkSystemOpenCondition } from '../../core/gates/gates.ts';
import { services } from '../../core/services.ts';
import { socket } from '../../core/socket.ts';
import { user } from '../../core/user.ts';
import { wallTime } from '../../engine/loop.ts';

interface Totals {
  /** Steps of the day that were granted. */
  dg?: number[];
  /** Steps of the week that were granted. */
  wg?: number[];
  /** Recharged on this day. */
  tr?: number;
  /** Recharged in this week. */
  wr?: number;
  /** Seconds until the next day; 0 changes nothing. */
  dt?: number;
  /** Seconds until the next week; 0 changes nothing. */
  wt?: number;
}

declare global {
  interface Protocol {
    4861: () => Totals;
    4862: () => Totals;
    4863: () => Totals;
    4864: () => Totals;
  }
}

/** The two ladders, as "type" of "repayshop_superrepay" names them. */
export const RepayCycle = { DAY: 1, WEEK: 2 } as const;
export const SUPER_REPAY = 63;

const PUSHES = [4862, 4863, 4864] as const;
const SECOND = 1000;

/** What was recharged in a day and in a week brings rewards. The server counts, and sends them by mail. */
export class SuperRepayModel {
  /** Steps of the day that were granted. */
  @observableRef accessor dg: readonly number[] = [];
  /** Steps of the week that were granted. */
  @observableRef accessor wg: readonly number[] = [];
  /** Recharged on this day. */
  @observable accessor tr = 0;
  /** Recharged in this week. */
  @observable accessor wr = 0;
  /** When the day and the week end, in ms since 1970. */
  @observable accessor dayEnd = 0;
  @observable accessor weekEnd = 0;

  async loadData(): Promise<void> {
    const body = await socket.fetch(4861);
    for (const opcode of PUSHES) {
      socket.removeListener(opcode);
      socket.addListener(opcode, ({ head, body: news }) => {
        if (head.state === 200) this.#take(news);
      });
    }
    this.#take(body);
  }

  /** The server's mark: a new week has begun, and the player hasn't looked yet. */
  getReddot(): boolean {
    return user.rechargeAvaiable && checkSystemOpenCondition(SUPER_REPAY, false) && services.open.getRedBySystemId(SUPER_REPAY);
  }

  @action #take({ dg, wg, tr, wr, dt, wt }: Totals) {
    this.dg = dg ?? this.dg;
    this.wg = wg ?? this.wg;
    this.tr = tr ?? this.tr;
    this.wr = wr ?? this.wr;
    if (dt) this.dayEnd = wallTime() + dt * SECOND;
    if (wt) this.weekEnd = wallTime() + wt * SECOND;
  }
}
