/*
 * Runs two tabs: one composes mechas from fragments, the other takes owned ones apart and previews
 * the gains. The second tab turns on showList: filters and tab changes rebuild it, taps on cells
 * flip the marks in it, and both the preview and the decompose button read it. The lists are bound
 * once in onCreateView, while filters and listeners are added in open and taken away in close, so
 * these two must stay paired.
 */
import { EventMgr } from '../../boot/EventMgr.ts';
import { i18n } from '../../core/i18n.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { services } from '../../core/services.ts';
import { keyValues } from '../../core/tables/keyValues.ts';
import { user } from '../../core/user.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { ColorUtils } from '../../core/values/ColorUtils.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { HorizontalLayout, TileLayout } from '../../engine/layout/layouts.ts';
import { follow, observer } from '../../engine/state.ts';
import { App } from '../../framework/App.ts';
import { Click, holdsUp } from '../../framework/behaviors/Click.ts';
import { Reddot } from '../../framework/behaviors/Reddot.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { HeroUtils } from '../../heroes/HeroUtils.ts';
import { WorkEvent, WorkQuality, WorkQualityConst } from '../../inventory/workshop/WorkConst.ts';
import { WorkGainItem } from '../../inventory/workshop/WorkGainItem.ts';
import { WorkItem } from '../../inventory/workshop/WorkItem.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { fillGaps } from '../../ui/lists/fillGaps.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { UIUtils } from '../../ui/UIUtils.ts';
import { Fragment } from '../../ui/views/Fragment.ts';
import { WorkSelectItem } from '../../ui/widgets/WorkSelectItem.ts';
import { MechaConfig, type MechaRow } from './MechaConfig.ts';
import { MechaComposeTab } from './mechaKinds.ts';
import { type MechaDecomposeEntry, MechaViewModel } from './MechaViewModel.ts';

/**
 * One cell of the decompose list. The mark sits on the object itself, so showList and the list on
 * screen have to share the same entries.
 */
interface Entry {
  isSel: boolean;
  vo: MechaDecomposeEntry;
}

const Text = { decompose: 1053, held: 250, compose: 224, none: 1067, choose: 2036 } as const;
const Colour = { enough: '#53DC74', lacking: '#F43839' } as const;
const { WORK_PURPLES, WORK_ORANGE, WORK_RED, WORK_GOLD, WORK_ALL } = WorkQuality;
const FILTERS = [[1061, WORK_PURPLES], [1062, WORK_ORANGE], [1063, WORK_RED], [1064, WORK_GOLD], [1065, WORK_ALL]] as const;
/** Where a mecha stands in its cell. */
const FEET = 180;
/**
 * Up to four cells the strip is just as wide as its content: 4 * (110 + 35) - 35 = 545, which
 * still fits into 550. Five would need 690.
 */
const GAIN = { width: 550, each: 110, gap: 35, most: 4 };

export interface MechaComposeView extends Skins.MechaComposeViewSkin {}

/** New mechas from fragments, and spare ones taken apart. */
@UIDef(['skins.MechaComposeViewSkin', 'skins.MechaComposeItemSkin', 'skins.WorkItemSkin', 'skins.WorkSelectItemSkin'])
export class MechaComposeView extends Fragment {
  showList: Entry[] = [];
  qualityList: readonly number[] = [];
  readonly #model = MechaViewModel.getInst();
  #kinds!: ListBind<MechaComposeItem>;
  #owned!: ListBind<any>;
  #gains!: ListBind<WorkGainItem>;

