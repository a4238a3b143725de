import { action, observable } from 'mobx';
import type { AwardEntry } from '../../core/items/Item.ts';
import { closing } from '../../core/lostReplies.ts';
import { updateObject } from '../../core/merge.ts';
import { services } from '../../core/services.ts';
import { byTheWay, socket } from '../../core/socket.ts';
import type { KeyValue } from '../../core/tables/keyValues.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { activityConf } from '../framework/activityConf.ts';
import { ActModelBase } from '../framework/ActModelBase.ts';
import { mergeTasks, type TaskState } from '../framework/rewards.ts';

/** 1: what lies there is won; 2, and all others: something happens. */
export const CellType = { item: 1, special: 2 } as const;
/** Whether a pack can be bought any number of times, so often in the event, or each day. */
export const LimitType = { none: 1, event: 2, day: 3 } as const;

export interface Cell {
  id: number;
  /** A `CellType`. */
  t: number;
  /** What it brings. */
  r?: AwardEntry[];
  /** Its picture. */
  ic?: string;
}

export interface StarTask {
  id: number;
  /** The pass level from which it is listed. */
  unl: number;
  /** Where it is done. */
  link?: number | string;
  desc: string;
  value: number | string;
  /** What it brings. */
  rw: AwardEntry[];
}

export interface Gift {
  id: number;
  name: string;
  num: number;
  /** A `LimitType`. */
  bt: number;
  /** A `PayKind`. */
  pt: number;
  /** "item:amount", or a product. */
  pid?: number | string;
  /** What it brings. */
  aw: AwardEntry[];
}

interface Settings {
  /** The item that pays a throw. */
  ni: { k: number; v?: number };
  /** What a throw of a chosen number costs. */
  pi: KeyValue;
  /** Number of throws that come back by themselves. */
  nn: { k: number; v?: number };
  /** How many throws can be bought, by VIP level. */
  nb: Record<string, number>;
  /** The price of each in turn. */
  nc: Record<string, KeyValue>;
  /** What a draw of the treasury costs. */
  dc: KeyValue;
  /** Names of its kinds of rewards. */
  dt: Record<string, string>;
  /** The type of the ranking. */
  ra: number[];
  /** The rules. */
  rl: string;
}

/** The event as the server configures it: rows by their ids. */
export interface StarTemplate {
  ivo: Settings;
  rmvo?: Record<string, Cell>;
  tvo?: Record<string, StarTask>;
  gvo?: Record<string, Gift>;
  /** "first,last" of the ranks. */
  rvo?: Record<string, { r: string; rw: AwardEntry[] }>;
  cvo?: Record<string, { id: number; num: number; s: string; rw: AwardEntry[] }>;
  dvo?: Record<string, { id: number; t: number; rw: AwardEntry }>;
}

export interface RichStarRecord {
  /** The board, tasks and awards, as the server configures them. */
  vo?: StarTemplate;
  /** The cell of the piece; 0: the start. */
  cp?: number;
  /** The next six cells bring twice as much. */
  nd?: number | boolean;
  /** 1: without the animation. */
  sk?: number;
  /** 1: ten throws at once. */
  td?: number;
  /** Steps, and their boxes that were taken. */
  mn?: number;
  nrw?: number[];
  /** Tasks by their id. */
  ms?: Record<string, TaskState>;
  /** In a reply: the tasks that have changed. */
  um?: Record<string, TaskState>;
  /** How often each gift was had. */
  gb?: Record<string, number>;
  /** Throws that were bought. */
  hbn?: number;
  /** The kind of rewards in the treasury. */
  rwt?: number;
  /** Those that were drawn. */
  rg?: number[];
  /** Value in the ranking. */
  stn?: number | string;
  /** Place in the ranking; 0: none. */
  rk?: number;
  /** Milliseconds until throws come back; -1: there are enough. */
  fncd?: number;
  /** What it has brought. */
  ob?: AwardEntry[];
}

/** What a throw brings beside the record. */
interface Thrown extends RichStarRecord {
  /** Steps that the piece goes. */
  dn?: number;
  /** The steps of ten throws. */
  tdn?: number[];
}

