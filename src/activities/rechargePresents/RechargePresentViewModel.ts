import { action, observable } from 'mobx';
import { singleton } from '../../framework/singleton.ts';
import { ActViewModelBase } from '../framework/ActViewModelBase.ts';
import type { Present, PresentDay, RechargePresentModel } from './RechargePresentModel.ts';

const RUNNING = 1;
const TABS = [0, 1, 2];

/** A tab shows one gift; its days are those of the gift's id. */
export class RechargePresentViewModel extends ActViewModelBase<RechargePresentModel> {
  /** Tabs that the player has looked at. */
  @observable accessor openTabIndex: readonly boolean[] = TABS.map(() => false);

  static getInst(): RechargePresentViewModel {
    return singleton(RechargePresentViewModel);
  }

  constructor() {
    super(10036);
  }

  get curValue(): number {
    return this.#record?.recN ?? 0;
  }

  get giftShowList(): readonly Present[] {
    return this.#record?.gvo ?? [];
  }

  getGiftBaseVo(tab: number): Present | undefined {
    return this.giftShowList[tab];
  }

  getDataTaskListByType(gift: number): PresentDay[] {
    return (this.#record?.vos ?? []).filter(({ nId }) => nId === gift);
  }

  getGiftDay(gift: number): number {
    return this.#record?.gtd?.[gift] ?? 0;
  }

  hasBuyGift(gift: number): boolean {
    return this.getGiftDay(gift) !== 0;
  }

  canBuyGift({ id, num }: Present): boolean {
    return num <= this.curValue && !this.hasBuyGift(id) && this.state === RUNNING;
  }

  hasGet({ nId, idx }: PresentDay): boolean {
    return this.#record?.gAw?.[nId]?.includes(idx) ?? false;
  }

  canGet(row: PresentDay): boolean {
    return this.getGiftDay(row.nId) >= row.day && !this.hasGet(row);
  }

  getItemRedByIndex(tab: number): boolean {
    return this.getDataTaskListByType(tab + 1).some((row) => this.canGet(row));
  }

  /** A gift that can be bought lights its tab until the player has seen it. */
  getGiftRedByIndex(tab: number): boolean {
    const gift = this.getGiftBaseVo(tab);
    return gift !== undefined && this.canBuyGift(gift) && !this.openTabIndex[tab];
  }

  get btnTabReds() {
    return TABS.map((id) => ({ id, redFlag: this.getItemRedByIndex(id) || this.getGiftRedByIndex(id) }));
  }

  get isRed(): number {
    return this.isExist() && this.btnTabReds.some(({ redFlag }) => redFlag) ? 1 : 0;
  }

  get isGift(): boolean {
    return this.isExist() && TABS.some((tab) => this.getItemRedByIndex(tab));
  }

  /** Where something waits. */
  get curTabIndex(): number {
    const claimable = TABS.findIndex((tab) => this.getItemRedByIndex(tab));
    return claimable >= 0 ? claimable : Math.max(0, this.giftShowList.findIndex((gift) => this.canBuyGift(gift)));
  }

  @action lookAt(tab: number): void {
    this.openTabIndex = this.openTabIndex.with(tab, true);
  }

  buyItemGift(gift: number): Promise<void> {
    return this.getModel().buyItemGift(gift);
  }

  getItemGift(idx: number): Promise<void> {
    return this.getModel().getItemGift(idx);
  }

  get #record() {
    return this.getModel().data;
  }
}
