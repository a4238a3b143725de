/*
 * Keeps whether the player has looked at the shop and derives the red dot from it. The goods
 * themselves stay in the model and are only passed on here.
 */
import { action, observable } from 'mobx';
import { i18n } from '../../core/i18n.ts';
import { singleton } from '../../framework/singleton.ts';
import { ActViewModelBase } from '../framework/ActViewModelBase.ts';
import type { LimTimeShopModel } from './LimTimeShopModel.ts';

const Text = { event: 2092, day: 2091 } as const;

/** What a limit holds for. */
export const LimitKind = { event: 0, day: 1 } as const;

export class LimtimeShopViewModel extends ActViewModelBase<LimTimeShopModel> {
  /** 1: the player has looked at the shop. */
  @observable accessor reddotNum = 0;

  static getInst(): LimtimeShopViewModel {
    return singleton(LimtimeShopViewModel);
  }

  constructor() {
    super(10011);
  }

  override init(): void {
    // After this the shop counts as not looked at, so its dot can come back.
    this.reddotNum = 0;
  }

  get shopDatas() {
    return this.getModel().shopDatas;
  }

  @action setReddotNum(): void {
    this.reddotNum = 1;
  }

  get isRed(): number {
    // `reddotNum` works the other way round: 0 lets the dot show, 1 hides it.
    return this.isExist() && !this.isClose && !this.reddotNum ? 1 : 0;
  }

  /** How many can still be bought, and the line that says so. */
  getMamRemabuyNum(index: number): [count: number, line: string] {
    const found = this.shopDatas.find(({ confData }) => confData.idx === index);
    if (!found) return [0, ''];
    // With 8 left and `bn` at 5 the line tells of 5; with 3 left it tells of 3. An unknown index
    // has already returned 0 and an empty line.
    const count = Math.min(found.remaBuyN, found.confData.bn);
    return [count, i18n(found.confData.lt === LimitKind.day ? Text.day : Text.event, count)];
  }
}
