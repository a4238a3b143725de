import { format, i18n, tr1 } from '../core/i18n.ts';
import { RewardState } from '../core/kinds/RewardState.ts';
import { TaskKind } from '../core/kinds/TaskKind.ts';
import { route } from '../core/route.ts';
import { services } from '../core/services.ts';
import { BigNumUtils } from '../core/values/BigNumUtils.ts';
import { Click } from '../framework/behaviors/Click.ts';
import { ToastUtils } from '../ui/tips/ToastUtils.ts';
import { TaskConfig } from './TaskConfig.ts';
import { stateOf, type TaskRecord } from './TaskRecord.ts';
import { TaskRow } from './TaskRow.ts';

const HEROES = 201;
const STARS = 203;
const Text = { open: 356, reached: 360, go: 413, nowhere: 1630, find: 7300 } as const;

interface Row {
  desc: string;
  value: number;
  reward: string;
  icon: string;
  linked: number;
}

/** Of heroes, whoever is nearest to what a task asks, those in the formation first. */
function nearestHero(place: number) {
  const heros = services.hero.heroListData.flatMap(({ hero }) => hero ?? []);
  if (place === STARS) return heros.find((hero) => services.hero.checkStarRed([hero]));
  return place === HEROES ? heros.toSorted((a, b) => b.lv - a.lv)[0] : undefined;
}

/** A task in a list of its kind. */
abstract class TaskItem extends TaskRow<TaskRecord> {
  protected abstract readonly kind: number;

  protected abstract rowOf(id: number): Row | undefined;

  protected describe({ desc, value }: Row): string {
    return format(desc, [BigNumUtils.format(value)]);
  }

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.goToBtn.addComponent(Click).trigger = () => this.#go();
  }

  protected override claim() {
    return services.task.getDailytaskReq(this.data.id, this.kind);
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
    this.show({
      icon: row.icon, text: tr1(isOpen ? Text.open : Text.reached, this.describe(row), ...numbers), progress: [reached, target],
      awards: services.task.parseMultChooseBox(row.reward), state, way: i18n(row.linked ? Text.go : Text.nowhere), link: row.linked,
    });
  }

  #go() {
    const { linked } = this.rowOf(this.data.id)!;
    if (linked) return route(linked, nearestHero(linked)?.id);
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

  protected override describe({ desc }: Row): string {
    return desc;
  }
}

export class GlroyTaskItem extends TaskItem {
  protected readonly kind = TaskKind.GLROY;
  protected rowOf = TaskConfig.getGlroyConfigBytaskId;
}
