import type { Group } from '../../engine/components/Group.ts';
import type { ListRow } from '../../engine/components/ListRow.ts';
import { HorizontalLayout } from '../../engine/layout/layouts.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { DailyGiftPackCheckBox } from './DailyGiftPackCheckBox.ts';

const TURN_MS = 150;
/** From the middle to the arrows on both sides of the dots, clear of the buttons above these. */
const ARROWS_AT = 200;

interface Look {
  render: new () => ListRow<any>;
  /** Of a page. */
  width: number;
  /** Whether a drag that ends so far from the page that showed leads on to the one after the page at the left edge. */
  leadsOn(offset: number): boolean;
}

/** Offers side by side, a page each, which a drag or a tap on their dots and arrows turns. */
export class OfferPages {
  readonly #list: ListBind<ListRow>;
  #offers: readonly unknown[] = [];
  #selected = -1;

  constructor(pages: Group, private readonly dots: Group, private readonly look: Look) {
    this.#list = pages.addComponent(ListBind).initialize({
      render: look.render, layout: new HorizontalLayout({ gap: 0 }),
      arrowLRH: look.width / 2 - ARROWS_AT, arrowLRV: Number(dots.verticalCenter) - Number(pages.verticalCenter),
    });
    const { itemList } = this.#list;
    itemList.scContent.throwSpeed = 0;
    itemList.setArrowCallback(() => this.#select(this.#page));
    itemList.setListChangeEndCallback(() => this.#settle());
  }

  /** Begins with the wanted one; without it the offer that shows stays, as long as it is there. */
  show(offers: readonly unknown[], wanted?: unknown): void {
    const first = Math.max(0, offers.indexOf(wanted ?? this.#offers[this.#selected]));
    this.#offers = offers;
    this.dots.removeChildren();
    this.dots.visible = offers.length > 1;
    for (const page of offers.keys()) {
      const dot = this.dots.addChild(new DailyGiftPackCheckBox());
      dot.addComponent(Click).trigger = () => this.turnTo(page);
    }
    this.#selected = -1;
    this.#list.setListData(offers);
    this.#list.itemList.scrollToTop();
    this.turnTo(first, 0);
  }

  turnTo(page: number, ms = TURN_MS): void {
    this.#list.itemList.scrollToItem2(page, ms);
    this.#select(page);
  }

  get #page() {
    return Math.floor(this.#list.itemList.getScrollH() / this.look.width);
  }

  #settle() {
    if (this.#selected < 0) return;
    const offset = this.#list.itemList.getScrollH() - this.#selected * this.look.width;
    this.turnTo(Math.min(this.#page + (this.look.leadsOn(offset) ? 1 : 0), this.dots.numChildren - 1));
  }

  #select(page: number) {
    if (page === this.#selected || !this.dots.children[page]) return;
    this.#selected = page;
    this.dots.children.forEach((dot, index) => (dot as DailyGiftPackCheckBox).setSelected(index === page));
  }
}
