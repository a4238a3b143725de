/*
 * Lists the goods of one kind that can be taken apart or melted, lets the player choose among
 * them, shows what the choice would bring and hands it to `services.work`. Opening makes filters
 * and tabs; turning to a tab sets page and filter, then `updateList` builds the entries and
 * `updateGain` draws what follows from them. Taps on goods arrive as events and end in
 * `updateGain`, too. While `work.clickRongLian` is true the list stands still, until `play` lets
 * it follow the goods again. Subclasses can change the requests and the limit of the choice.
 */
import { observable, untracked } from 'mobx';
import { EventMgr } from '../../boot/EventMgr.ts';
import { checkSystemOpenCondition } from '../../core/gates/gates.ts';
import { GameEvent } from '../../core/GameEvent.ts';
import { i18n } from '../../core/i18n.ts';
import type { ItemRow } from '../../core/items/Item.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { services } from '../../core/services.ts';
import { keyValues } from '../../core/tables/keyValues.ts';
import { user } from '../../core/user.ts';
import { HorizontalLayout, TileLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { App } from '../../framework/App.ts';
import { Click, holdsUp } from '../../framework/behaviors/Click.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { largePicture } from '../../ui/items/GainCard.ts';
import { fillGaps } from '../../ui/lists/fillGaps.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { UIUtils } from '../../ui/UIUtils.ts';
import { Fragment } from '../../ui/views/Fragment.ts';
import { WorkSelectItem } from '../../ui/widgets/WorkSelectItem.ts';
import { WorkConfig } from './WorkConfig.ts';
import { WorkEvent, WorkOpt, WorkQualityConst, WorkType } from './WorkConst.ts';
import { WorkGainItem } from './WorkGainItem.ts';
import { WorkItem } from './WorkItem.ts';
import type { Offer } from './offers.ts';
import type { WorkEntry } from './WorkViewModel.ts';

const Text = { empty: 1075, melt: 1051, meltAll: 1052, takeAllApart: 1092 } as const;
const CELLS = 5;
const GRID = { columns: 4, gapH: 52, gapV: 20, paddingLeft: 12, paddingTop: 6 };
const GAIN = { width: 545, each: 120, gap: 25, most: 4 };
/** The button alone, and beside the one for everything. */
const BUTTON_X = { alone: 270, beside: 430 };
/**
 * Counted from WORK_SMELT_CALLBACK, not from the tap on the button; until then the melted goods
 * keep their places in the list.
 */
const BURNS_MS = 500;
/** They lie there while nothing is chosen. */
const TOOLS = 'good_tools_png';
const TAB = { gap: 6, height: 60 };

/** A thing as large as the page shows it. */
interface Shown extends ItemRow {
  skin?: number;
  showicon?: string;
}

/** A piece, or a whole stack. */
const keyOf = ({ itemData, extra }: Offer) => `${itemData.id}:${extra?.uid}`;
/**
 * Sorted, so that the same goods in another order give the same text; `fillGaps` may have moved
 * things. The count is part of it: a stack that grows from 7 to 12 keeps its key but changes this
 * text.
 */
const listOf = (goods: readonly Offer[]) => goods.map((offer) => `${keyOf(offer)}:${offer.count}`).toSorted().join();

export interface WorkView extends Skins.WorkViewSkin {}

/** A kind of goods: what there is, what is chosen, and what that brings. This page is for equipment. */
@UIDef(['skins.WorkViewSkin', 'skins.WorkItemSkin'])
export class WorkView extends Fragment {
  readonly curType: number;
  /**
   * Undefined from `open` until the first tab is chosen; `updateList` and both observers do
   * nothing meanwhile.
   */
  @observable accessor curPage: number | undefined = undefined;
  /**
   * Not observable: whoever changes it has to call `updateList`, as `#filterBy` and `#turnTo` do.
   */
  qualityList: readonly number[] = [];
  /**
   * `isSel` of its entries is the choice itself; `curSelectNum` just counts it, so the two have to
   * change together.
   */
  showList: WorkEntry[] = [];
  curSelectNum = 0;
  curSelectMax = 4;
  #goods!: ListBind<WorkItem>;
  #gains!: ListBind<WorkGainItem>;

  constructor(type: number) {
    super(type);
    this.curType = type;
  }

  protected get work() {
    return services.work;
  }

  override onCreateView(): void {
    super.onCreateView();
    this.rongBtn.label = i18n(Text.melt);
    this.rongAllBtn.label = i18n(Text.meltAll);
    this.disAllBtn.label = i18n(Text.takeAllApart);
    this.disBtn.onclick = async () => {
      await this.takeApart();
      this.followGoods();
    };
    this.disAllBtn.onclick = () => this.work.meltResolveAll(this.curType, this.curPage!, this.showList);
    this.rongBtn.onclick = () => this.#melt(false);
    this.rongAllBtn.onclick = () => this.#melt(true);
    this.#goods = this.showGrp.addComponent(ListBind).initialize({
      render: WorkItem, renderSkin: 'skins.WorkItemSkin', tileDist: 1,
      layout: new TileLayout(GRID),
    });
    // what is on its way still counts as chosen
    holdsUp(this.disBtn, this.showGrp);
    this.#gains = this.gainGrp.addComponent(ListBind)
      .initialize({ render: WorkGainItem, layout: new HorizontalLayout({ gap: GAIN.gap }) });
  }

  override open(): void {
    this.curSelectMax = WorkConfig.getInitValue('maxEquip');
    for (let cell = 0; cell < CELLS; cell++) {
      const filter = this.selectGrp.addChild(new WorkSelectItem());
      filter.addComponent(Click).trigger = () => this.#filterBy(filter);
    }
    this.curPage = undefined;
    this.work.endSmelt();
    this.noneGrp.hide();
    this.showList = [];
    this.#goods.setListData([]).itemList.scrollToTop();
    EventMgr.inst.on(WorkEvent.WORK_ITEM_SELECT, this.itemClickFunc, this);
    EventMgr.inst.on(GameEvent.WORK_SMELT_CALLBACK, this.play, this);
    this.#makeTabs();
  }

  /**
   * Undoes what `open` registered. The first tab may still be waiting for its frame; without the
   * removal it would be chosen in a closed page.
   */
  override close(): void {
    EventMgr.inst.remove(WorkEvent.WORK_ITEM_SELECT, this.itemClickFunc, this);
    EventMgr.inst.remove(GameEvent.WORK_SMELT_CALLBACK, this.play, this);
    App.TimerMgr.remove(this.#chooseFirstTab, this);
    this.selectGrp.removeChildren();
    this.tabView.dispose();
  }

  /** Lists anew what the filter lets through, unless something still burns. */
  updateList(chosen: ReadonlySet<string> = new Set()): void {
    const { curPage, curType, work } = this;
    if (curPage === undefined || work.clickRongLian) return;
    // Entries are made anew each time, so a choice survives by its key in `chosen`; without that
    // set nothing is chosen.
    const goods = work.getViewShowList(curType, curPage, this.qualityList).map((vo) => ({ isSel: chosen.has(keyOf(vo)), vo, curType, curPage }));
    // What was there keeps its place, and the last ones fill the gaps: of six things without the
    // first two, the sixth and the fifth take places 0 and 1.
    this.showList = fillGaps(this.showList, goods, ({ vo }) => keyOf(vo));
    const [first] = this.showList;
    this.curSelectNum = this.showList.filter(({ isSel }) => isSel).length;
    this.#goods.setListData(this.showList);
    this.skinState = first ? 'full' : 'empty';
    if (first) this.noneGrp.hide();
    else this.noneGrp.show(i18n(Text.empty));
    this.updateGain(first);
  }

  /**
   * Reads the filters' values from `cell.name`, so `#turnTo` must have set the names before it
   * sets `curPage`. Outside the resetting of heroes the dots are switched off, not left as they
   * were.
   */
  @observer protected updateState(): void {
    const { curPage, curType, work } = this;
    if (curPage === undefined) return;
    for (const { id, redFlag } of work.getBtnTabReds(curType)) this.tabView.updateReddotTab(id, redFlag);
    const canReset = curType === WorkType.WORK_HERO && curPage === WorkOpt.WORK_DIS;
    for (const cell of this.#cells) {
      cell.updateRed(canReset && work.isShowHeroDisRedByQuality(WorkQualityConst.expand(Number(cell.name))));
    }
  }

  /** What comes or goes does so in the list, also when the reply that told of it got lost. What is chosen stays so. */
  @observer protected followGoods(): void {
    const { curPage, curType, qualityList, work } = this;
    if (curPage === undefined || work.clickRongLian) return;
    const there = listOf(work.getViewShowList(curType, curPage, qualityList));
    const chosen = new Set(this.showList.filter(({ isSel }) => isSel).map(({ vo }) => keyOf(vo)));
    // `updateList` reads more than is compared here; `untracked` keeps that from becoming a reason
    // for this observer to run again.
    if (there !== listOf(this.showList.map(({ vo }) => vo))) untracked(() => this.updateList(chosen));
  }

  protected takeApart(): unknown {
    return this.work.meltResolve(this.curType, this.curPage!, this.showList, false);
  }

  protected melt(isAll: boolean): unknown {
    const { curType, curPage, showList, work } = this;
    return isAll ? work.meltSmeltAll(curType, curPage!, showList) : work.meltSmelt(curType, curPage!, showList, false);
  }

  get #cells() {
    return this.selectGrp.children as WorkSelectItem[];
  }

  #makeTabs() {
    const { tabView, work, curType } = this;
    const tabs = work.btnTabDatas;
    const names = work.getTabNameByType(curType);
    // There is one gap fewer than tabs: two tabs in a width of 500 get (500 - 6) / 2 = 247 each.
    const width = Math.floor((tabView.width - TAB.gap * (tabs.length - 1)) / tabs.length);
    tabView.setGap(TAB.gap);
    tabView.setBtnHashData(tabs.map(({ id }, place) => ({
      id, name: names[place], tabBtnData: { width, height: TAB.height },
      onButtonClick: (index: number) => {
        // A tap on the open tab would otherwise throw away the choice.
        if (id !== this.curPage) this.#turnTo(id);
        return index;
      },
    })));
    tabView.checkSuccess = (index) => this.checkChangeView(tabs[index].id);
    App.TimerMgr.doFrame(1, 1, this.#chooseFirstTab, this);
  }

  checkChangeView(page: number): boolean {
    const system = this.work.getSystemIdByTypeAndPage(this.curType, page);
    return !system || checkSystemOpenCondition(system);
  }

  readonly #chooseFirstTab = () => this.tabView.onButtonClick(0);

  /**
   * The order counts: filter names, `qualityList` and the empty list come before `curPage`,
   * because setting the observable can wake observers that read them. `updateList` comes last,
   * since it needs the new page.
   */
  #turnTo(page: number) {
    const { work, curType } = this;
    const texts = work.getSelectQualityI18n(curType, page);
    const values = work.getSelectQualityTypes(curType, page);
    this.#cells.forEach((cell, place) => {
      cell.name = String(values[place]);
      cell.visible = cell.inLayout = texts[place] !== 0;
      if (texts[place]) cell.updateName(i18n(texts[place]));
      cell.updateSelect(place === 0);
    });
    this.qualityList = work.getSelectQualityFirstTypes(curType, page);
    this.showList = [];
    this.curPage = page;
    this.#showPage(page);
    this.#goods.itemList.scrollToTop();
    this.updateList();
  }

  #showPage(page: number) {
    const { work, curType, disBtn, disAllBtn } = this;
    const isMelting = page === WorkOpt.WORK_RONGLIAN;
    this.rongBtn.visible = this.rongAllBtn.visible = isMelting;
    disBtn.visible = !isMelting;
    disBtn.label = work.getDisName(curType);
    disAllBtn.visible = work.getDisCanAllDis(curType, page);
    disBtn.x = disAllBtn.visible ? BUTTON_X.beside : BUTTON_X.alone;
    this.descTxt.text = work.getDescStr(curType, page);
    this.tipsTxt.text = work.getTipsStr(curType, page);
    this.titleImg.source = work.getTitleSource(curType, page);
  }

  /**
   * The list is emptied before `updateList`, or `fillGaps` would keep places from the last filter.
   * The choice is dropped, too, as no keys are handed on.
   */
  #filterBy(chosen: WorkSelectItem) {
    for (const cell of this.#cells) cell.updateSelect(cell === chosen);
    this.qualityList = WorkQualityConst.expand(Number(chosen.name));
    this.showList = [];
    this.#goods.itemList.scrollToTop();
    this.updateList();
  }

  itemClickFunc({ data: entry }: { data: WorkEntry }) {
    // other windows have cells of the same kind
    if (!this.showList.includes(entry)) return;
    // The limit holds for taking apart, not for melting. A chosen entry skips this branch, so it
    // can be given up even when the limit is reached. With a limit of 4 the fifth choice brings
    // the hint; with 1 the count goes back to 0 and then to 1 again.
    if (!entry.isSel && entry.curPage === WorkOpt.WORK_DIS && this.curSelectNum >= this.curSelectMax) {
      if (this.curSelectMax > 1) {
        this.work.showMaxTips();
        return;
      }
      // of those who go one at a time, the one who was tapped last is meant
      for (const other of this.showList) other.isSel = false;
      this.curSelectNum = 0;
    }
    entry.isSel = !entry.isSel;
    this.curSelectNum += entry.isSel ? 1 : -1;
    this.#goods.itemList.replaceDataSource();
    this.updateGain(entry);
  }

  /**
   * `latest` is the entry just tapped, or the first of a new list. If it isn't chosen, the large
   * picture falls back to the last chosen one.
   */
  updateGain(latest: WorkEntry | undefined) {
    const { curType, curPage, showList } = this;
    const gains = keyValues.toPairList(this.work.getGainListByPage(curType, curPage!, showList, true));
    const { width, each, gap, most } = GAIN;
    // As wide as its cells while they are few: two take 2 * (120 + 25) - 25 = 265, without a gap
    // behind the last. None, or more than `most`, get the full width.
    this.gainGrp.width = gains.length && gains.length <= most ? gains.length * (each + gap) - gap : width;
    this.#gains.setListData(gains);
    const isIdle = !showList.some(({ isSel }) => isSel);
    this.noGainTxt.text = isIdle && showList.length ? this.work.getNoneChosenStr(curType, curPage!) : '';
    for (const button of [this.disBtn, this.rongBtn]) UIUtils.setGrayFilter(button, isIdle);
    for (const button of [this.disAllBtn, this.rongAllBtn]) UIUtils.setGrayFilter(button, !showList.length);
    this.#showLarge(latest?.isSel ? latest : showList.findLast(({ isSel }) => isSel));
  }

  /** The thing itself stands in the workshop; of a fragment, what it makes. */
  #showLarge(entry: WorkEntry | undefined) {
    const item = entry?.vo.itemData;
    const thing = (item?.herocheck ? ItemConfig.getData(item.herocheck) : item) as Shown | undefined;
    this.figure.show(thing && (user.hero.getHero(thing.id)?.skin ?? thing.skin));
    // Three cases: a thing without a skin shows its picture, one with a skin leaves the place to
    // `figure`, and with nothing chosen the tools lie there.
    this.imgThing.source = thing && !thing.skin ? thing.showicon ?? largePicture(thing) : thing ? undefined : TOOLS;
  }

  #melt(isAll: boolean) {
    if (this.work.clickRongLian) return undefined;
    // Set before the request leaves, so that a second tap returns above and `updateList` waits
    // until the fire is out.
    this.work.clickRongLian = true;
    // what is chosen before the reply isn't melted yet
    for (const entry of this.showList) entry.isMelted = entry.isSel;
    return this.melt(isAll);
  }

  /**
   * Has to call `endSmelt` before `followGoods`, which returns at once while `clickRongLian` is
   * true.
   */
  async play() {
    await App.TimerMgr.sleep(BURNS_MS);
    // the next page has begun anew, and may have its own fire
    if (this.isClosed) return;
    this.work.endSmelt();
    this.followGoods();
  }
}

