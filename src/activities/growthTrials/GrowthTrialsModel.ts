import { action } from 'mobx';
import type { AwardEntry } from '../../core/items/Item.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { activityConf } from '../framework/activityConf.ts';
import { ActModelBase } from '../framework/ActModelBase.ts';
import { GrowthTrialsViewModel } from './GrowthTrialsViewModel.ts';

export interface GrowthTask {
  id: number;
  /** The category, from 1. */
  tt: number;
  des: string;
  val: number;
  /** Where it is done; 0: nowhere in particular. */
  lk: number;
  /** What it brings. */
  r: AwardEntry[];
}

export interface GrowthOffer {
  idx: number;
  /** The tab that lists it, from 1. */
  tt: number;
  /** Name. */
  n: string;
  awa: AwardEntry[];
  /** A `GrowthBuyKind`. */
  bt: number;
  num: number;
  /** Its price: an item, or a product. With neither it is free. */
  c?: AwardEntry;
  pid?: number;
  /** What is left of the full price, in tenths: 8 means 80 %. */
  dis?: number;
  /** The full price: that of money, or "item:amount". */
  s?: string;
}

/** Finished, received, and how far it has come. */
export interface GrowthTaskState {
  /** 1: finished. */
  f: number;
  /** 1: its award was claimed. */
  r: number;
  /** How far it is. */
  p: number;
}

interface GrowthTrials {
  cnf: {
    /** Boxes by threshold; "1:name;2:name" of the categories; the rules; the skin of the weapon that is shown. */
    init: { cr: Record<string, AwardEntry>; t: string; r: string; ss: number };
    dtv: Record<string, GrowthTask>;
    ttv: Record<string, GrowthTask>;
    gvo: Record<string, GrowthOffer>;
  };
  /** Daily tasks, and those of the whole event. */
  dms: Record<string, GrowthTaskState>;
  tms: Record<string, GrowthTaskState>;
  /** How often each offer was had; the boxes taken; what these are measured by. */
  hb: Record<string, number>;
  /** What was claimed, by its number. */
  hg: number[];
  cum: number;
  /** Tasks that have changed. */
  uml?: Record<string, Partial<GrowthTaskState>>;
  /** What it has brought. */
  ob?: AwardEntry[];
}
type Reply = Partial<GrowthTrials>;

declare global {
  interface Protocol {
    2247: (asked: { idx: number }) => Reply;
    2248: (asked: { tid: number; type: number }) => Reply;
    2249: (asked: { cum: number }) => Reply;
  }
}

/** Tasks and offers for each way to grow, and boxes for all that was done. */
export class GrowthTrialsModel extends ActModelBase<GrowthTrials> {
  override get reddotNum(): number {
    return GrowthTrialsViewModel.getInst().isRed;
  }

  @action override customUpdate({ uml, ob }: Reply): void {
    if (uml) this.updateDayTaskDatas(uml);
    this.showBought(ob);
  }

  updateDayTaskDatas(uml: Record<string, Partial<GrowthTaskState>>): void {
    const { dms = {}, tms = {} } = this.data ?? {};
    for (const [id, changed] of Object.entries(uml)) {
      for (const states of [dms, tms]) {
        if (states[id]) Object.assign(states[id], changed);
      }
    }
  }

  async getStepReward(cum: number): Promise<void> {
    const { ob } = await this.request(2249, { cum });
    ItemUtils.showAward(ob);
  }

  async getItemGift(tid: number, type: number): Promise<void> {
    const { ob } = await this.request(2248, { tid, type });
    ItemUtils.showAward(ob);
  }

  /** Takes what is free or costs an item. */
  async reqReceOrCost(idx: number): Promise<void> {
    const { ob } = await this.request(2247, { idx });
    ItemUtils.showPaid(ob);
  }
}

export const GrowthTrialsConf = activityConf(10062, GrowthTrialsModel, 'GrowthTrialsView');
