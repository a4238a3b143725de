import { action } from 'mobx';
import { AirdropBuffSystem } from '../../battle/simulation/airdrops/AirdropBuffSystem.ts';
import { AirdropConfig } from '../../battle/simulation/airdrops/AirdropConfig.ts';
import { battleSpeed } from '../../battle/simulation/battleSpeed.ts';
import { checkSystemOpen } from '../../core/gates/gates.ts';
import { SceneId } from '../../core/kinds/SceneId.ts';
import { DueRequest } from '../../core/loads.ts';
import { closing } from '../../core/lostReplies.ts';
import { isStillHere, socket } from '../../core/socket.ts';
import { closeView, openView, viewOf } from '../../core/views.ts';
import { hasTappedSince, lastTapped } from '../../engine/display/taps.ts';
import { now } from '../../engine/loop.ts';
import { App } from '../../framework/App.ts';
import type { Message } from '../../framework/network/Message.ts';
import { singleton } from '../../framework/singleton.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { AirdropData, type AirDropRes } from './AirdropData.ts';

declare global {
  interface Protocol {
    4551: () => AirDropRes;
    4552: () => AirDropRes;
    4553: (asked: { ask: number; an: number }) => AirDropRes;
    4554: () => AirDropRes;
    4555: () => AirDropRes;
  }
}

const SYSTEM = 16;
const GAINED = 'xykt_fonts_gxhd_png';
/** The server is asked so many seconds after the next airdrop was due. */
const OVERDUE = -2;

/** Airdrops over the idle battle: a balloon waits, and brings a question, awards or a buff for the army. It flies until its question is seen. */
export class AirdropModel {
  readonly data = new AirdropData();
  readonly #next = new DueRequest(() => this.reqUpdate());

  static getInstance(): AirdropModel {
    return singleton(AirdropModel);
  }

  async loadData(): Promise<void> {
    AirdropBuffSystem.getInst().terminate();
    const reply = await socket.fetch(4551);
    socket.removeListener(4555);
    socket.addListener(4555, this.pushAirdrop);
    this.data.bcd = undefined;
    this.#take(reply);
    // the battle has forgotten a buff that still runs
    if (reply.bcd && reply.bid) AirdropBuffSystem.getInst().parseBuff(reply.bid);
  }

  /** The balloon was tapped. */
  async reqOpenAirdrop(): Promise<void> {
    const { ask } = this.data;
    if (ask) {
      this.obtain({ ask });
      return;
    }
    const askedAt = now();
    const reply = this.updateData(await socket.fetch(4552));
    // who taps the balloon once more only waits
    const balloon = viewOf('AirdropView');
    this.obtain(reply, hasTappedSince(askedAt) && !lastTapped().some((part) => part === balloon));
  }

  /** 1: right, 0: wrong, 2: not answered. */
  async reqAnswer(ask: number, an: number): Promise<void> {
    this.updateData({ ask: 0 });
    this.obtain(this.updateData(await closing('AirdropQAView', socket.fetch(4553, { ask, an }))));
  }

  async reqUpdate(): Promise<void> {
    this.#take(await socket.fetch(4554));
  }

  readonly pushAirdrop = ({ body }: Pick<Message<AirDropRes>, 'body'>): void => this.#take(body);

  /** Shows what an opening has brought; the buff runs above the battle. */
  obtain({ ask, ob, bid, bcd }: AirDropRes, hasGoneOn = false): void {
    // who shoots on would answer a question unread: the balloon stays until they tap it again
    if (ask && (hasGoneOn || !isStillHere())) return;
    closeView('AirdropView');
    closeView('AirdropQAView');
    if (ask) {
      void openView('AirdropQAView', { ask }, () => this.isOpenView());
    } else if (ob && bid) {
      ItemUtils.showAward(ob, GAINED, false, true, AirdropConfig.getBuffScript(bid));
    } else if (bid) {
      void openView('AirdropBuffTipsView', { bid, bcd }, () => ToastUtils.showTipsDownToUp(AirdropConfig.getBuffDesc(bid), true));
      AirdropBuffSystem.getInst().parseBuff(bid);
    }
    // the next one may have come while a question was open
    if (!ask) this.isOpenView();
  }

  /** Lets the balloon fly if an airdrop waits. */
  @checkSystemOpen(SYSTEM)
  isOpenView(): void {
    const isHere = App.SceneMgr.getCurrScene() === SceneId.IDLE;
    if (isHere && this.#waits) void openView('AirdropView');
  }

  /** One is to be opened, or has been, and the player hasn't seen its question. */
  get #waits(): boolean {
    const { o, on, ask } = this.data;
    return Boolean(ask) || (o === 0 && on < AirdropConfig.triggerNum);
  }

  /** Each second. A fast battle uses its buff up faster. */
  @action update(seconds: number): void {
    this.#countToNext(seconds);
    this.#countBuff(seconds * battleSpeed.getTimeScale());
  }

  updateData(record: AirDropRes): AirDropRes {
    this.data.updateDate(record);
    return record;
  }

  #take(record: AirDropRes) {
    this.updateData(record);
    // one that was opened without an answer from the server flies no further
    if (!this.#waits) closeView('AirdropView');
    this.isOpenView();
  }

  #countToNext(seconds: number) {
    const { data } = this;
    if (data.rcd === undefined || data.rcd <= OVERDUE || data.on >= AirdropConfig.triggerNum) return;
    data.rcd -= seconds;
    if (data.rcd <= OVERDUE) this.#next.ask();
  }

  #countBuff(seconds: number) {
    const { data } = this;
    if (data.bcd === undefined) return;
    if (data.bcd > 0) data.bcd -= seconds;
    if (data.bcd > 0) return;
    data.bcd = undefined;
    AirdropBuffSystem.getInst().terminate();
  }
}
