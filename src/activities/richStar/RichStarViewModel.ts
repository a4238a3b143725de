import { computed } from 'mobx';
import { EventMgr } from '../../boot/EventMgr.ts';
import { GameEvent } from '../../core/GameEvent.ts';
import { i18n } from '../../core/i18n.ts';
import type { AwardEntry } from '../../core/items/Item.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { route } from '../../core/route.ts';
import { services } from '../../core/services.ts';
import { keyValues, type KeyValue } from '../../core/tables/keyValues.ts';
import { user } from '../../core/user.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { closeView, openView, viewOf } from '../../core/views.ts';
import { singleton } from '../../framework/singleton.ts';
import { CommonUtils } from '../../ui/popups/CommonUtils.ts';
import type { RankRewardRow } from '../../ui/popups/CommonRankRewardItem.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { isPrecious } from '../../ui/widgets/CostButton.ts';
import { ActViewModelBase } from '../framework/ActViewModelBase.ts';
import { heldFinds } from '../framework/heldAwards.ts';
import { PayKind } from '../framework/PayKind.ts';
import type { TaskState } from '../framework/rewards.ts';
import type { StepBox } from '../framework/stepBoxes.ts';
import { type Gift, LimitType, type RichStarModel, type StarTask } from './RichStarModel.ts';

export const StarTab = { board: 0, treasury: 1, gifts: 2, tasks: 3 } as const;
/** Kinds of throws. */
export const Throw = { normal: 1, power: 2 } as const;

/** What the board plays. */
export interface StarPlay {
  step: number;
  /** The die falls by chance: it is seen falling. */
  isEffect: boolean;
  isTen: boolean;
  tdn: readonly number[];
}

const ACTIVITY = 10047;
const TEN = 10;
const Text = {
  noThrows: 3722, lacks: 2070, unfinished: 3715, doubled: 3725, reached: 3716, steps: 3717,
  chosen: 3733, noDraw: 3728, noDrawAll: 3735,
} as const;
const FIRST_TYPE = 1;
/** Awards of ranks, smaller than elsewhere. */
const RANK_AWARDS = { itemGap: 6, itemScale: 0.8 };
/** In lists: what can be claimed comes before everything, what is done with after it. */
const Order = { ready: -10_000, done: 1000 } as const;

/** Rows by their ids, in the order of those. */
const rows = <Row>(table: Readonly<Record<string, Row>> | undefined): Row[] => Object.values(table ?? {});
const owns = ({ k, v }: AwardEntry) => BigNumUtils.isGreaterThanOrEqualTo(user.bag.getCount(k), v);
const tell = (text: number, ...values: unknown[]) => ToastUtils.showTipsDownToUp(i18n(text, ...values));
const nameOf = (item: number) => ItemConfig.getData(item)?.name ?? '';

/** What the pages of the walk round the board show, and what they may do. */
export class RichStarViewModel extends ActViewModelBase<RichStarModel> {
  /** From the request for a throw until the board has shown it. */
  isPlaying = false;
  /** The last throw has come to a special cell, and its piece hasn't arrived yet. */
  nd = false;
  readonly #won = heldFinds();

  static getInst(): RichStarViewModel {
    return singleton(RichStarViewModel);
  }

  constructor() {
    super(ACTIVITY);
  }

  get record() {
    return this.getModel().data;
  }

  get template() {
    return this.record?.vo;
  }

  get settings() {
    return this.template?.ivo;
  }

  get rule(): string {
    return this.settings?.rl ?? '';
  }

  get rankType(): number {
    return this.settings?.ra[0] ?? 0;
  }

  get cells() {
    return rows(this.template?.rmvo);
  }

  openRichStarView = (index: number = StarTab.board): void => {
    if (!this.isOpenToEnter()) return;
    if (viewOf('RichStarMainView')) closeView('RichStarMainView');
    void openView('RichStarMainView', { index });
  };

  // --- red dots ---

  /** Throws are left. */
  @computed get isShowRed(): boolean {
    return Boolean(this.settings) && (this.normalCount > 0 || owns(this.getCostByType(Throw.power)));
  }

  @computed get isShowRotaryRed(): boolean {
    if (!this.settings) return false;
    return !this.curRewardType || this.isDrawWaiting(this.drawCost.v) || this.isDrawWaiting(this.allDrawNeedCost);
  }

  /** Not when it costs diamonds, which have other uses. */
  isDrawWaiting(amount: number | string): boolean {
    return !this.isClose && !isPrecious(this.drawCost.k) && owns({ ...this.drawCost, v: amount });
  }

  @computed get isShowGiftRed(): boolean {
    return this.getGiftShowList().some((gift) => gift.pt === PayKind.free && this.isAvailable(gift));
  }

