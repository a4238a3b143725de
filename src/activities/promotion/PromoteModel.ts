import { action } from 'mobx';
import { EventMgr } from '../../boot/EventMgr.ts';
import { i18n } from '../../core/i18n.ts';
import type { AwardEntry } from '../../core/items/Item.ts';
import { updateObject } from '../../core/merge.ts';
import { services } from '../../core/services.ts';
import { socket } from '../../core/socket.ts';
import type { KeyValue } from '../../core/tables/keyValues.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { activityConf } from '../framework/activityConf.ts';
import { ActModelBase } from '../framework/ActModelBase.ts';
import type { RankBand } from '../framework/rankPlaces.ts';

/** A slot of the board: it holds an award, or the final one, which the player has chosen from several. */
export const PromoteDrawKind = { DRAW1: 1, DRAW2: 2 } as const;
export const PromotePageKind = { SIGN: 1, SINGLE: 2, RECHARGE: 3, DRAW: 4 } as const;

export interface SignDay {
  /** The day, from 1. */
  d: number;
  /** What it brings. */
  r: AwardEntry[];
}

/** For single purchases of at least an amount. */
export interface SingleRow {
  id: number;
  /** Name. */
  n: string;
  num: number;
  /** The amount. */
  g: number;
  /** What it brings. */
  r: AwardEntry[];
}

/** For some days on which at least an amount was recharged. */
export interface RechargeRow {
  id: number;
  /** The amount. */
  g: number;
  /** How many days. */
  d: number;
  /** Name. */
  n: string;
  /** What it brings. */
  r: AwardEntry[];
}

interface Config {
  init: {
    /** The menu: its icons, parted by ";". */
    ic: string;
    /** Its labels, in the same order. */
    cc: string;
    /** Its routes. */
    oi: string;
    /** What a draw costs. */
    dc: KeyValue;
    /** What that is exchanged for. */
    ex: KeyValue;
    /** How many exchanges there are. */
    exl?: number;
    /** Awards for so many draws. */
    alw: Record<string, AwardEntry>;
    /** For a recharge on each day. */
    dr: AwardEntry[];
    /** The type of the ranking. */
    ra: string;
    /** "begin,end" of the ranking. */
    st: string;
  };
  sig?: Record<string, SignDay>;
  sin?: Record<string, SingleRow>;
  con?: Record<string, RechargeRow>;
  dra?: Record<string, { id: number; ty: number; awa: AwardEntry[] }>;
  ran?: Record<string, RankBand>;
}

export interface PromoteRecord {
  conf?: Config;
  /** Days signed in, and those claimed. */
  ds?: number;
  lhs?: number[];
  /** 1: recharged today; its award claimed. */
  hrc?: number;
  drr?: number;
  /** Recharged in all; days by amount, as they count and as they show; rows claimed. */
  cnt?: number;
  chs?: Record<string, number>;
  cif?: Record<string, number>;
  chg?: number[];
  /** The single purchases, and how often their rows were claimed. */
  drc?: number[];
  shg?: Record<string, number>;
  /** The chosen final award. */
  did?: number;
  /** Draws. */
  dc?: number;
  /** Numbers of draws whose award was claimed. */
  ahg?: number[];
  /** Exchanges. */
  dbn?: number;
  /** The player's score in the ranking. */
  sc?: number;
  /** Pages that the player has seen. */
  rr?: number[];
  /** What it has brought. */
  ob?: AwardEntry[];
}

declare global {
  interface Protocol {
    2250: (asked: { id: number }) => PromoteRecord;
    2251: () => PromoteRecord;
    2252: (asked: { id: number }) => PromoteRecord;
    2253: (asked: { id: number }) => PromoteRecord;
    /** `ris`: the slots that were hit. */
    2254: (asked: { num: number }) => PromoteRecord & { ris?: number[] };
    2255: (asked: { cnt: number }) => PromoteRecord;
    2256: (asked: { idx: number }) => PromoteRecord;
    2267: (asked: { id: number }) => PromoteRecord;
    2268: (asked: { num: number }) => PromoteRecord;
  }
}

const SUCCESS = 200;
const NOTHING_LEFT = 564;
const DRAWN_OUT = 4031;

/** An event of four pages: signing in, recharges, single purchases, and a draw with a final award of the player's choice. */
export class PromoteModel extends ActModelBase<PromoteRecord> {
  override get reddotNum(): number {
    return services.promotion.isRed;
  }

  override get isGift(): boolean {
    return services.promotion.isGift;
  }

  @action override customUpdate({ ob }: PromoteRecord): void {
    ItemUtils.showAward(ob);
  }

  getLoginReward = (id: number) => this.request(2250, { id });
  getDailyRecharge = () => this.request(2251);
  getContinuationReward = (id: number) => this.request(2252, { id });
  getSingleReward = (id: number) => this.request(2253, { id });
  getAccumReward = (cnt: number) => this.request(2255, { cnt });
  setDrawIndex = (idx: number) => this.request(2256, { idx });
  recordRed = (id: number) => this.request(2267, { id });
  exchange = (num: number) => this.request(2268, { num });

  /** Its awards wait for the light on the board. */
  async draw(num: number): Promise<void> {
    const reply = await socket.request(2254, { num }, false);
    const { head: { state }, body } = reply;
    if (state === NOTHING_LEFT) {
      ToastUtils.showTipsDownToUp(i18n(DRAWN_OUT));
      return;
    }
    if (state !== SUCCESS) {
      EventMgr.inst.event('SHOW_TIPS', reply);
      throw Object.assign(reply, { state });
    }
    updateObject(this.data!, body);
    this.notify();
    services.promotion.setFinalReward(body.ob, body.ris);
  }
}

export const PromoteConf = activityConf(10064, PromoteModel, 'PromoteMainView');
