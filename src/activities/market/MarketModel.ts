import { action, observable } from 'mobx';
import { EventMgr } from '../../boot/EventMgr.ts';
import type { AwardEntry } from '../../core/items/Item.ts';
import { updateObject } from '../../core/merge.ts';
import { socket } from '../../core/socket.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { ActivityEvent } from '../framework/ActivityEvent.ts';
import { activityConf } from '../framework/activityConf.ts';
import { ActModelBase } from '../framework/ActModelBase.ts';
import { MarketViewModel } from './MarketViewModel.ts';

export interface MarketGift {
  idx: number;
  /** A `PayKind`. */
  ty: number;
  /** Its product, or "item:amount". */
  pid?: number | string;
  /** How often it can be had. */
  t: number;
  /** Name. */
  n: string;
  /** What it is worth. */
  v: number | string;
  /** What it brings. */
  r: AwardEntry[];
}

interface Market {
  /** What is on sale. */
  pt: MarketGift[];
  /** How often each was had. */
  hb: Record<number, number>;
  /** Seconds until the market closes. */
  rms?: number;
  /** What it has brought. */
  ob?: AwardEntry[];
}

declare global {
  interface Protocol {
    2138: (asked: { index: number }) => Partial<Market>;
    2139: () => Partial<Market>;
  }
}

const CHANGED = 2139;

/** Gifts of the week, some free, some for things, some for money. */
export class MarketModel extends ActModelBase<Market> {
  @observable accessor _updateCountDown = 0;
  #isRed = false;

  get updateCountDown(): number {
    return this._updateCountDown;
  }

  override get reddotNum(): number {
    return !this.isClose && this.#isRed ? 1 : 0;
  }

  override get isGift(): boolean {
    return !this.isClose && MarketViewModel.getInst().canFree;
  }

  get giftList(): readonly MarketGift[] {
    return Object.values(this.data?.pt ?? {});
  }

  get hasGot(): Readonly<Record<number, number>> {
    return this.data?.hb ?? {};
  }

  /** Next week's market has its entrance again, though the last one closed. */
  override init(record: Partial<Market>): void {
    if (record.rms) this.isHide = false;
    super.init(record);
    socket.removeListener(CHANGED);
    socket.addListener(CHANGED, ({ body }) => this.updateData(body));
  }

  @action override customUpdate({ rms, ob }: Partial<Market>): void {
    if (rms) this._updateCountDown = rms;
    this.#isRed = this.data!.actRed === 1 || MarketViewModel.getInst().canFree;
    this.notify();
    const won = ob?.map((award) => ({ ...award }));
    if (this.isReply) ItemUtils.showPaid(won);
    else this.showWon(won);
  }

  @action updateData(body: Partial<Market>): void {
    updateObject(this.data!, body);
    this.customUpdate(body);
  }

  async reqBuyWeekGfit(index: number): Promise<void> {
    await this.request(2138, { index });
  }

  @action override onFixedUpdate(seconds: number): boolean {
    if (!super.onFixedUpdate(seconds)) return false;
    if (this._updateCountDown <= 0) return true;
    this._updateCountDown -= seconds;
    if (this._updateCountDown > 0) return true;
    this.isHide = true;
    EventMgr.inst.event(ActivityEvent.REMOVE, MarketConf.openAcId);
    return true;
  }
}

export const MarketConf = activityConf(10019, MarketModel, 'MarketView');
