import type { AwardEntry } from '../../core/items/Item.ts';
import { updateObject } from '../../core/merge.ts';
import { wallTime } from '../../engine/loop.ts';

/** Somebody in a ranking, or a legion. Which fields there are depends on the ranking. */
export interface RankEntry {
  /** Rank from 1 on; 0: not ranked. */
  r: number;
  i: number;
  /** Name. */
  n: string;
  v: number | string;
  like?: number;
  /** Row of "skin_base" with the head. */
  icon?: number;
  /** Server, where it isn't the player's own, and its label. */
  sid?: number;
  srv?: string;
  /** Worn title, and legion. */
  tt?: number;
  ln?: string;
  /** Figure on the podium, and what it wears by kind. */
  show?: number;
  ap?: Record<number, number>;
  /** What the rank wins, where the ranking tells it. */
  ob?: AwardEntry[];
  /** 1: nobody plays it. */
  isNpc?: number;
  npcIc?: string;
  /** Flag of a legion. */
  fg?: unknown;
}

export interface RankMsg {
  tp: number;
  currPage: number;
  allPage: number;
  as?: RankEntry[];
  me?: RankEntry;
  /** Milliseconds for which the ranking stays as it is. */
  cd?: number;
}

const STALE = -1;

/** One ranking, as far as its pages have come. */
export class RankData implements RankMsg {
  declare tp: number;
  declare currPage: number;
  declare allPage: number;
  declare me?: RankEntry;
  declare cd?: number;
  as: RankEntry[] = [];
  /** Until then it needn't be fetched again. */
  reqServerTime = STALE;
  /** How often the first one was liked. */
  firstLikeNum = 0;

  constructor(page: RankMsg) {
    this.#take(page);
  }

  get isFresh(): boolean {
    return wallTime() <= this.reqServerTime;
  }

  expire(): void {
    this.reqServerTime = STALE;
  }

  /** A further page. */
  updateData(page: RankMsg): void {
    const held = this.as;
    this.#take(page);
    if (page.as) this.as = [...held, ...page.as];
    this.updateFirstLikeNum();
  }

  updateReqServerTime(): void {
    if (this.cd) this.reqServerTime = wallTime() + this.cd;
  }

  updateFirstLikeNum(): void {
    if (this.as.length) this.firstLikeNum = this.as[0].like ?? 0;
  }

  #take(page: RankMsg) {
    updateObject(this, page);
    this.updateReqServerTime();
    this.updateFirstLikeNum();
  }
}
