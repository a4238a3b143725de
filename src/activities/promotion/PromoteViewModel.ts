import { action, computed, observable } from 'mobx';
import { EventMgr } from '../../boot/EventMgr.ts';
import { GameEvent } from '../../core/GameEvent.ts';
import { i18n } from '../../core/i18n.ts';
import type { AwardEntry } from '../../core/items/Item.ts';
import { closing } from '../../core/lostReplies.ts';
import { route } from '../../core/route.ts';
import { byTheWay } from '../../core/socket.ts';
import { openView } from '../../core/views.ts';
import { singleton } from '../../framework/singleton.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { ActViewModelBase } from '../framework/ActViewModelBase.ts';
import { heldAwards } from '../framework/heldAwards.ts';
import { rankPlaces } from '../framework/rankPlaces.ts';
import { PromoteDrawKind, type PromoteModel, PromotePageKind, type RechargeRow, type SingleRow } from './PromoteModel.ts';

export interface DrawSlot {
  id: number;
  type: number;
  /** What it may hold, and what it holds. */
  showRewards: readonly AwardEntry[];
  rewards: readonly AwardEntry[];
}

/** Awards for a number of draws. */
export interface DrawStep {
  name: string;
  rewards: AwardEntry[];
  targetValue: number;
  curValue: number;
  hasGet: boolean;
  callBack(): unknown;
}

const ACTIVITY = 10064;
const RECHARGE = 105;
const NONE = -1;
const UNLIMITED = -1;
const Text = { notYet: 9, claimed: 10, nextDay: 3900, chooseFirst: 4030, draws: 4034, tab: 4028, score: 7823 } as const;
/** In lists: what can be claimed comes first, what is done with last. */
const Order = { ready: -1000, done: 1000 } as const;

const rows = <Row>(table: Readonly<Record<string, Row>> | undefined): Row[] => Object.values(table ?? {});
const tell = (text: number) => ToastUtils.showTipsDownToUp(i18n(text));

/** What the pages of the promotion show, and what may be claimed on them. */
export class PromoteViewModel extends ActViewModelBase<PromoteModel> {
  readonly one = 1;
  readonly ten = 10;
  @observable accessor curSignDay = 0;
  /** What is marked while the player chooses the final award. */
  @observable accessor curRewardIndex = 0;
  isSkipTween = false;
  /** Until the board has shown it. */
  readonly #won = heldAwards();

  static getInst(): PromoteViewModel {
    return singleton(PromoteViewModel);
  }

  constructor() {
    super(ACTIVITY);
  }

  @action override init(): void {
    this.isSkipTween = false;
    this.curRewardIndex = 0;
  }

  get dataVo() {
    return this.getModel().data;
  }

  get initVo() {
    return this.dataVo?.conf?.init;
  }

  // --- the menu ---

  get iconShowList() {
    const { ic = '', cc = '', oi = '' } = this.initVo ?? {};
    const [fonts, links] = [cc.split(';'), oi.split(';')];
    return ic.split(';').filter(Boolean).map((icon, place) => ({ icon, font: fonts[place], linkId: Number(links[place]) }));
  }

  @computed get isRed(): number {
    const isAny = this.isShowSignRed || this.isShowRechargeRed || this.isShowSineleRed || this.isShowDrawRed;
    return this.isExist() && isAny ? 1 : 0;
  }

  /** Whether something free waits, and not only a page that the player hasn't seen. */
  get isGift(): boolean {
    const isAny = this.isShowSignRed || this.#isRechargeReady || this.#isSingleReady || this.#isDrawRewardReady || this.#canDraw;
    return this.isExist() && isAny;
  }

  /** The player has opened the page. */
  recordRed(kind: number): void {
    if (!this.#wasSeen(kind)) byTheWay(() => this.getModel().recordRed(kind));
  }

  /** Nobody is called to look at what is over. */
  #wasSeen(kind: number) {
    return this.isClose || (this.dataVo?.rr?.includes(kind) ?? false);
  }

  // --- signing in ---

  get signShowList() {
    return rows(this.dataVo?.conf?.sig);
  }

  getSignHasGet = (day: number): boolean => this.dataVo?.lhs?.includes(day) ?? false;
  getSignCanGet = (day: number): boolean => (this.dataVo?.ds ?? 0) >= day;

