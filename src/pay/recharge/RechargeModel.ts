import { action } from 'mobx';
import { EventMgr } from '../../boot/EventMgr.ts';
import { MainData } from '../../boot/MainData.ts';
import { MainEvent } from '../../boot/MainEvent.ts';
import type { PayOrder } from '../../boot/Platform.ts';
import { platform } from '../../boot/PlatformAdapter.ts';
import { askedHere } from '../../core/attention.ts';
import { GameData } from '../../core/GameData.ts';
import { i18n } from '../../core/i18n.ts';
import { mergeAward2 } from '../../core/items/awards.ts';
import type { AwardEntry } from '../../core/items/Item.ts';
import { mapUpdate, updateObject } from '../../core/merge.ts';
import { socket } from '../../core/socket.ts';
import { user } from '../../core/user.ts';
import { openView } from '../../core/views.ts';
import { isSteady } from '../../engine/display/taps.ts';
import { after } from '../../engine/loop.ts';
import { App } from '../../framework/App.ts';
import type { Message } from '../../framework/network/Message.ts';
import { busyUntil } from '../../framework/place.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { RechargeConfig } from './RechargeConfig.ts';
import { VipGiftType } from './RechargeDefine.ts';

/** A product as the recharge window sells it. */
export class RechargeTempVo {
  pid!: number;
  /** Its price. */
  p!: number;
  /** The diamonds that it brings. */
  g!: number;
  /** More of them the first time. */
  fc?: number;
  /** More of them later. */
  oc?: number;
  /** 0: there is nothing more the first time. */
  drc?: number;
  /** A picture behind it. */
  ic?: string;
  /** Listed among the diamonds; among the gift coins. */
  os?: number;
  igc?: number;

  constructor(row?: object) {
    updateObject(this, row);
  }
}

interface Delivery {
  /** What it has brought. */
  ob: AwardEntry[];
  /** How often each product was bought. */
  rs?: Record<string, number>;
}

declare global {
  interface Protocol {
    2016: (asked: { giftTy: number; vipTg: number }) => { ob: AwardEntry[]; gt: number; vt: number };
    2091: () => Delivery;
    2092: () => { rs: RechargeTempVo[] };
    2093: (asked: { pid: number; gameId?: number | string; sid?: number | string }) => { s: number; od?: PayOrder };
    2094: (asked: { pid: number }) => object;
    4901: () => Delivery;
  }
}

const Text = { notPaid: 322, noOrder: 323, arrived: 343, onItsWay: 344, otherPrice: 347 } as const;
const ORDER_KEY = 'unseenOrder';
/** Tips are dropped until the game goes on after a login; then it takes a moment until the player sees it. */
const TELL_MS = 1500;
/** The host's own window for payments is there by then: nobody orders once more by a double tap. */
const PAYS_MS = 1000;
const DONE = 200;
const PAID = 'SUCCESS';

/** Orders what is sold for money. The goods come by push, once the host has told the server of the payment. */
export class RechargeModel {
  reChageList: RechargeTempVo[] = [];
  #lastOrdered: number | undefined;

  async loadData(): Promise<void> {
    const { rs } = await socket.fetch(2092);
    this.unRegisterPushMsg();
    this.registerPushMsg();
    this.reChageList = (rs ?? []).map((row) => new RechargeTempVo(row));
    this.#tellArrived();
  }

