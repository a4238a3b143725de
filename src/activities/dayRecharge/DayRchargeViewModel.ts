import { action, observable } from 'mobx';
import type { AwardEntry } from '../../core/items/Item.ts';
import { i18n } from '../../core/i18n.ts';
import { singleton } from '../../framework/singleton.ts';
import { ActViewModelBase } from '../framework/ActViewModelBase.ts';
import type { DayRchargeModel } from './DayRchargeModel.ts';

const DAY = 1605;
/** Of the chosen day: what its button does. */
export const DayState = { recharge: 0, claim: 1, claimed: 2, ahead: 3, missed: 4 } as const;

export class DayRchargeViewModel extends ActViewModelBase<DayRchargeModel> {
  /** The day whose award the page shows. */
  @observable accessor curIndexDay = 1;

  static getInst(): DayRchargeViewModel {
    return singleton(DayRchargeViewModel);
  }

  constructor() {
    super(10013);
  }

  /** Today, or the last day that has an award. */
  get today(): number {
    return Math.min(this.openDay, this.maxDay);
  }

  @action setIndexDay(): void {
    this.curIndexDay = this.today;
  }

  @action setcurIndex(day: number): void {
    this.curIndexDay = day;
  }

  get maxDay(): number {
    return this.#config.dr?.size ?? 0;
  }

  getDayReward(day: number): AwardEntry[] {
    return this.#config.dr?.get(day) ?? [];
  }

  getFinalreward(): AwardEntry[] {
    return this.#config.fr ?? [];
  }

  /** How many days the final award needs. */
  get day(): number {
    return this.#config.d ?? 0;
  }

  get money(): number {
    return this.getModel().target;
  }

  get heroIcon(): string | undefined {
    return this.#config.h;
  }

  get moneyByday(): ReadonlyMap<number, number> {
    return this.getModel().cnt;
  }

  getdayDes(day: number): string {
    return i18n(DAY, day);
  }

  isDayget(day: number): boolean {
    return this.getModel().gs.includes(day);
  }

  get ifg(): number {
    return this.getModel().ifg;
  }

  get openDay(): number {
    return this.getModel().openDay;
  }

  stateOf(day: number): number {
    if (day > this.openDay) return DayState.ahead;
    if ((this.moneyByday.get(day) ?? 0) >= this.money) return this.isDayget(day) ? DayState.claimed : DayState.claim;
    return day === this.openDay ? DayState.recharge : DayState.missed;
  }

  dayRechargeReq(): Promise<void> {
    return this.getModel().dayRechargeReq(this.curIndexDay);
  }

  dayFinalRechargeReq(): Promise<void> {
    return this.getModel().dayFinalRechargeReq();
  }

  get #config() {
    return this.getModel().dayRechargeVo;
  }
}
