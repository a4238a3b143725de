import { action } from 'mobx';
import type { AwardEntry } from '../../core/items/Item.ts';
import { closing } from '../../core/lostReplies.ts';
import { services } from '../../core/services.ts';
import type { KeyValue } from '../../core/tables/keyValues.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { activityConf } from '../framework/activityConf.ts';
import { ActModelBase } from '../framework/ActModelBase.ts';
import { mergeTasks, type TaskState } from '../framework/rewards.ts';

export const MatrixPage = { MATRIX_PAGE1: 0, MATRIX_PAGE2: 1, MATRIX_PAGE3: 2, MATRIX_PAGE4: 3 } as const;

/** What the client must know of an event's type; all else is the server's. */
export const MapEventType = {
  /** A rock: nobody passes, and it stands higher than its surroundings. */
  MAPEVENTTYPE_1: 1,
  /** Always open. */
  MAPEVENTTYPE_2: 2,
  /** Costs what the map page counts. */
  MAPEVENTTYPE_3: 3,
  MAPEVENTTYPE_4: 4,
  MAPEVENTTYPE_5: 5,
  MAPEVENTTYPE_6: 6,
  MAPEVENTTYPE_7: 7,
  MAPEVENTTYPE_8: 8,
  MAPEVENTTYPE_9: 9,
  MAPEVENTTYPE_10: 10,
  /** A pit: as a rock, but lower. */
  MAPEVENTTYPE_11: 11,
} as const;

/** What stands on a cell: nothing, an item that is paid for at once, a picture or a hero that ask first. */
export const MapEventIconType = { MAPEVENTICONTYPE_0: 0, MAPEVENTICONTYPE_1: 1, MAPEVENTICONTYPE_2: 2, MAPEVENTICONTYPE_3: 3 } as const;

export interface MatrixFloor {
  /** Its number, from 1. */
  l: number;
  row: number;
  col: number;
  /** The event of each cell. */
  mat: Record<string, number>;
  /** Number of cells that lead to the next floor. */
  con: number;
  /** A share: 0.1 is 10 %. */
  add: number;
}

export interface MatrixTask {
  id: number;
  /** The pass level from which it is listed. */
  unl: number;
  desc: string;
  /** What it brings. */
  rw: AwardEntry[];
  value: number | string;
  link?: number;
}

export interface MatrixGift {
  id: number;
  /** A `PayKind`. */
  t: number;
  /** How often it can be had. */
  ti: number;
  /** Name. */
  n: string;
  /** What it is worth. */
  vd?: number | string;
  /** "item:amount", or a product. */
  pid?: number | string;
  /** By pass level. */
  rw: Record<string, AwardEntry[]>;
}

export interface MatrixEvent {
  id: number;
  /** A `MapEventType`. */
  t: number;
  /** A `MapEventIconType`. */
  it: number;
  /** "item:amount", a picture, or the skin of a hero. */
  ic?: number | string;
  cost?: KeyValue[];
  /** By the type of rewards. */
  item?: Record<string, AwardEntry[]>;
  /** Name. */
  n?: string;
  desc?: string;
}

export interface FloorReward {
  id: number;
  /** The floor. */
  l: number;
  reward: AwardEntry[];
}

export interface MatrixRankReward {
  /** "first:last", or one rank. */
  n: number | string;
  /** What they win. */
  rw: AwardEntry[];
  /** Which ranking it belongs to. */
  ty: number;
  /** Points that the ranks ask for. */
  sc?: number;
}

/** The event as the server configures it: rows by their ids. */
export interface MatrixTemplate {
  ivo: { ra: number[]; shop: number; type: KeyValue<string>[] };
  mvo?: Record<string, MatrixFloor>;
  tvo?: Record<string, MatrixTask>;
  gvo?: Record<string, MatrixGift>;
  evo?: Record<string, MatrixEvent>;
  lrvo?: Record<string, FloorReward>;
  rvo?: Record<string, MatrixRankReward>;
}

export interface MatrixRecord {
  /** Maps, tasks and awards, as the server configures them. */
  vo?: MatrixTemplate;
  /** The floor. */
  lv?: number;
  /** The cell on it. */
  cp?: number;
  time?: number;
  deals?: number[];
  /** 1: the whole floor can be seen. */
  alv?: number;
  /** Points. */
  sc?: number;
  rwT?: number;
  /** How often each gift was had. */
  gb?: Record<string, number>;
  lrw?: number[];
  /** Tasks by their id. */
  ms?: Record<string, TaskState>;
  /** In a reply: the tasks that have changed. */
  um?: Record<string, TaskState>;
  /** What it has brought. */
  ob?: AwardEntry[];
}

declare global {
  interface Protocol {
    2182: (asked: { tid: number }) => MatrixRecord;
    2183: (asked: { id: number }) => MatrixRecord;
    2184: (asked: { id: number }) => MatrixRecord;
    2185: (asked: { moves: string }) => MatrixRecord;
    2186: (asked: { nextLevel: number; type: number }) => MatrixRecord;
  }
}

/** A way through floors of cells, each with something that happens there. */
export class MatrixModel extends ActModelBase<MatrixRecord> {
  override get reddotNum(): number {
    return services.matrix.isRed;
  }

  @action override customUpdate({ um, ob }: MatrixRecord): void {
    mergeTasks((this.data!.ms ??= {}), um);
    this.showBought(ob);
  }

  getTaskReward = async (tid: number) => ItemUtils.showAward((await this.request(2182, { tid })).ob);
  getLevelReward = async (id: number) => ItemUtils.showAward((await this.request(2183, { id })).ob);
  bugItemGift = async (id: number) => ItemUtils.showPaid((await this.request(2184, { id })).ob);

  async move(cell: number): Promise<void> {
    const { ob } = await this.request(2185, { moves: String(cell) });
    if (ob?.length) ItemUtils.showItems(ob);
  }

  async next(nextLevel: number, type: number): Promise<void> {
    await closing('MatrixSelectView', this.request(2186, { nextLevel, type }));
  }
}

export const MatrixConf = activityConf(10039, MatrixModel, 'MatrixMainView');
