import type { Group } from '../../../engine/components/Group.ts';
import type { ListRow } from '../../../engine/components/ListRow.ts';
import { SCROLL_END } from '../../../engine/events.ts';
import { HorizontalLayout } from '../../../engine/layout/layouts.ts';
import { App } from '../../../framework/App.ts';
import { ListBind } from '../../../ui/lists/ListBind.ts';

/** Ticks until new cards have found their places. */
const SETTLED = 5;

/** Cards side by side, always at rest on a whole one. */
export class CardStrip {
  readonly #list: ListBind<ListRow>;

  constructor(private readonly group: Group, render: new () => ListRow, private readonly rested?: (index: number) => void) {
    this.#list = group.addComponent(ListBind).initialize({ render, layout: new HorizontalLayout({ gap: 0 }), arrowShow: true });
    const { itemList } = this.#list;
    itemList.scContent.on(SCROLL_END, this.#snap, this);
    itemList.setArrowCallback(() => this.#snap());
    itemList.setArrowOff(14);
  }

  /** Shows the cards from one of them on, or from the last one. */
  show(cards: readonly object[], first: number): void {
    this.#list.setListData(cards);
    this.#list.itemList.scrollToItem3(Math.max(0, Math.min(first, cards.length - 1)));
  }

  /** Out of sight until the cards stand still. */
  appear(): void {
    this.group.visible = false;
    App.TimerMgr.doFrame(SETTLED, 1, this.#show, this);
  }

  stop(): void {
    App.TimerMgr.removeAll(this);
  }

  #show() {
    this.group.visible = true;
  }

  #snap() {
    const index = this.#list.itemList.scrollToNearItem();
    if (index !== undefined) this.rested?.(index);
  }
}
