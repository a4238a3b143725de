import type { ArrayCollection, CollectionChange } from './ArrayCollection.ts';
import { callListeners, type DisplayEvent } from '../Dispatcher.ts';
import type { DisplayObject } from '../display/DisplayObject.ts';
import { COLLECTION, ITEM_TAP, TOUCH_TAP } from '../events.ts';
import { Group } from './Group.ts';
import { VerticalLayout } from '../layout/layouts.ts';
import { ListRow } from './ListRow.ts';
import { arranged, own, rowAt, rowCount, showRange, virtual } from '../display/own.ts';

/** What an `ITEM_TAP` event brings as its data. */
export interface ItemTap { item: any; itemIndex: number; itemRenderer: ListRow }

/** Shows the items of a collection, each by a row. Rows exist only in view and are used again. */
export class List extends Group {
  /** False makes a row for every item. */
  virtual = true;
  #rendererClass: new () => ListRow = ListRow;
  #rendererSkin: string | undefined;
  #source: ArrayCollection | undefined;
  #selectedIndex = -1;
  readonly #rows = new Map<number, ListRow>();
  /** Rows that wait for the next item. */
  #free: ListRow[] = [];
  /** Rows whose item has changed. */
  readonly #stale = new Set<number>();
  #range = { first: 0, last: -1 };

  constructor() {
    super();
    this.layout = new VerticalLayout();
  }

  get rendererClass(): new () => ListRow {
    return this.#rendererClass;
  }

  set rendererClass(value: new () => ListRow) {
    if (this.#rendererClass === value) return;
    this.#rendererClass = value;
    this.#dropRows();
  }

  /** Name of the rows' skin, if they have none of their own. */
  get rendererSkin(): string | undefined {
    return this.#rendererSkin;
  }

  set rendererSkin(value: string | undefined) {
    if (this.#rendererSkin === value) return;
    this.#rendererSkin = value;
    this.#dropRows();
  }

  get source(): ArrayCollection | undefined {
    return this.#source;
  }

  set source(value: ArrayCollection | undefined) {
    if (this.#source === value) return;
    this.#source?.remove(COLLECTION, this.#itemsChanged, this);
    this.#source = value;
    value?.on(COLLECTION, this.#itemsChanged, this);
    this.#reset();
  }

  /** -1: none. */
  get selectedIndex(): number {
    return this.#selectedIndex;
  }

  set selectedIndex(value: number) {
    const { selectedIndex } = this;
    this.#selectedIndex = value;
    for (const index of new Set([selectedIndex, value])) {
      const row = this.#rows.get(index);
      if (row) row.selected = index === value;
    }
  }

  /** The row that shows an item now. */
  rowAt(index: number): ListRow | undefined {
    return this.#rows.get(index);
  }

  /** A tap that has risen to the list is one on the item's row. */
  override [callListeners](event: DisplayEvent, capture: boolean) {
    super[callListeners](event, capture);
    if (event.type !== TOUCH_TAP || capture) return;
    let target = event.target as DisplayObject | undefined;
    while (target && target.parent !== this) target = target.parent;
    if (!(target instanceof ListRow) || this.#rows.get(target.itemIndex) !== target) return;
    const { itemIndex } = target;
    this.selectedIndex = itemIndex;
    const tap: ItemTap = { item: this.#source!.getAt(itemIndex), itemIndex, itemRenderer: target };
    this.dispatchEventWith(ITEM_TAP, false, tap);
  }

  protected override enteredStage() {
    super.enteredStage();
    // rows give back what they took when they leave the stage
    this.#markStale();
  }

  override get [virtual]() {
    return this.virtual;
  }

  override [rowCount]() {
    return this.#source?.length ?? 0;
  }

  override [rowAt](index: number) {
    return this.#rows.get(index) ?? (this.virtual ? undefined : this.#makeRow(index));
  }

  override [showRange](first: number, last: number) {
    this.#range = { first, last };
    for (let i = Math.max(0, first); i <= last; i++) {
      if (!this.#rows.has(i)) this.#makeRow(i);
      else if (this.#stale.delete(i)) this.#fill(this.#rows.get(i)!, i);
    }
  }

  /** Takes off the rows that are out of view. */
  override [arranged]() {
    if (!this.virtual) this[showRange](0, this[rowCount]() - 1);
    super[arranged]();
    const { first, last } = this.#range;
    for (const [index, row] of this.#rows) {
      if (index < first || index > last) {
        this.#rows.delete(index);
        this.#free.push(row);
        this.removeChild(row);
      }
    }
    this.#stale.clear();
  }

  #makeRow(index: number) {
    const row = this.#free.pop() ?? new this.#rendererClass();
    if (this.#rendererSkin) row.skinName = this.#rendererSkin;
    let place = 0;
    for (const other of this.#rows.keys()) if (other < index) place++;
    this.#rows.set(index, row);
    this.#stale.delete(index);
    // before it comes on the stage: what its parts do there may ask for the item
    this.#fill(row, index);
    this.addChildAt(row, place);
    return row;
  }

  #fill(row: ListRow, index: number) {
    try {
      row.itemIndex = index;
      row.selected = index === this.#selectedIndex;
      row.data = this.#source?.getAt(index);
    } catch (error) {
      // one broken row leaves the others
      console.error(error);
    }
  }

  #itemsChanged({ data: { kind, index } }: { data: CollectionChange }) {
    if (kind === 'reset') this.#reset();
    else if (index === undefined) this.#markStale();
    else {
      if (kind === 'add') this.layout?.elementAdded(index);
      this.#stale.add(index);
      this[own].markChildren();
    }
  }

  #reset() {
    this.selectedIndex = -1;
    this.layout?.clearSizes();
    this.#markStale();
  }

  #markStale() {
    for (const index of this.#rows.keys()) this.#stale.add(index);
    this[own].markChildren();
  }

  #dropRows() {
    for (const row of this.#rows.values()) this.removeChild(row);
    this.#rows.clear();
    this.#free = [];
    this.#reset();
  }
}
