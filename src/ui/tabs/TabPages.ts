import { follow } from '../../engine/state.ts';
import { ToastUtils } from '../tips/ToastUtils.ts';
import type { FragmentClass, FragmentTransaction } from '../views/FragmentTransaction.ts';
import { Reddot } from '../../framework/behaviors/Reddot.ts';
import type { GameInnerTabPrefab } from './GameInnerTabPrefab.ts';
import type { TabButton } from './TabButton.ts';

export interface TabPage {
  id: number;
  name: string;
  page: FragmentClass;
  /** What opens the tab; nothing once it is open. */
  condition?: () => string | undefined;
  /** Whether something waits there: whatever it reads is followed. */
  isRed?: () => boolean | undefined;
}

const GAP = 6;
const HEIGHT = 64;
const OPEN = { size: 24, horizontalCenter: 0 };
const LOCKED = { size: 17, horizontalCenter: 14 };
const LOCK_AT = -68;
/** Within the gap, or the next tab would cut it; at the end of the row, within the tab. */
const DOT = { top: -4, right: -5 };
const LAST_DOT = { top: -4, right: 0 };

/**
 * Ties a row of tabs to the pages of a window:
 *
 *   this.pages = new TabPages(this.tabs, this.getTransaction(), [{ id: 1, name, page: DailyPage }, ...]);
 *
 * The view's `open` calls `pages.open(id)`, which opens that page alone, and its `close` calls `pages.close()`.
 */
export class TabPages {
  #argument: unknown;
  #endLocks: (() => void) | undefined;

  constructor(
    private readonly strip: GameInnerTabPrefab, private readonly transaction: FragmentTransaction,
    private readonly pages: readonly TabPage[], private readonly turns?: (id: number) => void,
  ) {
    for (const { id, page } of pages) transaction.add(id, page);
  }

  /** Without an id the first page that isn't locked. */
  open(id?: number, argument?: unknown): void {
    this.#argument = argument;
    this.#makeTabs();
    const isOpen = ({ condition }: TabPage) => !condition?.();
    const wanted = this.pages.findIndex((page) => page.id === id && isOpen(page));
    this.strip.onButtonClick(wanted < 0 ? Math.max(0, this.pages.findIndex(isOpen)) : wanted);
  }

  /** As if the tab were tapped. */
  select(id: number): void {
    this.strip.onButtonClick(Math.max(0, this.pages.findIndex((page) => page.id === id)));
  }

  close(): void {
    for (const { id } of this.pages) this.transaction.hide(id);
    this.#endLocks?.();
    this.#endLocks = undefined;
    this.strip.dispose();
  }

  #drawLocks() {
    this.pages.forEach(({ name, condition }, index) => {
      const tab = this.strip.grpBtn.children[index] as TabButton;
      const lock = condition?.();
      tab.updateLock(Boolean(lock));
      tab.label = lock ? `${name}\n${lock}` : name;
      Object.assign(tab.labelDisplay!, lock ? LOCKED : OPEN);
    });
  }

  #makeTabs() {
    const { strip, pages } = this;
    strip.setGap(GAP);
    strip.setBtnHashData(pages.map(({ id, name }) => ({
      id, name, tabBtnData: { height: HEIGHT, selectHorCen: LOCK_AT },
      onButtonClick: (index: number) => {
        this.turns?.(id);
        this.transaction.show(id, this.#argument);
        this.#argument = undefined;
        return index;
      },
    })));
    strip.shareRow();
    // what opens while the player looks loses its lock before their eyes
    this.#endLocks?.();
    this.#endLocks = follow(() => this.#drawLocks());
    strip.checkSuccess = (index) => {
      const lock = pages[index].condition?.();
      if (lock) ToastUtils.showTipsDownToUp(lock);
      return !lock;
    };
    pages.forEach(({ isRed }, index) => {
      if (isRed) Object.assign(strip.grpBtn.children[index].addComponent(Reddot), index < pages.length - 1 ? DOT : LAST_DOT, { listener: isRed });
    });
  }
}
