import { action, observable } from 'mobx';
import type { AwardEntry } from '../../core/items/Item.ts';
import { services } from '../../core/services.ts';
import { socket } from '../../core/socket.ts';
import { noted } from '../../engine/state.ts';
import { EventMgr } from '../../boot/EventMgr.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';

/** By menu: packs and how often each was bought. */
type Bought = Record<number, Record<number, number>>;

interface Menus {
  /** Seconds that each menu is left. */
  og?: Record<number, number>;
  /** How often each pack was bought. */
  hb?: Bought;
}

declare global {
  interface Protocol {
    4921: () => Menus;
    4922: () => { hb?: Bought; ob?: AwardEntry[] };
    4923: () => { id: number };
    4924: () => Menus;
  }
}

export const SURGIFT_CLOSE_UPDATE = 'surgift.close.update';
/** A menu that gains so many seconds has begun again; less is what the two clocks differ by. */
const ANEW = 60;

/** Menus of packs that are on offer for a while. */
export class SurGiftMenuModel {
  /** Seconds left by menu, in the order in which they came. */
  @noted() accessor ogiftMap = new Map<number, number>();
  @noted() accessor hasNumMap = new Map<number, Map<number, number>>();
  @observable accessor observer = 0;

  /** At each login: what has ended meanwhile isn't held any more. */
  async loadData(): Promise<void> {
    const menus = await socket.fetch(4921);
    for (const opcode of [4922, 4923, 4924] as const) socket.removeListener(opcode);
    socket.addListener(4922, ({ body }) => this.#countBought(body.hb, body.ob));
    socket.addListener(4923, ({ body }) => this.#close(body.id));
    socket.addListener(4924, ({ body }) => {
      this.updateData(body);
      services.surGiftMenu.openSurGiftPopView();
    });
    this.ogiftMap.clear();
    this.hasNumMap.clear();
    this.updateData(menus);
  }

  updateData({ og = {}, hb = {} }: Menus): void {
    for (const [key, seconds] of Object.entries(og)) {
      const id = Number(key);
      // one that is on offer anew comes last, as a new one does
      if (seconds > (this.ogiftMap.get(id) ?? 0) + ANEW) this.ogiftMap.delete(id);
      if (seconds) this.ogiftMap.set(id, seconds);
    }
    for (const [id, packs] of Object.entries(hb)) {
      this.hasNumMap.set(Number(id), new Map(Object.entries(packs).map(([pack, count]) => [Number(pack), count])));
    }
    this.notify();
    // the button in battle shows the new time at once, and an open page its tabs
    services.surGiftMenu.updateTime(0);
    EventMgr.inst.event(SURGIFT_CLOSE_UPDATE);
  }

  getReddot(): boolean {
    return services.surGiftMenu.reddot;
  }

  @action notify(): void {
    this.observer++;
  }

  #countBought(hb: Bought = {}, ob: AwardEntry[] = []) {
    for (const [id, packs] of Object.entries(hb)) {
      const held = this.hasNumMap.get(Number(id));
      for (const [pack, count] of Object.entries(packs)) if (count) held?.set(Number(pack), count);
    }
    this.notify();
    ItemUtils.showPaid(ob);
  }

  #close(id: number) {
    this.ogiftMap.delete(id);
    if (!this.ogiftMap.size) services.surGiftMenu.closeSureGiftView();
    this.notify();
    EventMgr.inst.event(SURGIFT_CLOSE_UPDATE);
  }
}
