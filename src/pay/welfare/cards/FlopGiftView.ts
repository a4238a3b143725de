import { EventMgr } from '../../../boot/EventMgr.ts';
import { DiscountHost } from '../../../activities/discounts/DiscountHost.ts';
import { i18n, tr1 } from '../../../core/i18n.ts';
import type { AwardEntry } from '../../../core/items/Item.ts';
import { ItemConfig } from '../../../core/items/ItemConfig.ts';
import { keyValues } from '../../../core/tables/keyValues.ts';
import { user } from '../../../core/user.ts';
import { openView } from '../../../core/views.ts';
import { observer } from '../../../engine/state.ts';
import { Click } from '../../../framework/behaviors/Click.ts';
import { UIDef } from '../../../framework/views/UIDef.ts';
import '../../../ui/events/skinClasses.ts';
import { TurningCard } from '../../../ui/events/toys/TurningCard.ts';
import { UIUtils } from '../../../ui/UIUtils.ts';
import { Fragment } from '../../../ui/views/Fragment.ts';
import { FlopGiftConfig } from './FlopGiftConfig.ts';
import { FlopGiftData } from './FlopGiftData.ts';
import { FlopGiftViewModel } from './FlopGiftViewModel.ts';

const Text = {
  tickets: 389, enough: 390, lacking: 391, mayRefresh: 392, oneEach: 393, halfPrice: 394, differ: 395, refresh: 396, fast: 397, name: 399,
} as const;
const DISCOUNT = 10026;
/** Three cards, four and three, as they are dealt. */
const ROWS = [3, 4, 3];
const CELL = { width: 170, height: 220 };
/** The cards move together while the bar of a discount event shows. */
const TABLE = { alone: { bottom: 70, scale: 1 }, withBar: { bottom: 190, scale: 0.8 } };

export interface FlopGiftView extends Skins.FlopGiftViewSkin {}

/** Ten cards on a table. */
@UIDef('skins.FlopGiftViewSkin')
export class FlopGiftView extends Fragment {
  readonly #model = FlopGiftViewModel.getInst();
  readonly #discount = new DiscountHost(DISCOUNT, i18n(Text.name), () => this.#placeTable());
  readonly #cards: TurningCard[] = [];

  override onCreateView(): void {
    super.onCreateView();
    const model = this.#model;
    for (const [row, count] of ROWS.entries()) {
      for (let i = 0; i < count; i++) {
        const index = this.#cards.length;
        const place = { x: this.grpFlop.width / 2 + (i - count / 2) * CELL.width + 7, y: row * CELL.height };
        const card = this.grpFlop.addChild(Object.assign(new TurningCard(), place));
        card.addComponent(Click).trigger = () => (card.isOpen ? undefined : model.flopGiftReq(index));
        this.#cards.push(card);
      }
    }
    this.lbTip0.textFlow = tr1(Text.oneEach);
    this.lbTip1.textFlow = tr1(Text.halfPrice);
    this.lbTip2.text = i18n(Text.differ);
    this.lbTip3.text = i18n(Text.mayRefresh);
    this.btnRefresh.showLabel(i18n(Text.refresh), false);
    this.btnRefresh.onclick = () => model.refreshReq();
    this.btnFastFlop.showLabel(i18n(Text.fast));
    this.btnFastFlop.onclick = () => model.fastFlopGiftReq();
    this.btnAddTime.addComponent(Click).trigger = () => model.openBuyItem();
    this.page.showDiscs([
      { look: 'award', onTap: () => openView('FlopGiftPopView') },
      { look: 'rule', onTap: () => openView('FlopGiftTipView') },
    ]);
  }

  override open(): void {
    super.open();
    for (const [index, card] of this.#cards.entries()) card.show(this.#awardOf(index));
    EventMgr.inst.on(FlopGiftData.FLOPGIFTANIMATION, this.#turnOne, this);
    EventMgr.inst.on(FlopGiftData.FAST_ANIMATION, this.#turnSeveral, this);
    EventMgr.inst.on(FlopGiftData.FLOPGIFTANI_REST_MATION, this.#turnDown, this);
    this.#discount.open(this.discountGrp);
    this.#placeTable();
  }

  override close(): void {
    EventMgr.inst.remove(FlopGiftData.FLOPGIFTANIMATION, this.#turnOne, this);
    EventMgr.inst.remove(FlopGiftData.FAST_ANIMATION, this.#turnSeveral, this);
    EventMgr.inst.remove(FlopGiftData.FLOPGIFTANI_REST_MATION, this.#turnDown, this);
    this.#discount.close();
    super.close();
  }

  @observer protected updatetipView(): void {
    const { tickets } = this.#model;
    const { k } = FlopGiftConfig.amount('flopCost');
    const left = FlopGiftData.FlopGiftNum - user.flopgift.gc.size;
    this.imgTicket.source = ItemConfig.getData(k)?.icon;
    this.lbTimes.text = i18n(Text.tickets, tickets);
    this.lbCost.textFlow = tr1(tickets >= left ? Text.enough : Text.lacking, left);
    const isOver = user.flopgift.sp === 1;
    UIUtils.setBtnTouchEnable(this.btnRefresh, isOver);
    UIUtils.setGrayFilter(this.btnFastFlop, isOver || !tickets);
    this.lbCost.visible = !isOver;
  }

  /** Cards that no reply has told of turn as well. */
  @observer protected followCards(): void {
    for (const [place, card] of this.#cards.entries()) {
      const award = this.#awardOf(place);
      if (card.isOpen !== (award !== undefined)) void this.#turn(card, award);
    }
  }

  /** The player sees what a card holds before they are told. */
  async #turn(card: TurningCard, award?: AwardEntry) {
    await card.turn(award);
    if (!this.#cards.some(({ isPlaying }) => isPlaying)) user.flopgift.won.release();
  }

  #awardOf(index: number) {
    const row = FlopGiftConfig.getFlopGiftConfig(user.flopgift.gc.get(index) ?? 0);
    return row && keyValues.str2kv1(row.awards);
  }

  #placeTable() {
    const { bottom, scale } = this.#discount.isOpen ? TABLE.withBar : TABLE.alone;
    this.grpTable.bottom = bottom;
    this.grpFlop.scaleX = this.grpFlop.scaleY = scale;
  }

  #turnOne({ data }: { data?: unknown }) {
    this.#turnUp([(data as { index: number }).index]);
  }

  #turnSeveral({ data }: { data?: unknown }) {
    this.#turnUp((data as { ids: number[] }).ids);
  }

  #turnUp(places: readonly number[]) {
    for (const place of places) {
      const card = this.#cards[place];
      const award = this.#awardOf(place);
      if (award && card && !card.isOpen) void this.#turn(card, award);
    }
  }

  #turnDown() {
    for (const card of this.#cards) if (card.isOpen) void this.#turn(card);
  }
}
