import { action, observable, type ObservableMap } from 'mobx';
import type { Amount } from '../values/BigNumUtils.ts';
import { services } from '../services.ts';
import { ItemId } from '../items/ItemId.ts';

interface Count {
  id: number;
  /** Amount. */
  c: Amount;
}

/** How much of each resource the player has: decimal texts of any size. */
export class UserResourceModel {
  readonly serverData: ObservableMap<number, string> = observable.map();

  constructor() {
    services.bagUpdate.addBagPushListener('ur', this.onBagUpdatePush, this);
  }

  get diamond() {
    return this.getResource(ItemId.diamond);
  }

  get gold() {
    return this.getResource(ItemId.gold);
  }

  get fightIntegral() {
    return this.getResource(ItemId.fightIntegral);
  }

  get giftcoin() {
    return this.getResource(ItemId.giftCoin);
  }

  getResource(id: number): string {
    return this.serverData.get(id) ?? '0';
  }

  hasResource(id: number): boolean {
    return this.serverData.has(id);
  }

  parseData({ rl }: { rl: readonly Count[] }) {
    this.onBagUpdatePush(rl);
  }

  @action onBagUpdatePush(counts: readonly Count[] = []) {
    for (const { id, c } of counts) this.serverData.set(id, String(c));
  }
}
