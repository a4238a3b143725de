import { tr1 } from '../core/i18n.ts';
import { format, i18n } from '../core/i18n.ts';
import { RewardState } from '../core/kinds/RewardState.ts';
import { TaskKind } from '../core/kinds/TaskKind.ts';
import { route } from '../core/route.ts';
import { services } from '../core/services.ts';
import { BigNumUtils } from '../core/values/BigNumUtils.ts';
import { ListRow } from '../engine/components/ListRow.ts';
import { Click } from '../framework/behaviors/Click.ts';
import { ToastUtils } from '../ui/tips/ToastUtils.ts';
import { TaskConfig } from './TaskConfig.ts';
import { stateOf, type TaskRecord } from './TaskRecord.ts';

const Text = { open: 356, reached: 360, claim: 12, go: 413, nowhere: 1630, find: 7300 } as const;
const BAR = { full: 'com_bar_green_png', open: 'com_bar_amber_png' };

interface TaskRow {
  desc: string;
  value: number;
  reward: string;
  icon: string;
  linked: number;
}

interface TaskItem extends Skins.TaskListItemSkin {}

/** A task in a list of its kind. */
abstract class TaskItem extends ListRow<TaskRecord> {
  protected abstract readonly kind: number;

  constructor() {
    super();
    this.skinName = 'skins.TaskListItemSkin';
  }

  protected abstract rowOf(id: number): TaskRow | undefined;

  protected describe({ desc, value }: TaskRow): string {
    return format(desc, [BigNumUtils.format(value)]);
  }

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.getBtn.label = i18n(Text.claim);
    this.getBtn.addComponent(Click).trigger = () => services.task.getDailytaskReq(this.data.id, this.kind);
    this.goToBtn.addComponent(Click).trigger = () => this.#go();
  }

  protected override dataChanged(): void {
    const { data: task } = this;
    const row = task && this.rowOf(task.id);
    this.panel.visible = row !== undefined;
    if (!row) return;
    const state = stateOf(task);
    const isOpen = state === RewardState.NOTATTAIN;
    const target = row.value || 0;
    const reached = isOpen ? Math.floor(Number(task.p)) : target;
    const numbers = [reached, target].map((number) => BigNumUtils.format(number));
    this.taskIconImg.source = row.icon;
    this.taskDeslab.textFlow = tr1(isOpen ? Text.open : Text.reached, this.describe(row), ...numbers);
    this.bar.fullImg = isOpen ? BAR.open : BAR.full;
    this.bar.setProgressValue(Math.min(reached, target), target);
    this.commIcon.showAwards(services.task.parseMultChooseBox(row.reward));
    this.panel.showState(state);
    this.goToBtn.visible = isOpen;
    this.goToBtn.label = i18n(row.linked ? Text.go : Text.nowhere);
    this.getBtn.visible = this.redImg.visible = state === RewardState.NOTGET;
  }

  #go() {
    const { linked } = this.rowOf(this.data.id)!;
    if (linked) return route(linked);
    return ToastUtils.show(Text.find);
  }
}

export class NewbieTaskItem extends TaskItem {
  protected readonly kind = TaskKind.NEWBIE;
  protected rowOf = TaskConfig.getNewbieConfigBytaskId;
}

export class DailyTaskItem extends TaskItem {
  protected readonly kind = TaskKind.DAILY;
  protected rowOf = TaskConfig.getConfigBytaskId;

  protected override describe({ desc }: TaskRow): string {
    return desc;
  }
}

export class GlroyTaskItem extends TaskItem {
  protected readonly kind = TaskKind.GLROY;
  protected rowOf = TaskConfig.getGlroyConfigBytaskId;
}
