/*
 * Builds the bag's pages on one base class that owns the list, the strip of kinds and the refresh.
 * Subclasses supply icons() and, where a page has kinds, tabs(), reds() and changeView(). A tap on
 * a kind goes through changeView to update(true), which lays the icons out afresh, while events
 * and observed state go through update(), which starts from the last layout. The chosen kind lives
 * in the shared view model, not in the page.
 */
import { EventMgr } from '../../boot/EventMgr.ts';
import { GameEvent } from '../../core/GameEvent.ts';
import { i18n } from '../../core/i18n.ts';
import { type BagItemVo, type ItemRow } from '../../core/items/Item.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { RESIZED } from '../../engine/events.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import type { CommIconData } from '../../ui/icons/CommIconData.ts';
import { ARROW_HEIGHT } from '../../ui/lists/ListArrows.ts';
import { fillGaps } from '../../ui/lists/fillGaps.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import type { TabEntry } from '../../ui/tabs/GameInnerTabPrefab.ts';
import { Fragment } from '../../ui/views/Fragment.ts';
import { BagItemView, ROW_HEIGHT, rowsOf } from './BagItemView.ts';

/**
 * Counts as the smallest gap when rows are fitted, and is the gap itself when no more than one row
 * fits.
 */
const LEAST_GAP = 4;
const EMPTY = 1033;
const SUB_TAB = { height: 56, gap: 6 };
const EQUIP_FRAGMENT = 2;
const HERO_ARMS_FRAGMENT = 6;
const CAN_COMPOSE = 'jb_fonts_khc_png';

export interface Page extends Skins.BagPageSkin {}

/** What the bag's pages have in common: kinds of items above, rows of icons below. */
export abstract class Page extends Fragment {
  protected list!: ListBind<BagItemView>;
  /**
   * The list holds this same object, so #spread changes the spacing by setting its gap.
   */
  readonly #rows = new VerticalLayout();
  /**
   * The last layout as fillGaps returned it. The next refresh starts from it to keep things in
   * place.
   */
  #shown: readonly CommIconData[] = [];

  protected get viewModel() {
    return services.bag;
  }

