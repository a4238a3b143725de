import { action, observable } from 'mobx';
import type { AwardEntry } from '../../core/items/Item.ts';
import { updateObject } from '../../core/merge.ts';
import { services } from '../../core/services.ts';
import { socket } from '../../core/socket.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';

/** What the server knows of a page. */
export interface ShopRecord {
  id: number;
  /** Goods on sale, by index, in the server's order. */
  gs?: number[];
  /** How many of each were bought. */
  tbn?: Record<number, number>;
  /** Goods that the player has seen. */
  hs?: number[];
  /** Refreshes used. */
  rn?: number;
  /** Which entry of the costs comes next. */
  pn?: number;
  /** Seconds until the page refreshes itself. */
  cd?: number;
}

declare global {
  interface Protocol {
    3151: () => { sl: ShopRecord[] };
    3152: (asked: { pageId: number; gid: number; num: number }) => { id: number; gid: number; n: number; ob: AwardEntry[] };
    3153: (asked: { pageId: number }) => { us: ShopRecord };
    3154: (asked: { pageId: number }) => { us: ShopRecord };
    3155: () => { us?: ShopRecord[]; sl?: ShopRecord[] };
    3156: (asked: { pageId: number; goods: string }) => object;
  }
}

/** The pages of all shops as the server keeps them for this player. */
export class ShopModel {
  @observable accessor observer = 0;
  @observable accessor cdObserver = 0;
  @observable accessor redObserver = 0;
  #records: ShopRecord[] | undefined;

  async loadData(): Promise<void> {
    socket.removeListener(3155);
    socket.addListener(3155, ({ body: { us, sl } }) => {
      if (sl) this.#replace(sl);
      for (const record of us ?? []) {
        this.updateShop(record);
        services.shop.markRefreshed(record.id);
      }
    });
    const { sl } = await socket.fetch(3151);
    this.#replace(sl ?? []);
    services.shop.initExcludPropRed(this.#records!);
  }

  getShop(page: number): ShopRecord | undefined {
    void this.observer;
    return this.#records?.find(({ id }) => id === page);
  }

  async purchase(pageId: number, gid: number, num: number, isShown = true): Promise<void> {
    const { id, n, ob } = await socket.fetch(3152, { pageId, gid, num });
    const record = this.getShop(id);
    if (record) record.tbn = { ...record.tbn, [gid]: n };
    this.notify();
    if (isShown) ItemUtils.showItems(ob);
  }

  async refresh(pageId: number, isByPlayer: boolean): Promise<void> {
    const { us } = isByPlayer ? await socket.fetch(3153, { pageId }) : await socket.fetch(3154, { pageId });
    this.updateShop(us);
  }

  async reqShopSeeRed(pageId: number, goods: string): Promise<void> {
    await socket.fetch(3156, { pageId, goods });
  }

  updateShop(record: ShopRecord): void {
    const known = this.getShop(record.id);
    if (known) updateObject(known, record);
    else this.#records?.push(record);
    this.notify();
  }

  @action notify(): void {
    this.observer++;
  }

  @action redNotify(): void {
    this.redObserver++;
  }

  @action update(seconds: number): void {
    if (!this.#records) return;
    for (const record of this.#records) if (record.cd && record.cd > 0) record.cd -= seconds;
    services.shop.recoveRefresh();
    this.cdObserver++;
  }

  #replace(records: ShopRecord[]) {
    this.#records = records;
    this.notify();
  }
}
