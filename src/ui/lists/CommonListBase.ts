import { ArrayCollection } from '../../engine/components/ArrayCollection.ts';
import { Component } from '../../engine/components/Component.ts';
import type { DisplayObject } from '../../engine/display/DisplayObject.ts';
import { ITEM_TAP, SCROLL_CHANGE, SCROLL_END, SCROLL_START, SCROLL_TOUCH, TOUCH_TAP } from '../../engine/events.ts';
import type { Layout } from '../../engine/layout/Layout.ts';
import { HorizontalLayout, TileLayout, VerticalLayout } from '../../engine/layout/layouts.ts';
import type { ItemTap } from '../../engine/components/List.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { stopTweens, tween } from '../../engine/animation/tweens.ts';
import { callLater } from '../../engine/loop.ts';
import { App } from '../../framework/App.ts';
import { isHeldUp } from '../../framework/behaviors/Click.ts';
import { UIUtils } from '../UIUtils.ts';
import { isAtEnd } from './isAtEnd.ts';
import { ListArrows, type ListArrowProps } from './ListArrows.ts';
import { ListEntry, type ListEntryProps } from './ListEntry.ts';
import { ListOverlay } from './ListOverlay.ts';
import { TakenRow } from './TakenRow.ts';

/** Where the rows of a class stand, whatever order a view gives them. */
export type RowOrder = (rows: readonly any[]) => any[];

export interface ListProps<Row extends ListRow = ListRow> extends ListArrowProps, ListEntryProps {
  /** Class of the rows, and their skin if they have none of their own. */
  render?: (new () => Row) & { inOrder?: RowOrder | undefined };
  renderSkin?: string;
  /** Its window asks for the rows as it opens: a ring turns in their place while they are on their way. */
  waits?: boolean;
  /** It is sorted by what players change there, such as what they wear: when it opens, and not under their finger. */
  keepsOrder?: boolean;
  /** What says that the list is empty: it shows as soon as that is known. */
  nothing?: readonly DisplayObject[];
  /** A horizontal one unless given. */
  layout?: Layout;
  /** Size of the list: that of the group it lies in. */
  width?: number;
  height?: number;
  /** For a layout in one line. */
  gap?: number;
  /** The way in which a tile layout scrolls: 1 down, 2 across. */
  tileDist?: number;
  /** Rows that hold scrollers of their own finish those when the list comes to rest. */
  isNest?: boolean;
  /** After new data, arrows and callbacks follow. */
  canScroller?: boolean;
  /** The arrow moves the list in place of a jump. */
  arrowLTween?: boolean;
  arrowRTween?: boolean;
  /** Draws the parts of all rows in three layers. */
  isSenior?: boolean;
}

export interface CommonListBase extends Skins.CommonListBaseSkin {}

type Axis = 'H' | 'V';
type Handler = (() => void) | undefined;
type ArrowHandler = ((page?: number) => void) | undefined;
type SelectHandler = ((item: any, index: number) => void) | undefined;

const DOWN = 1;
const ACROSS = 2;
const MOVE_MS = 200;
/** Ticks until new rows have been laid out. */
const LAID_OUT = 2;
/** The same within a frame: in each round what waits is called, and then laid out. */
const LAID_OUT_ROUNDS = 3;
const TRIES = 10;

/** A list in a scroller, with arrows that page it. `ListBind` makes it and gives it its data. */
export class CommonListBase extends Component {
  /** The caller's own list, never written to. */
  listData: readonly any[] = [];
  readonly dataSource = new ArrayCollection();
  readonly #props: ListProps;
  readonly #layout: Layout;
  readonly #arrows: ListArrows;
  readonly #entry: ListEntry;
  readonly #overlay: ListOverlay | undefined;
  readonly #taken: TakenRow;
  #canScroller: boolean;
  #isCanCallback = true;
  #isCanStartCallback = true;
  /** Armed by a drag, and at first. */
  #isCanChangeCallback = true;
  #endHandler: Handler;
  #startHandler: Handler;
  #changeEndHandler: Handler;
  #changeStartHandler: Handler;
  #moveHandler: Handler;
  #arrowHandler: ArrowHandler;
  #selectHandler: SelectHandler;
  /** The item that `scrollToItem` was asked for. */
  #wanted: unknown;

