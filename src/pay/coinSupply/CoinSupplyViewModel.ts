import { computed } from 'mobx';
import { EventMgr } from '../../boot/EventMgr.ts';
import { checkSystemOpen, checkSystemOpenCondition } from '../../core/gates/gates.ts';
import { mergeAward2 } from '../../core/items/awards.ts';
import type { AwardEntry } from '../../core/items/Item.ts';
import { services } from '../../core/services.ts';
import { keyValues, type KeyValue } from '../../core/tables/keyValues.ts';
import { user } from '../../core/user.ts';
import { after } from '../../engine/loop.ts';
import { singleton } from '../../framework/singleton.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { CommonUtils } from '../../ui/popups/CommonUtils.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { CoinSupplyConfig } from './CoinSupplyConfig.ts';

const SYSTEM = 22;
const Text = { notEnough: 514, usedUp: 853, fewer: 857 } as const;
const APART_MS = 100;
const MANY = 10;

/** A supply to be shown, with what it was multiplied by. */
export const CoinSupplyEvent = { COINSUPPLY_PLAY_TWEEN: 'COINSUPPLY_PLAY_TWEEN' } as const;

export class CoinSupplyViewModel {
  static getInst(): CoinSupplyViewModel {
    return singleton(CoinSupplyViewModel);
  }

  /** Supplies a day, those of the VIP level among them. */
  @computed get numTotal(): number {
    const extra = services.rechargeConfig.getRechargeLimit(user.userVip.vipLevel)?.goldsupply;
    return Number(CoinSupplyConfig.getInitValue('num')) + Number(extra ?? 0);
  }

  @computed get totalHasNum(): number {
    return Math.max(0, this.numTotal - user.coinSupply.totalNum);
  }

  /** What the button for many takes: ten, or what is left of the day. */
  @computed get manyNum(): number {
    return Math.min(MANY, this.totalHasNum) || MANY;
  }

  get freeNumTotal(): number {
    return Number(CoinSupplyConfig.getInitValue('freeNum'));
  }

  @computed get freeHasNum(): number {
    return Math.max(0, this.freeNumTotal - user.coinSupply.freeNum);
  }

  get cost(): KeyValue {
    return keyValues.toPair(CoinSupplyConfig.getInitValue('cost'));
  }

  get coinAwardsVo() {
    return CoinSupplyConfig.getGoldawardsById(user.levels.passLevel);
  }

  @computed get isRed(): boolean {
    return checkSystemOpenCondition(SYSTEM, false) && this.freeHasNum > 0;
  }

  /** The button that waits for it takes no second tap: it would be for diamonds. */
  @checkSystemOpen(SYSTEM) coinSupply(count: number): Promise<void> | undefined {
    const { k, v } = this.cost;
    if (this.totalHasNum === 0) ToastUtils.show(Text.usedUp);
    else if (this.totalHasNum < count) ToastUtils.show(Text.fewer);
    else if (this.freeHasNum === 0 && !CommonUtils.computedGoods(k, count * v)) ToastUtils.show(Text.notEnough);
    else return user.coinSupply.coinSupply(count);
    return undefined;
  }

  /** One after the other; in one line for who has left the page before the reply came. */
  showCoinTween(supplies: readonly AwardEntry[], rates: readonly number[]): void {
    if (!EventMgr.inst.has(CoinSupplyEvent.COINSUPPLY_PLAY_TWEEN)) {
      ItemUtils.showItems(mergeAward2(supplies));
      return;
    }
    supplies.forEach(({ v: value }, i) => {
      after(APART_MS * i, () => EventMgr.inst.event(CoinSupplyEvent.COINSUPPLY_PLAY_TWEEN, { value, rate: rates[i] }));
    });
  }
}

declare global {
  interface BusData {
    [CoinSupplyEvent.COINSUPPLY_PLAY_TWEEN]: { value: unknown; rate: number };
  }
}
