import { action, observable } from 'mobx';
import { EventMgr } from '../../boot/EventMgr.ts';
import type { AwardEntry } from '../../core/items/Item.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { activityConf } from '../framework/activityConf.ts';
import { ActivityEvent } from '../framework/ActivityEvent.ts';
import { ActModelBase } from '../framework/ActModelBase.ts';
import { PowerRankViewModel } from './PowerRankViewModel.ts';

export interface ExchangeRow {
  id: number;
  seq: number;
  /** What one exchange takes. */
  c: AwardEntry;
  /** What it gives. */
  ei: AwardEntry;
  /** How often it can be made. */
  en: number;
  /** 1: so many a day; else in the whole event. */
  et: number;
}

export interface PowerGift {
  id: number;
  pid: number;
  /** How often it can be bought. */
  bn: number;
  /** What it is worth. */
  ws: number | string;
  /** What it brings. */
  r: AwardEntry[];
  /** The pass level from which it is listed. */
  co: number;
}

interface PowerRanking {
  /** 0: the ranking is over. */
  ro: number;
  /** 1: gifts are on sale today. */
  go: number;
  /** Seconds until the event and the ranking end. */
  acd?: number;
  rcd?: number;
  /** 0 hides the event, 1 shows it again. */
  ao?: number;
  /** How often each exchange was made. */
  e: Record<number, number>;
  /** How often each gift was bought. */
  gb: Record<number, number>;
  vo: {
    /** The rules. */
    r: string;
    /** Awards by rank. */
    rv: Record<string, { r: string; rw: AwardEntry[] }>;
    /** What can be exchanged. */
    ev: Record<string, ExchangeRow>;
    /** What is on sale. */
    gv: Record<string, PowerGift>;
    /** Days of the week on which gifts are sold: "6|...", 7 is Sunday. */
    gt: string[];
  };
  /** What it has brought. */
  ob?: AwardEntry[];
}

declare global {
  interface Protocol {
    2137: (asked: { id: number; num: number }) => Partial<PowerRanking>;
  }
}

/** Who has become the strongest: a ranking, an exchange, and gifts on some days. */
export class PowerRankModel extends ActModelBase<PowerRanking> {
  @observable accessor #left = 0;
  @observable accessor rankCountDown = 0;

  override get remainCountdown(): number {
    return this.#left;
  }

  override get reddotNum(): number {
    return this.firstLoginReddot || PowerRankViewModel.getInst().isShowRed ? 1 : 0;
  }

  /** Exchanges take something. */
  override get isGift(): boolean {
    return false;
  }

  override getRuleDes(): string | null {
    return this.data?.vo.r ?? null;
  }

  @action override customUpdate({ acd, rcd, ao, ob }: Partial<PowerRanking>): void {
    this.#left = acd || this.#left;
    this.rankCountDown = rcd || this.rankCountDown;
    if (ao !== undefined) this.isHide = ao === 0;
    if (ao === 0) EventMgr.inst.event(ActivityEvent.REMOVE, PowerRankConf.openAcId);
    ItemUtils.showAward(ob);
  }

  async reqExchange(id: number, num: number): Promise<void> {
    await this.request(2137, { id, num });
  }

  @action override onFixedUpdate(seconds: number): boolean {
    if (!super.onFixedUpdate(seconds)) return false;
    if (this.#left > 0) this.#left -= seconds;
    if (this.rankCountDown > 0) this.rankCountDown -= seconds;
    return true;
  }
}

export const PowerRankConf = activityConf(10016, PowerRankModel, 'PowerRankView');
