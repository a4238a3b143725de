/*
 * Claims a day's award of the festival login, on top of the rules it shares through its base
 * class.
 */
import type { AwardEntry } from '../../core/items/Item.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { activityConf } from '../framework/activityConf.ts';
import { LoginModelBase } from './LoginModelBase.ts';

declare global {
  interface Protocol {
    2181: (asked: { day: number }) => { ag: number[]; ob?: AwardEntry[] };
  }
}

/** The same in the days of a festival. */
export class FestivalLoginModel extends LoginModelBase {
  async getItemGift(day: number): Promise<void> {
    const { ob } = await this.request(2181, { day });
    if (ob) {
      ItemUtils.showAward(ob);
      this.hideWhenDone();
    }
    // Runs with or without awards; only an answer with `ob` shows them and may hide the entrance.
    this.notify();
  }
}

export const FestivalLoginConf = activityConf(10038, FestivalLoginModel, 'FestivalLoginView');
