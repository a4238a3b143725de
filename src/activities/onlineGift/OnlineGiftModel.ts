import { action, observable } from 'mobx';
import { EventMgr } from '../../boot/EventMgr.ts';
import type { AwardEntry } from '../../core/items/Item.ts';
import { mapUpdate } from '../../core/merge.ts';
import { socket } from '../../core/socket.ts';
import { noted } from '../../engine/state.ts';
import { App } from '../../framework/App.ts';
import { wholeSeconds } from '../../framework/timing/wholeSeconds.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';

export interface OnlineGift {
  id: number;
}

/** What comes with the tasks, at each login and midnight. */
export interface OnlineState {
  /** The gifts of the day by their ids. */
  ot?: Record<string, OnlineGift>;
  /** Those that are claimed. */
  og?: number[];
  /** Seconds online today. */
  o?: number;
}

interface Claimed {
  /** Gifts that are claimed. */
  og?: number[];
  /** What it has brought. */
  ob?: AwardEntry[];
}

declare global {
  interface Protocol {
    3778: (asked: { id: number }) => Claimed;
    /** All that can be claimed. */
    3782: () => Claimed;
  }
}

const SECOND = 1000;

/** Gifts for the time that the player is in the game today. Belongs to the tasks, with which its data come. */
export class OnlineGiftModel {
  @noted() accessor onlineTask = new Map<number, OnlineGift>();
  @noted() accessor taskOnlineIds: readonly number[] = [];
  /** Seconds online today. */
  @observable accessor times = 0;
  @observable accessor _observer = 0;
  #passed = wholeSeconds();

  /** Changes with the gifts and with what is claimed. */
  get observer(): number {
    return this._observer;
  }

  loadData(body: OnlineState): void {
    this.#stop();
    EventMgr.inst.on('DO_SOCKET_CLOSE', this.#stop, this);
    this.Reset(body);
  }

  @action Reset({ ot, og, o }: OnlineState): void {
    if (ot) mapUpdate(this.onlineTask, ot);
    if (og) this.taskOnlineIds = og;
    if (ot || og) this.notify();
    this.updateTime(o);
  }

  async getOnlineGiftReq(id: number): Promise<void> {
    this.getOnlineGiftRes(await socket.fetch(3778, { id }));
  }

  async oneKeyAwardReq(): Promise<void> {
    this.getOnlineGiftRes(await socket.fetch(3782));
  }

  getOnlineGiftRes({ ob, og }: Claimed): void {
    ItemUtils.showAward(ob);
    if (!og) return;
    this.taskOnlineIds = og;
    this.notify();
  }

  updateTime(seconds = this.times): void {
    this.times = seconds;
    this.#passed = wholeSeconds();
    if (this.times >= 0) App.TimerMgr.doTimer(SECOND, 0, this.#count, this);
  }

  @action notify(): void {
    this._observer++;
  }

  /** With the last gift there is nothing left to wait for. */
  #count() {
    if (this.taskOnlineIds.length >= this.onlineTask.size) App.TimerMgr.remove(this.#count, this);
    else this.times += this.#passed();
  }

  #stop() {
    EventMgr.inst.remove('DO_SOCKET_CLOSE', this.#stop, this);
    App.TimerMgr.remove(this.#count, this);
  }
}
