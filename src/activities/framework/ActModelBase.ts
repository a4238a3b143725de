import { action, computed, observable } from 'mobx';
import type { AwardEntry } from '../../core/items/Item.ts';
import { updateObject } from '../../core/merge.ts';
import { services } from '../../core/services.ts';
import { byTheWay, socket } from '../../core/socket.ts';
import type { Answered, Asked, Opcode } from '../../framework/network/Protocol.ts';
import { caseOf } from '../../ui/events/caseOf.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { ActivityResVO } from './ActivityResVO.ts';

const CLOSED = 2;

/**
 * An activity: the server's record of it, and what it asks of the server. `Own` are the fields that its record has
 * besides those of all activities; `Told` what the server sends of them, where `customInit` gives them another form.
 *
 * Whoever reads `data` follows every change of the record. Fields that a model itself derives from it are plain: who
 * reads them reads `observer` first, or comes by `getModel` of the view model, which does.
 */
export class ActModelBase<Own extends object = object, Told extends object = Own> {
  /** For types alone: the stand-in server is held to it. */
  declare readonly told?: Told;
  /** The server has told of it, and not taken it away. */
  @observable accessor isExist = false;
  /** The activity hides itself: all its rewards are claimed, for instance. */
  @observable accessor isHide = false;
  @observable accessor _observer = 0;
  #data: (ActivityResVO & Own) | undefined;
  #purchases = 0;
  /** A purchase is under way, or several: a push tells of each, and brings what `showBought` shows. */
  get isBuyGiftCion(): boolean {
    return this.#purchases > 0;
  }

  set isBuyGiftCion(isBegun: boolean) {
    this.#purchases = Math.max(0, this.#purchases + (isBegun ? 1 : -1));
  }

  /** The record under way answers a request. */
  protected isReply = false;

  /** Nothing until the server has told of the activity. It stays when the activity goes, and serves its next round. */
  get data(): (ActivityResVO & Own) | undefined {
    void this._observer;
    return this.#data;
  }

  get observer(): number {
    return this._observer;
  }

  /** Overridable: how many reasons there are for a red dot. */
  get reddotNum(): number {
    return 0;
  }

  /** Overridable: whether something waits that costs nothing, and not only news or an exchange. */
  get isGift(): boolean {
    return this.reddotNum > 0;
  }

  @computed get remainCountdown(): number {
    return Math.max(0, this.data?.rs ?? 0);
  }

  /** It is over, but still listed: what was won can be taken, nothing else. */
  get isClose(): boolean {
    return this.data?.actState === CLOSED;
  }

  /** Overridable: the player has had all of it. Then it goes without a word. */
  get isUsedUp(): boolean {
    return false;
  }

  /** The template's own parameters: parts joined by "|", their fields by ",". */
  get op(): string[][] {
    return (this.data?.actTemp?.op ?? '').split('|').map((part) => part.split(','));
  }

  /** It runs, and the player hasn't opened it yet, in this round or today. */
  @computed get firstLoginReddot(): boolean {
    return Boolean(this.data?.actRed) && !this.isClose;
  }

  /** Overridable: the rules, where the template has none. */
  getRuleDes(): string | null {
    return null;
  }

  /** Overridable: the first record in the activity's own form. */
  customInit(record: object): ActivityResVO & Own {
    return new ActivityResVO(record) as ActivityResVO & Own;
  }

  /** Overridable: after each record and each reply. */
  customUpdate(_record: object): void {}

  /** Overridable, with `super`: the activity begins, or the player has logged in. */
  init(record: object): void {
    this.isExist = true;
    this.updateByServer(record);
  }

  update(record: object): void {
    this.updateByServer(record);
  }

  @action rm(record: object): void {
    this.isExist = false;
    this.updateByServer(record);
  }

  @action updateByServer(record: object | null | undefined): void {
    if (!record) return;
    if (this.data) updateObject(this.data, record);
    else this.#data = this.customInit(record);
    this.customUpdate(record);
    this.notify();
  }

  /** Asks the server, and takes over what it answers. */
  async request<Code extends Opcode>(opcode: Code, asked?: Asked<Code>): Promise<Answered<Code>> {
    const body = await socket.fetch(opcode, asked);
    this.isReply = true;
    try {
      this.updateByServer(body as object);
    } finally {
      this.isReply = false;
    }
    return body;
  }

  /** Buys one of the activity's products, for gift coins or money. */
  buy(product: number | string): Promise<void> {
    this.isBuyGiftCion = true;
    return services.recharge.buyOffer(product);
  }

  /** For `customUpdate`: the goods of a purchase. Awards of a request are shown by who sent it. */
  protected showBought(awards: AwardEntry[] | undefined): void {
    if (!this.isBuyGiftCion || this.isReply || !awards?.length) return;
    this.isBuyGiftCion = false;
    ItemUtils.showOpened(awards, caseOf(awards));
  }

  /** For `customUpdate`: as `showBought`; all other awards float, those of requests too. */
  protected showWon(awards: AwardEntry[] | undefined): void {
    if (this.isBuyGiftCion && !this.isReply) this.showBought(awards);
    else ItemUtils.showItems(awards);
  }

  isActVisible(): boolean {
    return this.isExist && !this.isHide;
  }

  reddot(): boolean {
    return this.firstLoginReddot || this.reddotNum > 0;
  }

  /** Overridable, with `super`: counts down, and answers whether the activity is there at all. */
  onFixedUpdate(seconds: number): boolean {
    const { data } = this;
    if (!data || !this.isExist) return false;
    if (data.rs > 0) data.rs -= seconds;
    if (data.rms > 0) data.rms -= seconds;
    return true;
  }

  onFixedUpdateMillSecond(_ms: number): boolean {
    return this.data !== undefined && this.isExist;
  }

  /** The player has looked: the server's answer takes the dot away. */
  cancelFirstLoginRed(): void {
    byTheWay(() => this.request(2120, { actId: this.data!.id }));
  }

  dailyReset(): void {
    if (this.data?.actTemp?.dr && !this.firstLoginReddot) this.data.actRed = 1;
  }

  @action notify(): void {
    this._observer++;
  }
}
