import { action, computed, observable } from 'mobx';
import { EventMgr } from '../../boot/EventMgr.ts';
import { GameEvent } from '../../core/GameEvent.ts';
import { i18n } from '../../core/i18n.ts';
import type { AwardEntry } from '../../core/items/Item.ts';
import type { KeyValue } from '../../core/tables/keyValues.ts';
import { user } from '../../core/user.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { closeView, openView, viewOf } from '../../core/views.ts';
import { singleton } from '../../framework/singleton.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { CommonUtils } from '../../ui/popups/CommonUtils.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { UIUtils } from '../../ui/UIUtils.ts';
import { ActViewModelBase } from '../framework/ActViewModelBase.ts';
import { HeldBack } from '../framework/HeldBack.ts';
import { bandOf, rankPlaces } from '../framework/rankPlaces.ts';
import type { TaskState } from '../framework/rewards.ts';
import type { Card, CardBand, CardTask, Pack, Prize, ScratchCardModel } from './ScratchCardModel.ts';
import type { RankPlaceRow } from './ScratchCardRankItem.ts';

export const CardTab = { scratch: 0, tasks: 1, packs: 2, rankings: 3 } as const;

/** What a draw has brought. */
export interface CardResult {
  num: number;
  /** What it has brought. */
  ob: AwardEntry[];
  /** The cards. */
  ts: number[];
  /** The numbers on them. */
  ns: number[];
}

const ACTIVITY = 10035;
export const DAYS = [1, 2, 3, 4, 5];
const ALL_SERVERS = 20;
const Text = { lacks: 741, needs: 3309, score: 3310 } as const;
/** In lists: what can be claimed comes before everything, what is done with after it. */
const Order = { ready: -100_000_000, done: 100_000 } as const;

/** Rows by their ids, in the order of those. */
const rows = <Row>(table: Readonly<Record<string, Row>> | undefined): Row[] => Object.values(table ?? {});
const partsOf = (text = '') => text.split(';').filter(Boolean).map((part) => part.split(','));
const isReady = ({ f, r }: TaskState = {}) => f === 1 && r !== 1;