  /** The first day that can be claimed, or the one to come. */
  get setCurSignDay(): number {
    const days = this.signShowList;
    return days.find(({ d }) => this.#isSignReady(d))?.d ?? Math.min(days.length, (this.dataVo?.ds ?? 0) + 1);
  }

  getLoginReward(day: number): unknown {
    if (!this.getSignCanGet(day)) return tell(Text.notYet);
    return this.getSignHasGet(day) ? tell(Text.claimed) : this.getModel().getLoginReward(day);
  }

  @computed get isShowSignRed(): boolean {
    return this.signShowList.some(({ d }) => this.#isSignReady(d));
  }

  #isSignReady(day: number) {
    return this.getSignCanGet(day) && !this.getSignHasGet(day);
  }

  // --- recharges ---

  /** Rows by the amount that they ask for. They lie together; where an amount comes again, its last rows count. */
  get rechargeShowList(): ReadonlyMap<number, RechargeRow[]> {
    const lists = new Map<number, RechargeRow[]>();
    let last: number | undefined;
    for (const row of rows(this.dataVo?.conf?.con)) {
      if (row.g !== last) lists.set(row.g, []);
      last = row.g;
      lists.get(row.g)!.push(row);
    }
    return lists;
  }

  /** A tab for each amount. */
  get btnTabDatas() {
    return [...this.rechargeShowList.keys()].map((id) => ({ id, name: i18n(Text.tab, id) }));
  }

  get isDailyRecharge(): boolean {
    return this.dataVo?.hrc === 1;
  }

  get hasGetDailyReward(): boolean {
    return this.dataVo?.drr === 1;
  }

  getRechargeHasGet = ({ id }: RechargeRow): boolean => this.dataVo?.chg?.includes(id) ?? false;
  getRechargeDay = (amount: number): number => this.dataVo?.chs?.[amount] ?? 0;
  getRechargeShowDay = (amount: number): number => this.dataVo?.cif?.[amount] ?? 0;
  getRechargeCanGet = ({ g, d }: RechargeRow): boolean => this.getRechargeDay(g) >= d;
  /** Today's recharge is done; the next day counts tomorrow. */
  getRechargeNotFinish = (row: RechargeRow): boolean => (this.dataVo?.cnt ?? 0) >= row.g && !this.getRechargeCanGet(row);
  getRechargeOneRed = (row: RechargeRow): boolean => this.getRechargeCanGet(row) && !this.getRechargeHasGet(row);
  getRechargeRed = (amount: number): boolean => this.rechargeShowList.get(amount)?.some(this.getRechargeOneRed) ?? false;
  getRechargeSort = (row: RechargeRow): number => row.id + (this.getRechargeHasGet(row) ? Order.done : 0);

  getDailyRecharge(): unknown {
    if (!this.isDailyRecharge) return route(RECHARGE);
    return this.hasGetDailyReward ? tell(Text.claimed) : this.getModel().getDailyRecharge();
  }

  getContinuationReward(row: RechargeRow): unknown {
    if (this.getRechargeNotFinish(row)) return tell(Text.nextDay);
    if (!this.getRechargeCanGet(row)) return route(RECHARGE);
    return this.getRechargeHasGet(row) ? tell(Text.claimed) : this.getModel().getContinuationReward(row.id);
  }

  @computed get isShowRechargeRed(): boolean {
    return !this.#wasSeen(PromotePageKind.RECHARGE) || this.#isRechargeReady;
  }

  get #isRechargeReady() {
    return this.isDailyReady || [...this.rechargeShowList.keys()].some(this.getRechargeRed);
  }

  get isDailyReady(): boolean {
    return this.isDailyRecharge && !this.hasGetDailyReward;
  }

  // --- single purchases ---

  getSingleShowList(isSorted = false): SingleRow[] {
    const list = rows(this.dataVo?.conf?.sin);
    const keyOf = (row: SingleRow) => row.id + (this.isSingleOver(row) ? Order.done : 0);
    return isSorted ? list.toSorted((a, b) => keyOf(a) - keyOf(b)) : list;
  }

  getSingleHasGetTimes = (id: number): number => this.dataVo?.shg?.[id] ?? 0;
  isSingleOver = ({ id, num }: SingleRow): boolean => num !== UNLIMITED && this.getSingleHasGetTimes(id) >= num;

  /** Each purchase counts once for every row that it reaches. */
  getSingleLessTimes(row: SingleRow): number {
    if (this.isSingleOver(row)) return 0;
    return (this.dataVo?.drc ?? []).filter((paid) => paid >= row.g).length - this.getSingleHasGetTimes(row.id);
  }

  getSingleReward(row: SingleRow): unknown {
    if (this.isSingleOver(row)) return undefined;
    return this.getSingleLessTimes(row) > 0 ? this.getModel().getSingleReward(row.id) : route(RECHARGE);
  }

