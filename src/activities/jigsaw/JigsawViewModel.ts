/*
 * Turns the jigsaw record into what the pages display and decides whether a draw may be requested.
 * Most getters fall back to empty values until the record has arrived, and the red dots are
 * computed from the same data. Requests go on to the model behind getModel(), whose changed record
 * then feeds the getters again. Its one field of its own, hadPlayJigsawEff, remembers pieces whose
 * effect must not play again.
 */
import { computed } from 'mobx';
import { i18n } from '../../core/i18n.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { JigsawSlot, PriceKind } from '../../core/kinds/featureKinds.ts';
import { inOrder, RewardState } from '../../core/kinds/RewardState.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { closeView, viewOf } from '../../core/views.ts';
import { singleton } from '../../framework/singleton.ts';
import { CommonUtils } from '../../ui/popups/CommonUtils.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { UIUtils } from '../../ui/UIUtils.ts';
import { ActViewModelBase } from '../framework/ActViewModelBase.ts';
import { type JigsawModel, priceKindOf } from './JigsawModel.ts';

const ACTIVITY = 10040;
const TEN = 10;
const Text = { lacks: 8061, complete: 8361 } as const;

/**
 * toSorted returns a new array, so the model's own rows keep their order.
 */
const byId = <Row extends { confData: { id: number } }>(rows: readonly Row[]) => rows.toSorted((a, b) => a.confData.id - b.confData.id);
const isReady = ({ state }: { state: number }) => state === RewardState.NOTGET;
const isFree = ({ confData, remaNum }: JigsawModel['jigsawGiftDatas'][number]) => priceKindOf(confData) === PriceKind.FREE && remaNum > 0;

/** What the pages of the jigsaw show, and what they may do. */
export class JigsawViewModel extends ActViewModelBase<JigsawModel> {
  /** Pieces that have fallen into their places before the player's eyes, or lay there already. */
  readonly hadPlayJigsawEff = new Set<number>();

  static getInst(): JigsawViewModel {
    return singleton(JigsawViewModel);
  }

  constructor() {
    super(ACTIVITY);
  }

  get record() {
    return this.getModel().data;
  }

  get rule(): string {
    return this.record?.actTemp?.des ?? '';
  }

  /**
   * An arrow function keeps its instance, so JigsawView can take it off the model and call it
   * alone.
   */
  setPs = (pieces: readonly number[]): void => {
    for (const piece of pieces) this.hadPlayJigsawEff.add(piece);
  };

  openView(subId: number = JigsawSlot.JIGSAW1): void {
    if (viewOf('ActivityView')) closeView('ActivityView');
    services.activity.openActivity(ACTIVITY, subId);
  }

  // --- the board ---

  get jigsawNum(): number {
    return this.record?.jn ?? 0;
  }

  get maxNum(): number {
    return this.record?.ii.tl ?? 0;
  }