/** What the pages of the scratch cards show, and what they may do. */
export class ScratchCardViewModel extends ActViewModelBase<ScratchCardModel> {
  /** A card is being scratched. */
  isPlayTween = false;
  /** What is marked while the player chooses. */
  @observable accessor _curRewardType: number | undefined = undefined;
  readonly #won = new HeldBack<CardResult>((cards, isHere) => {
    for (const dataVo of cards) {
      const tell = () => ItemUtils.showItems(dataVo.ob);
      if (isHere) void openView('ScratchCardGetView', { dataVo }, tell);
      else tell();
    }
  });

  static getInst(): ScratchCardViewModel {
    return singleton(ScratchCardViewModel);
  }

  constructor() {
    super(ACTIVITY);
  }

  get record() {
    return this.getModel().data;
  }

  get template() {
    return this.record?.cVo;
  }

  get rule(): string {
    return this.template?.initVo.r ?? '';
  }

  /** The rules differ by the chosen rewards. */
  get curRule(): number | undefined {
    return partsOf(this.rule).map((pair) => pair.map(Number)).find(([type]) => type === this.rewardType)?.[1];
  }

  get rankTypeList(): readonly number[] {
    return this.template?.initVo.ra ?? [];
  }

  get cost(): KeyValue | undefined {
    return this.template?.initVo.cc;
  }

  get curValue(): number {
    return this.record?.lv ?? 0;
  }

  get historyValue(): string {
    return String(this.record?.hm ?? 0);
  }

  get rewardType(): number {
    return this.record?.rty ?? 0;
  }

  get openDay(): number {
    return this.record?.od ?? 0;
  }

  openScratchCardView = (index: number = CardTab.scratch): void => {
    if (!this.isOpenToEnter()) return;
    if (viewOf('ScratchCardMainView')) closeView('ScratchCardMainView');
    void openView('ScratchCardMainView', { index });
  };

  // --- red dots ---

  /** A card can be paid. */
  @computed get isShowScratchCard(): boolean {
    return this.cost !== undefined && !this.isClose && BigNumUtils.isGreaterThanOrEqualTo(user.bag.getCount(this.cost.k), this.cost.v);
  }

  isShowTaskRedByDay(day: number): boolean {
    return day <= this.openDay && this.getTaskShowList(day).some(({ id }) => isReady(this.getTaskDataVo(id)));
  }

  @computed get isShowTaskRed(): boolean {
    return DAYS.some((day) => this.isShowTaskRedByDay(day));
  }

  @computed get isRed(): number {
    return this.isExist() && (this.isShowScratchCard || this.isShowTaskRed) ? 1 : 0;
  }

  // --- cards ---

  get scratchShowList(): Card[] {
    return rows(this.template?.sVo);
  }

  getScratchBaseVo = (id: number): Card | undefined => this.template?.sVo[id];

  /** What a card wins, by the chosen type of rewards. */
  getPrize(card: Card | undefined): Prize | undefined {
    return this.template?.rVo[card?.rg[this.rewardType] ?? 0];
  }

  @UIUtils.oneAtATime async scraping(count: number): Promise<void> {
    if (this.isPlayTween || !this.cost) return;
    const { k, v } = this.cost;
    const price = BigNumUtils.mult(v, count);
    if (!CommonUtils.computedGoods(k, price, false)) {
      ToastUtils.showTipsDownToUp(i18n(Text.lacks));
      CommonUtils.computedGoods(k, price);
      return;
    }
    await this.getModel().scraping(count);
  }

  setFinalRewardData(num: number, ns: number[] = [], ob: AwardEntry[] = [], ts: number[] = []): void {
    this.#won.add({ num, ob, ts, ns });
    if (ns.length) EventMgr.inst.event(GameEvent.SCRATCHCARD_PLAYTWEEN, { num: ns.at(-1)! });
  }

  showFinalReward(): void {
    this.#won.release();
  }

  // --- the types of rewards, and what was won ---

  @computed get curRewardType(): number | undefined {
    return this._curRewardType;
  }

  @action setRewardType(type: number): void {
    this._curRewardType = type;
  }

  get rewardSelectList() {
    return partsOf(this.template?.initVo.rw).map(([type, titleDesc, icon]) => (
      { type: Number(type), titleDesc, iconId: Number(icon), isSelect: this.curRewardType === Number(type) }
    ));
  }

  selectRewardType = (type: number) => this.getModel().selectRewardType(type);

  getRewardCount = (id: number): number => this.record?.cr?.[id] ?? 0;

  get rewardShowList(): Prize[] {
    return rows(this.template?.rVo).filter(({ id }) => this.getRewardCount(id) > 0);
  }

  // --- packs and tasks ---

  get packShowList(): Pack[] {
    return rows(this.template?.pVo);
  }

  getPackHasBuyCount = (id: number): number => this.record?.hb?.[id] ?? 0;

  getTaskDataVo = (id: number): TaskState | undefined => this.record?.ml?.[id];

  getTaskSort({ id }: CardTask): number {
    const state = this.getTaskDataVo(id);
    return id + (isReady(state) ? Order.ready : 0) + (state?.r === 1 ? Order.done : 0);
  }

  getTaskShowList(day: number, isSorted = false): CardTask[] {
    const tasks = rows(this.template?.tVo).filter(({ d }) => d === day);
    return isSorted ? tasks.sort((a, b) => this.getTaskSort(a) - this.getTaskSort(b)) : tasks;
  }

  getMissionReward = (id: number) => this.getModel().getMissionReward(id);

  // --- rankings ---

  getRankShowListByType(type: number): CardBand[] {
    return rows(this.template?.kVo).filter(({ ty }) => ty === (type === ALL_SERVERS ? 1 : 0));
  }

  getRewardByRank(rank: number, type: number): CardBand | undefined {
    return bandOf(this.getRankShowListByType(type), rank);
  }

  getRankShowList(type: number): RankPlaceRow[] {
    return rankPlaces(
      type, this.getRankShowListByType(type), (score) => i18n(Text.score, score), ({ s }) => (s ? i18n(Text.needs, s) : ''),
    );
  }
}
