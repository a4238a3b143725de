import { action, computed, observable } from 'mobx';
import { i18n } from '../../core/i18n.ts';
import type { AwardEntry } from '../../core/items/Item.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { closing } from '../../core/lostReplies.ts';
import type { KeyValue } from '../../core/tables/keyValues.ts';
import { inOrder, RewardState } from '../../core/kinds/RewardState.ts';
import { inTurn } from '../../core/turns.ts';
import { user } from '../../core/user.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { closeView, openView, viewOf } from '../../core/views.ts';
import { singleton } from '../../framework/singleton.ts';
import { CommonUtils } from '../../ui/popups/CommonUtils.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { ActViewModelBase } from '../framework/ActViewModelBase.ts';
import { heldFinds } from '../framework/heldAwards.ts';
import { PayKind } from '../framework/PayKind.ts';
import { awardsAt } from '../framework/rewards.ts';
import type { PirateTreasuresModel, Tier, TreasurePack } from './PirateTreasuresModel.ts';

export const PirateTreasureTab = { DIVINE_MIGHTY: 0, TREASURE: 1, TASK: 2, PACK: 3 } as const;

const ACTIVITY = 10037;
const Text = { lacks: 8061, leaves: 8262, tier: 8267 } as const;

/** The floors of a tier; one number alone is open below. */
function floorsOf({ lv }: Tier) {
  const [first, last = Infinity] = String(lv).split('-').map(Number);
  return { first, last, deepest: Number.isFinite(last) ? last : first };
}

/** What the pages of the treasure hunt show, and what they may do. */
export class PirateTreasureViewModel extends ActViewModelBase<PirateTreasuresModel> {
  /** The tier that the player looks at while choosing, and the grand prize that they have marked. */
  @observable accessor curFinalId: number | undefined = undefined;
  @observable accessor curFinalAwardIdx: number | undefined = undefined;
  /** The event has been announced since the game started. */
  isPop = false;
  /** The next floor is on its way. */
  #goesDown = false;
  readonly found = heldFinds();

  static getInst(): PirateTreasureViewModel {
    return singleton(PirateTreasureViewModel);
  }

  constructor() {
    super(ACTIVITY);
  }

  get record() {
    return this.getModel().data;
  }

  get cost(): KeyValue | undefined {
    return this.record?.init?.item[0];
  }

  openPirateTreasureView = (index: number = PirateTreasureTab.DIVINE_MIGHTY): void => {
    if (!this.isOpenToEnter()) return;
    if (viewOf('PirateTreasureMainView')) closeView('PirateTreasureMainView');
    void openView('PirateTreasureMainView', { index });
  };

  /** Announces the event once, when no window is open, unless the player wants no more of it. */
  judePopPirateTreasure(): void {
    if (!this.#isAnnounced) inTurn('offer', this.#announce);
  }

  readonly #announce = (): unknown => {
    const { ul = 0, od = 0 } = this.record?.actTemp ?? {};
    // whoever has gone elsewhere meanwhile hears of it when they come back
    if (!viewOf('BattleView')?.parent || this.#isAnnounced || !this.isExist() || ul > user.levels.passLevel || od > user.server.openDay) return false;
    this.isPop = true;
    return openView('PirateTreasurePrePopView');
  };

  reTick = () => this.getModel().reTick();

  // --- red dots ---

  @computed get hasDrawPropRed(): boolean {
    return this.cost !== undefined && !this.isClose && BigNumUtils.isGreaterThan(user.bag.getCount(this.cost.k), 0);
  }

  @computed get hasCanReceTaskAwardRed(): boolean {
    return this.dayTaskDatas.some(({ state }) => state === RewardState.NOTGET);
  }

  get hasCanRecePackRed(): boolean {
    return !this.isClose && this.getModel().packDatas.some(({ confData, remaNum }) => confData.pt === PayKind.free && remaNum > 0);
  }

  // --- the grand prize ---

  @action setCurFinalId(id: number | undefined): void {
    this.curFinalId = id;
  }

  @action setCurFinalAwardId(index: number | undefined): void {
    this.curFinalAwardIdx = index;
  }

  get #floor(): number {
    return this.record?.f ?? 1;
  }

