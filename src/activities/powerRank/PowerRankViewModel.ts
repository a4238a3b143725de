import { i18n } from '../../core/i18n.ts';
import type { AwardEntry } from '../../core/items/Item.ts';
import { user } from '../../core/user.ts';
import { singleton } from '../../framework/singleton.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { ActViewModelBase } from '../framework/ActViewModelBase.ts';
import type { ExchangeRow, PowerGift, PowerRankModel } from './PowerRankModel.ts';

const Text = { week: 7604, days: 7605, onSale: 7606, tabs: [7600, 7601, 7602] } as const;
const EXCHANGE = 1;
/** What is used up stands below all else. */
const LAST = 10_000;
const WEEK = 7;

export class PowerRankViewModel extends ActViewModelBase<PowerRankModel> {
  static getInst(): PowerRankViewModel {
    return singleton(PowerRankViewModel);
  }

  constructor() {
    super(10016);
  }

  get isRankEnd(): boolean {
    return this.#record?.ro === 0;
  }

  get isGiftOpen(): boolean {
    return this.#record?.go === 1;
  }

  get powerRankConfVo() {
    return this.#record?.vo;
  }

  get powerRankRankBaseList() {
    return Object.values(this.powerRankConfVo?.rv ?? {});
  }

  get powerRankExList(): ExchangeRow[] {
    return Object.values(this.powerRankConfVo?.ev ?? {}).sort((a, b) => this.getExSort(a) - this.getExSort(b));
  }

  get powerRankGiftList(): PowerGift[] {
    return Object.values(this.powerRankConfVo?.gv ?? {}).filter(({ co }) => co <= user.levels.passLevel)
      .sort((a, b) => this.getGiftSort(a) - this.getGiftSort(b));
  }

  /** "3" or "4,10". */
  getRankRange(range: string): { firstRank: number; rearRank: number } {
    const [firstRank, rearRank = firstRank] = range.split(',').map(Number);
    return { firstRank, rearRank };
  }

  getRankRewardByRank(rank: number): readonly AwardEntry[] {
    const isIn = (range: string) => {
      const { firstRank, rearRank } = this.getRankRange(range);
      return firstRank <= rank && rank <= rearRank;
    };
    return this.powerRankRankBaseList.find(({ r }) => isIn(r))?.rw ?? [];
  }

  getExGotCount(id: number): number {
    return this.#record?.e?.[id] ?? 0;
  }

  getExLeft({ id, en }: ExchangeRow): number {
    return Math.max(0, en - this.getExGotCount(id));
  }

  getGiftGotCount(id: number): number {
    return this.#record?.gb?.[id] ?? 0;
  }

  getExSort(row: ExchangeRow): number {
    return row.seq + (this.getExLeft(row) ? 0 : LAST);
  }

  getGiftSort({ id, bn }: PowerGift): number {
    return id + (this.getGiftGotCount(id) < bn ? 0 : LAST);
  }

  canExchange(row: ExchangeRow): boolean {
    return this.getExLeft(row) > 0 && ItemUtils.isEnough(row.c.k, row.c.v);
  }

  /** On which days of the week gifts are sold. */
  get giftTips(): string {
    const days = (this.powerRankConfVo?.gt ?? []).map((text) => i18n(Text.week) + i18n(Text.days)[Number(text.split('|')[0]) % WEEK]);
    return days.length ? i18n(Text.onSale, days.join('、')) : '';
  }

  showGiftTips(): void {
    ToastUtils.showTipsDownToUp(this.giftTips);
  }

  get btnTabDatas() {
    return Text.tabs.map((name, id) => ({ id, name: i18n(name) }));
  }

  get btnTabReds() {
    return this.btnTabDatas.map(({ id }) => ({ id, redFlag: id === EXCHANGE && this.isShowRed }));
  }

  get isShowRed(): boolean {
    return this.isExist() && !this.isClose && this.powerRankExList.some((row) => this.canExchange(row));
  }

  get #record() {
    return this.getModel().data;
  }
}
