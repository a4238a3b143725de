import { i18n, tr1 } from '../core/i18n.ts';
import { TaskKind } from '../core/kinds/TaskKind.ts';
import { services } from '../core/services.ts';
import { user } from '../core/user.ts';
import type { Group } from '../engine/components/Group.ts';
import type { ListRow } from '../engine/components/ListRow.ts';
import { VerticalLayout } from '../engine/layout/layouts.ts';
import { observer } from '../engine/state.ts';
import { Click } from '../framework/behaviors/Click.ts';
import { Reddot } from '../framework/behaviors/Reddot.ts';
import { UIDef } from '../framework/views/UIDef.ts';
import { ListBind } from '../ui/lists/ListBind.ts';
import { Fragment } from '../ui/views/Fragment.ts';
import type { FragmentClass } from '../ui/views/FragmentTransaction.ts';
import { FindBackView } from './findBack/FindBackView.ts';
import { TaskConfig } from './TaskConfig.ts';
import { DailyTaskItem, GlroyTaskItem, NewbieTaskItem } from './TaskItem.ts';
import type { TaskRecord } from './TaskRecord.ts';

const Text = { dailyTip: 357, points: 358, allTaken: 359, glroyTip: 361 } as const;

function listIn(group: Group, render: new () => ListRow): ListBind<any> {
  return group.addComponent(ListBind).initialize({ render, keepsOrder: true, layout: new VerticalLayout({ gap: 8 }) });
}

/** A list of tasks. */
export abstract class TaskPage extends Fragment {
  protected list!: ListBind<any>;

  override open(): void {
    this.list.itemList.scrollToTop();
  }

  /** What brings the list back to where the player has it now, once its rows are there. */
  keepPlace(): (page: TaskPage) => void {
    const offset = this.list.itemList.getScrollV();
    return ({ list: { itemList } }) => itemList.deploy(() => itemList.setScrollV(offset));
  }
}

export interface NewbieTaskView extends Skins.NewbieTaskSkin {}

/** Each task leads to the next one in its place. The last of a chain stays, as taken, until the page is left: nothing slides under a finger. */
@UIDef('skins.NewbieTaskSkin')
export class NewbieTaskView extends TaskPage {
  #shown: readonly TaskRecord[] = [];

  override onCreateView(): void {
    this.list = listIn(this.grpTask, NewbieTaskItem);
    super.onCreateView();
  }

  override open(): void {
    super.open();
    this.#shown = [];
    this.updateGrpTask();
  }

  @observer protected updateGrpTask(): void {
    const tasks = services.task.newbieTaskItemDatas;
    const missingIn = (list: readonly TaskRecord[]) => ({ id }: TaskRecord) => !list.some((task) => task.id === id);
    const gone = this.#shown.filter(missingIn(tasks));
    const news = tasks.filter(missingIn(this.#shown));
    const taken = gone.filter(({ r }) => r === 1);
    const last = gone.filter(({ r }) => r !== 1).slice(news.length).map((task) => ({ ...task, r: 1 }));
    this.#shown = [...tasks, ...taken, ...last];
    this.list.setListData(this.#shown);
  }
}

export interface DailyTaskView extends Skins.DailyTaskViewSkin {}

/** The tasks of the day, and gifts for the points that they bring. */
@UIDef('skins.DailyTaskViewSkin')
export class DailyTaskView extends TaskPage {
  override onCreateView(): void {
    this.list = listIn(this.dailygrp, DailyTaskItem);
    this.tipLb.textFlow = tr1(Text.dailyTip);
    super.onCreateView();
  }

  @observer protected updateTaskView(): void {
    this.list.setListData(services.task.dailyTaskData);
  }

  @observer protected updateView(): void {
    const { task } = services;
    const { p = 0 } = user.task;
    const gifts = task.dailyGifts.map((id) => TaskConfig.getConfigDailyGift(id)!);
    this.acVauleLb.text = String(p);
    this.labMost.text = gifts.length ? `/${gifts.at(-1)!.limit}` : '';
    this.milestones.visible = gifts.length > 0;
    const steps = gifts.map(({ id, limit, icon }) => ({ at: limit, icon, state: task.getDailyGiftState(id) }));
    this.milestones.showSteps(p, steps, (_step, index) => task.getDailyGiftReq(gifts[index].id));
  }
}

export interface GlroyTaskView extends Skins.GlroyTaskViewSkin {}

/** What the player has achieved, and the gift for glory points that comes next. */
@UIDef('skins.GlroyTaskViewSkin')
export class GlroyTaskView extends TaskPage {
  override onCreateView(): void {
    this.list = listIn(this.glroygrp, GlroyTaskItem);
    this.giftBtn.addComponent(Reddot).listener = () => services.task.glroyGiftRed;
    this.giftBtn.addComponent(Click).trigger = () => services.task.getGlroyGiftReq(services.task.glroyIdByPoint);
    super.onCreateView();
  }

  @observer protected updateListView(): void {
    this.list.setListData(services.task.GlroyTask);
  }

  /** The bar runs from the last gift's points to the next one's. */
  @observer protected updateView(): void {
    const { tc = 0 } = user.task;
    const id = services.task.glroyIdByPoint;
    const gift = TaskConfig.getGlroyGiftById(id);
    this.giftBtn.taps = services.task.glroyGiftRed ? 'claim' : 'once';
    if (!gift) return;
    const before = TaskConfig.getGlroyGiftById(id - 1);
    const from = before?.limit ?? 0;
    const isDone = before !== undefined && TaskConfig.getIsMaxGlroyGift(id) && tc >= gift.limit;
    this.pointLb.textFlow = tr1(Text.points, tc);
    this.tipLb.text = i18n(isDone ? Text.allTaken : Text.glroyTip);
    this.giftBtn.source = gift.icon;
    this.proGressBar.setProgressValue(Math.min(tc, gift.limit) - from, gift.limit - from);
  }
}

const PAGES: Readonly<Record<number, FragmentClass>> = {
  [TaskKind.NEWBIE]: NewbieTaskView, [TaskKind.DAILY]: DailyTaskView, [TaskKind.GLROY]: GlroyTaskView,
  [TaskKind.FINDBACK]: FindBackView,
};
export const getFragmentCtor = (kind: number): FragmentClass => PAGES[kind];
