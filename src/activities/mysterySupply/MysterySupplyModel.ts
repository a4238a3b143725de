import { action, observable } from 'mobx';
import type { AwardEntry } from '../../core/items/Item.ts';
import { services } from '../../core/services.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { activityConf } from '../framework/activityConf.ts';
import { ActModelBase } from '../framework/ActModelBase.ts';

export interface SupplyGoods {
  idx: number;
  /** The first one is what a purchase gives. */
  item: AwardEntry[];
  /** "item:amount", or a product. */
  pri: string;
  lim: number;
  /** Discount in tenths. */
  dis?: number;
}

interface Supplies {
  cnf: SupplyGoods[];
  /** Which of them are on offer now. */
  gs: number[];
  /** How often each was had. */
  hb: Record<number, number>;
  /** Seconds until others take their place. */
  rt: number;
  /** What it has brought. */
  ob?: AwardEntry[];
}

declare global {
  interface Protocol {
    2245: (asked: { id: number; num: number }) => Partial<Supplies>;
  }
}

/** A few goods out of many, chosen by the server. */
export class MysterySupplyModel extends ActModelBase<Supplies> {
  /** Apart from the record: its seconds don't draw the goods anew. */
  @observable accessor #left = 0;
  #onOffer: string | undefined;

  override get remainCountdown(): number {
    return Math.max(0, this.#left);
  }

  @action override customUpdate({ rt, ob }: Partial<Supplies>): void {
    this.#left = rt ?? this.#left;
    this.showBought(ob);
    const onOffer = String(this.data!.gs);
    if (this.#onOffer && onOffer !== this.#onOffer) services.activity.stopSelling(this.data!.id);
    this.#onOffer = onOffer;
  }

  async buyGift(id: number, num: number): Promise<void> {
    ItemUtils.showPaid((await this.request(2245, { id, num })).ob);
  }

  @action override onFixedUpdate(seconds: number): boolean {
    if (!super.onFixedUpdate(seconds)) return false;
    if (this.#left > 0) this.#left -= seconds;
    return true;
  }
}

export const MysterySupplyConf = activityConf(10061, MysterySupplyModel, 'MysterySupplyView');
