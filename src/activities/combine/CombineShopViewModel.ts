import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { singleton } from '../../framework/singleton.ts';
import { shopPassLevelFilter } from '../../inventory/shop/goods.ts';
import { type Pair, ShopConfig } from '../../inventory/shop/ShopConfig.ts';
import type { ListedGood } from '../../inventory/shop/ShopViewModel.ts';
import { CommonUtils } from '../../ui/popups/CommonUtils.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { ActViewModelBase } from '../framework/ActViewModelBase.ts';
import type { CombineShopModel } from './CombineShopModel.ts';

const LACKS = 514;

export class CombineShopViewModel extends ActViewModelBase<CombineShopModel> {
  static getInst(): CombineShopViewModel {
    return singleton(CombineShopViewModel);
  }

  constructor() {
    super(10052);
  }

  get combineShopDataVo() {
    return this.getModel().data;
  }

  get pageId(): number {
    return this.combineShopDataVo?.vo.s ?? 0;
  }

  get showPageId(): number {
    return Number(ShopConfig.getShopDatas(this.pageId)?.belongpage ?? 0);
  }

  get page() {
    return ShopConfig.getPage(this.showPageId);
  }

  get record() {
    return user.shop.getShop(this.showPageId);
  }

  /** All that the page can offer. */
  get rewardShowList(): ListedGood[] {
    const { page } = this;
    if (!page) return [];
    const { pageid: pageId } = page;
    return ShopConfig.getPageSection(page.page).map((good) => ({ ...good, id: `${pageId} ${good.index}`, pageId, isNew: false }));
  }

  /** What it offers now; goods with a place of their own are put there. */
  get shopShowList(): ListedGood[] {
    const all = this.rewardShowList;
    const offered = this.record?.gs ? this.record.gs.flatMap((index) => all.find((good) => good.index === index) ?? []) : all;
    const list: ListedGood[] = [];
    for (const good of offered.filter(shopPassLevelFilter).sort((a, b) => (a.reflashsign ?? 0) - (b.reflashsign ?? 0))) {
      list.splice(good.reflashsign ? good.reflashsign - 1 : list.length, 0, good);
    }
    return list;
  }

  /** Whether the next refresh costs something. */
  get isPaid(): boolean {
    const reset = this.page?.reset;
    return reset !== undefined && this.record !== undefined && (this.record.rn ?? 0) >= reset;
  }

  get refreshCost(): Pair | undefined {
    return this.page && services.shop.computedRefreshCost(this.page);
  }

  refresh(): unknown {
    const { refreshCost } = this;
    if (this.isPaid && refreshCost && !CommonUtils.computedGoods(refreshCost[0], refreshCost[1])) return ToastUtils.show(LACKS);
    return user.shop.refresh(this.showPageId, true);
  }
}
