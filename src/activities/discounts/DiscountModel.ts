import type { AwardEntry } from '../../core/items/Item.ts';
import { RewardState } from '../../core/kinds/RewardState.ts';
import { services } from '../../core/services.ts';
import { socket } from '../../core/socket.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { ActModelBase } from '../framework/ActModelBase.ts';
import { claimState } from '../framework/rewards.ts';

interface DiscountRecord {
  /** Boxes by key: the count that each needs, and what it holds. */
  t: Record<string, { k: number; v: AwardEntry[] }>;
  /** How often the player has drawn while the event runs. */
  n: number;
  /** Keys of the boxes that were taken. */
  hg: number[];
  /** What it has brought. */
  ob?: AwardEntry[];
}

type TakeBox = (asked: { index: number }) => Partial<DiscountRecord>;
type Told = () => Partial<DiscountRecord>;

declare global {
  interface Protocol {
    2131: TakeBox;
    2132: Told;
    2133: TakeBox;
    2134: Told;
    2148: Told;
    2149: TakeBox;
    2151: Told;
    2152: TakeBox;
    2161: TakeBox;
  }
}

/** While it runs, draws of a system cost less, and many of them earn boxes. It is seen on that system's screen only. */
export abstract class DiscountModel extends ActModelBase<DiscountRecord> {
  /** `tells` is the push that brings a new count; without it the calendar's own pushes do. */
  constructor(private readonly takes: 2131 | 2133 | 2149 | 2152 | 2161, private readonly tells?: 2132 | 2134 | 2148 | 2151) {
    super();
  }

  get boxes() {
    const { t = {}, n = 0, hg = [] } = this.data ?? {};
    return Object.entries(t).map(([key, { k, v }]) => (
      { index: Number(key), at: k, awards: v, state: claimState(n >= k, hg.includes(Number(key))) }
    ));
  }

  get isOpen(): boolean {
    return this.data !== undefined && services.activityView.getIsOpenActivity(this.data.id);
  }

  /** Some box can be taken. */
  get isReady(): boolean {
    return this.isOpen && this.boxes.some(({ state }) => state === RewardState.NOTGET);
  }

  override init(record: object): void {
    super.init(record);
    if (!this.tells) return;
    socket.removeListener(this.tells);
    socket.addListener(this.tells, ({ body }) => this.updateData(body));
  }

  async getReward(index: number): Promise<void> {
    const { ob } = await this.request(this.takes, { index });
    ItemUtils.showAward(ob);
  }

  updateData(changed: Partial<DiscountRecord>): void {
    if (!this.data) return;
    Object.assign(this.data, changed);
    this.notify();
  }
}