  override onCreateView(): void {
    this.#kinds = this.composeGrp.addComponent(ListBind).initialize({
      render: MechaComposeItem, renderSkin: 'skins.MechaComposeItemSkin', tileDist: 1, arrowShow: true,
      layout: new TileLayout({ columns: 2, gapH: 12, gapV: 12 }),
    });
    this.#owned = this.showGrp.addComponent(ListBind).initialize({
      render: WorkItem, renderSkin: 'skins.WorkItemSkin', tileDist: 1, arrowShow: true,
      layout: new TileLayout({ columns: 4, gapH: 61, gapV: 20, paddingLeft: 12, paddingTop: 6 }),
    });
    this.#gains = this.gainGrp.addComponent(ListBind)
      .initialize({ render: WorkGainItem, layout: new HorizontalLayout({ gap: GAIN.gap }), arrowShow: true });
    this.btn.label = i18n(Text.decompose);
    // The whole list goes to the model, unmarked entries too; the marks in isSel tell them apart.
    this.btn.onclick = () => this.#model.mechaDeCompose(this.showList);
    holdsUp(this.btn, this.showGrp);
    this.labNoGain.text = i18n(Text.choose);
    super.onCreateView();
  }

  override open(): void {
    // The filters are made anew on every open and removed in close; without that removal they
    // would pile up.
    for (const [text, value] of FILTERS) {
      const filter = this.selectGrp.addChild(new WorkSelectItem());
      filter.updateName(i18n(text));
      filter.addComponent(Click).trigger = () => this.#filterBy(filter, value);
    }
    // The cells report taps through the global event, not through a callback of this view, so
    // #tapped has to check whether the cell is its own.
    EventMgr.inst.on(WorkEvent.WORK_ITEM_SELECT, this.#tapped, this);
    this.tabView.setGap(6);
    this.tabView.setBtnHashData(this.#model.btnComposeTabDatas);
    // Picks the last filter made, which stands for WORK_ALL only because that entry ends FILTERS.
    // Reordering the table means changing this line too.
    this.#filterBy(this.selectGrp.children.at(-1) as WorkSelectItem, WORK_ALL);
    this.#kinds.setListData(MechaConfig.getMechaBases()).itemList.scrollToTop();
    // The first tab is chosen through the frame timer and not at once. close drops the timers of
    // this view, so that a pending choice doesn't reach a closed one.
    App.TimerMgr.doFrame(1, 1, this.#chooseFirstTab, this);
  }

  override close(): void {
    App.TimerMgr.removeAll(this);
    EventMgr.inst.remove(WorkEvent.WORK_ITEM_SELECT, this.#tapped, this);
    this.tabView.dispose();
    this.#model.setCurComposeType(MechaComposeTab.MECHA_COMPOSE1);
    this.selectGrp.removeChildren();
  }

  @observer protected showTab(): void {
    // Before a tab is chosen there is no currentId, and the compose tab stands in. Exactly one of
    // the two groups is visible at a time.
    const tab = this.tabView.currentId ?? MechaComposeTab.MECHA_COMPOSE1;
    this.#model.setCurComposeType(tab);
    this.composeGrp.visible = tab === MechaComposeTab.MECHA_COMPOSE1;
    this.deComposeGrp.visible = !this.composeGrp.visible;
    if (this.deComposeGrp.visible) this.#listOwned();
  }

  @observer protected drawReds(): void {
    for (const { id, tabBtnData } of this.#model.btnComposeTabDatas) this.tabView.updateReddotTab(id, tabBtnData?.isRed ?? false);
  }

  #chooseFirstTab() {
    this.tabView.onButtonClick(0);
  }

  #filterBy(chosen: WorkSelectItem, value: number) {
    for (const filter of this.selectGrp.children as WorkSelectItem[]) filter.updateSelect(filter === chosen);
    this.qualityList = WorkQualityConst.expand(value);
    // Emptied before the rebuild, so that #listOwned starts from nothing under the new filter. The
    // qualities have to be set before it as well, since it reads them.
    this.showList = [];
    this.#listOwned();
    this.#owned.itemList.scrollToTop();
  }

  /** Every mark goes with the list. */
  #listOwned() {
    const { isHasMs } = this.#model;
    this.selectGrp.visible = this.showGrp.visible = isHasMs;
    const owned = this.#model.getDeComposeViewLists(this.qualityList).map((vo) => ({ isSel: false, vo }));
    // Entries are told apart by uid where they have one, otherwise by item id. The fresh ones all
    // come unmarked.
    this.showList = fillGaps(this.showList, owned, ({ vo }) => vo.extra?.uid ?? vo.itemData?.id);
    this.#owned.setListData(this.showList);
    this.skinState = this.showList.length ? 'full' : 'empty';
    if (this.showList.length) this.noneGrp.hide();
    else this.noneGrp.show(i18n(Text.none));
    // Comes last, because the preview is worked out from the list just built.
    this.#showGains();
  }

  #tapped({ data }: { data?: unknown }) {
    const entry = data as Entry;
    // the workshop may stand open below, with cells of the same kind
    if (!this.showList.includes(entry)) return;
    // The mark changes inside an entry while the array stays the same, so the list has to be told
    // to take its data again. The preview then follows the new marks.
    entry.isSel = !entry.isSel;
    this.#owned.itemList.replaceDataSource();
    this.#showGains();
  }

  #showGains() {
    const gains = keyValues.toPairList(this.#model.getDeComposeGainList(this.showList, true));
    const { width, each, gap, most } = GAIN;
    // Three gains take 3 * 145 - 35 = 400. None, or more than four, get the full 550.
    this.gainGrp.width = gains.length && gains.length <= most ? gains.length * (each + gap) - gap : width;
    this.#gains.setListData(gains);
    // Without gains the button is off and the label asks for a choice; both hang on the same test.
    this.labNoGain.visible = this.btn.isOff = !gains.length;
  }
}

