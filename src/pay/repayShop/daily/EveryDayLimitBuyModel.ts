import { action, observableRef } from 'mobx';
import type { AwardEntry } from '../../../core/items/Item.ts';
import { services } from '../../../core/services.ts';
import { socket } from '../../../core/socket.ts';
import { ItemUtils } from '../../../ui/items/ItemUtils.ts';

type Counts = Readonly<Record<number, number>>;

declare global {
  interface Protocol {
    4571: () => { gs: number[]; dbs?: Counts };
    4572: (asked: { id: number; num: number }) => { dbs: Counts; ob: AwardEntry[] };
    4579: () => { gs: number[] };
  }
}

/** The goods of the day, and how often each was bought today. */
export class EveryDayLimitBuyModel {
  @observableRef accessor curShopList: readonly number[] = [];
  @observableRef accessor hadBuyDatas: Counts = {};

  async loadData(): Promise<void> {
    const { gs, dbs = {} } = await socket.fetch(4571);
    socket.removeListener(4579);
    socket.addListener(4579, ({ body }) => {
      this.#show(body.gs, {});
      services.everyDayLimBuy.isClick = false;
    });
    this.#show(gs, dbs);
  }

  async reqBuyShop(id: number, num: number): Promise<void> {
    const { dbs, ob } = await socket.fetch(4572, { id, num });
    this.hadBuyDatas = dbs;
    ItemUtils.showAward(ob);
  }

  getReddot(): boolean {
    return services.everyDayLimBuy.reddot;
  }

  @action #show(goods: readonly number[], bought: Counts) {
    this.curShopList = goods;
    this.hadBuyDatas = bought;
  }
}
