import { action, computed, observable } from 'mobx';
import { EventMgr } from '../../boot/EventMgr.ts';
import { isCloseVideo } from '../../core/gates/edition.ts';
import { GameEvent } from '../../core/GameEvent.ts';
import { checkSystemOpenCondition } from '../../core/gates/gates.ts';
import { i18n } from '../../core/i18n.ts';
import type { AwardEntry } from '../../core/items/Item.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { type KeyValue, keyValues } from '../../core/tables/keyValues.ts';
import { updateObservableObject } from '../../core/merge.ts';
import { QualityColor } from '../../core/values/QualityColor.ts';
import { services } from '../../core/services.ts';
import { socket } from '../../core/socket.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { viewOf } from '../../core/views.ts';
import type { Message } from '../../framework/network/Message.ts';
import { singleton } from '../../framework/singleton.ts';
import { CommonUtils } from '../../ui/popups/CommonUtils.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';

/** The server's record of the boosters. */
interface BoosterRecord {
  /** Milliseconds left of the running booster; none runs at 0 or less. */
  acd?: number;
  /** Its kind. */
  ty?: number;
  /** 1: the free one was used. */
  fmf?: number;
  /** Shares that were rewarded. */
  sn?: number;
  /** Purchases. */
  bn?: number;
  /** Videos that were rewarded. */
  wn?: number;
  /** What it has brought. */
  ob?: AwardEntry[];
}

declare global {
  interface Protocol {
    4361: () => BoosterRecord;
    4363: () => BoosterRecord;
    /** The booster stands still, and goes on. */
    4367: () => object;
    4368: () => object;
    4369: (asked: { type: number }) => BoosterRecord;
    /** Energy for a video, a share, a purchase. */
    4370: (asked: { watch: 0 | 1 }) => BoosterRecord;
    4371: () => BoosterRecord;
    4372: () => BoosterRecord;
  }
}

const SYSTEM = 6;
const ENERGY = 1;
const CRAZY = 2;
const Text = { asks: 1169, energy: 121, crazy: 122, itemLacks: 7662 } as const;

/** The boosters: while one runs, the lead character shoots by itself, and with the crazy one the battle is faster. */
export class AdManager {
  static readonly ENERGY = ENERGY;
  static readonly CRAZY = CRAZY;

  @observable accessor serverData: BoosterRecord = {};
  @observable accessor firstRed = false;
  /** What the server was told last: whether the tutorial holds the battle. */
  lastPauseState: boolean | undefined;

  static getInstance(): AdManager {
    return singleton(AdManager);
  }

  /** A value of the boosters' settings. */
  static setting(name: keyof Tables['click_init']): string {
    return String(TableReader.getInit('click_init')[name] ?? '');
  }

  /** A setting that names an item and an amount. */
  static cost(name: keyof Tables['click_init']): KeyValue {
    return keyValues.str2kv1(AdManager.setting(name));
  }

  /** The item that a kind takes. */
  static costOf(kind: number): KeyValue {
    return AdManager.cost(kind === ENERGY ? 'normalClickCost' : 'violentClickCost');
  }

  /** A kind's name, and the colour of its item. */
  static nameOf(kind: number): [colour: number | undefined, name: string] {
    const quality = ItemConfig.getData(AdManager.costOf(kind).k)?.quality ?? 1;
    return [QualityColor.COLOR[quality], i18n(kind === ENERGY ? Text.energy : Text.crazy)];
  }

  @computed get clickDuration(): number {
    return this.serverData.acd ?? 0;
  }

  @computed get clickType(): number | undefined {
    return this.serverData.ty;
  }

  @computed get hadUseFree(): number | undefined {
    return this.serverData.fmf;
  }

  @computed get numberOfShare(): number {
    return this.serverData.sn ?? 0;
  }

  @computed get numberOfBuy(): number {
    return this.serverData.bn ?? 0;
  }

  @computed get numberOfWatch(): number {
    return this.serverData.wn ?? 0;
  }

  get remainOfShare(): number {
    return Number(AdManager.setting('shareNum')) - this.numberOfShare;
  }

  get remainOfBuy(): number {
    return Number(AdManager.setting('costNum')) - this.numberOfBuy;
  }

  get remainOfWatch(): number {
    return Number(AdManager.setting('videoNum')) - this.numberOfWatch;
  }

  /** What can be spent in place of watching a video. */
  get videoItem(): KeyValue {
    return AdManager.cost('videoItem');
  }