declare global {
  interface Protocol {
    2205: (asked: { tid: number }) => RichStarRecord;
    2206: (asked: { id: number }) => RichStarRecord;
    2207: (asked: { skip: number }) => RichStarRecord;
    2208: () => RichStarRecord;
    2209: (asked: { num: number }) => RichStarRecord;
    2210: () => Thrown;
    2211: (asked: { num: number }) => Thrown;
    2212: (asked: { id: number }) => RichStarRecord;
    2213: (asked: { f: number }) => RichStarRecord;
    2214: (asked: { type: number }) => RichStarRecord;
    2225: () => RichStarRecord;
    2237: (asked: { f: number }) => RichStarRecord;
    2238: (asked: { num: number }) => Thrown;
  }
}

const NO_REFILL = -1;
const TEN = 10;
const SECOND = 1000;

/** A walk round a board of 30 cells by the dice, with tasks, packs, a treasury and a ranking beside it. */
export class RichStarModel extends ActModelBase<RichStarRecord> {
  @observable accessor fncd = NO_REFILL;
  /** The server may be asked once for the throws that have come back. */
  canRefreshTime = false;
  isFirst = false;

  override get reddotNum(): number {
    return services.richStar.isRed;
  }

  /** Also of each reply to `request`; throws wait for the piece to arrive. */
  @action override customUpdate(record: RichStarRecord): void {
    this.#startRefill(record);
    mergeTasks((this.data!.ms ??= {}), record.um);
    ItemUtils.showPaid(record.ob);
    if (this.isFirst) return;
    this.isFirst = true;
    byTheWay(() => this.getCrossRank());
  }

  @action override onFixedUpdate(seconds: number): boolean {
    if (!super.onFixedUpdate(seconds)) return false;
    if (this.fncd !== NO_REFILL) this.fncd -= SECOND * seconds;
    if (this.canRefreshTime && this.fncd !== NO_REFILL && this.fncd <= 0) {
      this.canRefreshTime = false;
      byTheWay(() => this.refreshNormalNum());
    }
    return true;
  }

  getTaskReward = (tid: number) => this.request(2205, { tid });
  butItemGift = (id: number) => this.request(2206, { id });
  skip = (skip: number) => this.request(2207, { skip });
  refreshNormalNum = () => this.request(2208);
  getStepReward = (id: number) => this.request(2212, { id });
  draw = (f: number) => this.request(2213, { f });
  getCrossRank = () => this.request(2225);

  /** Shows at once: the next throw does what the tick says. */
  async chooseNormalTenNum(f: number): Promise<void> {
    const { td = 0 } = this.data!;
    this.#throwTen(f);
    try {
      await this.request(2237, { f });
    } catch (error) {
      this.#throwTen(td);
      throw error;
    }
  }

  #throwTen(td: number) {
    updateObject(this.data!, { td });
    this.notify();
  }

  async drawType(type: number): Promise<void> {
    await closing('RichStarSelectView', this.request(2214, { type }));
  }

  async buyNormalNum(num: number): Promise<void> {
    const body = await closing('RichStarExchangeView', socket.fetch(2209, { num }));
    updateObject(this.data!, body);
    ItemUtils.showItems(body.ob);
    this.notify();
  }

  async throwNormal(): Promise<void> {
    const body = await socket.fetch(2210);
    updateObject(this.data!, body);
    this.#startRefill(body);
    services.richStar.setFinalReward(true, body.dn ?? 1, body.nd, body.ob, false, []);
  }

  async throwPowerFul(num: number): Promise<void> {
    const body = await socket.fetch(2211, { num });
    updateObject(this.data!, body);
    services.richStar.setFinalReward(false, body.dn ?? num, body.nd, body.ob, false, []);
  }

  async throwNormalTen(): Promise<void> {
    const body = await socket.fetch(2238, { num: TEN });
    const { tdn = [], nd, ob } = body;
    updateObject(this.data!, body);
    this.#startRefill(body);
    services.richStar.setFinalReward(!this.data!.sk, tdn.at(-1) ?? 1, nd, ob, true, tdn);
  }

  @action #startRefill({ fncd }: RichStarRecord) {
    if (fncd === undefined) return;
    this.fncd = fncd;
    this.canRefreshTime = true;
  }
}

export const RichStarConf = activityConf(10047, RichStarModel, 'RichStarMainView');
