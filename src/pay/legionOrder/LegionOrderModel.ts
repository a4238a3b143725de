import { action, computed, observableRef } from 'mobx';
import { socket } from '../../core/socket.ts';
import { keyValues } from '../../core/tables/keyValues.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { user } from '../../core/user.ts';

/** Who has joined, by order. */
type Joined = Readonly<Record<number, readonly number[]>>;

declare global {
  interface Protocol {
    4781: () => { asp: Joined };
    4782: (asked: { id: number }) => { asp: Joined };
    /** With `sp` all orders begin anew. */
    4783: () => { sp?: number; asp?: Joined };
  }
}

export interface LegionOrder {
  row: Tables['repayshop_legionorder'];
  /** How many have joined. */
  num: number;
  /** The discount that they have reached: a share of the price; 0 before the first step. */
  disCount: number;
  /** The next step, unless every one is reached. */
  next?: { num: number; disCount: number };
  isJionOrder: boolean;
}

/** Goods that cost the less the more players order them together. */
export class LegionOrderModel {
  @observableRef accessor asp: Joined = {};

  /** Those that the player has come far enough for. */
  @computed get orderData(): LegionOrder[] {
    return TableReader.rows('repayshop_legionorder').filter(({ condition }) => user.levels.passLevel >= condition).map((row) => {
      const joined = this.asp[row.id] ?? [];
      const steps = keyValues.str2kv(row.discount).map(({ k: num, v: disCount }) => ({ num, disCount }));
      const isReached = ({ num }: { num: number }) => num <= joined.length;
      return {
        row, num: joined.length, disCount: steps.findLast(isReached)?.disCount ?? 0, next: steps.find((step) => !isReached(step)),
        isJionOrder: joined.includes(user.userInfo.userId),
      };
    });
  }

  async loadData(): Promise<void> {
    const { asp } = await socket.fetch(4781);
    socket.removeListener(4783);
    socket.addListener(4783, ({ body }) => this.#take(body));
    this.#take({ sp: 1, asp });
  }

  async legionOrderReq(id: number): Promise<void> {
    this.#take(await socket.fetch(4782, { id }));
  }

  getReddot(): boolean {
    return false;
  }

  @action #take({ sp, asp = {} }: { sp?: number; asp?: Joined }) {
    this.asp = sp == null ? { ...this.asp, ...asp } : asp;
  }
}
