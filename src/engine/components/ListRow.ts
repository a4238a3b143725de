import { Component } from './Component.ts';
import { everyEntry, own } from '../display/own.ts';

/** Shows one item: a row of a list, or on its own. */
export class ListRow<T = any> extends Component {
  /** Where its item stands in the list; set before `data`. */
  itemIndex = -1;
  selected = false;
  #data: T | undefined;
  #isWaiting = false;
  /** Whether it was ever given something to show. A row that shows no data stands for itself. */
  hasData = this.dataChanged === ListRow.prototype.dataChanged;

  constructor() {
    super();
    this[own].isRow = true;
  }

  /** Each setting runs `dataChanged` once, also with an equal value; off the stage at the next entry. */
  get data(): T {
    return this.#data as T;
  }

  set data(value: T) {
    this.#data = value;
    this.hasData = true;
    if (this.stage) this.dataChanged();
    else this.#isWaiting = true;
  }

  /** Overridable: shows `data`. It sets every part each time, since rows are used again. */
  protected dataChanged(): void {}

  override [everyEntry]() {
    super[everyEntry]();
    if (!this.#isWaiting) return;
    this.#isWaiting = false;
    try {
      this.dataChanged();
    } catch (error) {
      // one broken row leaves the others
      console.error(error);
    }
  }
}
