import { EventMgr } from '../../boot/EventMgr.ts';
import { askedHere } from '../../core/attention.ts';
import { GameEvent } from '../../core/GameEvent.ts';
import type { AwardEntry } from '../../core/items/Item.ts';
import { PriceKind } from '../../core/kinds/featureKinds.ts';
import { updateObject } from '../../core/merge.ts';
import { services } from '../../core/services.ts';
import { isStillHere, socket } from '../../core/socket.ts';
import type { KeyValue } from '../../core/tables/keyValues.ts';
import { openView, viewOf } from '../../core/views.ts';
import { App } from '../../framework/App.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { activityConf } from '../framework/activityConf.ts';
import { ActModelBase } from '../framework/ActModelBase.ts';
import { claimState } from '../framework/rewards.ts';

/** A new piece is seen before the awards are. */
const FALL_MS = 700;

/** How a pack is paid, by what its record says. What costs money is sold for gift coins, too. */
export const priceKindOf = ({ pt }: JigsawPack): number => ({ [-1]: PriceKind.FREE, 1: PriceKind.PROP, 2: PriceKind.RMB })[pt] ?? PriceKind.FREE;

export interface JigsawPack {
  id: number;
  /** Name. */
  n: string;
  /** How often it can be bought. */
  l: number;
  /** 1: in the whole event, otherwise each day. */
  lt: number;
  /** What pays for it; `priceKindOf` reads it. */
  pt: number;
  /** Its price in items. */
  p?: KeyValue;
  pid?: number | string;
  /** What it brings. */
  rw: AwardEntry[];
}

export interface JigsawRecord {
  /** The picture's key without "_png". */
  pic: string;
  /** The number of its pieces. */
  mp: number;
  /** The pieces that lie in their places. */
  ps?: number[];
  /** How often the player has drawn. */
  jn?: number;
  /** Price of a draw, the colours of numbers, and how high each of them can grow. */
  ii: { ct: KeyValue; cr: number[]; tl: number };
  /** What lies under the pieces: an award, or else a number. */
  gl: { id: number; rw?: AwardEntry }[];
  /** What has turned up there; of a number its colour and value. */
  pn?: Record<string, number | { k: number; v: number }>;
  /** The sum of each colour. */
  cm?: Record<string, number>;
  /** Awards for so many draws. */
  nr?: { n: number; ic: string; rw: AwardEntry[] }[];
  /** Numbers of draws whose award was claimed. */
  ag?: number[];
  /** Diamonds that were spent. */
  c?: number;
  /** Awards for so many of them. */
  dl?: { id: number; c: number; rw: AwardEntry[] }[];
  /** Those that were claimed. */
  cag?: number[];
  /** What was recharged. */
  r?: number;
  /** Awards for so much. */
  il?: { id: number; m: number; rw: AwardEntry[] }[];
  /** Those that were claimed. */
  rag?: number[];
  /** What is on sale. */
  pl?: JigsawPack[];
  /** How often each was had. */
  gab?: Record<string, number>;
  /** What can be won. */
  srw?: { rw: AwardEntry[] }[];
  /** What it has brought. */
  ob?: AwardEntry[];
}

declare global {
  interface Protocol {
    2189: (asked: { num: number }) => Partial<JigsawRecord> & { se?: number[] };
    2190: (asked: { num: number }) => Partial<JigsawRecord>;
    2191: (asked: { id: number }) => Partial<JigsawRecord>;
    2192: (asked: { id: number }) => Partial<JigsawRecord>;
    2193: () => Partial<JigsawRecord>;
    2200: (asked: { id: number }) => Partial<JigsawRecord>;
  }
}

/** A picture that fills up piece by piece: under each lies an award or a number, and all numbers together make the last prize. */
export class JigsawModel extends ActModelBase<JigsawRecord> {
  override get reddotNum(): number {
    return services.jigsaw.isRed ? 1 : 0;
  }

  override customUpdate({ ps, ob }: Partial<JigsawRecord>): void {
    if (ps) services.jigsaw.setPs(ps);
    this.showBought(ob);
  }

  get dimaHelpDatas() {
    const { dl = [], cag = [], c = 0 } = this.data ?? {};
    return dl.map((confData) => ({ confData, state: claimState(c >= confData.c, cag.includes(confData.id)) }));
  }

  get jigsawSupriseDatas() {
    const { il = [], rag = [], r = 0 } = this.data ?? {};
    return il.map((confData) => ({ confData, state: claimState(r >= confData.m, rag.includes(confData.id)) }));
  }

  get jigsawGiftDatas() {
    const { pl = [], gab = {} } = this.data ?? {};
    return pl.map((confData) => ({ confData, remaNum: confData.l - (gab[confData.id] ?? 0) }));
  }

  get jigsawCountDatas() {
    const { nr = [], ag = [], jn = 0 } = this.data ?? {};
    return nr.map(({ n, ic, rw }) => ({ value: n, imgIcon: ic, awardArr: rw, receState: claimState(jn >= n, ag.includes(n)) }));
  }

  /** The board lets new pieces fall in; then the window of awards, which covers it, tells how many there are. Who has gone on reads the awards. */
  async reqJigsaw(num: number): Promise<void> {
    const body = await socket.fetch(2189, { num });
    const { se = [], ob = [] } = body;
    const { hadPlayJigsawEff, setPs } = services.jigsaw;
    updateObject(this.data!, body);
    const resNum = [...new Set(se)].filter((piece) => !hadPlayJigsawEff.has(piece)).length;
    EventMgr.inst.event(GameEvent.JIGSAW, { indexArr: se });
    // also while the board is closed
    setPs(se);
    this.notify();
    const isHere = askedHere();
    if (resNum && isStillHere() && viewOf('JigsawMainView')) await App.TimerMgr.sleep(FALL_MS);
    const tell = () => ItemUtils.showItems(ob);
    if (isHere()) void openView('JigsawGetAwardView', { ob, resNum }, tell);
    else tell();
  }

  async reqReceCountAward(num: number): Promise<void> {
    ItemUtils.showAward((await this.request(2190, { num })).ob);
  }

  async reqReceDimaHelp(id: number): Promise<void> {
    ItemUtils.showItems((await this.request(2191, { id })).ob);
  }

  async reqRecejigsawSuprise(id: number): Promise<void> {
    ItemUtils.showItems((await this.request(2192, { id })).ob);
  }

  async reqBuyPack(id: number): Promise<void> {
    ItemUtils.showPaid((await this.request(2200, { id })).ob);
  }

  /** A new picture. */
  async reqUpdate(): Promise<void> {
    await this.request(2193);
    services.jigsaw.hadPlayJigsawEff.clear();
  }
}

export const JigsawConf = activityConf(10040, JigsawModel, 'JigsawMainView');
