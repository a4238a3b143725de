import type { AwardEntry } from '../../core/items/Item.ts';
import { updateObject } from '../../core/merge.ts';
import { wallTime } from '../../engine/loop.ts';

/** Somebody in a ranking, or a legion. Which fields there are depends on the ranking. */
export interface RankEntry {
  /** Rank from 1 on; 0: not ranked. */
  r: number;
  /** The player, or the legion. */
  i: number;
  /** Name. */
  n: string;
  /** What the ranking counts. */
  v: number | string;
  like?: number;
  /** Row of "skin_base" with the head. */
  icon?: number;
  /** Server, where it isn't the player's own, and its label. */
  sid?: number;
  srv?: string;
  /** Title that the player wears. */
  tt?: number;
  /** Legion. */
  ln?: string;
  /** Figure on the podium. */
  show?: number;
  /** What it wears, by `AppearanceKind`. */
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
  /** The type of the ranking. */
  tp: number;
  currPage: number;
  allPage: number;
  /** One page of it. */
  as?: RankEntry[];
  /** The player's own entry. */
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
