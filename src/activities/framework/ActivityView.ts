import { observable, observableRef } from 'mobx';
import { EventMgr } from '../../boot/EventMgr.ts';
import { user } from '../../core/user.ts';
import { loadWanted, openView } from '../../core/views.ts';
import { showsChosen } from '../../engine/display/subjects.ts';
import { HorizontalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { App } from '../../framework/App.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import '../../ui/events/skinClasses.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { CommonUtils } from '../../ui/popups/CommonUtils.ts';
import { showStrip } from '../../ui/tabs/showStrip.ts';
import type { FragmentClass } from '../../ui/views/FragmentTransaction.ts';
import { Layer } from '../../ui/views/Layer.ts';
import { UIView } from '../../ui/views/UIView.ts';
import { ActivityConfig, type EntranceRow } from './ActivityConfig.ts';
import { ActivityEvent } from './ActivityEvent.ts';
import { ActivityItemRenderer } from './ActivityItemRenderer.ts';
import { ActivityViewModel } from './ActivityViewModel.ts';

interface Opening {
  data: EntranceRow;
  /** The activity to begin with. */
  subActId?: number | string;
  /** For its page: one of its tabs, for instance. */
  subId?: unknown;
}

const STRIP = { width: 595, height: 113 };
/** Five tabs fill the strip, and none is cut. */
const GAP = 10;
const TAB = 109 + GAP;
/** Beside the strip, where they cover no tab. */
const ARROW_OFF = 23;
/** On tall phones a page has more room. */
const FILLING = { left: 0, right: 0, top: 0, bottom: 0 };
/** Frames after which the strip has come to its place. */
const SETTLED = 4;
const Arrow = { left: 2, right: 3 } as const;

/** One that still runs; when all are over, one where something can still be claimed. */
function firstOf(activities: readonly number[]): number {
  const { models } = user.activity;
  return activities.find((id) => !models[id]!.isClose) ?? activities.find((id) => models[id]!.reddotNum > 0) ?? activities[0];
}

export interface ActivityView extends Skins.ActivitiesViewSkin {}

/** The window that the activities of an entrance share: a tab and a page for each. */
@UIDef(['skins.ActivitiesViewSkin', 'skins.ActivityItemRendererSkin'], Layer.UI_Main_Top)
export class ActivityView extends UIView {
  eid = 0;
  subId: unknown;
  @observableRef accessor openActivities: readonly number[] = [];
  @observable accessor _scrollH = 0;
  /** The activity whose page shows or is about to. */
  #shown: number | undefined;
  #tabs!: ListBind<ActivityItemRenderer>;

  override hasShade(): boolean {
    return true;
  }

  override getContainer() {
    return this.grpContainer;
  }

  override wayBack() {
    const viewModel = ActivityViewModel.getInst();
    const { section: subActId } = viewModel;
    const data = ActivityConfig.getEnreanceDataMsg(this.eid)!;
    // its last day may be over by then
    return () => viewModel.getUnityActivities(data.id).length > 0 && openView('ActivityView', { data, subActId });
  }

  override open({ data, subActId, subId }: Opening): void {
    super.open();
    this.setTitle(data.name);
    this.eid = data.id;
    this.subId = subId;
    this.updateActivities(Number(subActId) || undefined);
    EventMgr.inst.on(ActivityEvent.REMOVE, this.#onRemove, this);
  }

  override close(...given: Parameters<UIView['close']>): void {
    super.close(...given);
    EventMgr.inst.remove(ActivityEvent.REMOVE, this.#onRemove, this);
    App.TimerMgr.remove(this.#noteScroll, this);
    this.subId = this.#shown = undefined;
    // an entrance without activities opens it next, perhaps
    this.openActivities = [];
    this.#tabs.setListData([]);
    ActivityViewModel.getInst().changeSection();
    this.getTransaction().destroy();
  }

  /** Answers whether there is anything to show. */
  updateActivities(wanted?: number): boolean {
    const viewModel = ActivityViewModel.getInst();
    const activities = viewModel.getUnityActivities(this.eid);
    if (!activities.length) return false;
    this.#showTabs(activities);
    this.getTransaction().destroy();
    this.#shown = undefined;
    const index = Math.max(0, activities.indexOf(wanted ?? firstOf(activities)));
    viewModel.changeSection(activities[index]);
    this.#tabs.itemList.scrollToItem3(index);
    App.TimerMgr.doFrame(SETTLED, 1, this.#noteScroll, this);
    this.showSection();
    return true;
  }

  protected override init(): void {
    showsChosen(this, () => ActivityViewModel.getInst().section);
    this.#tabs = this.grpEventsTab.addComponent(ListBind).initialize({
      ...STRIP, render: ActivityItemRenderer, renderSkin: 'skins.ActivityItemRendererSkin', layout: new HorizontalLayout({ gap: GAP }),
    });
    const { itemList } = this.#tabs;
    itemList.setArrowOff(ARROW_OFF);
    itemList.setArrowCallback(() => this.#noteScroll());
    itemList.setListChangeEndCallback(() => this.#noteScroll());
  }

  @observer protected showSection(): void {
    const { section } = ActivityViewModel.getInst();
    if (section === undefined || section === this.#shown) return;
    if (this.#shown !== undefined) this.getTransaction().hide(this.#shown);
    this.#shown = section;
    this.#showPage(section).catch(console.error);
  }

  /** What begins while the player looks on gets its tab, and the page stays as it is. */
  @observer protected addBegun(): void {
    const { openActivities } = this;
    const activities = ActivityViewModel.getInst().getUnityActivities(this.eid);
    const isMore = openActivities.length > 0 && activities.length > openActivities.length;
    if (!isMore || !openActivities.every((id) => activities.includes(id))) return;
    this.#showTabs(activities);
  }

  @observer protected updateArrows(): void {
    const isRed = (ids: number[]) => ids.some((id) => user.activity.models[id]!.reddot());
    const [before, after] = CommonUtils.computedListRender(this._scrollH, TAB, STRIP.width, this.openActivities);
    this.#tabs.itemList.showArrowRed(Arrow.left, isRed(before));
    this.#tabs.itemList.showArrowRed(Arrow.right, isRed(after));
  }

  #showTabs(activities: readonly number[]) {
    this.openActivities = activities;
    this.#tabs.setListData(activities);
    showStrip(this, activities.length);
  }

  async #showPage(activity: number) {
    const { subId } = this;
    this.subId = undefined;
    this.setHelp(this.#rules().desc ? () => this.#rules() : undefined);
    EventMgr.inst.event(ActivityEvent.OPEN_VIEW, activity);
    const name = ActivityViewModel.getInst().getActivityFacade(activity)?.enterView();
    // its code may come late, when the player has gone on
    const page = name && (await loadWanted(name, () => this.#shown === activity));
    if (!page) return;
    const pages = this.getTransaction().add(activity, page as unknown as FragmentClass);
    pages.show(activity, { subId });
    Object.assign(pages.getFragment(activity)!, FILLING);
  }

  #rules() {
    const model = user.activity.models[ActivityViewModel.getInst().section ?? 0];
    const template = model?.data?.actTemp;
    return { title: template?.n ?? '', desc: template ? template.des || model!.getRuleDes() || '' : '' };
  }

  #onRemove({ data }: { data: number }) {
    if (!this.openActivities.includes(data)) return;
    if (this.openActivities.length === 1 || !this.updateActivities()) this.closeWidget();
  }

  #noteScroll() {
    this._scrollH = this.#tabs.itemList.getScrollH();
  }
}
