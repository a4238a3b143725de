import { computed } from 'mobx';
import { ActViewModelBase } from '../../activities/framework/ActViewModelBase.ts';
import { RewardState } from '../../core/kinds/RewardState.ts';
import { DateUtils } from '../../core/values/DateUtils.ts';
import { singleton } from '../../framework/singleton.ts';
import { CardTaskId } from '../recharge/RechargeDefine.ts';
import type { MonthCardModel } from './MonthCardModel.ts';

const { MonthCard, ForeverCard } = CardTaskId;

export class MonthCardViewModel extends ActViewModelBase<MonthCardModel> {
  static getInst(): MonthCardViewModel {
    return singleton(MonthCardViewModel);
  }

  constructor() {
    super(10009);
  }

  @computed get monthCardState(): number {
    return this.#stateOf(MonthCard);
  }

  @computed get foreverCardState(): number {
    return this.#stateOf(ForeverCard);
  }

  @computed get canReceMonAwardRed(): boolean {
    return this.monthCardState === RewardState.NOTGET;
  }

  @computed get canReceForAwardRed(): boolean {
    return this.foreverCardState === RewardState.NOTGET;
  }

  get allCardRed(): boolean {
    return this.canReceMonAwardRed || this.canReceForAwardRed;
  }

  /** A part of a day is a day. */
  getMonthCardRemaDays(): number {
    return DateUtils.getDateInDays(Math.max(0, this.getModel().monthCardRemaT) / 1000);
  }

  /** How many more fights a day the cards give, by `CardPrivilegeKind`. */
  getCardAddNum(kind: number): number {
    const { cardConfDatas } = this.getModel();
    const ofCard = (card: number) => (this.#isActive(card) ? (cardConfDatas[card]?.pri?.[kind] ?? 0) : 0);
    return ofCard(MonthCard) + ofCard(ForeverCard);
  }

  #isActive(card: number) {
    const model = this.getModel();
    return card === MonthCard ? model.monthCardRemaT > 0 : Boolean(model.hadBuyForEverCard);
  }

  #stateOf(card: number) {
    if (!this.#isActive(card)) return RewardState.NOTATTAIN;
    return this.getModel().hadReceCardList.includes(card) ? RewardState.HASGET : RewardState.NOTGET;
  }
}
