import type { AwardEntry } from '../../core/items/Item.ts';
import { updateObject } from '../../core/merge.ts';
import { services } from '../../core/services.ts';
import { socket } from '../../core/socket.ts';
import type { KeyValue } from '../../core/tables/keyValues.ts';
import { activityConf } from '../framework/activityConf.ts';
import { ActModelBase } from '../framework/ActModelBase.ts';
import type { RankBand } from '../framework/rankPlaces.ts';
import { mergeTasks, type TaskState } from '../framework/rewards.ts';

/** What a scratched number can be, such as three equal digits. */
export interface Card {
  /** The number, as it stands for all of its kind. */
  n: number | string;
  /** Its score. */
  ls: number;
  /** Its prize for each type of rewards. */
  rg: Record<string, number>;
}

export interface Prize {
  id: number;
  /** Item and amount. */
  rw: KeyValue;
  /** What one is worth. */
  rwv: number;
}

export interface Pack {
  id: number;
  /** Name. */
  n: string;
  /** How often it can be bought. */
  lt: number;
  /** Its product. */
  p: number | string;
  /** What it brings. */
  rw: AwardEntry[];
}

export interface CardTask {
  id: number;
  /** The day from which it can be done. */
  d: number;
  /** What is to be done. */
  dc: string;
  /** How much of it. */
  v: number | string;
  /** What it brings. */
  rw: AwardEntry[];
  /** Where it is done. */
  lk?: number;
}

export interface CardBand extends RankBand {
  /** 1: of all servers. */
  ty: number;
  /** The score that it asks for. */
  s?: number;
}

/** The event as the server configures it: rows by their ids. */
export interface CardTemplate {
  /** Price of a card; "type,text" of the rules; types of the rankings; "type,name,item" of the rewards to choose from. */
  initVo: { cc: KeyValue; r: string; ra: number[]; rw: string };
  sVo: Record<string, Card>;
  rVo: Record<string, Prize>;
  pVo: Record<string, Pack>;
  kVo: Record<string, CardBand>;
  tVo: Record<string, CardTask>;
}

export interface ScratchCardRecord {
  cVo?: CardTemplate;
  /** All scores together. */
  lv?: number;
  /** The best score of one card. */
  hm?: number | string;
  /** The chosen type of rewards. */
  rty?: number;
  /** The day of the event. */
  od?: number;
  /** How often packs were bought. */
  hb?: Record<string, number>;
  /** How often each prize was won. */
  cr?: Record<string, number>;
  /** Tasks by their id. */
  ml?: Record<string, TaskState>;
  /** In a reply: packs whose count has changed. */
  uhb?: Record<string, number>;
  /** In a reply: tasks that have changed. */
  uml?: Record<string, TaskState>;
  /** What it has brought. */
  ob?: AwardEntry[];
}

/** What a draw brings beside the record. */
interface Scratched extends ScratchCardRecord {
  /** The numbers. */
  ns?: number[];
  /** The cards that they are. */
  ts?: number[];
}

declare global {
  interface Protocol {
    2170: (asked: { num: number }) => Scratched;
    2171: (asked: { type: number }) => ScratchCardRecord;
    2172: (asked: { id: number }) => ScratchCardRecord;
  }
}

/** Cards to scratch: each number wins a prize and a score, by which two rankings go. Tasks and packs bring cards. */
export class ScratchCardModel extends ActModelBase<ScratchCardRecord> {
  override get reddotNum(): number {
    return services.scratchCard.isRed;
  }

  override customUpdate({ uhb, uml, ob }: ScratchCardRecord): void {
    if (uhb) this.updatePackBuyCount(uhb);
    mergeTasks((this.data!.ml ??= {}), uml);
    this.showWon(ob);
  }

  updatePackBuyCount(changed: Record<string, number>): void {
    Object.assign((this.data!.hb ??= {}), changed);
  }

  selectRewardType = (type: number) => this.request(2171, { type });
  getMissionReward = (id: number) => this.request(2172, { id });

  /** The awards wait until the card has been scratched. */
  async scraping(num: number): Promise<void> {
    const body = await socket.fetch(2170, { num });
    updateObject(this.data!, body);
    services.scratchCard.setFinalRewardData(num, body.ns, body.ob, body.ts);
    this.notify();
  }
}

export const ScratchCardConf = activityConf(10035, ScratchCardModel, 'ScratchCardMainView');
