import type { AwardEntry } from '../../core/items/Item.ts';
import { inOrder } from '../../core/kinds/RewardState.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { activityConf } from '../framework/activityConf.ts';
import { ActModelBase } from '../framework/ActModelBase.ts';
import { claimState, mergeTasks, type TaskState } from '../framework/rewards.ts';
import type { EventTask } from '../framework/rows.ts';

interface FestivalTasks {
  tvo: { id: number; pg: number; desc: string; val: number | string; rw: AwardEntry[]; lk: number }[];
  /** Tasks by their id. */
  ms: Record<string, TaskState>;
}
type Reply = Partial<FestivalTasks> & { um?: Record<string, TaskState>; ob?: AwardEntry[] };

declare global {
  interface Protocol {
    2197: (asked: { tid: number }) => Reply;
    2233: (asked: { tid: number }) => Reply;
  }
}

/** Tasks of a festival, on up to three pages. */
abstract class TaskListModel extends ActModelBase<FestivalTasks, FestivalTasks & { um?: Record<string, TaskState> }> {
  protected abstract readonly opcode: 2197 | 2233;

  get pages(): number[] {
    return [...new Set((this.data?.tvo ?? []).map(({ pg }) => pg))].sort((a, b) => a - b);
  }

  tasksOf(page: number): EventTask[] {
    const { tvo = [], ms = {} } = this.data ?? {};
    return inOrder(tvo.filter(({ pg }) => pg === page).sort((a, b) => a.id - b.id).map(({ id, desc, val, rw, lk }) => {
      const { p = 0, f, r } = ms[id] ?? {};
      const sumPro = Number(val);
      return { id, des: desc, award: rw, state: claimState(f === 1, r === 1), curPro: Math.min(Number(p), sumPro), sumPro, linkId: lk };
    }));
  }

  isPageRed(page: number): boolean {
    return !this.isClose && (this.data?.tvo ?? []).some(({ id, pg }) => {
      const { f, r } = this.data!.ms?.[id] ?? {};
      return pg === page && f === 1 && r !== 1;
    });
  }

  override get reddotNum(): number {
    return this.pages.some((page) => this.isPageRed(page)) ? 1 : 0;
  }

  override customUpdate({ um, ob }: Reply): void {
    mergeTasks((this.data!.ms ??= {}), um);
    ItemUtils.showItems(ob);
  }

  async updatedatasByRece(tid: number): Promise<void> {
    await this.request(this.opcode, { tid });
  }
}

export class LaborRoadModel extends TaskListModel {
  protected override readonly opcode = 2197;
}
export class DragonBoatBenefitsModel extends TaskListModel {
  protected override readonly opcode = 2233;
}

export const LaborRoadConf = activityConf(10043, LaborRoadModel, 'LaborRoadView');
export const DragonBoatBenefitsConf = activityConf(10056, DragonBoatBenefitsModel, 'DragonBoatBenefitsView');
