/*
 * Ties an item's id to its table row, looked up once in the constructor, and to a red-dot flag
 * that observers follow.
 */
import { action, observable } from 'mobx';
import { user } from '../user.ts';
import type { BagItemVo, ItemRow } from './Item.ts';
import { ItemConfig } from './ItemConfig.ts';

/** An item in the bag. */
export class ItemVo implements BagItemVo {
  readonly id: number;
  readonly config: ItemRow | undefined;
  @observable accessor _firstRed = false;

  constructor({ id }: { id: number | string }) {
    this.id = Number(id);
    this.config = ItemConfig.getData(this.id);
  }

  /**
   * Asked of the bag at each read, so no count is stored that could go stale.
   */
  get c(): string {
    return user.bag.getCount(this.id);
  }

  get fisrtRed(): boolean {
    return this._firstRed;
  }

  @action setFirstRed(flag: boolean): void {
    this._firstRed = flag;
  }
}
