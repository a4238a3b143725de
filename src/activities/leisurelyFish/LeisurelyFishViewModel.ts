/*
 * Holds the rules of the fishing event between its views and its model: prices, the state of the
 * boxes and whether a request may be sent. Awards take two steps, since setOb() stores them and
 * raises an event, and showFinalReward() releases them when the view is ready. The getters read
 * the model's data afresh and have a fallback for the time before it arrives.
 */
import { EventMgr } from '../../boot/EventMgr.ts';
import { GameEvent } from '../../core/GameEvent.ts';
import type { AwardEntry } from '../../core/items/Item.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { singleton } from '../../framework/singleton.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { ActViewModelBase } from '../framework/ActViewModelBase.ts';
import { heldAwards } from '../framework/heldAwards.ts';
import { claimState } from '../framework/rewards.ts';
import type { Catch, LeisurelyFishModel } from './LeisurelyFishModel.ts';

export class LeisurelyFishViewModel extends ActViewModelBase<LeisurelyFishModel> {
  readonly one = 1;
  readonly ten = 10;
  readonly #caught = heldAwards();

  static getInst(): LeisurelyFishViewModel {
    return singleton(LeisurelyFishViewModel);
  }

  constructor() {
    super(10046);
  }

  costOf(casts: number): AwardEntry | undefined {
    const cost = this.getModel().data?.cf.ic;
    // The price of one cast times the number of casts: a price of 2 becomes 20 for ten casts.
    return cost && { k: cost.k, v: BigNumUtils.mult(cost.v, casts) };
  }

  /**
   * Without data there is no price, and that counts as unable to pay. Only getFishSource() passes
   * `from`; the getters for the red dots leave it out, as they just ask.
   */
  #canPay(casts: number, from?: string) {
    const cost = this.costOf(casts);
    return cost !== undefined && ItemUtils.isEnough(cost.k, cost.v, false, from);
  }

  get getOneEnough(): boolean {
    return this.#canPay(this.one);
  }

  get getTenEnough(): boolean {
    return this.#canPay(this.ten);
  }

  /** The boxes, each with the casts that it needs. */
  get finshBoxDatas() {
    const { cn = 0, ag = [], cf } = this.getModel().data ?? {};
    // The keys are text, so they become numbers and are sorted as such; sorted as text, 100 would
    // stand before 30. With `cn` at 30, boxes 10 and 30 are reached, but once the event is closed
    // no box counts as reached.
    return Object.keys(cf?.crw ?? {}).map(Number).sort((a, b) => a - b).map((num) => (
      { num, boxData: cf!.crw[num], icon: cf!.bi[num], state: claimState(num <= cn && !this.isClose, ag.includes(num)) }
    ));
  }

  get getLookRewardDatas(): Catch[] {
    return this.getModel().data?.cf.r ?? [];
  }

  get getLookRewardNormalDatas(): Catch[] {
    return this.getModel().data?.cf.c ?? [];
  }

  /** Who lacks bait is shown where it comes from. */
  async getFishSource(casts: number): Promise<void> {
    if (this.isOver() || !this.#canPay(casts, GameEvent.FROM_GET)) return;
    await this.getModel().getFish(casts);
  }

  async getFishBoxAward(box: number): Promise<void> {
    if (!this.isOver()) await this.getModel().getFishBoxNumAward(box);
  }

  async skip(): Promise<void> {
    // Sends the opposite of the present setting: 1 asks for 0, while 0 or a missing value asks for
    // 1.
    if (!this.isOver()) await this.getModel().skip(this.getModel().data?.sp ? 0 : 1);
  }

  setOb(awards: AwardEntry[] = []): void {
    // Stored before the event is raised, because a listener may release the awards right away when
    // the animation is off.
    this.#caught.add(awards);
    EventMgr.inst.event(GameEvent.LEISURELYFISH);
  }

  showFinalReward(): void {
    this.#caught.release();
  }
}
