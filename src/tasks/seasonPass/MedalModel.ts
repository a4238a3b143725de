import { action, observable } from 'mobx';
import type { AwardEntry } from '../../core/items/Item.ts';
import { socket } from '../../core/socket.ts';
import { DateUtils } from '../../core/values/DateUtils.ts';
import type { Message } from '../../framework/network/Message.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import type { TaskRecord } from '../TaskRecord.ts';

/** What the server keeps of the pass. */
export interface MedalState {
  /** Level, and experience within it. */
  l: number;
  exp: number;
  /** Which version of the levels this season has. */
  pv: number;
  /** 1: the base pass is bought. */
  baceBuy: number;
  /** 1: the supreme pass is bought. */
  sb: number;
  /** Ids of levels whose free and whose paid rewards were taken. */
  ers: number[];
  srs: number[];
  /** Tasks of the day. */
  dm: TaskRecord[];
  /** Tasks of the week. */
  wm: TaskRecord[];
  /** Tasks of the month. */
  mm: TaskRecord[];
  /** Points of the day, and the gifts taken for them. */
  p: number;
  grs: Record<number, unknown>;
  /** Milliseconds that month and week had left when this came. */
  mcd: number;
  wcd: number;
  /** 1: the season is closed. */
  end: number;
  /** 1: the player hasn't looked at what is sold yet. */
  tip: number;
  /** Levels whose announcement was seen. */
  hs: string[];
}
/** Replies and pushes carry any of it, and what has just changed. */
interface Change extends Partial<MedalState> {
  /** Tasks that have changed. */
  um?: (Partial<TaskRecord> & Pick<TaskRecord, 'id'>)[];
  erids?: number[];
  srids?: number[];
  /** What it has brought. */
  ob?: AwardEntry[];
}

declare global {
  interface Protocol {
    4401: () => Change;
    4402: () => Change;
    4403: (asked: { tid: number }) => Change;
    4404: (asked: { tid: number }) => Change;
    4405: (asked: { tid: number }) => Change;
    4406: (asked: { tid: number }) => Change;
    4407: (asked: { level: number }) => Change;
    4408: () => Change;
    4409: (asked: { num: number }) => Change;
    4410: () => Change;
    4411: (asked: { key: string }) => Change;
  }
}

const FIELDS = [
  'p', 'l', 'exp', 'sb', 'baceBuy', 'pv', 'dm', 'wm', 'mm', 'grs', 'mcd', 'wcd', 'end', 'ers', 'srs', 'tip', 'hs',
] as const satisfies (keyof MedalState)[];
const PUSHES = [4401, 4408] as const;
const OK = 200;

/** The season pass: levels with a free and a paid row of rewards, and tasks that bring experience. */
export class MedalModel implements MedalState {
  @observable accessor l = 0;
  @observable accessor exp = 0;
  @observable accessor pv = 0;
  @observable accessor baceBuy = 0;
  @observable accessor sb = 0;
  @observable accessor ers: number[] = [];
  @observable accessor srs: number[] = [];
  @observable accessor dm: TaskRecord[] = [];
  @observable accessor wm: TaskRecord[] = [];
  @observable accessor mm: TaskRecord[] = [];
  @observable accessor p = 0;
  @observable accessor grs: Record<number, unknown> = {};
  @observable accessor mcd = 0;
  @observable accessor wcd = 0;
  @observable accessor end = 0;
  @observable accessor hs: string[] = [];
  tip = 0;
  /** When `mcd` and `wcd` came. */
  mrcd = 0;
  wrcd = 0;

  async loadData(): Promise<void> {
    const body = await socket.fetch(4402);
    for (const opcode of PUSHES) {
      socket.removeListener(opcode);
      socket.addListener(opcode, this.updatePush);
    }
    this.updateData(body);
  }

  async getDailyReward(tid: number): Promise<void> {
    this.updateData(await socket.fetch(4403, { tid }));
  }

  async getDailyGift(tid: number): Promise<void> {
    this.updateData(await socket.fetch(4404, { tid }));
  }

  async getWeekReward(tid: number): Promise<void> {
    this.updateData(await socket.fetch(4405, { tid }));
  }

  async getMonthReward(tid: number): Promise<void> {
    this.updateData(await socket.fetch(4406, { tid }));
  }

  async getLevelReward(level: number): Promise<void> {
    this.updateData(await socket.fetch(4407, { level }));
  }

  async getBuyLevel(num: number): Promise<void> {
    this.updateData(await socket.fetch(4409, { num }));
  }

  async getAllReward(): Promise<void> {
    this.updateData(await socket.fetch(4410));
  }

  /** The announcement of a level was seen. */
  async showSet(key: string): Promise<void> {
    this.updateData(await socket.fetch(4411, { key }));
  }

  readonly updatePush = ({ head, body }: Message<Change>): void => {
    if (head.state === OK) this.updateData(body);
  };

  @action updateData(change: Change): void {
    for (const name of FIELDS) if (change[name] != null) (this as Record<string, unknown>)[name] = change[name];
    const { um, erids, srids } = change;
    // new records, so that their rows are drawn again
    const changed = (tasks: TaskRecord[]) =>
      tasks.map((task): TaskRecord => Object.assign({}, task, ...um!.filter(({ id }) => id === task.id)));
    if (um) for (const name of ['dm', 'wm', 'mm'] as const) this[name] = changed(this[name]);
    if (erids) this.ers = [...new Set([...this.ers, ...erids])];
    if (srids) this.srs = [...new Set([...this.srs, ...srids])];
    if (change.mcd) this.mrcd = DateUtils.getTime();
    if (change.wcd) this.wrcd = DateUtils.getTime();
    ItemUtils.showAward(change.ob);
  }
}
