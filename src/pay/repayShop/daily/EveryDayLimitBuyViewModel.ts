import { computed, observable } from 'mobx';
import { services } from '../../../core/services.ts';
import { TableReader } from '../../../core/tables/TableReader.ts';
import { user } from '../../../core/user.ts';
import { singleton } from '../../../framework/singleton.ts';

export interface DailyGood {
  confData: Tables['repayshop_dailylim'];
  remaBuyNum: number;
}

export class EveryDayLimitBuyViewModel {
  /** Whether the player has seen the goods of the day. */
  @observable accessor isClick = true;

  static getInst(): EveryDayLimitBuyViewModel {
    return singleton(EveryDayLimitBuyViewModel);
  }

  @computed get shopDatas(): DailyGood[] {
    const { curShopList, hadBuyDatas } = user.everyDayLimBuy;
    return curShopList.toSorted((a, b) => a - b).flatMap((id) => {
      const confData = TableReader.row('repayshop_dailylim', id);
      return confData ? { confData, remaBuyNum: confData.limitnum - (hadBuyDatas[id] ?? 0) } : [];
    });
  }

  @computed get reddot(): boolean {
    return user.rechargeAvaiable && !this.isClick && !services.repayShop.isOnEdb;
  }
}