  /**
   * The list comes first because the tab handlers end in update, which returns at once while there
   * is none. The press at the end makes the first choice of kind. A page without tabs leaves
   * early, with its list moved up into the room of the strip.
   */
  override onCreateView(): void {
    super.onCreateView();
    this.list = this.grpList.addComponent(ListBind)
      .initialize({ render: BagItemView, layout: this.#rows, isShowExtend: true });
    this.grpList.on(RESIZED, this.#spread, this);
    // The listener covers later changes of size only, so the present height is handled by hand.
    this.#spread();
    const tabs = this.tabs();
    this.tabView.visible = tabs.length > 0;
    if (!tabs.length) {
      this.grpList.top = 0;
      return;
    }
    // The gaps between tabs come off first, and rounding down keeps the strip within its width:
    // 600 wide with 4 tabs gives (600 - 18) / 4 = 145.5, so 145 each.
    const { width, gap } = { width: Math.floor((this.tabView.width - SUB_TAB.gap * (tabs.length - 1)) / tabs.length), ...SUB_TAB };
    this.tabView.setGap(gap);
    this.tabView.setBtnHashData(tabs.map((tab) => ({
      ...tab, tabBtnData: { ...tab.tabBtnData, width, height: SUB_TAB.height, labSize: 20 },
      onButtonClick: (index: number) => {
        this.changeView(tab.id);
        this.list.itemList.scrollToTop();
        return index;
      },
    })));
    // on the first kind of which something waits
    this.tabView.onButtonClick(Math.max(0, this.reds().findIndex(({ redFlag }) => redFlag)));
  }

  /**
   * A kind that no tab has gives -1, which Math.max turns into 0, the first tab.
   */
  selectKind(kind: number): void {
    this.tabView.onButtonClick(Math.max(0, this.tabs().findIndex(({ id }) => id === kind)));
  }

  /**
   * Update with true drops the old places, so the page starts in its proper order. The two
   * listeners are taken off again in close, with the same function and the same this.
   */
  override open(): void {
    EventMgr.inst.on(GameEvent.UPDATA_BOX_RED, this.onResume, this);
    EventMgr.inst.on(GameEvent.UPDATE_EQUIP_RED, this.onResume, this);
    this.update(true);
    this.list.itemList.scrollToTop();
  }

  override close(): void {
    EventMgr.inst.remove(GameEvent.UPDATA_BOX_RED, this.onResume, this);
    EventMgr.inst.remove(GameEvent.UPDATE_EQUIP_RED, this.onResume, this);
  }

  override onResume(): void {
    this.update();
  }

  /**
   * Passes no true, so a change in what is followed refreshes the icons without reordering the
   * page.
   */
  @observer protected follow(): void {
    this.update();
  }

  @observer protected updateTabBtnRed(): void {
    for (const { id, redFlag } of this.reds()) this.tabView.updateReddotTab(id, redFlag, 0, 0);
  }

  /** In order when the page opens, or another kind. From then on each thing lies where it lay: the next tap is for it, and may use it up. */
  update(isNew = false): void {
    // A refresh can arrive before onCreateView has made the list.
    if (!this.list) return;
    // The key joins item id and uid, so two pieces of the same item remain two things. With isNew
    // the former layout is empty and the order of icons() stands.
    const icons = fillGaps(isNew ? [] : this.#shown, this.icons(), ({ itemData, extra }) => `${itemData?.id} ${extra?.uid}`);
    this.#shown = icons;
    this.list.setListData(rowsOf(icons));
    if (icons.length) this.hint.hide();
    else this.hint.show(i18n(EMPTY));
  }

  /** The last row above the arrow is whole, with its names. */
  #spread() {
    // One gap is added to the height because n rows have only n - 1 gaps. With rows of 100 and 450
    // to fill, 454 / 104 gives 4 rows, and the 50 left over makes three gaps of about 16.7. A
    // single row would divide by zero, hence the fixed gap.
    const height = this.grpList.height - ARROW_HEIGHT;
    const rows = Math.floor((height + LEAST_GAP) / (ROW_HEIGHT + LEAST_GAP));
    this.#rows.gap = rows > 1 ? (height - rows * ROW_HEIGHT) / (rows - 1) : LEAST_GAP;
  }

  protected tabs(): readonly TabEntry[] {
    return [];
  }

  protected reds(): readonly { id: number; redFlag: boolean }[] {
    return [];
  }

  protected changeView(_kind: number): void {}

  /**
   * A category with nothing in it may come back undefined, which counts as an empty page.
   */
  protected entries(): BagItemVo[] {
    return user.bag.getCategoryMap(this.id) ?? [];
  }

  protected abstract icons(): CommIconData[];
}

/** Props, by kind. */
@UIDef('skins.BagPageSkin')
export class BagPropView extends Page {
  /**
   * These are instance fields that hide the methods of Page. They exist only once its constructor
   * has finished, so that constructor must not call them.
   */
  protected override tabs = () => this.viewModel.propViewTabDatas;
  protected override reds = () => this.viewModel.bag_PropReds;

  /**
   * Leaving the page cancels the red of the kind last looked at, or of 0 if none was chosen.
   */
  override close(): void {
    super.close();
    this.viewModel.cancelItemRed(this.viewModel.propSel ?? 0);
  }

  protected override changeView(kind: number): void {
    const { viewModel } = this;
    // Runs before propSel is overwritten, as it needs the kind being left. The first choice and a
    // second tap on the same kind cancel nothing.
    if (viewModel.propSel !== undefined && viewModel.propSel !== kind) viewModel.cancelItemRed(viewModel.propSel);
    viewModel.propSel = kind;
    this.update(true);
  }

  protected override icons(): CommIconData[] {
    const { propSel } = this.viewModel;
    // Kind 0 or undefined lets everything through, while 3 keeps only items whose classify is 3.
    // As a bare callback, createItem gets no this from map.
    return this.entries().filter(({ config }) => !propSel || config?.classify === propSel).map(this.viewModel.createItem);
  }
}

/** Fragments, by what they are of. What can be made now comes first. */
@UIDef('skins.BagPageSkin')
export class BagFragmentView extends Page {
  protected override tabs = () => this.viewModel.fragmentViewTabDatas;
  protected override reds = () => this.viewModel.bag_FragReds;

  override close(): void {
    super.close();
    this.viewModel.cancelFragmentRed(this.viewModel.fragmentSel ?? 1);
  }

  protected override changeView(kind: number): void {
    const { viewModel } = this;
    // As with props, the red goes from the kind being left, so this must come before the new one
    // is stored.
    if (viewModel.fragmentSel !== undefined && viewModel.fragmentSel !== kind) viewModel.cancelFragmentRed(viewModel.fragmentSel);
    viewModel.fragmentSel = kind;
    this.update(true);
  }

  protected override icons(): CommIconData[] {
    // Unlike props there is no kind for everything: before a choice is made, 1 is used and
    // filtered by.
    const { fragmentSel = 1 } = this.viewModel;
    // The sort subtracts booleans as 1 and 0, so red ones lead. It is stable: with a plain, b red,
    // c plain, d red the result is b, d, a, c.
    return this.entries()
      .filter(({ config }) => config?.child === fragmentSel)
      .map((item): CommIconData => {
        // The cast holds because an item without config has already failed the filter.
        const itemData = item.config as ItemRow;
        // Worked out once per item, since the dot, the picture and the order must agree.
        const red = this.#canCompose(itemData);
        return {
          itemData, count: item.c, isBottom: true, from: GameEvent.FROM_BAG, widgetClazz: ['isNew'],
          widget: { isNew: item.fisrtRed }, red, extra: { countryImg: red ? CAN_COMPOSE : '' },
        };
      })
      .toSorted((a, b) => Number(b.red) - Number(a.red));
  }

  /**
   * The child of the fragment picks who decides: the bag for 2, the hero arms for 6, and the view
   * model for the rest.
   */
  #canCompose(fragment: ItemRow) {
    if (fragment.child === EQUIP_FRAGMENT) return user.bag.judeCanComposeFramet(fragment);
    if (fragment.child === HERO_ARMS_FRAGMENT) return services.heroArms.canHeroArmsComposeByOne(fragment);
    return this.viewModel.canHeroComposeByOne(fragment);
  }
}

/** Equipment that nobody wears, and whatever other pages there are. */
@UIDef('skins.BagPageSkin')
export class BagItemListView extends Page {
  /**
   * Overrides no tabs, so the strip is hidden and the entries appear in the order the bag gives
   * them.
   */
  protected override icons(): CommIconData[] {
    return this.entries().map(this.viewModel.createItem);
  }
}
