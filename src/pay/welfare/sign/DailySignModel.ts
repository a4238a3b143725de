import { action, observable, observableRef } from 'mobx';
import { EventMgr } from '../../../boot/EventMgr.ts';
import type { AwardEntry } from '../../../core/items/Item.ts';
import { services } from '../../../core/services.ts';
import { socket } from '../../../core/socket.ts';
import { App } from '../../../framework/App.ts';
import { wholeSeconds } from '../../../framework/timing/wholeSeconds.ts';
import { ItemUtils } from '../../../ui/items/ItemUtils.ts';
import { DailySignConfig } from './DailySignConfig.ts';

interface SignRecord {
  /** Which rewards this period has. */
  g?: number;
  /** Today's number in the period. */
  ds?: number;
  /** Missed days that were signed later. */
  rn?: number;
  /** 1: today is signed. */
  ilg?: number;
  /** Seconds until the next period. */
  rst?: number;
  /** Days that were signed. */
  rs?: number[];
  /** Thresholds whose reward was claimed. */
  ras?: number[];
  /** What it has brought. */
  ob?: AwardEntry[];
}

declare global {
  interface Protocol {
    4455: () => SignRecord;
    4456: () => SignRecord;
    4457: (asked: { day: number }) => SignRecord;
    4458: (asked: { day: number }) => SignRecord;
    4460: () => SignRecord;
  }
}

const SECOND = 1000;

/** Signing in day by day, over a period of some weeks. */
export class DailySignModel {
  /** Which rewards this period has. */
  @observable accessor g = 1;
  @observable accessor days = 1;
  /** Missed days that were signed later. */
  @observable accessor rn = 0;
  /** 1 once today is signed. */
  @observable accessor ilg = 0;
  /** Seconds until the next period. */
  @observable accessor rst = 0;
  #passed = wholeSeconds();
  @observableRef accessor rewardeds: readonly number[] = [];
  /** Thresholds whose reward was claimed. */
  @observableRef accessor rewardtotals: readonly number[] = [];

  constructor() {
    EventMgr.inst.on('DO_SOCKET_CLOSE', this.#lose, this);
  }

  async loadData(): Promise<void> {
    const record = await socket.fetch(4455);
    DailySignConfig.init();
    socket.removeListener(4460);
    socket.addListener(4460, ({ body }) => this.#merge(body));
    this.#merge(record);
  }

  getReddot(): boolean {
    return services.dailySign.red;
  }

  async getRewardReq(): Promise<void> {
    this.#merge(await socket.fetch(4456));
  }

  /** Signs a missed day. */
  async getLoginGiftReq(day: number): Promise<void> {
    this.#merge(await socket.fetch(4457, { day }));
  }

  async getSumRewardReq(day: number): Promise<void> {
    this.#merge(await socket.fetch(4458, { day }));
  }

  @action #merge({ g, ds, rn, ilg, rst, rs, ras, ob }: SignRecord) {
    ItemUtils.showItems(ob);
    this.g = g ?? this.g;
    this.days = ds ?? this.days;
    this.rn = rn ?? this.rn;
    this.ilg = ilg ?? this.ilg;
    this.rewardeds = rs ?? this.rewardeds;
    this.rewardtotals = ras ?? this.rewardtotals;
    if (!rst) return;
    this.rst = rst;
    this.#passed = wholeSeconds();
    App.TimerMgr.remove(this.#tick, this);
    App.TimerMgr.doTimer(SECOND, 0, this.#tick, this);
  }

  @action #tick() {
    this.rst = Math.max(0, this.rst - this.#passed());
    if (this.rst === 0) App.TimerMgr.remove(this.#tick, this);
  }

  #lose() {
    socket.removeListener(4460);
    App.TimerMgr.remove(this.#tick, this);
  }
}
