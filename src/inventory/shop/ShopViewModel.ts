import { action, computed, observable } from 'mobx';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { DueRequest } from '../../core/loads.ts';
import { byTheWay } from '../../core/socket.ts';
import { user } from '../../core/user.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { singleton } from '../../framework/singleton.ts';
import type { CostLabItemRenderer } from '../../framework/widgets/CostLabItemRenderer.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { ShopLimit, shopPassLevelFilter, ShopUnlock } from './goods.ts';
import { type Good, type Pair, pairsOf, ShopConfig, type ShopPage } from './ShopConfig.ts';
import type { ShopRecord } from './ShopModel.ts';

/** A good as a page lists it. */
export interface ListedGood extends Good {
  /** Lists know it again by this. */
  id: string;
  pageId: number;
  isNew: boolean;
}

const TAB = { width: 111, height: 61, normalImg: 'sd_btn_yqwxz_png', selectImg: 'sd_btn_yqxz_png' };
const PRICE = { enough: 0xfff3d6, lacking: 0xf0806c };
const SOLD_OUT = 1_000_000;
const LOCKED = 10_000;

/** What shops show and sell, for their own screens and those of many modes and activities. */
export class ShopViewModel {
  /** Shops by system id that have refreshed since the player looked. */
  readonly updateHourRed = observable.map<number, boolean>();
  /** Goods that the player has seen, by page. */
  readonly excludePropRed = new Map<number, number[]>();
  /** Pages whose goods never say "new". */
  readonly excludeShopPageId = [14101, 7001];
  /** What each page asks for when its time is up. */
  readonly #restocks: Record<number, DueRequest> = {};

  static getInst(): ShopViewModel {
    return singleton(ShopViewModel);
  }

  purchase(page: number, good: number, count: number, isShown = true): Promise<void> {
    return user.shop.purchase(page, good, count, isShown);
  }

  getShopList() {
    return ShopConfig.getEntranceList().map(({ shopid, name }) => ({ id: shopid, name, tabBtnData: TAB }));
  }

  getShopIndex(shop: number): number {
    return ShopConfig.getEntranceList().findIndex(({ shopid }) => shopid === shop);
  }

  getShopPages(shop: number): ShopPage[] {
    const pages = String(ShopConfig.getShopDatas(shop)?.belongpage ?? '').split(';').map(Number);
    return pages.flatMap((page) => ShopConfig.getPage(page) ?? []).filter(({ open }) => open <= user.levels.passLevel);
  }