  /**
   * `price`: what the player has read. The host's window opens for the last order, unless the player has gone elsewhere. Whoever taps on at
   * one place orders nothing: the price has come there since.
   */
  async getRechGoldReq(pid: number, price: number): Promise<void> {
    if (isSteady()) return ToastUtils.showTipsDownToUp(i18n(Text.notPaid));
    const isThere = askedHere();
    this.#lastOrdered = pid;
    const sid = MainData.accountData.lastServer?.id;
    const reply = await socket.fetch(2093, { pid, gameId: MainData.gameCfg.gameId, sid });
    if (reply.s === 0) {
      const orders = this.#unseen;
      orders.delete(pid);
      this.#keepUnseen(orders.set(pid, boughtTimes(pid)));
      if (!isThere() || this.#lastOrdered !== pid) return ToastUtils.showTipsDownToUp(i18n(Text.notPaid));
    }
    await this.getRechGoldRes(reply, price);
  }

  /** Nobody pays a price that wasn't shown: whoever has read another one is asked first. */
  async getRechGoldRes({ s, od }: { s: number; od?: PayOrder }, price?: number): Promise<void> {
    const money = Number(od?.money);
    if (s !== 0 || Number.isNaN(money)) return ToastUtils.showTipsDownToUp(i18n(Text.noOrder));
    if (money === price) {
      busyUntil(App.TimerMgr.sleep(PAYS_MS));
      return platform.pay(od!);
    }
    const tipStr = i18n(Text.otherPrice, money);
    const question = { tipStr, tipAlign: 'center', tipStrVc: 0, okCallBack: () => platform.pay(od!) } as const;
    return void openView('CommonTipView', question, () => ToastUtils.showTipsDownToUp(i18n(Text.notPaid)));
  }

  async useGiftCion(pid: number): Promise<void> {
    await socket.fetch(2094, { pid });
  }

  async buyGift(giftTy: number, vipTg: number): Promise<void> {
    this.buyGiftRes(await socket.fetch(2016, { giftTy, vipTg }));
  }

  @action buyGiftRes({ ob, gt, vt }: { ob: AwardEntry[]; gt: number; vt: number }): void {
    ItemUtils.showAward(ob);
    const { userInfo } = user;
    if (gt === VipGiftType.VALUE) userInfo.vg = [...userInfo.vg, vt];
    if (gt === VipGiftType.SALE) userInfo.vt = [...userInfo.vt, vt];
  }

  /** What was paid for has come. */
  @action recoverReq({ head, body: { ob, rs } }: Message<Delivery>): void {
    if (head.state !== DONE) return;
    // what the first purchase doubles comes as two awards; and nobody orders once more who has tapped on for want of them
    ItemUtils.showDrawn(mergeAward2(ob));
    if (rs) mapUpdate(user.userInfo.rs, rs, true, true);
    this.#takeArrived(rs ? undefined : [...this.#unseen.keys()].at(-1));
  }

  giftCionPush({ head, body }: Message<Delivery>): void {
    if (head.state === DONE) ItemUtils.showDrawn(body.ob);
  }

  registerPushMsg(): void {
    EventMgr.inst.on(MainEvent.PAY_RESULT, this.#onPaid, this);
    socket.addListener(2091, (message) => this.recoverReq(message));
    socket.addListener(4901, (message) => this.giftCionPush(message));
  }

  unRegisterPushMsg(): void {
    EventMgr.inst.remove(MainEvent.PAY_RESULT, this.#onPaid, this);
    socket.removeListener(2091);
    socket.removeListener(4901);
  }

  get #orderKey() {
    return `${ORDER_KEY}${user.userInfo.serverData.userId}`;
  }

  /** What was ordered and hasn't been seen to come, the newest last: by product, how often it had been bought before. */
  get #unseen(): Map<number, number> {
    const numbers = (platform.getLocalDataByKey(this.#orderKey) ?? '').split(',').map(Number);
    return new Map(numbers.flatMap((pid, i) => (i % 2 || !pid ? [] : [[pid, numbers[i + 1]]])));
  }

  #keepUnseen(orders: ReadonlyMap<number, number>) {
    if (orders.size) platform.saveLocalData(this.#orderKey, [...orders]);
    else platform.removeLocalData(this.#orderKey);
  }

  /** The products that have come, which are unseen no more; `known` has come whatever the counts say. */
  #takeArrived(known?: number): number[] {
    const orders = this.#unseen;
    const arrived = [...orders.keys()].filter((pid) => pid === known || boughtTimes(pid) > orders.get(pid)!);
    for (const pid of arrived) orders.delete(pid);
    if (arrived.length) this.#keepUnseen(orders);
    return arrived;
  }

  /**
   * While the player pays, the line may be lost, and phones end the game behind the host's window. Then no push shows them
   * the goods: they read at the next login that they have come.
   */
  #tellArrived() {
    const arrived = this.#takeArrived();
    if (!arrived.length) return;
    const tell = () => {
      if (!GameData.readyNotify) after(TELL_MS, tell);
      else for (const pid of arrived) ToastUtils.showTipsDownToUp(i18n(Text.arrived, RechargeConfig.getRechargeByid(pid)?.name));
    };
    after(TELL_MS, tell);
  }

  /** A payment that was given up or failed; one that went through shows its goods, which may take their time. */
  #onPaid({ data }: { data?: string }) {
    if (data !== PAID) ToastUtils.showTipsDownToUp(i18n(Text.notPaid));
    else after(TELL_MS, () => this.#unseen.has(this.#lastOrdered!) && ToastUtils.showTipsDownToUp(i18n(Text.onItsWay)));
  }
}

const boughtTimes = (pid: number) => user.userInfo.rs.get(String(pid)) ?? 0;