  get #slots() {
    // The views reuse items by position, so slots need a fixed order whatever the order in gl.
    return (this.record?.gl ?? []).toSorted((a, b) => a.id - b.id);
  }

  get jigsawSpecAwardData() {
    const { pn = {} } = this.record ?? {};
    // Slots with rw belong here, the others to jigsawVerAwardDatas. Received means that pn has the
    // id as a key, whatever its value.
    return this.#slots.flatMap(({ id, rw }) => (rw ? { rw, isRece: id in pn } : []));
  }

  /** Without colour and number as long as the piece over it is missing. */
  get jigsawVerAwardDatas() {
    const { pn = {} } = this.record ?? {};
    return this.#slots.filter(({ rw }) => !rw).map(({ id }) => {
      const found = pn[id];
      // An entry { k: 2, v: 1 } gives colour 2 and number 1. A missing one gives an empty object,
      // so the slot keeps its place in the list.
      return typeof found === 'object' ? { colorNum: found.k, num: found.v } : {};
    });
  }

  get jigsawBigNumDatas() {
    const { ii, cm = {} } = this.record ?? {};
    // A colour without an entry in cm counts as 1, which leaves the product in sumDiam unchanged.
    return (ii?.cr ?? []).toSorted((a, b) => a - b).map((colorNum) => ({ colorNum, num: cm[colorNum] ?? 1 }));
  }

  /** What the complete picture pays. */
  get sumDiam(): number {
    // Colours at 4, 4 and 2 give 32; no colours give 1.
    return this.jigsawBigNumDatas.reduce((product, { num }) => product * num, 1);
  }

  get canReset(): boolean {
    // Only the counts are compared, so ps has to hold each piece once.
    return !this.isClose && this.record !== undefined && (this.record.ps?.length ?? 0) === this.record.mp;
  }

  costOf(num: number) {
    // The record must have arrived; the assertion checks nothing at run time.
    const { k, v } = this.record!.ii.ct;
    return { k, v: BigNumUtils.mult(v, num) };
  }

  /** Until the awards of a draw show there is no other: its own would find their window taken. */
  @UIUtils.oneAtATime async reqJigsaw(num: number): Promise<void> {
    if (this.isOver()) return;
    const { k, v } = this.costOf(num);
    // A draw that cannot be paid ends here without a request: the toast names the lacking item,
    // and the second call, without false, shows where to get it.
    if (!CommonUtils.computedGoods(k, v, false)) {
      ToastUtils.showTipsDownToUp(i18n(Text.lacks, ItemConfig.getData(k)?.name));
      CommonUtils.computedGoods(k, v);
      return;
    }
    // A complete picture takes no more draws. As the price is checked first, a player without
    // pieces gets the toast instead of this question.
    if (this.canReset) {
      this.reqUpdate();
      return;
    }
    await this.getModel().reqJigsaw(num);
  }

  /**
   * This only asks; the request goes out when the player confirms.
   */
  reqUpdate(): void {
    CommonUtils.showCommonTipView({
      tipStr: i18n(Text.complete), tipAlign: 'center', tipStrLineH: 10, tipStrVc: -20, okCallBack: () => this.getModel().reqUpdate(),
    });
  }

  // --- rewards and packs ---

  get dimaHelpDatas() {
    // Sorting by id gives inOrder its starting order: once row 1 of five is claimed, they read 2,
    // 3, 4, 5, 1.
    return inOrder(byId(this.getModel().dimaHelpDatas));
  }

  get supriseDatas() {
    return inOrder(byId(this.getModel().jigsawSupriseDatas));
  }

  /** What is free comes first, what is sold out last. */
  get jigsawGiftDatas() {
    const place = (pack: JigsawModel['jigsawGiftDatas'][number]) => (isFree(pack) ? 0 : pack.remaNum > 0 ? 1 : 2);
    // toSorted is stable, so packs of equal place stay in order of id.
    return byId(this.getModel().jigsawGiftDatas).toSorted((a, b) => place(a) - place(b));
  }

  // --- red dots ---

  #holds(draws: number): boolean {
    const { ii } = this.record ?? {};
    return ii !== undefined && !this.isClose && BigNumUtils.isGreaterThanOrEqualTo(user.bag.getCount(ii.ct.k), draws);
  }

  @computed get jigsawRed(): boolean {
    return this.#holds(1);
  }

  @computed get hasTnejigsawPorp(): boolean {
    return this.#holds(TEN);
  }

  @computed get dimaHelpRed(): boolean {
    return this.getModel().dimaHelpDatas.some(isReady);
  }

  @computed get supriseRed(): boolean {
    return this.getModel().jigsawSupriseDatas.some(isReady);
  }

  @computed get hasPackFreeCanHad(): boolean {
    return !this.isClose && this.getModel().jigsawGiftDatas.some(isFree);
  }

  @computed get isRed(): boolean {
    // hasTnejigsawPorp need not be listed: a bag that holds enough for ten draws already sets
    // jigsawRed.
    return this.dimaHelpRed || this.supriseRed || this.jigsawRed || this.hasPackFreeCanHad;
  }
}
