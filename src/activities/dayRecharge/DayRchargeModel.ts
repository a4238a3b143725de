import { action, observable } from 'mobx';
import type { AwardEntry } from '../../core/items/Item.ts';
import { socket } from '../../core/socket.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { activityConf } from '../framework/activityConf.ts';
import { ActModelBase } from '../framework/ActModelBase.ts';
import { type DayRechargeConfig, DayRechargeTempVo, DayRchargeDefine } from './DayRechargeTempVo.ts';

interface Recharges {
  /** What was recharged on each day. */
  cnt?: Record<string, number>;
  /** Days that were reached and not claimed yet. */
  ds?: number[];
  /** Days whose award was claimed. */
  gs?: number[];
}

interface DayRecharges extends Recharges {
  /** What it asks for and brings. */
  cf: DayRechargeConfig;
  /** The day of the event, from 1. */
  d: number;
  /** 1: the award for all days was claimed. */
  ifg: number;
}

declare global {
  interface Protocol {
    2124: (asked: { day: number }) => Partial<DayRecharges> & { ob?: AwardEntry[] };
    2125: () => Partial<DayRecharges> & { ob?: AwardEntry[] };
    /** A recharge has counted. */
    2127: () => Recharges;
  }
}

const RECHARGED = 2127;

/** Seven days with an award for each that reaches an amount, and one for enough of them. */
export class DayRchargeModel extends ActModelBase<DayRecharges> {
  @observable accessor dayRechargeVo = new DayRechargeTempVo();
  @observable accessor cnt: ReadonlyMap<number, number> = new Map();
  /** Days whose award was claimed. */
  @observable accessor gs: readonly number[] = [];
  /** How many days were reached. */
  @observable accessor day = 0;

  get leftCd(): number {
    return this.remainCountdown;
  }

  get ifg(): number {
    return this.data?.ifg ?? 0;
  }

  get openDay(): number {
    return this.data?.d ?? 0;
  }

  /** The least amount of a day. */
  get target(): number {
    return Math.trunc(Number(this.dayRechargeVo.m ?? 0));
  }

  get isRed(): boolean {
    if (!this.isExist) return false;
    const isFinal = this.ifg === 0 && this.day >= (this.dayRechargeVo.d ?? Infinity);
    return isFinal || Array.from({ length: DayRchargeDefine.CurdayTime }, (_, i) => i + 1).some((day) => this.isReady(day));
  }

  override get reddotNum(): number {
    return this.isRed ? 1 : 0;
  }

  /** Its award can be claimed. */
  isReady(day: number): boolean {
    return this.target > 0 && (this.cnt.get(day) ?? 0) >= this.target && !this.gs.includes(day);
  }

  @action override customUpdate({ cf, cnt, gs, ds }: Partial<DayRecharges>): void {
    socket.removeListener(RECHARGED);
    socket.addListener(RECHARGED, ({ body }) => this.rechagePush(body));
    if (cf) this.dayRechargeVo = new DayRechargeTempVo(cf);
    if (cnt) this.#count(cnt);
    if (gs) this.gs = gs;
    if (gs || ds) this.day = (this.data!.ds?.length ?? 0) + this.gs.length;
  }

  @action rechagePush({ cnt, gs = [], ds = [] }: Recharges): void {
    if (cnt) this.#count(cnt);
    this.gs = gs;
    this.day = ds.length + gs.length;
  }

  async dayRechargeReq(day: number): Promise<void> {
    ItemUtils.showItems((await this.request(2124, { day })).ob);
  }

  async dayFinalRechargeReq(): Promise<void> {
    ItemUtils.showItems((await this.request(2125)).ob);
  }

  #count(cnt: Record<string, number>): void {
    this.cnt = new Map(Object.entries(cnt).map(([day, amount]) => [Number(day), amount]));
  }
}

export const DayRechargeconf = activityConf(10013, DayRchargeModel, 'DayRchargeView');
