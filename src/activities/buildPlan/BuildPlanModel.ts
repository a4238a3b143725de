import type { AwardEntry } from '../../core/items/Item.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { activityConf } from '../framework/activityConf.ts';
import { ActModelBase } from '../framework/ActModelBase.ts';
import { BuildPlanViewModel } from './BuildPlanViewModel.ts';

/** A row of "buildplan_task". */
export interface Mission {
  id: number;
  /** How far it is. */
  p: number | string;
  /** 1: finished. */
  f: 0 | 1;
  /** 1: claimed. */
  r: 0 | 1;
}

/** A pack as the server tells of it; what the player chooses from lies in numbered boxes. */
export interface PlanPack {
  id: number;
  /** A `PackKind`. */
  bt: number;
  name: string;
  fixItem: AwardEntry[];
  selfItemNum: number;
  selfItem: Record<number, AwardEntry[]>;
  /** An item and its count as "1:500", or the id of a product. */
  cost: string;
  time: number;
}

export interface BuildPlan {
  /** Points. */
  p?: number;
  /** The machine that this round builds, as a row of "skin_base" and as a prize; and the packs. */
  vo: { m: number; r: AwardEntry[]; packVos: PlanPack[] };
  miss: Mission[];
  /** Missions that have changed. */
  uml?: Mission[];
  /** Which rows of "buildplan_reward" this round has. */
  parVer?: number;
  /** Those that were claimed. */
  pg: number[];
  /** How often each pack was had. */
  gb: Record<number, number>;
  /** What was chosen for its boxes, by pack and box: 1 is the first thing. */
  si: Record<number, Record<number, number>>;
  /** What it has brought. */
  ob?: AwardEntry[];
}

declare global {
  interface Protocol {
    2154: (asked: { index: number }) => Partial<BuildPlan>;
    2155: (asked: { taskId: number }) => Partial<BuildPlan>;
    2156: (asked: { id: number }) => Partial<BuildPlan>;
    2157: (asked: { index: number; box: number; itemIndex: number }) => Partial<BuildPlan>;
  }
}

/** Missions bring points, and points a machine. */
export class BuildPlanModel extends ActModelBase<BuildPlan> {
  override get reddotNum(): number {
    return BuildPlanViewModel.getInst().isRed;
  }

  override customUpdate({ uml = [], ob }: Partial<BuildPlan>): void {
    for (const changed of uml) {
      const mission = this.data?.miss.find(({ id }) => id === changed.id);
      if (mission) Object.assign(mission, changed);
    }
    this.showBought(ob);
  }

  async buyItemGift(index: number): Promise<void> {
    ItemUtils.showAward((await this.request(2154, { index })).ob);
  }

  async getTaskReward(taskId: number): Promise<void> {
    ItemUtils.showAward((await this.request(2155, { taskId })).ob);
  }

  async getPointReward(id: number): Promise<void> {
    ItemUtils.showAward((await this.request(2156, { id })).ob);
  }

  async chooseItem(index: number, box: number, itemIndex: number): Promise<void> {
    ItemUtils.showAward((await this.request(2157, { index, box, itemIndex })).ob);
  }
}

export const BuildPlanConf = activityConf(10027, BuildPlanModel, 'BuildPlanMainView');