  getShopItems(page: ShopPage): ListedGood[] {
    const { pageid: pageId } = page;
    return this.#onSale(page)
      .toSorted((a, b) => a.sequence - b.sequence)
      .filter((good) => this.isConditionUnlock(good, true))
      .map((good) => ({ ...good, id: `${pageId} ${good.index}`, pageId, isNew: this.#isUnseen(pageId, good) && !this.excludeShopPageId.includes(pageId) }));
  }

  getShopTabRed(page: ShopPage): boolean {
    return this.#onSale(page).some((good) => this.#isUnseen(page.pageid, good));
  }

  @computed get getShopListRed() {
    return ShopConfig.getEntranceList().map(({ shopid, opensystemid }) => ({
      id: shopid,
      redFlag: this.updateHourRed.get(opensystemid) || this.getShopPages(shopid).some((page) => this.getShopTabRed(page)),
    }));
  }

  @computed get getShopUpdateHourRed(): boolean {
    return [...this.updateHourRed.values()].some(Boolean);
  }

  @action setHourRed(system: number, flag: boolean): void {
    this.updateHourRed.set(system, flag);
  }

  /** A page has refreshed by itself: its shop says so until the player looks, if they can. */
  markRefreshed(page: number): void {
    const shop = ShopConfig.getEntranceList().find(({ belongpage }) => String(belongpage).split(';').map(Number).includes(page));
    if (shop) this.setHourRed(shop.opensystemid, true);
  }

  setExcludsPropRed(page: number, goods: readonly Good[]): void {
    const seen = this.excludePropRed.get(page) ?? [];
    const fresh = goods.filter((good) => this.#isUnseen(page, good)).map(({ index }) => index);
    if (!fresh.length) return;
    this.excludePropRed.set(page, [...seen, ...fresh]);
    byTheWay(() => user.shop.reqShopSeeRed(page, fresh.join()));
    user.shop.redNotify();
  }

  setExcludPropRed(page: number, good: Good): void {
    this.setExcludsPropRed(page, [good]);
  }

  @action initExcludPropRed(records: readonly ShopRecord[]): void {
    for (const { id, hs } of records) this.excludePropRed.set(id, [...(hs ?? [])]);
    user.shop.redNotify();
  }

  parseGoods({ item }: Good): { gid: number; c: number } {
    const [[gid, c] = [0, 0]] = pairsOf(item);
    return { gid, c };
  }

  getPrice = ({ price }: Good): Pair[] => pairsOf(price);

  setPrice(cost: CostLabItemRenderer, [id, count]: Pair): void {
    cost.icon = ItemConfig.getData(id)?.icon ?? '';
    cost.setText(BigNumUtils.format(count));
    cost.txt2.textColor = ItemUtils.isEnough(id, count) ? PRICE.enough : PRICE.lacking;
  }

  computePrice = (count: number, [, each]: Pair, _good?: Good): number => Math.round(count * each);

  parseCondition = (good: Good): string => ShopUnlock.reasonOf(good);

  isConditionUnlock = (good: Good, isShowMode = false): boolean => ShopUnlock.computeUnlock(good, isShowMode);

  getPurchaseRemain = (good: Good, page: number): number => ShopLimit.computeLimit(good, user.shop.getShop(page));

  isGoodsSoldOut(good: Good, page: number): boolean {
    const remaining = this.getPurchaseRemain(good, page);
    return remaining !== ShopLimit.NON_LIMIT && remaining <= 0;
  }

  getLimitText = (type: number): number | undefined => ShopLimit.getPurchaseLimitText(type);

  computedResetCost = (page: ShopPage): Pair | undefined => this.#costOf(ShopConfig.resetCost, page);

  computedRefreshCost = (page: ShopPage): Pair | undefined => this.#costOf(ShopConfig.refreshCost, page);

  /** Pages whose time has come are asked for anew. */
  recoveRefresh(): void {
    for (const { pageid, time } of ShopConfig.pageList) {
      const record = time > 0 ? user.shop.getShop(pageid) : undefined;
      if (record?.cd === undefined || record.cd > 0) continue;
      record.cd = undefined;
      (this.#restocks[pageid] ??= new DueRequest(() => user.shop.refresh(pageid, false))).ask();
    }
  }

  /** Available goods first, then locked ones, then those that are sold out. */
  setExchangSort(good: Good & { pageId?: number }): number {
    const isSoldOut = this.isGoodsSoldOut(good, good.pageId ?? 0);
    return good.sequence + (isSoldOut ? SOLD_OUT : 0) + (this.isConditionUnlock(good) ? 0 : LOCKED);
  }

  #onSale({ pageid, page }: ShopPage): Good[] {
    const all = ShopConfig.getPageSection(page);
    const sold = user.shop.getShop(pageid)?.gs;
    const goods = sold ? sold.flatMap((index) => all.find((good) => good.index === index) ?? []) : all;
    return goods.filter(shopPassLevelFilter);
  }

  #isUnseen(page: number, good: Good) {
    void user.shop.redObserver;
    return !this.excludePropRed.get(page)?.includes(good.index) && this.isConditionUnlock(good, true);
  }

  #costOf(costs: readonly Pair[], { pageid }: ShopPage): Pair | undefined {
    const record = user.shop.getShop(pageid);
    return record && (costs[record.pn ?? 0] ?? costs.at(-1));
  }
}
