import { action, computed, observable, observableRef } from 'mobx';
import { Component } from '../../engine/components/Component.ts';
import { Group } from '../../engine/components/Group.ts';
import type { Layout } from '../../engine/layout/Layout.ts';
import { HorizontalLayout } from '../../engine/layout/layouts.ts';
import { Scroller } from '../../engine/scrolling/Scroller.ts';
import { registerSkinClass } from '../../engine/skins/theme.ts';
import { App } from '../../framework/App.ts';
import type { BaseUiView } from '../../framework/views/BaseUiView.ts';
import type { ViewClass } from '../../framework/views/ViewDesc.ts';
import { WindowFit } from '../../framework/behaviors/WindowFit.ts';
import { standInMiddle } from '../screen/standInMiddle.ts';
import type { FragmentTransaction } from '../views/FragmentTransaction.ts';
import { TabBehavior } from './TabBehavior.ts';
import { TabButton, type TabButtonData } from './TabButton.ts';

export interface TabEntry {
  name: string;
  id: number;
  /** Opened while the tab is selected. */
  view?: ViewClass;
  tabBtnData?: TabButtonData;
  /** Receives the index of the selected tab, and answers the one to draw as selected. */
  onButtonClick?: (index: number) => number | void;
}

/** Room for the red dots, which stand out from the buttons. */
const PADDING_TOP = 5;
/** In it, a red dot is clear of the next tab, which would cover it. */
const GAP = 6;
const PADDING_RIGHT = 8;
/** A low strip doesn't cut the lower edges of its buttons. */
const BELOW = 8;

/** The row of tabs of a window with several pages. Fill it with `setBtnHashData`, then select a tab. */
export class GameInnerTabPrefab extends Component {
  /** The buttons. */
  readonly grpBtn = new Group();
  /** Answers whether a tab may be selected. */
  checkSuccess: ((index: number) => boolean) | undefined = undefined;
  @observable accessor currentIndex = 0;
  @observableRef private accessor entries: readonly TabEntry[] = [];

  constructor(gap = GAP) {
    super();
    this.grpBtn.layout = new HorizontalLayout({ gap: Number(gap), paddingTop: PADDING_TOP, paddingRight: PADDING_RIGHT });
    this.addChild(Object.assign(new Scroller(), { viewport: this.grpBtn, left: 0, right: -PADDING_RIGHT, top: 0, bottom: -BELOW }));
    this.addComponent(WindowFit).fit = () => this.#placeView();
  }

  @computed get dataList(): readonly TabEntry[] {
    return this.entries;
  }

  /** The open view of the selected tab, where tabs have views of their own. */
  get page(): BaseUiView | undefined {
    return App.ViewMgr.getOpenView(this.entries[this.currentIndex]?.view);
  }

  setGap(gap: number): void {
    Object.assign(this.grpBtn.layout!, { gap });
  }

  get currentId(): number | undefined {
    return this.entries[this.currentIndex]?.id;
  }

  /** Makes a button for each entry. None is selected yet. */
  setBtnHashData(entries: readonly TabEntry[], layout?: Layout): void {
    this.entries = entries;
    this.currentIndex = 0;
    this.grpBtn.removeChildren();
    if (layout) this.grpBtn.layout = layout;
    for (const { tabBtnData, name, id } of entries) {
      this.grpBtn.addChild(Object.assign(new TabButton(tabBtnData), { label: name, id }));
    }
    const onClick = (index: number) => this.onButtonClick(index);
    const tabs = this.getComponent(TabBehavior) ?? this.addComponent(TabBehavior);
    tabs.init(this.#buttons.map((btn) => ({ btn, onClick })));
  }

  /** Selects a tab as if it were tapped. */
  @action onButtonClick(index: number): void {
    const target = this.checkSuccess?.(index) === false ? this.currentIndex : index;
    const entry = this.entries[target];
    if (entry && target !== this.currentIndex) this.#closeView();
    if (entry?.view && !App.ViewMgr.isOpen(entry.view)) App.ViewMgr.open(entry.view);
    this.currentIndex = target;
    this.#placeView();
    const drawn = entry?.onButtonClick ? entry.onButtonClick(target) : target;
    this.updateSelectTab(drawn || 0);
  }

  /** Selects the tab that the player has left, if it is still there. */
  returnTo(id: number | undefined): void {
    const index = this.entries.findIndex((entry) => entry.id === id);
    if (index >= 0 && index !== this.currentIndex) this.onButtonClick(index);
  }

  /** Draws a tab as the selected one. Views stay as they are. */
  updateSelectTab(index: number): void {
    this.currentIndex = index;
    this.#buttons.forEach((button, i) => button.updateState(i === index));
  }

  updateTabState(id: number, { isRed, isLock, isShow }: Pick<TabButtonData, 'isRed' | 'isLock' | 'isShow'>): void {
    for (const button of this.#withId(id)) {
      button.updateReddot(isRed ?? false);
      button.updateLock(isLock ?? false);
      button.updateShow(isShow);
    }
  }

  /** The tabs that show fill the row in equal parts. */
  shareRow(): void {
    const shown = this.#buttons.filter(({ visible }) => visible);
    const { gap } = this.grpBtn.layout!;
    const width = Math.floor((this.width - gap * (shown.length - 1)) / shown.length);
    for (const button of shown) button.width = width;
  }

  updateReddotTab(id: number, show: boolean, top?: number, right?: number, isSmall?: boolean): void {
    for (const button of this.#withId(id)) button.updateReddot(show, top, right, isSmall);
  }

  /** Red dots on these tabs only. */
  showReddotTab(ids?: readonly number[]): void {
    if (!ids) return;
    for (const button of this.#buttons) button.updateReddot(ids.includes(button.id!));
  }

  updateTabName(labels: readonly string[]): void {
    this.#buttons.forEach((button, i) => {
      button.label = labels[i];
    });
  }

  /** To the end of a row that is too long, or to its start. */
  scrollRight(): void {
    this.grpBtn.layoutNow();
    this.grpBtn.scrollH = Math.max(0, this.grpBtn.contentWidth - this.grpBtn.width);
  }

  setHorizontalLayoutMiddle(): void {
    Object.assign(this.grpBtn.layout!, { alignH: 'center', gap: 0 });
  }

  /** The window closes: it fills the strip again when it opens. */
  dispose(): void {
    if (this.getComponent(TabBehavior)) this.removeComponent(TabBehavior);
    this.grpBtn.removeChildren();
    this.checkSuccess = undefined;
    this.#closeView();
  }

  /** The window closes, and with its tabs the page of the chosen one. */
  closeWith(pages: FragmentTransaction): void {
    if (this.currentId !== undefined) pages.hide(this.currentId);
    this.dispose();
  }

  /** The window has gone, and with it what its tab showed. */
  protected override leftStage(): void {
    super.leftStage();
    this.#closeView();
  }

  get #buttons() {
    return this.grpBtn.children as TabButton[];
  }

  #withId(id: number) {
    return this.#buttons.filter((button) => button.id === id);
  }

  /** It has no frame of its own that would keep it over the window. */
  #placeView() {
    const { page } = this;
    if (page) standInMiddle(page);
  }

  #closeView() {
    const { view } = this.entries[this.currentIndex] ?? {};
    if (view) App.ViewMgr.close(view);
  }
}

registerSkinClass('GameInnerTabPrefab', GameInnerTabPrefab);