  get #tiers(): Tier[] {
    return this.record?.fs ?? [];
  }

  get #viewedTier(): Tier | undefined {
    return this.#tiers.find(({ id }) => id === this.curFinalId);
  }

  /** Of the floors that still lie ahead. */
  get tabFinalDatas() {
    return this.#tiers.filter((tier, place, all) => this.#floor <= floorsOf(tier).deepest || place === all.length - 1)
      .map(({ id, lv }) => ({ id, name: i18n(Text.tier, String(lv).includes('-') ? lv : `${lv}+`) }));
  }

  /** The tier that the player looks at is that of their floor. */
  @computed get judeCurIsMeetCus(): boolean {
    if (!this.#viewedTier) return true;
    const { first, last } = floorsOf(this.#viewedTier);
    return first <= this.#floor && this.#floor <= last;
  }

  @computed get finalReward() {
    const isMeet = this.judeCurIsMeetCus;
    const marked = this.curFinalAwardIdx ?? this.record?.fi;
    return Object.entries(this.#viewedTier?.rwm ?? {}).map(([index, award]) => (
      { award, id: Number(index), isMeet, isSel: isMeet && Number(index) === marked }
    ));
  }

  get curChooseFinalAward(): KeyValue | undefined {
    const { fi } = this.record ?? {};
    return fi ? this.#tiers.find(({ rwm }) => fi in rwm)?.rwm[fi] : undefined;
  }

  async reqChooseFinalId(): Promise<void> {
    if (!this.curFinalAwardIdx) return;
    await closing('PirateTreasureFinalView', this.getModel().reqChooseFinalId(this.curFinalAwardIdx));
  }

  // --- the floor ---

  getAwardConfDataById = (id: number | undefined) => this.record?.tl?.find((find) => find.id === id);

  @computed get drawAwardDatas() {
    const { cs = 0, cls = {} } = this.record ?? {};
    return Array.from({ length: cs }, (_, place) => {
      const found = cls[place + 1];
      const award = this.getAwardConfDataById(found)?.rw;
      return { idx: place + 1, isDraw: award !== undefined, isPortal: Boolean(found) && !award, award };
    });
  }

  /** The way down is open, and with it the grand prize is won. */
  @computed get isGetFinalAward(): boolean {
    return this.drawAwardDatas.some(({ isPortal }) => isPortal);
  }

  get getLookRewardDatas() {
    const { tl = [], tn = {} } = this.record ?? {};
    return tl.map(({ id, rw, n }) => ({ award: rw, sumNum: n, curNum: n - (tn[id] ?? 0) }));
  }

  get getLastCus(): number {
    const last = this.#tiers.at(-1);
    return last ? floorsOf(last).deepest : 0;
  }

  get judeIsGetAllSmallAward(): boolean {
    return this.drawAwardDatas.filter(({ isDraw }) => isDraw).length === this.drawAwardDatas.length - 1;
  }

  async reqDrawAward(cell: number): Promise<void> {
    // it would be dug on the next floor
    if (this.#goesDown || !this.cost || !this.#canPay(this.cost)) return;
    await this.getModel().reqDrawAward(cell);
  }

  /** Down to the next floor. What still lies on this one is lost: that is asked first. */
  reqTransfer(): unknown {
    const go = () => {
      this.#goesDown = true;
      return this.getModel().reqTransfer().finally(() => (this.#goesDown = false));
    };
    if (this.judeIsGetAllSmallAward || this.#floor === this.getLastCus) return go();
    return CommonUtils.showCommonTipView({ tipStr: i18n(Text.leaves), tipAlign: 'center', tipStrLineH: 10, tipStrVc: -20, okCallBack: go });
  }

  // --- tasks and packs ---

  @computed get dayTaskDatas() {
    return inOrder(this.getModel().dayTaskDatas.filter(({ lockPassLv }) => lockPassLv <= user.levels.passLevel));
  }

  reqDayTaskAward = (id: number) => this.getModel().reqDayTaskAward(id);

  /** What is sold out comes last. */
  @computed get packDatas() {
    return this.getModel().packDatas.toSorted((a, b) => Number(a.remaNum <= 0) - Number(b.remaNum <= 0));
  }

  getPackReward = (byLevel: TreasurePack['rw']): AwardEntry[] => awardsAt(byLevel);

  reqReceOrCost({ tid, pt, ic, pid }: TreasurePack): unknown {
    if (pt === PayKind.money) return this.getModel().buy(pid!);
    if (pt === PayKind.item && ic?.[0] && !this.#canPay(ic[0])) return undefined;
    return this.getModel().reqReceOrCost(tid);
  }

  get #isAnnounced(): boolean {
    return this.isPop || this.record?.rd === 1;
  }

  /** Otherwise tells what is missing, and where it comes from. */
  #canPay({ k, v }: KeyValue): boolean {
    if (CommonUtils.computedGoods(k, v, false)) return true;
    ToastUtils.showTipsDownToUp(i18n(Text.lacks, ItemConfig.getData(k)?.name ?? ''));
    return CommonUtils.computedGoods(k, v);
  }
}