  get videoAvaiable(): boolean {
    return !isCloseVideo();
  }

  /** The free start waits; what a video or an item would bring is no news on the battlefield. */
  get reddot(): boolean {
    return !this.hadUseFree && checkSystemOpenCondition(SYSTEM, false);
  }

  async loadData(): Promise<void> {
    const { body } = await socket.request(4361);
    this.eventSuperClick(body);
    socket.removeListener(4363);
    socket.addListener(4363, this.onPush);
    this.#loaded(body);
  }

  /** Each second. The tutorial can hold the battle, and with it the booster. */
  @action update(ms: number): void {
    if (this.clickDuration <= 0) return;
    if (services.battle.isPaused && viewOf('GuideView')) return;
    this.serverData.acd! -= ms;
    if (this.clickDuration <= 0) EventMgr.inst.event(GameEvent.BATTLE_ON_SET_CLICK);
  }

  readonly onPush = ({ body }: Pick<Message<BoosterRecord>, 'body'>): void => this.updateData(body);

  @action updateData(record: BoosterRecord): void {
    const before = this.remainOfWatch;
    updateObservableObject(this.serverData, record);
    // a new day brings new videos
    if (this.remainOfWatch > before) this.firstRed = this.videoAvaiable;
    EventMgr.inst.event(GameEvent.BATTLE_ON_SET_CLICK);
  }

  /** Sets the battle's speed for as long as the booster runs. */
  eventSuperClick({ acd = 0, ty }: BoosterRecord): void {
    if (acd <= 0) return;
    const speed = ty === ENERGY ? 1 : Number(AdManager.setting('violentClickMult'));
    EventMgr.inst.event(GameEvent.BATTLE_ON_SET_SUPER_CLICK, { speed, totalTime: acd });
  }

  /** Asks first when a booster of the other kind would end. */
  clickUseBefore(kind: number): Promise<void> | undefined {
    const running = this.clickDuration > 0 && this.clickType;
    if (!running || running === kind) return this.clickUse(kind);
    const [colour, name] = AdManager.nameOf(kind);
    const item = ItemConfig.getData(AdManager.costOf(kind).k)?.name;
    CommonUtils.showCommonTipView({
      tipStr: i18n(Text.asks, colour, item, colour, name, ...AdManager.nameOf(running)),
      tipAlign: 'center', tipStrLineH: 10, tipStrVc: -20,
      okCallBack: () => this.clickUse(kind),
    });
    return undefined;
  }

  async clickUse(type: number): Promise<void> {
    const { body } = await socket.request(4369, { type });
    this.updateData(body);
    this.eventSuperClick(body);
  }

  /** 0: a video was watched to its end; 1: the item is spent instead. */
  async watchVideo(watch: 0 | 1): Promise<void> {
    const { k, v } = this.videoItem;
    if (watch && !ItemUtils.isEnough(k, v, false, GameEvent.FROM_GET)) {
      ToastUtils.showTipsDownToUp(i18n(Text.itemLacks));
      return;
    }
    await this.#gain(socket.fetch(4370, { watch }));
  }

  share(): Promise<void> {
    return this.#gain(socket.fetch(4371));
  }

  purchase(): Promise<void> {
    return this.#gain(socket.fetch(4372));
  }

  async autoClickStop(): Promise<void> {
    await socket.request(4367);
  }

  async autoClickRecovery(): Promise<void> {
    await socket.request(4368);
  }

  /** The tutorial holds the battle, or lets it go: the server's clock stands still as well. */
  async checkAutoClickState(isPaused: boolean): Promise<void> {
    if (!checkSystemOpenCondition(SYSTEM, false) || this.clickDuration <= 0) return;
    const isNews = isPaused !== this.lastPauseState;
    this.lastPauseState = isPaused;
    if (isNews) await (isPaused ? this.autoClickStop() : this.autoClickRecovery());
  }

  @action setfirstRed(flag: boolean): void {
    this.firstRed = flag;
  }

  @action #loaded(body: BoosterRecord) {
    this.serverData = body;
    this.firstRed = this.remainOfWatch > 0 && this.videoAvaiable;
    EventMgr.inst.event(GameEvent.BATTLE_ON_SET_CLICK);
  }

  async #gain(reply: Promise<BoosterRecord>) {
    const record = await reply;
    this.updateData(record);
    ItemUtils.showItems(record.ob);
  }
}
