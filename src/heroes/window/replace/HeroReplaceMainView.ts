/*
 * Shows the popup for passing growth between heroes, with one tab for the exchange and one for its
 * rules. open() builds the tabs and registers their pages, then #begin picks the first tab; the
 * change of currentId leads updateView to show the matching page with the hero's id.
 */
import { observer } from '../../../engine/state.ts';
import { App } from '../../../framework/App.ts';
import { UIDef } from '../../../framework/views/UIDef.ts';
import { PopupView } from '../../../ui/popups/PopupView.ts';
import type { FragmentClass } from '../../../ui/views/FragmentTransaction.ts';
import { HeroViewModel } from '../HeroViewModel.ts';
import { HeroReplaceTipsView, HeroReplaceView } from './pages.ts';

/**
 * The keys have to match the ids in replaceTabDatas, which open() pushes as page numbers.
 */
const PAGES: Readonly<Record<number, FragmentClass>> = { 0: HeroReplaceView, 1: HeroReplaceTipsView };

const getReplaceFragmentCtor = (page: number): FragmentClass => PAGES[page];

export interface HeroReplaceMainView extends Skins.HeroReplaceMainSkin {}

/** One hero takes over the growth of another. */
@UIDef('skins.HeroReplaceMainSkin', 'UI_Popup_Top')
export class HeroReplaceMainView extends PopupView {
  #heroId = 0;
  #index = 0;

  override getContainer() {
    return this.contentGrp;
  }

  protected override init(): void {
  }

  override open({ index = 0, heroId = 0 }: { index?: number; heroId?: number } = {}): void {
    super.open();
    this.#heroId = heroId;
    this.#index = index;
    const tabs = HeroViewModel.getInst().replaceTabDatas;
    this.tabs.setGap(6);
    this.tabs.setBtnHashData(tabs.map((tab) => ({ ...tab, tabBtnData: { height: 62, labSize: 24 } })));
    this.tabs.shareRow();
    const pages = this.getTransaction();
    pages.setStackSize(1);
    pages.push(tabs.map(({ id }) => id), getReplaceFragmentCtor);
    App.TimerMgr.doFrame(1, 1, this.#begin, this);
  }

  override close(): void {
    super.close();
    // Drops a #begin still waiting, which would otherwise select a tab in a closed popup.
    App.TimerMgr.removeAll(this);
    this.#heroId = 0;
    this.tabs.closeWith(this.getTransaction());
  }

  @observer protected updateView(): void {
    const { currentId } = this.tabs;
    // Compared with undefined because 0 is a real tab id and a plain truth test would skip it.
    if (currentId !== undefined) this.getTransaction().show(currentId, { heroId: this.#heroId });
  }

  #begin() {
    this.tabs.onButtonClick(this.#index);
  }
}
