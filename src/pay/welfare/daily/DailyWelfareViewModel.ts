import { computed } from 'mobx';
import { checkSystemOpen, checkSystemOpenCondition } from '../../../core/gates/gates.ts';
import { TableReader } from '../../../core/tables/TableReader.ts';
import { user } from '../../../core/user.ts';
import { singleton } from '../../../framework/singleton.ts';

export type WelfareRow = Tables['welfare_daily'];

const SYSTEM = 27;

export const DailyWelfareConfig = {
  /** Rows of these VIP levels. Of those with one `rewardid` the last counts, at the first one's place. */
  getDailyWelfareConfig(...levels: number[]): Map<number, WelfareRow> {
    const rows = TableReader.rows('welfare_daily').filter(({ lv }) => levels.includes(lv));
    return new Map(rows.map((row) => [row.rewardid, row]));
  },
};

export class DailyWelfareViewModel {
  static getInst(): DailyWelfareViewModel {
    return singleton(DailyWelfareViewModel);
  }

  /** Today's gifts, and what the next VIP level would bring. */
  @computed get ReardData(): WelfareRow[] {
    const { vipLevel } = user.userVip;
    return [...DailyWelfareConfig.getDailyWelfareConfig(0, vipLevel, vipLevel + 1).values()];
  }

  @computed get isRed(): boolean {
    const { dg, vdg } = user.dailyWelfare;
    return checkSystemOpenCondition(SYSTEM, false) && (!dg || !vdg);
  }

  @checkSystemOpen(SYSTEM) getWelfareReq(): Promise<void> {
    return user.dailyWelfare.getWelfareReq();
  }

  @checkSystemOpen(SYSTEM) getVipWelfareReq(): Promise<void> {
    return user.dailyWelfare.getVipWelfareReq();
  }

  @checkSystemOpen(SYSTEM) getOnekeyWelfareReq(): Promise<void> {
    return user.dailyWelfare.getOnekeyWelfareReq();
  }
}