/** Heroes are set back one at a time, and their fragments melted. */
@UIDef(['skins.WorkViewSkin', 'skins.WorkItemSkin'])
export class WorkHeroView extends WorkView {
  override open(): void {
    super.open();
    // After `super.open()`, which sets the limit from the table. With 1, another tap moves the
    // choice instead of showing the hint.
    this.curSelectMax = 1;
  }

  protected override takeApart(): unknown {
    return this.work.meltHeroResolve(this.curPage!, this.showList);
  }

  protected override melt(isAll: boolean): unknown {
    const { curType, curPage, showList, work } = this;
    return isAll ? work.meltHeroSmeltAll(curType, curPage!, showList) : work.meltHeroSmelt(curType, curPage!, showList, false);
  }
}

/**
 * Changes nothing in `WorkView`: the type given to the constructor goes along with each request
 * and tells the kinds apart.
 */
@UIDef(['skins.WorkViewSkin', 'skins.WorkItemSkin'])
export class WorkDeployView extends WorkView {}

/**
 * Differs from `WorkView` in the requests for melting; taking apart goes through the inherited
 * `takeApart` with its own type.
 */
@UIDef(['skins.WorkViewSkin', 'skins.WorkItemSkin'])
export class WorkHeroArmsView extends WorkView {
  protected override melt(isAll: boolean): unknown {
    const { curType, curPage, showList, work } = this;
    return isAll
      ? work.meltHeroArmsSmeltAll(curType, curPage!, showList) : work.meltHeroArmsSmelt(curType, curPage!, showList, false);
  }
}
