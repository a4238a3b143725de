import { action, observable } from 'mobx';
import type { AwardEntry } from '../../core/items/Item.ts';
import { DueRequest } from '../../core/loads.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { activityConf } from '../framework/activityConf.ts';
import { ActModelBase } from '../framework/ActModelBase.ts';
import { RechargeGiftViewModel } from './RechargeGiftViewModel.ts';

interface Offer {
  /** What is on offer now: its product, what it is worth, and what it holds. */
  cf: { pid: number | string; worth: AwardEntry; rewards: AwardEntry[] };
  /** Milliseconds until another one takes its place. */
  gcd?: number;
  /** What it has brought. */
  ob?: AwardEntry[];
}

declare global {
  interface Protocol {
    /** Asks for the next offer. */
    2126: () => Partial<Offer>;
  }
}

const SECOND = 1000;

/** One offer at a time, for a while. */
export class RechargeGiftModel extends ActModelBase<Offer> {
  /** Milliseconds until the offer is replaced. */
  @observable accessor cd = 0;
  readonly #next = new DueRequest(async () => this.isExist && !this.isClose && this.request(2126));

  override get remainCountdown(): number {
    return this.cd / SECOND;
  }

  override get reddotNum(): number {
    return RechargeGiftViewModel.getInst().isRed;
  }

  /** Its own dot only says that the player hasn't looked yet. */
  override get isGift(): boolean {
    return false;
  }

  @action override customUpdate({ gcd, ob }: Partial<Offer>): void {
    if (gcd) this.cd = gcd;
    ItemUtils.showAward(ob);
  }

  refreshGift(): void {
    this.#next.ask();
  }

  /** An offer whose time is up is replaced. */
  @action override onFixedUpdateMillSecond(ms: number): boolean {
    if (!super.onFixedUpdateMillSecond(ms)) return false;
    if (this.cd === 0) return true;
    if (this.cd > 0) this.cd -= ms;
    if (this.cd <= 0 && !this.isClose) this.refreshGift();
    return true;
  }
}

export const RechargeGiftConf = activityConf(10003, RechargeGiftModel, 'RechargeGiftView');
