import { DESIGN_HEIGHT } from '../../core/screenBorders.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { openView } from '../../core/views.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { UiImage } from '../../engine/components/UiImage.ts';
import { showsChosen } from '../../engine/display/subjects.ts';
import { standsIn } from '../../engine/display/taps.ts';
import { HorizontalLayout, TileLayout, VerticalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { App } from '../../framework/App.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { CommonUtils } from '../../ui/popups/CommonUtils.ts';
import type { TabButton } from '../../ui/tabs/TabButton.ts';
import { UIView } from '../../ui/views/UIView.ts';
import { type Shop, ShopConfig, type ShopPage } from './ShopConfig.ts';
import { ShopItemView } from './ShopItemView.ts';
import './ShopRefreshBar.ts';
import type { ListedGood } from './ShopViewModel.ts';

export interface ShopOpening {
  shop?: Shop;
  childShopId?: number;
  backFunc?: () => unknown;
}

const SHOP_BUTTON = 1;
const pageHeight = { refresh: 660, fixed: 805 };
/** The goods' share of a taller phone's room: enough for three whole rows below the bar. The rest is the shopkeeper's. */
const GOODS_SHARE = 0.73;
const WIDTH = 498;
const BOTTOM = 16;
/** Above the goods, behind the tabs. */
const SCENE_END = 19;
const COST = { width: 139, gap: 22 };
const SOLD_OUT = 1_000_000;
/** Red dots lie within their tabs, or the strip would cut them. */
const DOT = 2;
/** Room beside the name for what the shop deals in. All of them end above the place of the button that has led here. */
const SHOP_TAB = { width: 166, height: 56, labSize: 24, labelHorCen: 22 };
const SIGN = { width: 46, height: 46, left: 10, verticalCenter: 0, touchEnabled: false };
const PAGE_TAB = { height: 64, gap: 6 };
/** Frames until a new list has been laid out. */
const LAID_OUT = 2;

export interface ShopMainView extends Skins.ShopMainSkin {}

/** Shops, their pages, and the goods of the page that is chosen. */
@UIDef(['skins.ShopMainSkin', 'skins.ShopMainPopSkin'], 'UI_Popup_Top')
export class ShopMainView extends UIView {
  pageId = 0;
  shopId = 0;
  curPageData: ListedGood[] = [];
  #list!: ListBind<ShopItemView>;
  #costs!: ListBind<ShopCostItemView>;
  #backFunc: (() => unknown) | undefined;
  /** The page to show first, once. */
  #wantedPage: number | undefined;
  /** Whose rows unfolded last. */
  #unfolded = 0;

  override hasShade(): boolean {
    return true;
  }

  override wayBack() {
    const opening = { shop: ShopConfig.getShopDatas(this.shopId), childShopId: this.pageId, backFunc: this.#backFunc };
    return () => openView('ShopMainView', opening);
  }

  protected override init(): void {
    super.init();
    showsChosen(this, () => this.pageId);
    this.#list = this.grpList.addComponent(ListBind).initialize({
      render: ShopItemView, tileDist: 1, isShowExtend: true, extendTileDist: 3,
      layout: new TileLayout({ columns: 3, gapH: 9, gapV: 14, paddingTop: 8, paddingBottom: 8 }),
    });
    this.#costs = this.grpCost.addComponent(ListBind)
      .initialize({ width: WIDTH, height: 44, render: ShopCostItemView, layout: new HorizontalLayout({ gap: COST.gap }) });
    Object.assign(this.bar.btnRefresh.addComponent(Click), {
      trigger: () => this.onRefreshBefore() && this.commitRefresh(), beside: [this.grpList],
    });
  }

  override open({ shop, childShopId, backFunc }: ShopOpening = {}): void {
    super.open();
    this.#backFunc = backFunc;
    this.#wantedPage = childShopId;
    this.#unfolded = 0;
    const top = BOTTOM + pageHeight.fixed + this.#spare;
    this.tabPage.bottom = top + 8;
    this.grpRefresh.bottom = top - this.grpRefresh.height;
    this.tabShop.height = top - BOTTOM;
    this.panel.endScene(top + SCENE_END);
    this.panel.growKeeper(this.height - this.#spare);
    this.tabShop.setBtnHashData(
      services.shop.getShopList().map((tab) => ({ ...tab, tabBtnData: SHOP_TAB, onButtonClick: this.onShopSectionChange })),
      new VerticalLayout({ gap: 5 }),
    );
    for (const tab of this.tabShop.grpBtn.children as TabButton[]) {
      tab.addChildAt(Object.assign(new UiImage(ShopConfig.getShopDatas(tab.id!)?.icon), SIGN), 2);
    }
    this.tabShop.onButtonClick(Math.max(0, shop ? services.shop.getShopIndex(shop.shopid) : 0));
    services.home.setCurClickId(SHOP_BUTTON);
  }

  override close(): void {
    this.#leavePage();
    this.tabShop.dispose();
    this.tabPage.dispose();
    services.home.restCurClickId(SHOP_BUTTON);
    super.close();
  }

  /** Closed by the player: whoever led them here may go on. */
  override closeWidget(): void {
    super.closeWidget();
    const back = this.#backFunc;
    this.#backFunc = undefined;
    back?.();
  }

  readonly onShopSectionChange = (index: number): number => {
    this.#leavePage();
    this.shopId = this.tabShop.currentId ?? 0;
    const pages = services.shop.getShopPages(this.shopId);
    const { gap, height } = PAGE_TAB;
    const width = Math.floor((this.tabPage.width - gap * (pages.length - 1)) / Math.max(3, pages.length));
    this.tabPage.setBtnHashData(
      pages.map(({ pageid: id, name }) => ({ id, name, tabBtnData: { width, height }, onButtonClick: this.#turnPage })),
      new HorizontalLayout({ gap }),
    );
    this.tabPage.visible = pages.length > 1;
    this.tabPage.onButtonClick(Math.max(0, pages.findIndex(({ pageid }) => pageid === this.#wantedPage)));
    this.#wantedPage = undefined;
    services.shop.setHourRed(ShopConfig.getSysId(this.shopId) ?? 0, false);
    return index;
  };

  /** Draws the page anew whenever the server tells of it. */
  @observer protected refreshShop(): void {
    void user.shop.redObserver;
    const page = ShopConfig.getPage(this.pageId);
    if (!page) return;
    this.curPageData = services.shop.getShopItems(page);
    this.refreshShopPage(page, this.curPageData);
  }

  @observer protected updateCountDown(): void {
    void user.shop.cdObserver;
    const page = ShopConfig.getPage(this.pageId);
    if (page && this.grpRefresh.visible) this.bar.showCountDown(page);
  }

  /** Small ones: new goods are for sale, not for free. */
  @observer protected udpateReds(): void {
    for (const { id, redFlag } of services.shop.getShopListRed) this.tabShop.updateReddotTab(id, Boolean(redFlag), DOT, DOT, true);
    for (const page of services.shop.getShopPages(this.shopId)) {
      this.tabPage.updateReddotTab(page.pageid, services.shop.getShopTabRed(page), DOT, DOT, true);
    }
  }

  refreshShopPage(page: ShopPage, goods: readonly ListedGood[]): void {
    const isRefreshed = ShopConfig.isRefreshStyle(page);
    this.setRefreshStyle(isRefreshed, page);
    this.generatePageList(goods, isRefreshed ? pageHeight.refresh : pageHeight.fixed, WIDTH);
    this.updateCost(page);
  }

  generatePageList(goods: readonly ListedGood[], height: number, width: number): void {
    Object.assign(this.grpList, { width, height: height + this.#spare });
    const placed: ListedGood[] = [];
    const bySign = goods
      .toSorted((a, b) => this.getSort(a) - this.getSort(b))
      .toSorted((a, b) => (a.reflashsign ?? 0) - (b.reflashsign ?? 0));
    for (const good of bySign) placed.splice(good.reflashsign ? good.reflashsign - 1 : placed.length, 0, good);
    const places = new Map(placed.map((good, place) => [good, this.getSignSort(good, place)]));
    this.#list.setListData(placed.toSorted((a, b) => places.get(a)! - places.get(b)!));
    if (this.#unfolded === this.pageId) return;
    this.#unfolded = this.pageId;
    this.#list.itemList.scrollToTop();
    App.TimerMgr.doFrame(LAID_OUT, 1, () => this.#list.itemList?.showExtendTween(), this);
  }

  get #spare(): number {
    return Math.max(0, this.height - DESIGN_HEIGHT) * GOODS_SHARE;
  }

  setRefreshStyle(isRefreshed: boolean, page: ShopPage): void {
    this.grpRefresh.visible = isRefreshed;
    if (isRefreshed) this.bar.show(page);
  }

  updateCost({ resource }: ShopPage): void {
    const items = resource.split(',').filter(Boolean).map(Number);
    this.grpCost.width = COST.width * items.length + COST.gap * (items.length - 1);
    this.#costs.itemList.resetWH(this.grpCost.width, 44);
    this.#costs.setListData(items);
  }

  /** Whether a refresh is free or can be paid. */
  onRefreshBefore(): boolean {
    const page = ShopConfig.getPage(this.pageId);
    if (!page || !this.grpRefresh.visible) return false;
    const { rn = 0 } = user.shop.getShop(this.pageId) ?? {};
    const cost = rn >= page.reset ? services.shop.computedResetCost(page) : undefined;
    return !cost || CommonUtils.computedGoods(...cost);
  }

  /** Nobody chooses what is about to go. */
  async commitRefresh(): Promise<void> {
    this.grpList.touchChildren = false;
    try {
      await user.shop.refresh(this.pageId, true);
      // the new goods are seen first, also by who taps on steadily
      standsIn(this.bar.btnRefresh, 0);
    } finally {
      this.grpList.touchChildren = true;
    }
  }

  getSort = (good: ListedGood): number => services.shop.setExchangSort(good);

  getSignSort(good: ListedGood, place: number): number {
    return place + (services.shop.isGoodsSoldOut(good, good.pageId) ? SOLD_OUT : 0);
  }

  readonly #turnPage = (index: number): number => {
    const page = this.tabPage.currentId ?? 0;
    if (page !== this.pageId) {
      this.#leavePage();
      this.pageId = page;
      this.refreshShop();
    }
    return index;
  };

  /** The player has seen what the page listed. */
  #leavePage() {
    if (this.pageId) services.shop.setExcludsPropRed(this.pageId, this.curPageData);
    this.pageId = 0;
    this.curPageData = [];
    this.grpList.touchChildren = true;
  }
}

interface ShopCostItemView extends Skins.ShopCostItemViewSkin {}

/** What the player has of a currency. */
class ShopCostItemView extends ListRow<number> {
  constructor() {
    super();
    this.skinName = 'skins.ShopCostItemViewSkin';
  }

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.addComponent(Click).trigger = () => ItemUtils.showDetail(this.data);
  }

  protected override dataChanged(): void {
    if (!this.data) return;
    this.imgIcon.source = ItemConfig.getData(this.data)?.icon;
    this.labCount.text = BigNumUtils.format(user.bag.getCount(this.data));
  }
}
