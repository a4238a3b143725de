import { action, observable } from 'mobx';
import type { AwardEntry } from '../../core/items/Item.ts';
import { socket } from '../../core/socket.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { activityConf } from '../framework/activityConf.ts';
import { ActModelBase } from '../framework/ActModelBase.ts';
import { PayKind } from '../framework/PayKind.ts';
import { awardsAt } from '../framework/rewards.ts';

interface WeekGift {
  id: number;
  /** Name. */
  n: string;
  /** How often it can be had in a week. */
  t: number;
  /** A `PayKind`. */
  pt: number;
  /** Its product, or what it costs of an item: "1:60". */
  pid?: number | string;
  /** What it is worth. */
  vd?: number;
  /** Awards by the pass level from which they hold. */
  rw: Record<string, AwardEntry[]>;
}

interface WeekGifts {
  /** What is on sale. */
  gm: Record<string, WeekGift>;
  hasGot: Record<number, number>;
  /** Seconds until they are new. */
  cd: number;
  /** What it has brought. */
  ob?: AwardEntry[];
}

declare global {
  interface Protocol {
    2129: (asked: { taskId: number }) => Partial<WeekGifts>;
    /** Something was bought, or the week has begun. */
    2130: () => Partial<WeekGifts>;
  }
}

/** Packs that are new each week. */
export class WeekGiftModel extends ActModelBase<WeekGifts> {
  @observable accessor updateCountDown = 0;

  /** Gifts that hold something at the player's level. */
  get giftList(): (WeekGift & { awards: AwardEntry[]; had: number })[] {
    const { gm = {}, hasGot = {} } = this.data ?? {};
    return Object.values(gm).map((gift) => ({ ...gift, awards: awardsAt(gift.rw), had: hasGot[gift.id] ?? 0 }))
      .filter(({ awards }) => awards.length > 0);
  }

  override get reddotNum(): number {
    return !this.isClose && this.giftList.some(({ pt, t, had }) => pt === PayKind.free && had < t) ? 1 : 0;
  }

  override init(record: object): void {
    super.init(record);
    socket.removeListener(2130);
    socket.addListener(2130, ({ body }) => this.updateByServer(body));
  }

  @action override customUpdate({ cd, ob }: Partial<WeekGifts>): void {
    if (cd) this.updateCountDown = cd;
    ItemUtils.showPaid(ob);
  }

  async reqBuyWeekGfit(taskId: number): Promise<void> {
    await this.request(2129, { taskId });
  }

  @action override onFixedUpdate(seconds: number): boolean {
    if (!super.onFixedUpdate(seconds)) return false;
    this.updateCountDown = Math.max(0, this.updateCountDown - seconds);
    return true;
  }
}

export const WeekGiftConf = activityConf(10015, WeekGiftModel, 'WeekGiftView');
