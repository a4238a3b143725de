import { action, observable } from 'mobx';
import type { AwardEntry } from '../../core/items/Item.ts';
import { RewardState } from '../../core/kinds/RewardState.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { activityConf } from '../framework/activityConf.ts';
import { ActModelBase } from '../framework/ActModelBase.ts';
import { claimState } from '../framework/rewards.ts';
import { WxShareGiftViewModel } from './WxShareGiftViewModel.ts';

export interface ShareBox {
  id: number;
  award: AwardEntry[];
  boxSource: string;
  /** Shares that it needs; the last one needs opened boxes. */
  openBoxCond: number;
  state: number;
}

interface ShareGift {
  /** Shares so far. */
  ts: number;
  /** Boxes that were opened. */
  box: number[];
  /** 1: shared today. */
  s: number;
  vo: { i: number; t: number; a: AwardEntry[]; b: string; c: { v: number } }[];
}
type Reply = Partial<ShareGift> & { ob?: AwardEntry[] };

declare global {
  interface Protocol {
    2145: () => Reply;
    2146: (asked: { index: number }) => Reply;
  }
}

const SHARED_BOX = 1;

/** Sharing once a day opens boxes, and enough of these the last one. */
export class WxShareGiftModel extends ActModelBase<ShareGift> {
  @observable accessor sumShareNum = 0;
  @observable accessor hadOpenBoxIdxArr: readonly number[] = [];
  @observable accessor todayHadShare = false;

  /** What the boxes ask for is held against what there is now. */
  #boxes(isShared: boolean): ShareBox[] {
    const reached = isShared ? this.sumShareNum : this.hadOpenBoxIdxArr.length;
    return Object.values(this.data?.vo ?? {}).filter(({ t }) => (t === SHARED_BOX) === isShared).map(({ i, a, b, c: { v } }) => (
      { id: i, award: a, boxSource: b, openBoxCond: v, state: claimState(reached >= v, this.hadOpenBoxIdxArr.includes(i)) }
    ));
  }

  get boxItemDatas(): ShareBox[] {
    return this.#boxes(true).sort((a, b) => a.id - b.id);
  }

  get ultimaBoxData(): ShareBox | undefined {
    return this.#boxes(false).at(-1);
  }

  get shareBtnRed(): boolean {
    return !this.isClose && !this.todayHadShare && this.boxItemDatas.some(({ state }) => state === RewardState.NOTATTAIN);
  }

  override get reddotNum(): number {
    return WxShareGiftViewModel.getInst().isRed;
  }

  @action override customUpdate({ ts, box, s }: Reply): void {
    this.sumShareNum = ts ?? this.sumShareNum;
    this.hadOpenBoxIdxArr = box ?? this.hadOpenBoxIdxArr;
    if (s !== undefined) this.todayHadShare = Boolean(s);
  }

  async reqShare(): Promise<void> {
    await this.request(2145);
  }

  async reqOpenBox(index: number): Promise<void> {
    ItemUtils.showAward((await this.request(2146, { index })).ob);
  }
}

export const WxShareGiftConf = activityConf(10022, WxShareGiftModel, 'WxShareGiftView');
