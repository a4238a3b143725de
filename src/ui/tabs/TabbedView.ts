import { App } from '../../framework/App.ts';
import type { ViewClass } from '../../framework/views/ViewDesc.ts';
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

  /** Players come back to the page that they have left. */
  override wayBack(open: () => unknown): (() => unknown) | undefined {
    const page = this.pages?.current;
    return page === undefined ? undefined : () => {
      void App.TimerMgr.nextFrame().then(() => {
        const pages = App.ViewMgr.getOpenView(this.constructor as ViewClass<TabbedView>)?.pages;
        if (pages && pages.current !== page) pages.select(page);
      });
      return open();
    };
  }

  override close(): void {
    this.pages?.close();
    super.close();
  }

  /** Overridable: the window makes ready for a page, which shows next. */
  protected turnTo(_page: number): void {}
}
