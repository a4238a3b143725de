import { computed, computedStruct } from 'mobx';
import { i18n } from '../../core/i18n.ts';
import { GiftRewardState } from '../../core/kinds/featureKinds.ts';
import { keyValues } from '../../core/tables/keyValues.ts';
import { user } from '../../core/user.ts';
import { singleton } from '../../framework/singleton.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { CommonUtils } from '../../ui/popups/CommonUtils.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { type LimitGift, LimitGiftConfig, type Slot } from './LimitGiftConfig.ts';
import { LimitGiftModel } from './LimitGiftModel.ts';

const NOT_ENOUGH = 514;
const { NOTGET, CANGET, CANBUY, HASGET } = GiftRewardState;

export type GiftEntry = Pick<LimitGift, 'id' | 'level' | 'gift' | 'time'>;

export class LimitGiftViewModel {
  static getInst(): LimitGiftViewModel {
    return singleton(LimitGiftViewModel);
  }

  /** Gifts that still hold something, and those of the next levels. The same list as long as they don't change. */
  @computedStruct get ShowGiftData(): GiftEntry[] {
    const model = this.#model;
    const open = [...model.giftOpenInfo].filter(([id, left]) => left > 0 && this.#has(id, CANGET, CANBUY)).map(([id]) => id);
    return [...open, ...LimitGiftConfig.getCurShowGift(user.levels.passLevel)]
      .flatMap((gift) => LimitGiftConfig.getConfigBytaskId(gift) ?? [])
      .map(({ id, level, gift, time }) => ({ id, level, gift, time }));
  }

  /** The gift that the battle shows. */
  @computed get limitWidgtData(): GiftEntry | undefined {
    const gifts = this.ShowGiftData;
    return gifts.find(({ id }) => [NOTGET, CANGET].includes(this.judeHasReceByIdAndIndex(id, 1) as 0)) ?? gifts[0];
  }

  @computed get isRed(): boolean {
    return [...this.#model.giftOpenInfo.keys()].some((id) => this.isReady(id));
  }

  updateGiftTime(seconds: number): void {
    const model = LimitGiftModel.getInst();
    const running = [...model.giftOpenInfo].filter(([, left]) => left > 0);
    for (const [id, left] of running) model.giftOpenInfo.set(id, left - seconds);
    if (running.length) model.notify();
  }

  getGiftEndTimes = (id: number): number => this.#model.giftOpenInfo.get(id) ?? 0;

  /** Of a slot, a `GiftRewardState`. The time left has no say. */
  /** Whether something of the gift can be taken now. */
  isReady(id: number): boolean {
    return this.#has(id, CANGET);
  }

  getGiftState(id: number, discount: number, gid: number): number {
    if (user.levels.passLevel < LimitGiftConfig.getCurLvById(id)) return NOTGET;
    if (this.#model.giftGetInfo.get(id)?.includes(gid)) return HASGET;
    return discount <= 0 ? CANGET : CANBUY;
  }

  /** The same by the slot's place, from 1. */
  judeHasReceByIdAndIndex(id: number, place: number): number {
    return this.getGiftState(id, LimitGiftConfig.getDiscount(id)[place - 1]?.dis ?? 0, place);
  }

  getLimitGiftReq({ id, gid, discount, itemData }: Slot & { id: number }): Promise<void> | undefined {
    const [cost] = keyValues.toPairList(itemData.split(';')[1]);
    if (discount && !ItemUtils.isEnough(cost.k, cost.v)) {
      CommonUtils.computedGoods(cost.k, cost.v);
      ToastUtils.showTipsDownToUp(i18n(NOT_ENOUGH));
      return undefined;
    }
    return LimitGiftModel.getInst().getLimitGiftReq(id, gid);
  }

  get #model() {
    const model = LimitGiftModel.getInst();
    void model.observer;
    return model;
  }

  #has(id: number, ...states: number[]) {
    return LimitGiftConfig.getDiscount(id).some(({ gid, dis }) => states.includes(this.getGiftState(id, dis, gid)));
  }
}
