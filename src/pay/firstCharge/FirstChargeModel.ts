import { activityConf } from '../../activities/framework/activityConf.ts';
import { ActModelBase } from '../../activities/framework/ActModelBase.ts';
import type { AwardEntry } from '../../core/items/Item.ts';
import { route } from '../../core/route.ts';
import { services } from '../../core/services.ts';
import { inTurn } from '../../core/turns.ts';
import { user } from '../../core/user.ts';
import { App } from '../../framework/App.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';

export interface FirstChargeTemplate {
  pid: number;
  /** What it is worth. */
  wt: { v: number | string };
  rws: AwardEntry[];
  /** Pictures on awards, by their place. */
  ir?: Record<number, string>;
  /** Heroes that it brings nearer: id, picture of a title, and a recorded battle or 0. */
  hs: [id: number | string, title: string, video: number | string][];
}

interface FirstChargeRecord {
  /** 0 until it was bought. */
  b: number;
  /** Turns 1 when the offer should be seen. */
  fs?: number;
  /** The offer, as the server configures it. */
  cf: FirstChargeTemplate;
  /** What it has brought. */
  ob?: AwardEntry[];
}

const OFFER = 20024;
const FRAMES = 2;

/** The offer for the first payment. */
export class FirstChargeModel extends ActModelBase<FirstChargeRecord> {
  /** `fs` of the record, as it was last. */
  fs: number | undefined;

  get cf(): FirstChargeTemplate | undefined {
    return this.data?.cf;
  }

  override get reddotNum(): number {
    return this.isClose ? 0 : services.firstCharge.isRed;
  }

  override get isUsedUp(): boolean {
    return Boolean(this.data?.b);
  }

  /** Its own dot only says that the player hasn't looked yet. */
  override get isGift(): boolean {
    return false;
  }

  override customUpdate({ fs, ob }: Partial<FirstChargeRecord>): void {
    if (fs !== undefined) {
      // the first word of it says only how things stand
      const hasTurned = this.fs !== undefined && this.fs !== fs && fs === 1;
      if (hasTurned && user.rechargeAvaiable) App.TimerMgr.doFrame(FRAMES, 1, () => inTurn('offer', () => route(OFFER), 'FirstChargeView'), this);
      this.fs = fs;
    }
    ItemUtils.showAward(ob);
  }
}

export const FirstChargeConf = activityConf(10002, FirstChargeModel, 'FirstChargeView');
