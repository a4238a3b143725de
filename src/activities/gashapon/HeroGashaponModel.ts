import type { AwardEntry } from '../../core/items/Item.ts';
import { services } from '../../core/services.ts';
import { socket } from '../../core/socket.ts';

declare global {
  interface Protocol {
    4931: (asked: { num: number }) => { ob: AwardEntry[] };
  }
}

/** A machine that gives capsules with heroes' fragments and chests. */
export class HeroGashaponModel {
  async heroGashapon(num: number): Promise<void> {
    const { ob } = await socket.fetch(4931, { num });
    services.heroGashapon.setOb(ob);
  }

  getReddot(): boolean {
    return services.heroGashapon.isShowGashaponRed;
  }
}