  @computed get isShowTaskRed(): boolean {
    return this.getTaskShowList().some(({ id }) => isReady(this.getTaskDataVo(id)))
      || this.taskRewardShowList.some(({ canGet, hasGet }) => canGet && !hasGet);
  }

  @computed get isRed(): number {
    const isAny = this.isShowRed || this.isShowRotaryRed || this.isShowGiftRed || this.isShowTaskRed;
    return this.isExist() && !this.isClose && isAny ? 1 : 0;
  }

  // --- throws ---

  /** The item that pays a throw, and how many. */
  getCostByType(kind: number): KeyValue {
    const { ni, pi } = this.settings!;
    return kind === Throw.power ? pi : { k: ni.k, v: 1 };
  }

  get normalCount(): number {
    return Number(user.bag.getCount(this.getCostByType(Throw.normal).k));
  }

  /** Number of throws that come back by themselves. */
  get normalMaxNum(): number {
    return this.settings?.nn.k ?? 0;
  }

  /** How many throws can be bought in the event. A level without an entry has that of the last one. */
  get exChangeMaxCount(): number {
    const numbers = this.settings?.nb ?? {};
    return numbers[user.userVip.vipLevel] || (rows(numbers).at(-1) ?? 0);
  }

  get canExChangeCount(): number {
    return Math.max(0, this.exChangeMaxCount - (this.record?.hbn ?? 0));
  }

  /** Each throw has its price, and all beyond the list the last one. */
  computerNeedCost(count: number): KeyValue {
    const prices = rows(this.settings?.nc);
    const sums: Record<number, number> = {};
    const bought = this.record?.hbn ?? 0;
    for (let place = bought; place < bought + count; place++) {
      const { k, v } = prices[Math.min(place, prices.length - 1)];
      sums[k] = (sums[k] ?? 0) + v;
    }
    const [k = prices[0]?.k ?? 0] = Object.keys(sums).map(Number);
    return { k, v: sums[k] ?? 0 };
  }

  throwNormal(): unknown {
    if (this.isOver()) return undefined;
    const { normalCount, canExChangeCount } = this;
    if (normalCount <= 0 && canExChangeCount <= 0) return tell(Text.noThrows);
    if (this.record?.td === 1) return this.throwNormalTen();
    if (normalCount <= 0) return openView('RichStarExchangeView', {});
    return this.#play(() => this.getModel().throwNormal());
  }

  throwNormalTen(): unknown {
    const { normalCount, canExChangeCount } = this;
    if (normalCount >= TEN) return this.#play(() => this.getModel().throwNormalTen());
    return openView('RichStarExchangeView', { defaultnum: Math.min(canExChangeCount, TEN - normalCount) });
  }

  throwPowerFul(num: number): unknown {
    return this.isOver() ? undefined : this.#play(() => this.getModel().throwPowerFul(num));
  }

  buyNormalNum(count: number): unknown {
    if (this.isOver()) return undefined;
    if (count <= 0 || !this.canExChangeCount) return tell(Text.noThrows);
    const { k, v } = this.computerNeedCost(count);
    return CommonUtils.computedGoods(k, v) ? this.getModel().buyNormalNum(count) : undefined;
  }

  skip = () => this.getModel().skip(this.record?.sk === 1 ? 0 : 1);
  chooseNormalTenNum = () => this.getModel().chooseNormalTenNum(this.record?.td === 1 ? 0 : 1);

  /** Keeps what a throw has brought until the board has shown it, also while its page is closed. */
  setFinalReward(
    isEffect: boolean, step: number, nd: number | boolean | undefined, ob: AwardEntry[] = [], isTen = false, tdn: readonly number[] = [],
  ): void {
    this.nd = Boolean(nd);
    if (ob.length) this.#won.add(ob);
    EventMgr.inst.event(GameEvent.RICHSTAR_PLAY, { step, isEffect, isTen, tdn } satisfies StarPlay);
  }

  showFinalReward(): void {
    if (this.nd) tell(Text.doubled);
    this.nd = false;
    this.#won.release();
  }

