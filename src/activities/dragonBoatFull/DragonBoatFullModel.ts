import type { AwardEntry } from '../../core/items/Item.ts';
import type { KeyValue } from '../../core/tables/keyValues.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { activityConf } from '../framework/activityConf.ts';
import { ActModelBase } from '../framework/ActModelBase.ts';
import { DragonBoatFullViewModel } from './DragonBoatFullViewModel.ts';

/** A filling, and what it may bring. */
export interface Filling {
  did: number;
  /** Its group. */
  t: number;
  /** What it may bring, by weight. */
  r: KeyValue<AwardEntry>[];
}

export interface DragonBoatFull {
  cnf: Record<string, Filling>;
  /** The chosen one of the first group. */
  s?: number;
  /** The chosen one of the second. */
  o?: number;
  /** Draws so far. */
  cnt: number;
  /** Numbers of draws whose award was claimed. */
  hg: number[];
  /** What it has brought. */
  ob?: AwardEntry[];
}

declare global {
  interface Protocol {
    2239: (asked: { did: number }) => Partial<DragonBoatFull>;
    2240: (asked: { num: number }) => Partial<DragonBoatFull>;
    /** `cnt` as the template writes it. */
    2241: (asked: { cnt: string }) => Partial<DragonBoatFull>;
  }
}

/** Rice is wrapped in leaves, with two fillings that the player chooses. */
export class DragonBoatFullModel extends ActModelBase<DragonBoatFull> {
  override get reddotNum(): number {
    const { isClose, oneEnough, tenEnough, cntEntranceRed } = DragonBoatFullViewModel.getInst();
    return cntEntranceRed || (!isClose && (oneEnough || tenEnough)) ? 1 : 0;
  }

  override customUpdate({ s, o }: Partial<DragonBoatFull>): void {
    DragonBoatFullViewModel.getInst().follow(s, o);
  }

  async getChooseReward(did: number): Promise<void> {
    await this.request(2239, { did });
  }

  async getSweepstakes(num: number): Promise<void> {
    DragonBoatFullViewModel.getInst().setOb((await this.request(2240, { num })).ob);
  }

  async getTaskReward(cnt: string): Promise<void> {
    ItemUtils.showAward((await this.request(2241, { cnt })).ob);
  }
}

export const DragonBoatFullConf = activityConf(10058, DragonBoatFullModel, 'DragonBoatFullView');
