import type { AwardEntry } from '../../core/items/Item.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { activityConf } from '../framework/activityConf.ts';
import { ActModelBase } from '../framework/ActModelBase.ts';
import { LuckRotaryViewModel } from './LuckRotaryViewModel.ts';

/** A prize of the ring. */
export interface RotarySlot {
  id: number;
  /** 1: the best label, 3: none. */
  ty: number;
  /** The prize. */
  rw: AwardEntry;
}

interface LuckRotary {
  /** The score, and the steps whose boxes were claimed. */
  l: number;
  lGot: number[];
  /** What the last draws have won. */
  sl?: number[];
  /** What it has brought. */
  ob?: AwardEntry[];
  /** Prizes and prices. */
  cf: {
    /** The prizes on the ring. */
    rl: RotarySlot[];
    /** The ticket for a draw. */
    ri: AwardEntry;
    /** What is paid without one. */
    ic: AwardEntry;
    /** The same as the button words it. */
    m: AwardEntry;
    /** Awards by the score that they need. */
    lr: Record<string, AwardEntry[]>;
    rule: string;
  };
}

declare global {
  interface Protocol {
    2115: (asked: { num: number }) => Partial<LuckRotary>;
    2116: (asked: { tag: number }) => Partial<LuckRotary>;
  }
}

/** Twelve prizes in a ring, drawn with tickets; each draw also scores. */
export class LuckRotaryModel extends ActModelBase<LuckRotary> {
  get config() {
    return this.data?.cf;
  }

  get rotaryIntegral(): number {
    return this.data?.l ?? 0;
  }

  /** A prize's label; the lowest is the best. */
  isPrizeTpye(slot: number): number | undefined {
    return this.config?.rl.find(({ id }) => id === slot)?.ty;
  }

  override getRuleDes(): string | null {
    return this.config?.rule ?? null;
  }

  override get reddotNum(): number {
    return LuckRotaryViewModel.getInstance().updateReddotNum;
  }

  /** The light rests on the best of what was won. */
  async reqLuckDraw(num: number): Promise<void> {
    const { sl = [], ob } = await this.request(2115, { num });
    const label = (slot: number) => this.isPrizeTpye(slot) ?? Infinity;
    const best = sl.reduce((one, other) => (label(other) < label(one) ? other : one), sl[0]);
    LuckRotaryViewModel.getInstance().start(best, ob ?? []);
  }

  async reqReceive(tag: number): Promise<void> {
    ItemUtils.showAward((await this.request(2116, { tag })).ob);
  }
}

export const LuckRotaryConf = activityConf(10007, LuckRotaryModel, 'LuckRotaryView');
