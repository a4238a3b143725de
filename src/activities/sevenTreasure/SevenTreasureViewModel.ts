import { action, observable } from 'mobx';
import { i18n } from '../../core/i18n.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { singleton } from '../../framework/singleton.ts';
import { ActViewModelBase } from '../framework/ActViewModelBase.ts';
import type { SevenTreasureModel, TreasureGift, TreasureGoods } from './SevenTreasureModel.ts';

const TABS = [2600, 2601];
const SHOP = 1;
/** The shop has a red mark each day until it is looked at. */
const SYSTEM = 94;
const LAST = 1000;

export class SevenTreasureViewModel extends ActViewModelBase<SevenTreasureModel> {
  /** The gift that the page shows. */
  @observable accessor giftId = 0;

  static getInst(): SevenTreasureViewModel {
    return singleton(SevenTreasureViewModel);
  }

  constructor() {
    super(10014);
  }

  get giftVos(): readonly TreasureGift[] {
    return Object.values(this.#record?.giftVo ?? {});
  }

  /** What is sold out stands last. */
  get shopVos(): TreasureGoods[] {
    const order = ({ i, l }: TreasureGoods) => i + (this.getShopVoBuyCount(i) >= l ? LAST : 0);
    return Object.values(this.#record?.shopVo ?? {}).filter(({ c }) => c <= user.levels.passLevel).sort((a, b) => order(a) - order(b));
  }

  getShopVoBuyCount(id: number): number {
    return this.#record?.ab?.[id] ?? 0;
  }

  getGiftVoHasBuy(gift: number): boolean {
    return this.#record?.gb?.includes(gift) ?? false;
  }

  canBuyGift(gift: number): boolean {
    return this.#record?.gid === gift && !this.getGiftVoHasBuy(gift);
  }

  @action setGiftId(gift: number): void {
    this.giftId = gift;
  }

  /** The first one that is still to be had. */
  setCanBuyGiftId(): void {
    const gifts = this.giftVos;
    this.setGiftId((gifts.find(({ tid }) => !this.getGiftVoHasBuy(tid)) ?? gifts.at(-1))?.tid ?? 0);
  }

  clearData(): void {
    this.setGiftId(0);
  }

  buyItem(index: number, count: number): Promise<void> {
    return this.getModel().buyItem(index, count);
  }

  get isRed(): number {
    return this.isExist() && this.#isShopNew ? 1 : 0;
  }

  lookAtShop(): void {
    services.open.checkOpenRedBySystemId(SYSTEM);
  }

  get btnTabDatas() {
    return TABS.map((name, id) => ({ id, name: i18n(name) }));
  }

  get btnTabReds() {
    return this.btnTabDatas.map(({ id }) => ({ id, redFlag: id === SHOP && this.#isShopNew }));
  }

  get #isShopNew() {
    return !this.isClose && services.open.getRedBySystemId(SYSTEM);
  }

  get #record() {
    return this.getModel().data;
  }
}
