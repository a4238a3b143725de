import { activityConf } from '../../activities/framework/activityConf.ts';
import { ActModelBase } from '../../activities/framework/ActModelBase.ts';
import type { AwardEntry } from '../../core/items/Item.ts';
import { RewardState } from '../../core/kinds/RewardState.ts';
import { socket } from '../../core/socket.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';

interface MembershipCard {
  tid: number;
  pid: number;
  /** A share of the price. */
  dis: number;
  /** What each day brings, by the pass level that the card needs: there is one entry. */
  rw: Record<string, AwardEntry[]>;
  /** Pictures of the card, and of how long it runs. */
  icon: string;
  dayIcon: string;
}

interface MembershipRecord {
  /** The cards on sale. */
  ml?: MembershipCard[];
  /** Milliseconds that the player's cards still run. */
  cs?: Record<number, { cd: number }>;
  /** Cards whose reward of today was claimed. */
  ag?: number[];
  /** What it has brought. */
  ob?: AwardEntry[];
}

export interface MembershipEntry {
  discount: number;
  /** A `RewardState`. */
  state: number;
  reward: AwardEntry[];
  icon: string;
  dayIcon: string;
  recharId: number;
  taskId: number;
  passLv: number;
}

declare global {
  interface Protocol {
    2119: (asked: { taskId: number }) => { ag: number[]; ob: AwardEntry[] };
  }
}

/** Cards that bring something each day for a while. */
export class MembershipCardModel extends ActModelBase<MembershipRecord> {
  memshipCardConfDatas: readonly MembershipCard[] = [];
  hasMemshipCards: Record<number, { cd: number }> = {};
  hadReceAwardList: readonly number[] = [];
  allMemshipCardInfos: readonly MembershipEntry[] = [];

  override customUpdate({ ml, cs, ag, ob }: MembershipRecord): void {
    this.memshipCardConfDatas = ml ?? this.memshipCardConfDatas;
    this.hasMemshipCards = cs ?? this.hasMemshipCards;
    this.hadReceAwardList = ag ?? this.hadReceAwardList;
    ItemUtils.showAward(ob);
    this.#list();
  }

  async reqReceAward(taskId: number): Promise<void> {
    const { ag, ob } = await socket.fetch(2119, { taskId });
    this.hadReceAwardList = ag;
    ItemUtils.showAward(ob);
    this.#list();
    this.notify();
  }

  override onFixedUpdateMillSecond(ms: number): boolean {
    for (const card of Object.values(this.hasMemshipCards)) if (card.cd > 0) card.cd -= ms;
    return super.onFixedUpdateMillSecond(ms);
  }

  #list() {
    this.allMemshipCardInfos = this.memshipCardConfDatas.map(({ tid, pid, dis, rw, icon, dayIcon }) => {
      const [[passLv, reward]] = Object.entries(rw);
      // 0.29 times 100 is a little less than 29
      const discount = Math.floor(Number((dis * 100).toFixed(6)));
      return { discount, state: this.#stateOf(tid), reward, icon, dayIcon, recharId: pid, taskId: tid, passLv: Number.parseInt(passLv, 10) };
    });
  }

  #stateOf(card: number) {
    if (this.hadReceAwardList.includes(card)) return RewardState.HASGET;
    return this.hasMemshipCards[card]?.cd > 0 ? RewardState.NOTGET : RewardState.NOTATTAIN;
  }
}

export const MenbershipCardConf = activityConf(10010, MembershipCardModel, 'RechargeMainView');
