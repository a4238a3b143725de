import { observable } from 'mobx';
import { EventMgr } from '../../boot/EventMgr.ts';
import { GameEvent } from '../../core/GameEvent.ts';
import { loadCompoent } from '../../core/loadCompoent.ts';
import type { ViewName } from '../../core/views.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { showsChosen } from '../../engine/display/subjects.ts';
import { HorizontalLayout } from '../../engine/layout/layouts.ts';
import { follow, observer } from '../../engine/state.ts';
import { App } from '../../framework/App.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { Reddot } from '../../framework/behaviors/Reddot.ts';
import type { ViewClass } from '../../framework/views/ViewDesc.ts';
import '../../ui/events/skinClasses.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { CommonUtils } from '../../ui/popups/CommonUtils.ts';
import { showStrip } from '../../ui/tabs/showStrip.ts';
import type { FragmentClass } from '../../ui/views/FragmentTransaction.ts';
import { UIView } from '../../ui/views/UIView.ts';

/** A tab of a hub: a system with a page. */
export interface EnterConfig {
  /** The system, which is the page's id too. */
  openId: number;
  title: string;
  icon: string;
  enterView: ViewName;
  getModel(): { getReddot(): boolean };
  isShow: boolean;
  /** What the help button tells; without it there is none. */
  tip?: string;
}

/** What a hub shows, and which page: its manager and its view model. */
export interface Hub {
  readonly section: number | undefined;
  changeSection(id?: number): void;
  /** The tabs that the player sees now. */
  entries(): EnterConfig[];
  /** Whether a tapped tab may open; says why not. */
  openView(id: number): boolean;
}

const STRIP = { width: 595, height: 113 };
/** Five tabs fill the strip, and none is cut. */
const GAP = 10;
const TAB = 109 + GAP;
/** Beside the strip, where they cover no tab. */
const ARROW_OFF = 23;
const Arrow = { left: 2, right: 3 } as const;
const DOT = { top: 0, right: 6 };
/** Frames after which the strip has come to its place. */
const SETTLED = 4;

export interface HubView extends Skins.ActivitiesViewSkin {}

/** A window with a strip of tabs and a page for each, such as the welfare hub. */
export abstract class HubView extends UIView {
  openWelafares: readonly EnterConfig[] = [];
  @observable accessor scrollH = 0;
  #tabs!: ListBind<HubTab>;
  #shown: number | undefined;

  protected abstract get hub(): Hub;

  override hasShade(): boolean {
    return true;
  }

  override getContainer() {
    return this.grpContainer;
  }

  /** Players come back to the page that they have left. */
  override wayBack() {
    const { section } = this.hub;
    const type = this.constructor as ViewClass;
    return () => App.ViewMgr.open(type, section);
  }

  override open(id?: number): void {
    super.open();
    EventMgr.inst.on(GameEvent.WELFARE_OPEN_CALLBACK, this.#onOpened, this);
    this.updateActivities(id);
  }

  override close(): void {
    EventMgr.inst.remove(GameEvent.WELFARE_OPEN_CALLBACK, this.#onOpened, this);
    App.TimerMgr.remove(this.#noteScroll, this);
    this.getTransaction().destroy();
    this.#shown = undefined;
    this.hub.changeSection();
    super.close();
  }

  /** Answers whether there is anything to show. An id without a tab shows the first one. */
  updateActivities(id?: number): boolean {
    const entries = this.hub.entries();
    this.openWelafares = entries;
    this.getTransaction().destroy();
    this.#shown = undefined;
    this.#tabs.setListData(entries.map((entry) => ({ entry, hub: this.hub })));
    showStrip(this, entries.length);
    if (!entries.length) return false;
    const index = Math.max(0, entries.findIndex(({ openId }) => openId === id));
    this.hub.changeSection(entries[index].openId);
    // also the page that was there before
    this.onTabSectionChange();
    this.#tabs.itemList.scrollToItem3(index);
    App.TimerMgr.doFrame(SETTLED, 1, this.#noteScroll, this);
    return true;
  }

  protected override init(): void {
    showsChosen(this, () => this.hub.section);
    this.#tabs = this.grpEventsTab.addComponent(ListBind).initialize({ ...STRIP, render: HubTab, layout: new HorizontalLayout({ gap: GAP }) });
    const { itemList } = this.#tabs;
    itemList.setArrowOff(ARROW_OFF);
    itemList.setArrowCallback(() => this.#noteScroll());
    itemList.setListChangeEndCallback(() => this.#noteScroll());
  }

  @observer protected onTabSectionChange(): void {
    const { section } = this.hub;
    const entry = this.openWelafares.find(({ openId }) => openId === section);
    if (!entry || section === this.#shown) return;
    this.#shown = section;
    this.setTitle(entry.title);
    this.setHelp(entry.tip ? { desc: entry.tip } : undefined);
    void this.#showPage(entry);
  }

  @observer protected updateArrowReddot(): void {
    const [before, after] = CommonUtils.computedListRender(this.scrollH, TAB, STRIP.width, this.openWelafares);
    const isRed = (entries: EnterConfig[]) => entries.some((entry) => entry.getModel().getReddot());
    this.#tabs.itemList.showArrowRed(Arrow.left, isRed(before));
    this.#tabs.itemList.showArrowRed(Arrow.right, isRed(after));
  }

  async #showPage({ openId, enterView }: EnterConfig) {
    const page = (await loadCompoent(enterView)) as unknown as FragmentClass | undefined;
    // its code came late: the player has gone on
    if (page && this.#shown === openId) this.getTransaction().add(openId, page).show(openId);
  }

  /** Both hubs hear of each other's pages: one that isn't here changes nothing. */
  readonly #onOpened = ({ data: { id } }: { data: { id: number } }) => {
    if (id !== this.hub.section && this.hub.entries().some(({ openId }) => openId === id)) this.updateActivities(id);
  };

  #noteScroll() {
    this.scrollH = this.#tabs.itemList.getScrollH();
  }
}

interface HubTab extends Skins.ActivityItemRendererSkin {}

class HubTab extends ListRow<{ entry: EnterConfig; hub: Hub }> {
  #stop: (() => void) | undefined;

  constructor() {
    super();
    this.skinName = 'skins.ActivityItemRendererSkin';
    this.taps = 'tab';
  }

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.addComponent(Click).trigger = () => {
      const { entry: { openId }, hub } = this.data;
      if (hub.openView(openId)) hub.changeSection(openId);
    };
    Object.assign(this.addComponent(Reddot), DOT);
  }

  protected override dataChanged(): void {
    const { entry, hub } = this.data;
    this.iconDisplay.source = entry.icon;
    this.getComponent(Reddot)!.listener = () => entry.getModel().getReddot();
    this.#stop?.();
    this.#stop = follow(() => {
      this.tabImg.visible = hub.section === entry.openId;
    });
  }

  protected override leftStage(): void {
    super.leftStage();
    this.#stop?.();
  }
}
