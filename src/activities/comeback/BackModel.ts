import { action, observable } from 'mobx';
import { MainData } from '../../boot/MainData.ts';
import type { AwardEntry } from '../../core/items/Item.ts';
import { services } from '../../core/services.ts';
import { byTheWay, socket } from '../../core/socket.ts';
import { noted } from '../../engine/state.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';

type Counts = Record<string, number>;

export interface BackRecord {
  /** A `BackState`. */
  s?: number;
  /** The day since the return, from 1. */
  d?: number;
  /** How often each gift was had. */
  hb?: Counts;
  /** Milliseconds that are left. */
  ecd?: number;
  /** What was claimed, by its number. */
  hg?: number[];
  /** The window shows by itself. */
  hf?: number;
}

interface Bought {
  /** How often each gift was had; only what has changed. */
  hb?: Counts;
  /** What it has brought. */
  ob?: AwardEntry[];
}

declare global {
  interface Protocol {
    5131: () => BackRecord;
    5132: () => Bought;
    5133: () => BackRecord;
    5134: () => { s: number };
    5135: (asked: { uid: string | number }) => { s: number };
    5136: () => BackRecord & { ob?: AwardEntry[] };
    5137: (asked: { id: number }) => Bought;
    5138: (asked: { day: number }) => { d?: number; ob?: AwardEntry[] };
    5139: () => unknown;
  }
}

/** The offer to a player who comes back after days: stay with gifts, or begin anew on the newest server. */
export class BackModel {
  @observable accessor observer = 0;
  @observable accessor state: number | undefined;
  @observable accessor ecd: number | undefined;
  @noted() accessor day: number | undefined;
  /** How often each gift was had. */
  @noted() accessor hb: Counts = {};
  /** Days that were claimed. */
  @noted() accessor hg: number[] = [];
  /** 1: the window shows by itself. */
  @noted() accessor hf: number | undefined;
  /** The gift of the new server was asked for, if one was due. */
  isClick = false;
  /** The end hasn't been reported yet. */
  first = true;

  async loadData(): Promise<void> {
    const record = await socket.fetch(5131);
    socket.removeListener(5133);
    socket.removeListener(5132);
    socket.addListener(5133, ({ body }) => this.updateData(body));
    socket.addListener(5132, ({ body }) => this.updateCharge(body));
    this.updateData(record);
    if (MainData.accountData.isBackAct && !this.isClick) {
      MainData.accountData.isBackAct = false;
      // the game goes on without it
      void services.back.sendNewServerGift();
    }
    this.isClick = true;
  }

  @action updateData({ s, d, hb, ecd, hg, hf }: BackRecord): void {
    this.state = s ?? this.state;
    this.day = d ?? this.day;
    this.ecd = ecd ?? this.ecd;
    this.hb = hb ? { ...hb } : this.hb;
    this.hg = hg ? [...hg] : this.hg;
    this.hf = hf ?? this.hf;
    this.notify();
  }

  /** A gift was bought. */
  updateCharge({ hb, ob }: Bought): void {
    Object.assign(this.hb, hb);
    this.notify();
    ItemUtils.showAward(ob);
  }

  @action update(ms: number): void {
    if (this.ecd === undefined) return;
    this.ecd -= ms;
    if (this.ecd > 0 || !this.first) return;
    this.first = false;
    byTheWay(() => socket.fetch(5139));
  }

  async goToNewServer(): Promise<void> {
    this.updateData(await socket.fetch(5134));
  }

  async sendNewServerGift(uid: string | number): Promise<void> {
    this.updateData(await socket.fetch(5135, { uid }));
  }

  async openOldAct(): Promise<void> {
    const reply = await socket.fetch(5136);
    this.updateData(reply);
    ItemUtils.showAward(reply.ob);
  }

  async buyGift(id: number): Promise<void> {
    this.updateCharge(await socket.fetch(5137, { id }));
  }

  async getDayReward(day: number): Promise<void> {
    const { d, ob } = await socket.fetch(5138, { day });
    if (d !== undefined) this.hg.push(d);
    this.notify();
    ItemUtils.showAward(ob);
  }

  @action notify(): void {
    this.observer++;
  }
}
