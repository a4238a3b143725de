/*
 * Shows one floor of the beach as a grid of cells and follows the view model. A tap doesn't change
 * a cell by itself: it sends a request, and when the record changes the observed methods run again
 * and bring the cells up to date. Cells that open while the player watches are dug up first. Until
 * the last of them rests, the mark for the won prize and the held finds wait, so that nothing
 * tells the result before the shovel does.
 */
import { i18n } from '../../core/i18n.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { user } from '../../core/user.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { openView } from '../../core/views.ts';
import { shows } from '../../engine/display/subjects.ts';
import { observer } from '../../engine/state.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { DigPlot } from '../../ui/events/toys/DigPlot.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { Fragment } from '../../ui/views/Fragment.ts';
import { showTimeLeft } from '../framework/showTimeLeft.ts';
import { PirateTreasureViewModel } from './PirateTreasureViewModel.ts';

const Text = { look: 2151, choose: 8255, floor: 8257, received: 8261 } as const;
const COLUMNS = 5;
const PLACE = { x: 35, width: 130, height: 132 };

type Cell = PirateTreasureViewModel['drawAwardDatas'][number];

/** A cell of the beach. */
class PirateTreasureAwardItem extends DigPlot {
  /**
   * Undefined until the first update, so a cell that was open before the page came is shown open
   * at once, without digging.
   */
  #isOpen: boolean | undefined;

  /** Digs, if the player has seen it closed. */
  async update({ isDraw, isPortal, award }: Cell): Promise<void> {
    const isOpen = isDraw || isPortal;
    if (isOpen === this.#isOpen) return;
    const wasClosed = this.#isOpen === false;
    // Set before the dig is awaited: updates that arrive meanwhile see no change and don't start
    // it again.
    this.#isOpen = isOpen;
    const look = isPortal ? 'portal' : isDraw ? 'open' : 'closed';
    if (isOpen && wasClosed) await this.dig(look, award);
    else this.show(look, award);
  }
}

export interface PirateTreasureView extends Skins.PirateTreasureViewSkin {}

/** The beach: each tap digs up a cell, until the way down is found. */
@UIDef('skins.PirateTreasureViewSkin')
export class PirateTreasureView extends Fragment {
  readonly #model = PirateTreasureViewModel.getInst();
  #plots: PirateTreasureAwardItem[] = [];
  /** The way down is open, also if it is still being dug up. */
  #hasWon = false;

  override onCreateView(): void {
    super.onCreateView();
    this.btnLook.showLabel(i18n(Text.look), false);
    this.btnLook.onclick = () => openView('PirateTreasureLookView');
    for (const button of [this.imgChange, this.btnChoose]) {
      button.showLabel(i18n(Text.choose), button === this.btnChoose);
      button.onclick = () => this.chooseFinal();
    }
    this.grpNone.addComponent(Click).trigger = () => this.chooseFinal();
    // The cost is read at the tap, as the record may be missing when the view is created.
    this.btnAdd.addComponent(Click).trigger = () => ItemUtils.showDetail(this.#model.cost?.k);
  }

  /**
   * Cells count from 1, the array from 0; an `idx` outside the floor would fail in the
   * destructuring.
   */
  tapCell(idx: number): unknown {
    const { isDraw, isPortal } = this.#model.drawAwardDatas[idx - 1];
    if (isDraw) return undefined;
    return isPortal ? this.#model.reqTransfer() : this.#model.reqDrawAward(idx);
  }

  /** Once it is won, the choice of this floor stands. */
  chooseFinal(): void {
    if (this.#model.isGetFinalAward) ToastUtils.showTipsDownToUp(i18n(Text.received));
    else void openView('PirateTreasureFinalView');
  }

  @observer protected updataView(): void {
    const { cost, record, curChooseFinalAward: prize, isGetFinalAward } = this.#model;
    if (cost) {
      this.costItem.icon = ItemConfig.getData(cost.k)?.icon ?? '';
      this.costItem.setContent(`  ${BigNumUtils.format(user.bag.getCount(cost.k))}`);
    }
    this.labCus.text = i18n(Text.floor, record?.f ?? 1);
    this.grpItem.visible = prize !== undefined;
    this.imgChange.visible = prize !== undefined;
    this.grpNone.visible = this.btnChoose.visible = !prize;
    if (prize) this.grpItem.show({ itemData: ItemConfig.getData(prize.k), count: prize.v });
    // Only hides: showing it is left to `#showFound`, as this method may run while the cell is
    // still being dug up.
    if (!isGetFinalAward) this.grpRece.visible = false;
  }

  @observer protected updateData(): void {
    const { drawAwardDatas: cells, isGetFinalAward, record } = this.#model;
    this.#hasWon = isGetFinalAward;
    // whoever taps on at the way down digs nothing on the next floor
    shows(this.grpList, record?.f);
    // A smaller floor drops plots from the end, so the others keep their places and are reused.
    while (this.#plots.length > cells.length) this.#plots.pop()!.removeSelf();
    for (const cell of cells) {
      const plot = (this.#plots[cell.idx - 1] ??= this.#addPlot(cell.idx));
      // Runs for unchanged cells too, whose update ends at once; so a floor that was already won
      // shows it without a dig.
      void plot.update(cell).then(() => this.#showFound());
    }
  }

  @observer protected updateRemaT(): void {
    showTimeLeft(this.page, this.#model.getModel());
  }

  /** When the last shovel rests. */
  #showFound() {
    // With two digs under way, the first to end stops here and the last one goes on for both.
    if (this.#plots.some(({ isPlaying }) => isPlaying)) return;
    this.grpRece.visible = this.#hasWon;
    if (this.stage) this.#model.found.release();
  }

  #addPlot(idx: number) {
    const place = idx - 1;
    const plot = this.grpList.addChild(new PirateTreasureAwardItem());
    // Five to a row: idx 7 is place 6, so column 1 and row 1, at x 35 + 130 = 165 and y 132.
    Object.assign(plot, { x: PLACE.x + (place % COLUMNS) * PLACE.width, y: Math.floor(place / COLUMNS) * PLACE.height });
    plot.addComponent(Click).trigger = () => this.tapCell(idx);
    return plot;
  }
}
