import { computed, observable } from 'mobx';
import { checkSystemOpenCondition } from '../../core/gates/gates.ts';
import { services } from '../../core/services.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { user } from '../../core/user.ts';
import { singleton } from '../../framework/singleton.ts';
import { VipGiftType } from '../recharge/RechargeDefine.ts';
import { percent, VipPrivilegeUtil } from './VipPrivilegeUtil.ts';

export interface PrivilegeLine {
  /** "{0}" stands where the number goes. */
  tip: string;
  num: string;
}

const SYSTEM = 72;

/** What each VIP level brings, and which of its gifts still wait. */
export class VipPrivilegeViewModel {
  /** A `VipGiftType`. */
  @observable accessor curIndex: number = VipGiftType.VALUE;
  /** The level whose page shows. */
  @observable accessor curVipDesLv = 1;

  static getInst(): VipPrivilegeViewModel {
    return singleton(VipPrivilegeViewModel);
  }

  setCurIndex(type: number): void {
    this.curIndex = type;
  }

  setCurVipDesLv(level: number): void {
    this.curVipDesLv = level;
  }

  getcurVipMaxlv(): number {
    return TableReader.rows('vip_level').length;
  }

  isPurchase(type: number, level: number): boolean {
    const { vg, vt } = user.userInfo;
    return (type === VipGiftType.VALUE ? vg : vt).includes(level);
  }

  hasSale(level: number): boolean {
    return Boolean(services.rechargeConfig.getSaleGiftConfig(level)?.show);
  }

  getTipsByvipLv(level: number): PrivilegeLine[] {
    const row = (services.rechargeConfig.getRechargeLimit(level) ?? {}) as Record<string, number | string | undefined>;
    return TableReader.rows('vip_table').toSorted((a, b) => a.id - b.id).flatMap(({ name, table }) => {
      const value = row[name.toLowerCase()];
      if (!value || Number(value) === 0 || String(value).includes('-')) return [];
      return [{ tip: table, num: wordsOf(value) }];
    });
  }

  @computed get hasVipRed(): boolean {
    return checkSystemOpenCondition(SYSTEM, false) && this.#isAnyDue(1, user.userVip.vipLevel);
  }

  /** Gifts that wait on the pages before the shown one. */
  @computed get leftRed(): boolean {
    return this.#isAnyDue(1, Math.min(this.curVipDesLv, user.userVip.vipLevel + 1) - 1);
  }

  @computed get rightRed(): boolean {
    return this.#isAnyDue(this.curVipDesLv + 1, user.userVip.vipLevel);
  }

  #isAnyDue(from: number, to: number) {
    for (let level = from; level <= to; level++) {
      if (!this.isPurchase(VipGiftType.VALUE, level)) return true;
      if (this.hasSale(level) && !this.isPurchase(VipGiftType.SALE, level)) return true;
    }
    return false;
  }
}

function wordsOf(value: number | string): string {
  if (typeof value === 'number') return String(value);
  if (value.includes(':')) return VipPrivilegeUtil.getTipStr(value);
  return Number(value) > 0 && Number(value) <= 1 ? percent(value) : value;
}
