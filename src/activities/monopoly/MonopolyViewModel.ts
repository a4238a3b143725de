import { computed } from 'mobx';
import type { AwardEntry } from '../../core/items/Item.ts';
import type { KeyValue } from '../../core/tables/keyValues.ts';
import { user } from '../../core/user.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { singleton } from '../../framework/singleton.ts';
import { ViewModel } from '../../framework/views/ViewModel.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { CommonUtils } from '../../ui/popups/CommonUtils.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { heldAwards } from '../framework/heldAwards.ts';
import { MonopolyConfig, MonopolyThrowNum } from './MonopolyConfig.ts';

const DISCOUNT = 10017;
const LACKING = 514;

/** What throws cost, where the figure walks, and what it has found but not yet shown. */
export class MonopolyViewModel extends ViewModel {
  /** The figure stands: the next throw can begin. */
  isCanEffect = false;
  readonly #found = heldAwards();

  static getInst(): MonopolyViewModel {
    return singleton(MonopolyViewModel);
  }

  setIsCanEffect(isFree: boolean): void {
    this.isCanEffect = isFree;
  }

  hold(awards: AwardEntry[]): void {
    this.#found.add(awards);
  }

  showFinalReward(): void {
    this.#found.release();
  }

  /** Dice for so many throws. */
  getDiceByNum(count: number): KeyValue {
    return timesTen(MonopolyConfig.getNormalItem(), count);
  }

  /** The price for who hasn't enough dice. */
  getCostByNum(count: number, isDiscount: boolean): KeyValue {
    if (!isDiscount) return timesTen(MonopolyConfig.getNormalPay(), count);
    return count === MonopolyThrowNum.ONE ? MonopolyConfig.getDiscountPay() : MonopolyConfig.getDiscountTenPay();
  }

  async reqThrow(count: number, isDiscount: boolean): Promise<void> {
    const dice = this.getDiceByNum(count);
    const { k, v } = this.getCostByNum(count, isDiscount);
    if (ItemUtils.isEnough(dice.k, dice.v) || CommonUtils.computedGoods(k, v)) await user.monopoly.reqThrow(count);
    else ToastUtils.show(LACKING);
  }

  /** The cells that the figure has yet to walk over. Asking uses them up. */
  getRoleWaldArrId(): number[] {
    const { lp, cp = lp } = user.monopoly;
    if (cp <= lp) return [];
    user.monopoly.lp = cp;
    return Array.from({ length: cp - lp }, (_, step) => lp + step + 1);
  }

  @computed get monopolyDatas() {
    return user.monopoly.itemDataLists;
  }

  @computed get monopolyDisRed(): boolean {
    return user.activity.models[DISCOUNT].isReady;
  }
}

/** Ten throws cost less than ten single ones. */
function timesTen({ k, v }: KeyValue, count: number): KeyValue {
  return { k, v: count === MonopolyThrowNum.ONE ? v : Number(BigNumUtils.mult(v, MonopolyConfig.getDiscountTen())) };
}