  /** A throw that fails leaves the board free for the next one. */
  async #play(send: () => Promise<void>): Promise<void> {
    this.isPlaying = true;
    try {
      await send();
    } catch (error) {
      this.isPlaying = false;
      this.getModel().notify();
      throw error;
    }
  }

  // --- tasks and steps ---

  getTaskDataVo(id: number): TaskState {
    return this.record?.ms?.[id] ?? {};
  }

  getTaskShowList(isSorted = false): StarTask[] {
    const tasks = rows(this.template?.tvo).filter(({ unl }) => unl <= user.levels.passLevel);
    if (!isSorted) return tasks;
    const keyOf = ({ id }: StarTask) => {
      const state = this.getTaskDataVo(id);
      return id + (state.r ? Order.done : isReady(state) ? Order.ready : 0);
    };
    return tasks.toSorted((a, b) => keyOf(a) - keyOf(b));
  }

  getTaskReward(id: number): unknown {
    const task = this.template?.tvo?.[id];
    const { f, r } = this.getTaskDataVo(id);
    if (!task || r) return undefined;
    if (f) return this.getModel().getTaskReward(id);
    return Number(task.link) ? route(Number(task.link)) : tell(Text.unfinished);
  }

  /** The boxes along the way: small ones, and a large one at its end. */
  get taskRewardShowList(): StepBox[] {
    const { mn = 0, nrw = [] } = this.record ?? {};
    return rows(this.template?.cvo).map(({ id, num, s }, place, all) => ({
      id, bgSoure: s, value: num, type: place < all.length - 1 ? 1 : 2, hasGet: nrw.includes(id), canGet: mn >= num,
      callBack: () => this.getStepReward(id),
    }));
  }

  getStepReward(id: number): unknown {
    const row = this.template?.cvo?.[id];
    if (!row) return undefined;
    const { mn = 0, nrw = [] } = this.record!;
    const hasGet = nrw.includes(id);
    if (mn >= row.num && !hasGet) return this.getModel().getStepReward(id);
    return openView('RichStarRewardView', {
      dataVo: { id, desc: i18n(Text.reached, row.num), countDesc: i18n(Text.steps, mn), hasGet, rewards: row.rw },
    });
  }

  // --- packs ---

  getHsGotCount = (gift: number): number => this.record?.gb?.[gift] ?? 0;

  isAvailable = ({ id, bt, num }: Gift): boolean => bt === LimitType.none || this.getHsGotCount(id) < num;

  getGiftShowList(isSorted = false): Gift[] {
    const gifts = rows(this.template?.gvo);
    const keyOf = ({ id, num }: Gift) => id + (this.getHsGotCount(id) >= num ? Order.done : 0);
    return isSorted ? gifts.toSorted((a, b) => keyOf(a) - keyOf(b)) : gifts;
  }

  bugItemGift(id: number): unknown {
    const gift = this.template?.gvo?.[id];
    if (!gift || !this.isAvailable(gift) || this.isOver()) return undefined;
    if (gift.pt === PayKind.money) return services.recharge.buyOffer(gift.pid!);
    const [cost] = gift.pt === PayKind.item ? keyValues.str2kv(String(gift.pid)) : [];
    if (cost && !CommonUtils.computedGoods(cost.k, cost.v)) return tell(Text.lacks, nameOf(cost.k));
    return this.getModel().butItemGift(id);
  }

  // --- the treasury ---

  /** 0: the player hasn't chosen yet. */
  get curRewardType(): number {
    return this.record?.rwt ?? 0;
  }

  get drawCost(): KeyValue {
    return this.settings!.dc;
  }

  getBoxHasGet = (id: number): boolean => this.record?.rg?.includes(id) ?? false;
  getDrawRewards = (type: number) => rows(this.template?.dvo).filter(({ t }) => t === type);

  /** For all that is left of the chosen kind. */
  get allDrawNeedCost(): number {
    const { length } = this.getDrawRewards(this.curRewardType || FIRST_TYPE);
    return (length - (this.record?.rg?.length ?? 0)) * this.drawCost.v;
  }

  /** 0: once; 1: all that is left. */
  draw(f: number): unknown {
    if (this.isOver()) return undefined;
    if (!this.curRewardType) return openView('RichStarSelectView');
    const { k, v } = this.drawCost;
    if (CommonUtils.computedGoods(k, f ? this.allDrawNeedCost : v)) return this.getModel().draw(f);
    return tell(f ? Text.noDrawAll : Text.noDraw, nameOf(k));
  }

  /** The choice stands until all rewards are drawn. */
  drawType(type: number): unknown {
    return this.mayChoose() ? this.getModel().drawType(type) : undefined;
  }

  mayChoose(): boolean {
    const { curRewardType } = this;
    if (curRewardType) tell(Text.chosen, this.settings?.dt[curRewardType]);
    return !curRewardType;
  }

  // --- the ranking ---

  get rankRewardShowList(): RankRewardRow[] {
    return rows(this.template?.rvo).map(({ r, rw }) => {
      const [firstRank, rearRank] = r.split(',').map(Number);
      return { firstRank, rearRank, awards: rw, ...RANK_AWARDS };
    });
  }
}

const isReady = ({ f, r }: TaskState) => Boolean(f) && !r;
