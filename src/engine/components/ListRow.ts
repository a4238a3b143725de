import { Component } from './Component.ts';
import { everyEntry, own } from '../display/own.ts';
import { shows } from '../display/subjects.ts';
import { drawPart } from '../state.ts';

/** Shows one item: a row of a list, or on its own. On the stage it is drawn again when what it has read changes. */
export class ListRow<T = any> extends Component {
  /** Where its item stands in the list; set before `data`. */
  itemIndex = -1;
  selected = false;
  #data: T | undefined;
  #isWaiting = false;
  #unfollow = () => {};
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
    shows(this, value);
    this.hasData = true;
    if (this.stage) this.#draw();
    else this.#isWaiting = true;
  }

  /** Overridable: shows `data`. It sets every part each time, since rows are used again. */
  protected dataChanged(): void {}

  protected override leftStage() {
    super.leftStage();
    this.#unfollow();
  }

  override [everyEntry]() {
    super[everyEntry]();
    if (!this.#isWaiting) return;
    this.#isWaiting = false;
    try {
      this.#draw();
    } catch (error) {
      // one broken row leaves the others
      console.error(error);
    }
  }

  #draw() {
    this.#unfollow();
    this.#unfollow = drawPart(() => this.dataChanged(), () => this.#draw(), this.constructor.name);
  }
}
