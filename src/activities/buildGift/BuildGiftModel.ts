import type { AwardEntry } from '../../core/items/Item.ts';
import { RewardState } from '../../core/kinds/RewardState.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { activityConf } from '../framework/activityConf.ts';
import { ActModelBase } from '../framework/ActModelBase.ts';
import { claimState, type TaskState } from '../framework/rewards.ts';
import type { EventTask } from '../framework/rows.ts';
import { BuildGiftViewModel } from './BuildGiftViewModel.ts';

/** A pack whose boxes the player fills: `si` has the things for each, counted from 1. */
export interface BuildPack {
  id: number;
  /** A `PackKind`. */
  bt: number;
  /** What it costs: "item:amount", or a product. */
  c?: number | string;
  /** Name. */
  n: string;
  /** What it always holds. */
  fi: AwardEntry[];
  stn: number;
  /** What can be chosen for each box. */
  si: Record<string, AwardEntry[]>;
  /** How often it can be had. */
  t: number;
}

export interface BuildConfig {
  tVo: Record<string, { id: number; d: string; rw: AwardEntry[]; v: number | string; l?: number }>;
  pVo: Record<string, BuildPack>;
  /** What the machine may build, and how often: a share of 1. */
  ldVo: Record<string, { i: AwardEntry; sp: number }>;
  iiVo: {
    /** Page of the shop. */
    s: number;
    /** One draw in drawings. */
    oic: AwardEntry;
    /** Ten draws in drawings. */
    tic: AwardEntry;
    /** One draw in money. */
    oc: AwardEntry;
    /** Ten draws in money. */
    tc: AwardEntry;
    /** What one draw for money brings besides. */
    ogi: AwardEntry;
    /** What ten draws for money bring besides. */
    tgi: AwardEntry;
  };
}

interface BuildGift {
  cVo: BuildConfig;
  aml: Record<string, TaskState>;
  /** How often each pack was had. */
  hb: Record<string, number>;
  /** What was chosen for its boxes, by pack and box: 0 is the first thing. */
  si: Record<string, Record<string, number>>;
  /** The shop was looked at. */
  hs?: number;
}
/** What replies and pushes bring besides. */
interface Told extends BuildGift {
  /** Tasks that have changed. */
  uml?: Record<string, TaskState>;
  /** What it has brought. */
  ob?: AwardEntry[];
}
type Reply = Partial<Told>;

declare global {
  interface Protocol {
    2164: (asked: { id: number }) => Reply;
    /** All tasks that wait. */
    2165: () => Reply;
    2166: (asked: { num: number }) => Reply;
    2167: (asked: { id: number }) => Reply;
    /** Fills a box of a pack. */
    2168: (asked: { index: number; box: number; itemIndex: number }) => Reply;
    2169: () => Reply;
  }
}

/** The works: tasks bring drawings, from which the machine builds prizes; there are packs and a shop besides. */
export class BuildGiftModel extends ActModelBase<BuildGift, Told> {
  taskDatas: readonly EventTask[] = [];

  override get reddotNum(): number {
    const { taskReds, prayReds, shopReds, hasFreeGiftReceReds } = BuildGiftViewModel.getInst();
    return taskReds || prayReds || shopReds || hasFreeGiftReceReds ? 1 : 0;
  }

  override get isGift(): boolean {
    const { taskReds, prayReds, hasFreeGiftReceReds } = BuildGiftViewModel.getInst();
    return taskReds || prayReds || hasFreeGiftReceReds;
  }

  override customUpdate({ cVo, aml, uml = {}, ob }: Reply): void {
    if (cVo?.tVo && aml) {
      this.taskDatas = Object.values(cVo.tVo).map(({ id, d, rw, v, l }) => (
        { id, des: d, award: rw, linkId: l, sumPro: Number(v), ...progressOf(aml[id]) }
      ));
    }
    this.#changeTasks(uml, progressOf);
    this.showBought(ob);
  }

  async reqTaskAward(id: number): Promise<void> {
    this.#showClaimed(await this.request(2164, { id }));
  }

  async reqOneKeyTaskAward(): Promise<void> {
    this.#showClaimed(await this.request(2165));
  }

  async reqPray(num: number): Promise<void> {
    ItemUtils.showDrawn((await this.request(2166, { num })).ob);
  }

  async buyItemGift(id: number): Promise<void> {
    ItemUtils.showPaid((await this.request(2167, { id })).ob);
  }

  async chooseItem(index: number, box: number, itemIndex: number): Promise<void> {
    ItemUtils.showAward((await this.request(2168, { index, box, itemIndex })).ob);
  }

  async reqEnterShop(): Promise<void> {
    await this.request(2169);
  }

  /** What a reply names was claimed, whatever it says of it. */
  #showClaimed({ uml = {}, ob }: Reply) {
    this.#changeTasks(uml, () => ({ state: RewardState.HASGET }));
    this.notify();
    ItemUtils.showItems(ob);
  }

  #changeTasks(changed: Record<string, TaskState>, change: (state: TaskState) => Partial<EventTask>) {
    this.taskDatas = this.taskDatas.map((task) => (task.id in changed ? { ...task, ...change(changed[task.id]) } : task));
  }
}

const progressOf = ({ p = 0, f, r }: TaskState = {}) => ({ curPro: Number(p), state: claimState(Boolean(f), Boolean(r)) });

export const BuildGiftConf = activityConf(10032, BuildGiftModel, 'BuildGiftMainView');