interface MechaComposeItem extends Skins.MechaComposeItemSkin {}

/** A kind of mecha, and the fragments that it takes. */
class MechaComposeItem extends ListRow<MechaRow | undefined> {
  /**
   * The animator on show, not a view model as in the class above. It is handed back to
   * addHeroAnimator at the next change of data.
   */
  #model: ReturnType<typeof HeroUtils.addHeroAnimator>;
  /**
   * Ends the follow that redraws the cost.
   */
  #stop: (() => void) | undefined;

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.btn.label = i18n(Text.compose);
    this.btn.onclick = () => this.data && services.mecha.mechaCompose(this.data.id, 1);
    // The dot marks only kinds that the player doesn't have yet, even if the fragments would do
    // for another one.
    this.btn.addComponent(Reddot).listener = () => {
      const { data } = this;
      return data !== undefined && !services.mecha.isHasMechaByTid(data.id) && this.#isEnough;
    };
  }

  protected override dataChanged(): void {
    super.dataChanged();
    const { data } = this;
    if (!data) return;
    ColorUtils.setTextColorByQuality(this.labName, data.name, data.quality);
    this.imgFrame.source = ItemUtils.getMechaFrameByQuality(data.quality);
    // Moves the figure up by the kind's own offset: with 20 it stands at 160, with none at 180.
    this.skinGrp.y = FEET - (data.interfacepos || 0);
    this.#model = HeroUtils.addHeroAnimator(this.skinGrp, this.#model, data.skin, data.interfacescale || 1, false);
    // A row can get new data while it lives. The former follow ends first, or two of them would
    // draw the cost of one row.
    this.#stop?.();
    this.#stop = follow(() => this.#drawCost(), { name: 'MechaComposeItem' });
  }

  /**
   * Undoes what dataChanged set up: the follow ends and the animator is given back. Clearing the
   * field keeps a later dataChanged from passing on a removed animator.
   */
  protected override leftStage(): void {
    super.leftStage();
    this.#stop?.();
    HeroUtils.removeHeroAnimator(this.#model);
    this.#model = undefined;
  }

  /**
   * Needs data; the dot checks for it first, and the cost is drawn only after dataChanged has
   * found some.
   */
  get #isEnough() {
    return ItemUtils.isEnough(this.data!.fragment, this.data!.compose);
  }

  #drawCost() {
    const { fragment, compose } = this.data!;
    const isEnough = this.#isEnough;
    this.cost.icon = ItemConfig.getData(fragment)?.icon ?? '';
    const held = BigNumUtils.format(user.bag.getCount(fragment));
    this.cost.setContent(i18n(Text.held, isEnough ? Colour.enough : Colour.lacking, held, compose), 20);
    UIUtils.setGrayFilter(this.btn, !isEnough);
  }
}
