/*
 * Shows what the player holds behind a row of tabs, with a fragment for each page. The fragments
 * are registered once, and each opening builds the tabs anew and selects a page through them. The
 * page on show is kept in services.bag.bagSel, which changeView sets and which closing, the way
 * back and the choice of a kind all read. Leaving a page also closes its new items.
 */
import { tr1, i18n } from '../../core/i18n.ts';
import { BagPage } from '../../core/items/Item.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { route } from '../../core/route.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { openView } from '../../core/views.ts';
import type { Group } from '../../engine/components/Group.ts';
import { observer } from '../../engine/state.ts';
import { App } from '../../framework/App.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { CommonUtils } from '../../ui/popups/CommonUtils.ts';
import type { FragmentClass } from '../../ui/views/FragmentTransaction.ts';
import { UIView } from '../../ui/views/UIView.ts';
import { BagSetRedView } from './BagSetRedView.ts';
import { BagFragmentView, BagItemListView, BagPropView, Page } from './pages.ts';
import { ResourceBoxView } from './ResourceBoxView.ts';

const BAG = 2;
const WORKSHOP = 2601;
const Text = { full: 417, settings: 949 } as const;
const TAB = { height: 64, gap: 6 };
/**
 * By page id; a page not named here gets BagItemListView.
 */
const PAGES: Readonly<Record<number, FragmentClass>> = { 1: ResourceBoxView, 2: BagPropView, 3: BagFragmentView };

/**
 * The resource page looks at the number held of each box, since a listed box may have a count of
 * 0. Elsewhere a list that isn't empty is enough.
 */
const isHeld = (page: number) => page === BagPage.Res
  ? user.bag.getResBoxItems().some(({ id }) => Number(user.bag.getCount(id)) > 0) : Boolean(user.bag.getCategoryMap(page)?.length);

/** The first page on which something waits, or at least something lies. */
const pageToSee = () => services.bag.bag_AllTabReds.find(({ redFlag }) => redFlag)?.id ?? user.bag.pages.find(({ id }) => isHeld(id))?.id ?? BagPage.Res;

/** A page, and maybe the kind of things to see on it. */
export interface BagPlace {
  pageId: number;
  kind?: number;
}

export interface BagView extends Skins.BagSkin {}

/** All that the player holds, page by page. */
@UIDef('skins.BagSkin', 'UI_Main')
export class BagView extends UIView {
  override getContainer(): Group {
    return this.container;
  }

  override wayBack() {
    // Read now rather than on the way back, when another opening may have reset it. If it is
    // undefined, open picks a page itself.
    const { bagSel: pageId } = services.bag;
    return () => openView('BagView', { pageId });
  }

  protected override init(): void {
    super.init();
    for (const { id } of user.bag.pages) this.getTransaction().add(id, PAGES[id] ?? BagItemListView);
    for (const part of [this.btnSet, this.labSet]) part.addComponent(Click).trigger = () => this.onSet();
  }

  /** Unless a page is wished, one that has something to see. */
  override open({ pageId = pageToSee(), kind }: Partial<BagPlace> = {}): void {
    super.open();
    services.home.setCurClickId(BAG);
    const { pages } = user.bag;
    // Gaps lie only between tabs: five pages in a width of 650 leave 626, so each is 125 wide,
    // rounded down to fit.
    const width = Math.floor((this.tabView.width - TAB.gap * (pages.length - 1)) / pages.length);
    this.tabView.setGap(TAB.gap);
    this.tabView.setBtnHashData(pages.map(({ id, name }) => (
      { id, name, tabBtnData: { width, height: TAB.height, labSize: 24 }, onButtonClick: this.changeView }
    )));
    // Set before selectView picks the first page below.
    this.tabView.checkSuccess = (index) => this.#hasRoom(index);
    // Forgets the page of the last visit, or changeView would take this opening for a change away
    // from it and close its new items.
    services.bag.bagSel = undefined;
    this.selectView(pageId, kind);
    this.labSet.textFlow = tr1(Text.settings);
    // Without a chapter the player counts as being at 0.
    this.grpSet.visible = (user.levels.chapter?.id ?? 0) >= Number(ItemConfig.getInitValue('reddotopen'));
  }

  override close(): void {
    services.home.restCurClickId(BAG);
    const { bagSel } = services.bag;
    services.bag.closeAllNewItem(bagSel);
    // No page may have been shown, and then there is no fragment to hide.
    if (bagSel !== undefined) this.getTransaction().hide(bagSel);
    this.tabView.dispose();
    super.close();
  }

  /** A page, and on it all of one kind. */
  selectView(id: number, kind?: number): void {
    // An unknown id gives -1, which becomes the first tab.
    this.tabView.onButtonClick(Math.max(0, user.bag.pages.findIndex((page) => page.id === id)));
    // Taken from bagSel and not from id, as the page on show may be another than the one asked
    // for.
    const page = this.getTransaction().getFragment(services.bag.bagSel ?? BagPage.Res);
    if (kind !== undefined && page instanceof Page) page.selectKind(kind);
  }

  /**
   * An arrow function, because the tabs call it without its view.
   */
  readonly changeView = (index: number): number => {
    const { id } = user.bag.pages[index];
    const { bag } = services;
    // Must come before bagSel moves on, as it needs the page being left. Tapping the current tab
    // again closes nothing.
    if (bag.bagSel !== undefined && bag.bagSel !== id) bag.closeAllNewItem(bag.bagSel);
    bag.bagSel = id;
    this.getTransaction().show(id);
    return index;
  };

  @observer protected updateTabBtnRed(): void {
    for (const { id, redFlag } of services.bag.bag_AllTabReds) this.tabView.updateReddotTab(id, redFlag, 0, 0);
  }

  onSet(): void {
    App.ViewMgr.open(BagSetRedView);
  }

  /** A page that is too full offers the workshop instead. */
  #hasRoom(index: number): boolean {
    const { id, name, tipssum } = user.bag.pages[index];
    // A tipssum of 0 or less sets no limit. At 200, a page with 199 entries opens and one with 200
    // is refused.
    if (tipssum <= 0 || (user.bag.getCategoryMap(id)?.length ?? 0) < tipssum) return true;
    CommonUtils.showCommonTipView({ tipStr: i18n(Text.full, name), okCallBack: () => void route(WORKSHOP) });
    return false;
  }
}
