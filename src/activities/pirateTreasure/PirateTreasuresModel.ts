import type { AwardEntry } from '../../core/items/Item.ts';
import { services } from '../../core/services.ts';
import type { KeyValue } from '../../core/tables/keyValues.ts';
import { user } from '../../core/user.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { activityConf } from '../framework/activityConf.ts';
import { ActModelBase } from '../framework/ActModelBase.ts';
import { claimState, mergeTasks, type TaskState } from '../framework/rewards.ts';

/** Grand prizes for some floors: "1-5", or "11" for that one and all below it. */
export interface Tier {
  id: number;
  /** The floors. */
  lv: string | number;
  /** By indices that are unique among all tiers. */
  rwm: Record<string, KeyValue>;
}

/** An award of the floor, and how many of it lie there. */
export interface Find {
  id: number;
  /** The award. */
  rw: KeyValue;
  /** How many of it lie there. */
  n: number;
}

export interface TreasureTask {
  id: number;
  /** What is to be done. */
  dc: string;
  /** What it brings. */
  rw: AwardEntry[];
  /** How much of it. */
  v: number | string;
  /** Where it is done. */
  l?: number;
  /** The pass level that it needs. */
  ul?: number;
}

export interface TreasurePack {
  tid: number;
  /** Name. */
  n: string;
  /** What it is worth, in words. */
  vd: string;
  /** A `PayKind`. */
  pt: number;
  /** How often it can be had; -1: any number of times. */
  t: number;
  /** Its price in items. */
  ic?: KeyValue[];
  pid?: number | string;
  /** Awards by pass level. */
  rw: Record<string, AwardEntry[]>;
}

export interface TreasureRecord {
  /** Start, in milliseconds. */
  st?: number;
  /** End, in milliseconds. */
  et?: number;
  /** The great pack with its product, text and name; the price of a cell. */
  init?: { gift: AwardEntry[]; pid: number | string; ms: string; mn: string; item: KeyValue[] };
  /** The great pack was bought. */
  b?: number;
  /** The floor. */
  f?: number;
  /** The chosen grand prize. */
  fi?: number;
  /** The grand prizes. */
  fs?: Tier[];
  /** How many cells there are, and what was found in them; the portal is no id of an award. */
  cs?: number;
  cls?: Record<string, number>;
  /** What lies on the floor. */
  tl?: Find[];
  /** How many of each were found. */
  tn?: Record<string, number>;
  /** Tasks with their state; `um` tells what has changed. */
  ts?: TreasureTask[];
  /** Tasks by their id. */
  ms?: Record<string, TaskState>;
  /** In a reply: the tasks that have changed. */
  um?: Record<string, TaskState>;
  /** What is on sale. */
  gs?: TreasurePack[];
  /** How often each pack was had. */
  gb?: Record<string, number>;
  /** 1: no more announcements. */
  rd?: number;
  /** What it has brought. */
  ob?: AwardEntry[];
}

declare global {
  interface Protocol {
    2173: (asked: { opt: number }) => TreasureRecord;
    2174: (asked: { id: number }) => TreasureRecord;
    2175: (asked: { cell: number }) => TreasureRecord;
    2176: () => TreasureRecord;
    2177: (asked: { tid: number }) => TreasureRecord;
    2178: (asked: { id: number }) => TreasureRecord;
  }
}

const UNLIMITED = 100;

/** Treasure under a beach, floor below floor: each cell hides an award, one the way down. */
export class PirateTreasuresModel extends ActModelBase<TreasureRecord> {
  override get reddotNum(): number {
    const { hasDrawPropRed, hasCanReceTaskAwardRed, hasCanRecePackRed } = services.pirateTreasure;
    return hasDrawPropRed || hasCanReceTaskAwardRed || hasCanRecePackRed ? 1 : 0;
  }

  /** In the order of their ids. */
  get dayTaskDatas() {
    const { ts = [], ms = {} } = this.data ?? {};
    return ts.toSorted((a, b) => a.id - b.id).map(({ id, dc, rw, v, l, ul = 0 }) => {
      const { r, f, p = 0 } = ms[id] ?? {};
      return { id, des: dc, award: rw, state: claimState(Boolean(f), Boolean(r)), curPro: Number(p), sumPro: Number(v), linkId: l, lockPassLv: ul };
    });
  }

  /** Those that have awards for the player's pass level, in the order of their ids. */
  get packDatas() {
    const { gs = [], gb = {} } = this.data ?? {};
    return gs.filter(({ rw }) => Object.keys(rw).some((level) => Number(level) <= user.levels.passLevel))
      .sort((a, b) => a.tid - b.tid)
      .map((confData) => {
        const { tid, t } = confData;
        const isLimit = t > -1;
        return { confData, isLimit, remaNum: isLimit ? Math.max(0, t - (gb[tid] ?? 0)) : UNLIMITED };
      });
  }

  override customUpdate({ um, ob }: TreasureRecord): void {
    mergeTasks((this.data!.ms ??= {}), um);
    this.showBought(ob);
  }

  reTick = () => this.request(2173, { opt: this.data?.rd ? 0 : 1 });
  reqTransfer = () => this.request(2176);

  async reqChooseFinalId(id: number): Promise<void> {
    const { ob } = await this.request(2174, { id });
    ItemUtils.showItems(ob);
  }

  /** The awards wait until the cell has been dug up. */
  async reqDrawAward(cell: number): Promise<void> {
    const { ob } = await this.request(2175, { cell });
    if (ob?.length) services.pirateTreasure.found.add(ob);
  }

  async reqDayTaskAward(tid: number): Promise<void> {
    const { um = {}, ob } = await this.request(2177, { tid });
    mergeTasks((this.data!.ms ??= {}), Object.fromEntries(Object.keys(um).map((id) => [id, { r: 1 }])));
    this.notify();
    ItemUtils.showItems(ob);
  }

  async reqReceOrCost(id: number): Promise<void> {
    const { ob } = await this.request(2178, { id });
    ItemUtils.showPaid(ob);
  }
}

export const PirateTreasuresConfig = activityConf(10037, PirateTreasuresModel, 'PirateTreasureMainView');
