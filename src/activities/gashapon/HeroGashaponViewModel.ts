import { action, computed, observable } from 'mobx';
import { EventMgr } from '../../boot/EventMgr.ts';
import { GameEvent } from '../../core/GameEvent.ts';
import { checkSystemOpenCondition } from '../../core/gates/gates.ts';
import type { AwardEntry } from '../../core/items/Item.ts';
import { type KeyValue, keyValues } from '../../core/tables/keyValues.ts';
import { user } from '../../core/user.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { singleton } from '../../framework/singleton.ts';
import { ViewModel } from '../../framework/views/ViewModel.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { CommonUtils } from '../../ui/popups/CommonUtils.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { heldAwards } from '../framework/heldAwards.ts';
import { GashaponType, HeroGashaponConfig } from './HeroGashaponConfig.ts';

const SYSTEM = 79;
const DISCOUNT = 10020;
const LACKING = 22;

const times = ({ k, v }: KeyValue, count: number): KeyValue => ({ k, v: Number(BigNumUtils.mult(v, count)) });

/** What capsules cost and hold, and those that haven't been shown yet. */
export class HeroGashaponViewModel extends ViewModel {
  /** Capsule coins wait, and the player hasn't looked since they came. */
  @observable accessor firstRedDots = true;
  isSkipTween = false;
  readonly #won = heldAwards();

  static getInst(): HeroGashaponViewModel {
    return singleton(HeroGashaponViewModel);
  }

  override init(): void {
    this.isSkipTween = false;
    this.setRed(true);
  }

  @action setRed(isRed: boolean): void {
    this.firstRedDots = isRed;
  }

  get itemCost(): KeyValue {
    return HeroGashaponConfig.amount('gashaponItem');
  }

  get gashaponMoney(): KeyValue {
    return HeroGashaponConfig.amount('gashaponMoney');
  }

  /** Capsule coins if there are enough for all draws; money otherwise, and only that gets cheaper. */
  getCurCostByNum(count: number, isDiscount = false): KeyValue {
    const coins = times(this.itemCost, count);
    if (ItemUtils.isEnough(coins.k, coins.v)) return coins;
    if (isDiscount) return HeroGashaponConfig.amount(count === 1 ? 'discountPay' : 'discountTenPay');
    return times(HeroGashaponConfig.amount('gashaponPay'), count);
  }

  async heroGashapon(count: number, isDiscount: boolean): Promise<void> {
    const { k, v } = this.getCurCostByNum(count, isDiscount);
    if (ItemUtils.isEnough(k, v)) {
      await user.heroGashapon.heroGashapon(count);
      return;
    }
    ToastUtils.show(LACKING);
    CommonUtils.computedGoods(k, v);
  }

  get mainLineReward() {
    const { passLevel } = user.levels;
    return HeroGashaponConfig.getMainLine().find(({ mainline }) => {
      const [from, to] = mainline.split(',').map(Number);
      return from <= passLevel && passLevel <= to;
    });
  }

  /** All that capsules may hold. */
  get gashaponRewards(): AwardEntry[] {
    const { box, key } = this.mainLineReward ?? {};
    return HeroGashaponConfig.getHeroGashapons().flatMap(({ type, awards }) => (
      keyValues.toPairList(type === GashaponType.fixed ? awards : type === GashaponType.box ? box : key)
    ));
  }

  setOb(awards: AwardEntry[]): void {
    this.#won.add(awards);
    EventMgr.inst.event(GameEvent.HEROGASHAPON_PLAY_TWEEN, awards);
  }

  showFinalReward(): void {
    this.#won.release();
  }

  get costEnough(): boolean {
    return ItemUtils.isEnough(this.itemCost.k, this.itemCost.v);
  }

  @computed get heroGashaponDisRed(): boolean {
    return user.activity.models[DISCOUNT].isReady;
  }

  @computed get isShowGashaponRed(): boolean {
    return checkSystemOpenCondition(SYSTEM, false) && ((this.firstRedDots && this.costEnough) || this.heroGashaponDisRed);
  }
}
