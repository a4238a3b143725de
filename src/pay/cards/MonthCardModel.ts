import { activityConf } from '../../activities/framework/activityConf.ts';
import { ActModelBase } from '../../activities/framework/ActModelBase.ts';
import type { AwardEntry } from '../../core/items/Item.ts';
import { socket } from '../../core/socket.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';

interface MonthCard {
  /** A `CardTaskId`. */
  tid: number;
  pid: number;
  /** Each day. */
  rw: AwardEntry[];
  /** How many days it lasts. */
  d?: number;
  /** More fights a day, by `CardPrivilegeKind`. */
  pri?: Record<number, number>;
}

interface MonthRecord {
  /** Milliseconds that the month card still runs. */
  md?: number;
  /** The card for ever is there. */
  p?: number;
  /** Cards whose reward of today was claimed. */
  ag?: number[];
  /** The cards on sale. */
  ml?: MonthCard[];
  /** What it has brought. */
  ob?: AwardEntry[];
}

declare global {
  interface Protocol {
    2118: (asked: { taskId: number }) => { ag: number[]; ob: AwardEntry[] };
  }
}

/** The month card and the one for ever. */
export class MonthCardModel extends ActModelBase<MonthRecord> {
  monthCardRemaT = 0;
  hadBuyForEverCard = 0;
  hadReceCardList: readonly number[] = [];
  readonly cardConfDatas: Record<number, MonthCard | undefined> = {};

  override customUpdate({ md, p, ag, ml, ob }: MonthRecord): void {
    this.monthCardRemaT = md ?? this.monthCardRemaT;
    this.hadBuyForEverCard = p ?? this.hadBuyForEverCard;
    this.hadReceCardList = ag ?? this.hadReceCardList;
    for (const card of ml ?? []) this.cardConfDatas[card.tid] = card;
    ItemUtils.showAward(ob);
  }

  async reqReceAward(taskId: number): Promise<void> {
    const { ag, ob } = await socket.fetch(2118, { taskId });
    this.hadReceCardList = ag;
    ItemUtils.showAward(ob);
    this.notify();
  }

  override onFixedUpdateMillSecond(ms: number): boolean {
    this.monthCardRemaT -= ms;
    return super.onFixedUpdateMillSecond(ms);
  }
}

export const MonthCardConf = activityConf(10009, MonthCardModel, 'RechargeMainView');