  constructor(props: ListProps) {
    super();
    this.skinName = 'skins.CommonListBaseSkin';
    this.#props = props;
    this.#canScroller = props.canScroller ?? true;
    this.#layout = props.layout ?? new HorizontalLayout();
    if (props.gap !== undefined && !(this.#layout instanceof TileLayout)) this.#layout.gap = props.gap;
    this.itemList.layout = this.#layout;
    this.resetWH(props.width || '100%', props.height || '100%');
    Object.assign(this.scContent, { horizontalCenter: 0, verticalCenter: 0 });
    this.#arrows = new ListArrows(this, this.#isDown, props);
    this.#entry = new ListEntry(this.scContent, this.itemList, props);
    this.#taken = new TakenRow(this.itemList, this);
    if (props.isSenior) this.#overlay = new ListOverlay(this, this.scContent, this.itemList);
  }

  // --- for `ListBind` ---

  open(): void {
    for (const [object, type, handler] of this.#listeners) object.on(type, handler, this);
  }

  initList(): void {
    const { itemList, scContent } = this;
    const { render = ListRow, renderSkin } = this.#props;
    scContent.viewport = itemList;
    Object.assign(itemList, { rendererClass: render, rendererSkin: renderSkin, source: this.dataSource });
    if (this.#layout instanceof HorizontalLayout || this.#tileDist === ACROSS) scContent.policyV = 'off';
    else if (this.#isDown) scContent.policyH = 'off';
  }

  /** Rows are as they should be at rest, and the next data plays the entry animation again. */
  reset(): void {
    this.#entry.reset();
    this.#taken.reset();
    this.#arrows.rest();
  }

  close(): void {
    this.reset();
    this.dataSource.clear();
    this.#endHandler = this.#startHandler = this.#changeEndHandler = this.#changeStartHandler = undefined;
    this.#moveHandler = this.#arrowHandler = this.#selectHandler = undefined;
    for (const [object, type, handler] of this.#listeners) object.remove(type, handler, this);
    this.#arrows.hide();
    App.TimerMgr.removeAll(this);
    this.#halt();
    stopTweens(this.scContent);
  }

  // --- data ---

  refreshList(list: readonly any[]): void {
    this.#show(list);
    if (this.#canScroller) this.#settleLater();
    if (!this.#entry.isDue) return;
    this.scContent.visible = false;
    App.TimerMgr.doFrame(1, 1, this.showExtendTween, this);
  }

  /** Whether players have taken something since it opened. */
  get isTaking(): boolean {
    return this.#taken.isTaking;
  }

  /** Rows that go on as before stay; only new ones are made. */
  extendList(list: readonly any[]): void {
    if (!this.listData.every((item, index) => item === list[index])) {
      this.refreshList(list);
      return;
    }
    for (const item of list.slice(this.listData.length)) this.addSingleItem(item);
    if (this.#canScroller) this.#settleLater();
  }

  /** New data without the entry animation. */
  changeList(list: readonly any[]): void {
    this.#show(list);
    this.scContent.visible = true;
    if (this.#canScroller) this.#settleLater();
  }

  /** Draws every row again. */
  replaceDataSource(): void {
    this.dataSource.replaceAll(this.listData);
  }

  addSingleItem(item: any): void {
    this.listData = [...this.listData, item];
    this.dataSource.add(item);
  }

  updateSingalItem(item: any, index: number): void {
    this.listData = this.listData.map((old, i) => (i === index ? item : old));
    this.dataSource.replaceAt(item, index);
  }

  getItemIndex(item: any): number {
    return this.dataSource.indexOf(item);
  }

  getListData(): readonly any[] {
    return this.listData;
  }

  getDataSource(): ArrayCollection {
    return this.dataSource;
  }

  // --- size and place ---

  /** Shares such as "100%" follow the group that the list lies in. */
  resetWH(width: number | string, height: number | string): void {
    Object.assign(this, { width, height });
  }

  getScrollV(): number {
    return this.itemList.scrollV;
  }

  getScrollH(): number {
    return this.itemList.scrollH;
  }

  /** A negative offset pushes the content down past its top. */
  setScrollV(offset: number): void {
    this.#halt();
    const { contentHeight, height } = this.itemList;
    this.itemList.scrollV = contentHeight <= height ? 0 : Math.min(offset, contentHeight - height);
    this.endScroller();
  }

  setScrollH(offset: number): void {
    this.#halt();
    this.itemList.scrollH = this.#within('H', offset);
    this.endScroller();
  }

  scrollToTop(): void {
    this.#halt();
    Object.assign(this.itemList, { scrollV: 0, scrollH: 0 });
    this.endScroller();
  }

  /** Two ticks later, when new rows are there. */
  scrollToItem(item: any): void {
    if (!item) return;
    this.scContent.stopAnimation();
    this.#wanted = item;
    App.TimerMgr.doFrame(LAID_OUT, 1, this.#scrollToWanted, this);
  }

  /** Moves to an item as soon as the rows are measured; `perRow` is for tiles. */
  scrollToItem2(index: number, duration = MOVE_MS, done?: () => void, perRow = 5): void {
    this.deploy(() => {
      const { gapV = 0 } = this.#layout as Partial<TileLayout>;
      const isTile = this.#layout instanceof TileLayout;
      const target = isTile ? Math.floor(index / perRow) * (this.#layout.typicalHeight + gapV) : index * this.#extent;
      const arrive = () => {
        done?.();
        this.endScroller();
      };
      this.#glide(this.#layout instanceof HorizontalLayout ? 'H' : 'V', target, duration, arrive, () => this.#moveHandler?.());
    });
  }

  /** Jumps to an item as soon as the rows are measured; `perLine` is for tiles: the cells of a row or column. */
  scrollToItem3(index: number, perLine = 1, reverse = false): void {
    this.deploy(() => this.#jumpTo(index, perLine, reverse));
  }

  /** The first picture of new rows shows them with this item in front, unless they take longer than a frame. */
  startAt(index: number, perLine = 1, rounds = LAID_OUT_ROUNDS): void {
    callLater(() => {
      if (rounds > 0) this.startAt(index, perLine, rounds - 1);
      else if (this.#isMeasured) this.#jumpTo(index, perLine);
      else this.scrollToItem3(index, perLine);
    });
  }

  /** Snaps a horizontal pager to the nearest item, and answers which. */
  scrollToNearItem(itemWidth?: number, duration = MOVE_MS, done?: () => void): number | undefined {
    const width = itemWidth ?? this.getItemWorH(undefined, 'W');
    if (!width) return undefined;
    const { scrollH } = this.itemList;
    const index = Math.max(0, Math.min(Math.floor(scrollH / width + 0.5), this.dataSource.length - 1));
    if (scrollH !== index * width) this.scrollToItem2(index, duration, done);
    return index;
  }

  /** How far it is from one item to the next; nothing while none is there. */
  getItemWorH(_item: unknown, side: 'W' | 'H'): number | undefined {
    const { typicalWidth, typicalHeight, gap } = this.#layout;
    if (!this.stage || !this.itemList.numChildren) return undefined;
    if (side === 'H') return typicalHeight + (this.#layout instanceof VerticalLayout ? gap : 0);
    return typicalWidth + (this.#layout instanceof HorizontalLayout ? gap : 0);
  }

  getIstop(): boolean {
    return this.#layout instanceof VerticalLayout && this.itemList.scrollV <= 0;
  }

  getIsBottom(): boolean {
    return this.isAll() && this.itemList.scrollV > 0;
  }

  /** Whether nothing is left below. */
  isAll(): boolean {
    const { scrollV, height, contentHeight } = this.itemList;
    return this.#layout instanceof VerticalLayout && isAtEnd(scrollV, height, contentHeight);
  }

  /** Runs the function once the rows have been measured, or never if that takes too long. */
  deploy(fn: () => void, tries = TRIES): void {
    const id = App.TimerMgr.doFrame(LAID_OUT, tries, () => {
      if (!this.#isMeasured) return;
      App.TimerMgr.removeByHandler(id);
      fn();
    }, this);
  }

  // --- arrows and callbacks ---

  /** Moves the arrows outward from the edges; with the other axis (1 down, 2 across) both to one side. */
  setArrowOff(offset: number, axis?: number): void {
    this.#arrows.setOff(offset, axis);
  }

  /** A red dot on an arrow: 0 up, 1 down, 2 left, 3 right. */
  showArrowRed(arrow: number, on: boolean): void {
    this.#arrows.showRed(arrow, on);
  }

  /** Whenever the list rests at its end, so also when all fits. */
  setListEndCallback(handler: Handler): void {
    this.#endHandler = handler;
  }

  /** Whenever the list rests at its start. */
  setListStartCallback(handler: Handler): void {
    this.#startHandler = handler;
  }

  /** Once when the list is made, then once for each drag. */
  setListChangeEndCallback(handler: Handler): void {
    this.#changeEndHandler = handler;
  }

  setListChangeStartHandler(handler: Handler): void {
    this.#changeStartHandler = handler;
  }

  setListMoveCallBack(handler: Handler): void {
    this.#moveHandler = handler;
  }

  /** After an arrow has paged; those to the left and right tell the page. */
  setArrowCallback(handler: ArrowHandler): void {
    this.#arrowHandler = handler;
  }

  setSelectHandler(handler: SelectHandler): void {
    this.#selectHandler = handler;
  }

  setIsCanCallback(flag: boolean): void {
    this.#isCanCallback = flag;
  }

  setIsCanStartCallback(flag: boolean): void {
    this.#isCanStartCallback = flag;
  }

  setIsCanChangeCallback(flag: boolean): void {
    this.#isCanChangeCallback = flag;
  }

  // --- scrolling on and off ---

  setNoScoller(): void {
    this.#arrows.hide();
    Object.assign(this.scContent, { policyH: 'off', policyV: 'off' });
    this.#canScroller = false;
  }

  setScrollEnable(flag: boolean): void {
    this.scContent.enabled = this.#canScroller = flag;
  }

  setScollerPolicyH(): void {
    this.scContent.policyH = 'on';
    this.#canScroller = true;
  }

  setScollerPolicyV(): void {
    this.scContent.policyV = 'on';
    this.#canScroller = true;
  }

  /** Ends a drag as if the finger were lifted. */
  scrollerFinish(): void {
    UIUtils.scrollerFinish(this.scContent);
  }

  showExtendTween(): void {
    this.#entry.play();
  }

  /** The list has come to rest: arrows and callbacks follow. */
  endScroller(isChangeEnd = true): void {
    const { itemList } = this;
    if (this.#props.isNest ?? true) {
      for (const row of itemList.children) (row as Partial<CommonListBase>).scrollerFinish?.();
    }
    const [offset, view, content] = this.#isDown
      ? [itemList.scrollV, this.scContent.height, itemList.contentHeight]
      : [itemList.scrollH, this.scContent.width, itemList.contentWidth];
    const isEnd = isAtEnd(offset, view, content);
    const isFixed = (this.#isDown ? this.scContent.policyV : this.scContent.policyH) === 'off';
    this.#arrows.show(!isFixed && offset > 0, !isFixed && !isEnd);
    if (isEnd && this.#isCanCallback) this.#endHandler?.();
    if (offset <= 0 && this.#isCanStartCallback) this.#startHandler?.();
    if (!isChangeEnd) return;
    const isArmed = this.#isCanChangeCallback;
    this.#isCanChangeCallback = false;
    if (isArmed) this.#changeEndHandler?.();
  }

  get #tileDist() {
    return this.#layout instanceof TileLayout ? this.#props.tileDist : undefined;
  }

  /** Whether the arrows up and down are the ones in use. */
  get #isDown() {
    return this.#layout instanceof VerticalLayout || this.#tileDist === DOWN;
  }

  /** From one item of a line to the next. */
  get #extent() {
    const { typicalWidth, typicalHeight, gap } = this.#layout;
    return (this.#layout instanceof HorizontalLayout ? typicalWidth : typicalHeight) + gap;
  }

  get #listeners(): [DisplayObject, string, (event: any) => void][] {
    const { scContent, itemList } = this;
    return [
      [this.upArrow, TOUCH_TAP, this.#pageUp],
      [this.downArrow, TOUCH_TAP, this.#pageDown],
      [this.leftArrow, TOUCH_TAP, this.#pageLeft],
      [this.rightArrow, TOUCH_TAP, this.#pageRight],
      [scContent, SCROLL_START, this.#changeStarted],
      [scContent, SCROLL_TOUCH, this.#dragged],
      [scContent, SCROLL_CHANGE, this.#changed],
      [scContent, SCROLL_END, this.#ended],
      [itemList, ITEM_TAP, this.#tapped],
    ];
  }

  #show(list: readonly any[]) {
    const before = this.listData;
    this.listData = list;
    this.#taken.follow(before, list, () => this.dataSource.replaceAll(list));
    this.#overlay?.updateView();
  }

  #settleLater() {
    App.TimerMgr.doFrame(LAID_OUT, 1, this.#ended, this);
  }

  #scrollToWanted() {
    const index = this.getItemIndex(this.#wanted);
    if (index < 0) return;
    if (this.#layout instanceof VerticalLayout) this.setScrollV(index * this.#extent);
    else if (this.#layout instanceof HorizontalLayout) this.setScrollH(index * this.#extent);
  }

  #pageUp() {
    this.setScrollV(this.#pageOn('V', -1));
    this.#arrowHandler?.();
  }

  #pageDown() {
    this.setScrollV(this.#pageOn('V', 1));
    this.#arrowHandler?.();
  }

  #pageLeft() {
    this.#pageSideways(-1, this.#props.arrowLTween);
  }

  #pageRight() {
    this.#pageSideways(1, this.#props.arrowRTween);
  }

  #pageSideways(direction: number, isSmooth = false) {
    const rest = () => {
      const { scrollH, width } = this.itemList;
      this.endScroller();
      this.#arrowHandler?.(Math.floor(scrollH / width));
    };
    const target = this.#pageOn('H', direction);
    if (isSmooth) this.#glide('H', target, MOVE_MS, rest);
    else {
      this.#halt();
      this.itemList.scrollH = target;
      rest();
    }
  }

  /** The offset one view further on, as far as there is content. */
  #pageOn(axis: Axis, direction: number) {
    const { scrollV, scrollH, width, height } = this.itemList;
    return this.#within(axis, axis === 'V' ? scrollV + direction * height : scrollH + direction * width);
  }

  /** An offset, kept to the content. */
  #within(axis: Axis, offset: number) {
    const { width, height, contentWidth, contentHeight } = this.itemList;
    const end = axis === 'V' ? contentHeight - height : contentWidth - width;
    return Math.max(0, Math.min(offset, end));
  }

  /** Moves the list, in place of any movement that is under way. */
  #glide(axis: Axis, target: number, duration: number, done: () => void, moved?: () => void) {
    this.#halt();
    const offset = `scroll${axis}` as const;
    const onStep = () => {
      // there may be fewer items by now
      this.itemList[offset] = this.#within(axis, this.itemList[offset]);
      moved?.();
    };
    tween(this.itemList, { onStep }).to({ [offset]: this.#within(axis, target) }, duration).call(done);
  }

  get #isMeasured() {
    return Boolean(this.stage && this.#layout.typicalHeight && this.#layout.typicalWidth);
  }

  #jumpTo(index: number, perLine: number, reverse = false) {
    const layout = this.#layout;
    if (layout instanceof VerticalLayout) this.setScrollV((reverse ? -index : index) * this.#extent);
    else if (layout instanceof HorizontalLayout) this.setScrollH(index * this.#extent);
    else if (layout instanceof TileLayout) {
      const [line, place] = [Math.floor(index / perLine), index % perLine];
      const [row, column] = layout.order === 'rows' ? [line, place] : [place, line];
      this.setScrollV(row * (layout.typicalHeight + layout.gapV));
      this.setScrollH(column * (layout.typicalWidth + layout.gapH));
    }
  }

  #halt() {
    this.scContent.stopAnimation();
    stopTweens(this.itemList);
  }

  #changeStarted() {
    this.#arrows.follow();
    this.#changeStartHandler?.();
  }

  #dragged() {
    this.#isCanChangeCallback = true;
    this.#moveHandler?.();
  }

  #changed() {
    this.#overlay?.updateView();
  }

  #ended() {
    this.endScroller();
  }

  #tapped({ data }: { data: ItemTap }) {
    this.#taken.tapped(data.itemRenderer, data.item);
    if (!this.#selectHandler || isHeldUp(data.itemRenderer)) return;
    this.itemList.selectedIndex = data.itemIndex;
    this.#selectHandler(data.item, data.itemIndex);
  }
}