  @computed get isShowSineleRed(): boolean {
    return !this.#wasSeen(PromotePageKind.SINGLE) || this.#isSingleReady;
  }

  get #isSingleReady() {
    return this.getSingleShowList().some((row) => this.getSingleLessTimes(row) > 0);
  }

  // --- the draw ---

  get drawCost() {
    return this.initVo?.dc ?? { k: 0, v: 0 };
  }

  get exchangeLessTimes(): number {
    return (this.initVo?.exl ?? 0) - (this.dataVo?.dbn ?? 0);
  }

  get curRewardIdx(): number {
    return this.dataVo?.did ?? NONE;
  }

  get drawShowList(): DrawSlot[] {
    return Object.entries(this.dataVo?.conf?.dra ?? {}).map(([id, { ty, awa }]) => (
      { id: Number(id), type: ty, showRewards: awa, rewards: ty === PromoteDrawKind.DRAW2 ? [] : awa }
    ));
  }

  /** What the player has chosen for the middle of the board. */
  get finalReward(): DrawSlot | undefined {
    const slot = this.drawShowList.find(({ type }) => type === PromoteDrawKind.DRAW2);
    const chosen = slot?.showRewards[this.curRewardIdx];
    return slot && { ...slot, rewards: chosen ? [chosen] : [] };
  }

  canPay(count: number): boolean {
    const { k, v } = this.drawCost;
    return k > 0 && ItemUtils.isEnough(k, v * count);
  }

  draw(count: number): unknown {
    if (this.curRewardIdx === NONE) return tell(Text.chooseFirst);
    if (this.canPay(count)) return this.getModel().draw(count);
    if (this.exchangeLessTimes > 0) return openView('PromoteDrawBuyView', { cost: this.initVo!.ex, get: this.drawCost, count });
    return ItemUtils.showDetail(this.drawCost.k);
  }

  /** Keeps the awards until the board has shown where they lie, also while its page is closed. */
  setFinalReward(ob: AwardEntry[] = [], ris?: readonly number[]): void {
    this.#won.add(ob);
    EventMgr.inst.event(GameEvent.PROMOTE_DRAW_PLAY, { targetIndex: this.isSkipTween ? 0 : this.getFinalIndex(ris) });
  }

  getFinalIndex(ris: readonly number[] = []): number {
    return Math.max(0, this.drawShowList.findIndex(({ id }) => id === ris.at(-1)));
  }

  showFinalReward(): void {
    this.#won.release();
  }

  setDrawIndex(index: number): Promise<unknown> {
    return closing('PromoteDrawSelectView', this.getModel().setDrawIndex(index));
  }

  exchange(count: number): Promise<unknown> {
    return closing('PromoteDrawBuyView', this.getModel().exchange(count));
  }

  getRewardShowList(isSorted = false): DrawStep[] {
    const { dc = 0, ahg = [] } = this.dataVo ?? {};
    const steps = Object.entries(this.initVo?.alw ?? {}).map(([key, award]) => {
      const targetValue = Number(key);
      return {
        name: i18n(Text.draws, key), rewards: [award], targetValue, curValue: dc, hasGet: ahg.includes(targetValue),
        callBack: () => this.getAccumReward(targetValue),
      };
    });
    const keyOf = ({ targetValue, hasGet }: DrawStep) => targetValue + (hasGet ? Order.done : dc >= targetValue ? Order.ready : 0);
    return isSorted ? steps.toSorted((a, b) => keyOf(a) - keyOf(b)) : steps;
  }

  getAccumReward(draws: number): unknown {
    const { dc = 0, ahg = [] } = this.dataVo ?? {};
    return dc >= draws && !ahg.includes(draws) ? this.getModel().getAccumReward(draws) : undefined;
  }

  @computed get isShowDrawRewardRed(): boolean {
    return !this.#wasSeen(PromotePageKind.DRAW) || this.#isDrawRewardReady;
  }

  get #isDrawRewardReady() {
    return this.getRewardShowList().some(({ curValue, targetValue, hasGet }) => curValue >= targetValue && !hasGet);
  }

  @computed get isShowDrawRed(): boolean {
    return this.isShowDrawRewardRed || this.#canDraw;
  }

  get #canDraw() {
    return !this.isClose && this.canPay(this.one);
  }

  // --- the ranking ---

  get rankType(): number {
    return Number(this.initVo?.ra ?? 0);
  }

  get rankBaseShowList() {
    return rows(this.dataVo?.conf?.ran);
  }

  get rankShowList() {
    return rankPlaces(this.rankType, this.rankBaseShowList, (reached) => i18n(Text.score, reached));
  }
}
