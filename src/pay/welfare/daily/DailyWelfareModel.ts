import { action, observable } from 'mobx';
import type { AwardEntry } from '../../../core/items/Item.ts';
import { socket } from '../../../core/socket.ts';
import { services } from '../../../core/services.ts';
import { ItemUtils } from '../../../ui/items/ItemUtils.ts';

interface Flags {
  /** 1: today's gift for everybody was claimed. */
  dg?: number;
  /** 1: that of the VIP level was. */
  vdg?: number;
  /** What it has brought. */
  ob?: AwardEntry[];
}

declare global {
  interface Protocol {
    4451: () => Flags;
    4452: () => Flags;
    4453: () => Flags;
    4454: () => Flags;
    4459: () => Flags;
  }
}

/** Two free gifts a day: one for everybody, one by VIP level. */
export class DailyWelfareModel {
  /** 1 once today's gifts were claimed: that for everybody, and that of the VIP level. */
  @observable accessor dg = 0;
  @observable accessor vdg = 0;

  async loadData(): Promise<void> {
    const body = await socket.fetch(4451);
    socket.removeListener(4459);
    socket.addListener(4459, (push) => this.#merge(push.body));
    this.#merge(body);
  }

  async getWelfareReq(): Promise<void> {
    this.#merge(await socket.fetch(4452));
  }

  async getVipWelfareReq(): Promise<void> {
    this.#merge(await socket.fetch(4453));
  }

  async getOnekeyWelfareReq(): Promise<void> {
    this.#merge(await socket.fetch(4454));
  }

  getReddot(): boolean {
    return services.dailyWelfare.isRed;
  }

  @action #merge({ dg, vdg, ob }: Flags) {
    ItemUtils.showItems(ob);
    this.dg = dg ?? this.dg;
    this.vdg = vdg ?? this.vdg;
  }
}
