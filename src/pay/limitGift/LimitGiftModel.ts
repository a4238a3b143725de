import { action, observable } from 'mobx';
import type { AwardEntry } from '../../core/items/Item.ts';
import { mapUpdate } from '../../core/merge.ts';
import { socket } from '../../core/socket.ts';
import { singleton } from '../../framework/singleton.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';

/** Slots that were taken, by gift; seconds that a gift stays. */
type Taken = Record<string, number[]>;
type OpenTimes = Record<string, number>;

declare global {
  interface Protocol {
    3533: (asked: { id: number; gid: number }) => { ob: AwardEntry[]; got: Taken };
    3534: () => { go: OpenTimes };
  }
}

/** Gifts for passed levels, each for a limited time. */
export class LimitGiftModel {
  @observable accessor observer = 0;
  readonly giftGetInfo = new Map<number, readonly number[]>();
  readonly giftOpenInfo = new Map<number, number>();

  static getInst(): LimitGiftModel {
    return singleton(LimitGiftModel);
  }

  /** From the record of the campaign. */
  loadData({ gg, go }: { gg?: Taken; go?: OpenTimes } = {}): void {
    socket.removeListener(3534);
    socket.addListener(3534, ({ body }) => this.updateGiftOpenInfo(body.go));
    this.updateGiftgetInfo(gg);
    this.updateGiftOpenInfo(go);
  }

  updateGiftOpenInfo(times: OpenTimes | undefined): void {
    if (!times) return;
    mapUpdate(this.giftOpenInfo, times);
    this.notify();
  }

  updateGiftgetInfo(taken: Taken | undefined): void {
    if (!taken) return;
    mapUpdate(this.giftGetInfo, taken);
    this.notify();
  }

  async getLimitGiftReq(id: number, gid: number): Promise<void> {
    this.getLimitGiftRes(await socket.fetch(3533, { id, gid }));
  }

  getLimitGiftRes({ ob, got }: { ob: AwardEntry[]; got: Taken }): void {
    ItemUtils.showItems(ob);
    this.updateGiftgetInfo(got);
  }

  @action notify(): void {
    this.observer++;
  }
}
