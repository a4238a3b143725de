import { ActModelBase } from '../framework/ActModelBase.ts';
import { DAYS, hasUnclaimed, type LoginRecord } from './loginRewards.ts';

/** What both activities for logging in share. */
export class LoginModelBase extends ActModelBase<LoginRecord> {
  get isRed(): boolean {
    return this.isExist && this.data !== undefined && hasUnclaimed(this.data);
  }

  override get reddotNum(): number {
    return this.isRed ? 1 : 0;
  }

  override get isUsedUp(): boolean {
    return this.isHide;
  }

  /** The next round of an activity that was claimed to its end has its entrance again. */
  override init(record: LoginRecord): void {
    super.init(record);
    if (DAYS.some((day) => !this.data!.ag.includes(day))) this.isHide = false;
  }

  /** With the last award the entrance goes. */
  protected hideWhenDone(): void {
    this.isHide = DAYS.every((day) => this.data!.ag.includes(day));
  }
}
