import { PopupView } from '../popups/PopupView.ts';
import type { GameInnerTabPrefab } from './GameInnerTabPrefab.ts';
import { type TabPage, TabPages } from './TabPages.ts';

/** A window with a row of tabs, each of which brings a page into the group that `getContainer` names. */
export abstract class TabbedView extends PopupView {
  protected pages!: TabPages;

  /** In `init`, or at each opening where tabs come and go; `pages.open(id)` then opens one. So many pages stay loaded. */
  protected setPages(strip: GameInnerTabPrefab, pages: readonly TabPage[], kept = 1): void {
    this.getTransaction().setStackSize(kept);
    this.pages = new TabPages(strip, this.getTransaction(), pages, (id) => this.turnTo(id));
  }

  /** A window that is still on its way opens where its view model says. */
  selectView(page: number): void {
    this.pages?.select(page);
  }

  override close(): void {
    this.pages?.close();
    super.close();
  }

  /** Overridable: the window makes ready for a page, which shows next. */
  protected turnTo(_page: number): void {}
}
