import { action, observable, type ObservableMap } from 'mobx';
import type { Amount } from '../values/BigNumUtils.ts';
import { services } from '../services.ts';

interface Count {
  id: number;
  c: Amount;
}

const DIAMOND = 1;
const GOLD = 2;
const FIGHT_INTEGRAL = 8;
const GIFT_COIN = 21;

/** How much of each resource the player has: decimal texts of any size. */
export class UserResourceModel {
  readonly serverData: ObservableMap<number, string> = observable.map();

  constructor() {
    services.bagUpdate.addBagPushListener('ur', this.onBagUpdatePush, this);
  }

  get diamond() {
    return this.getResource(DIAMOND);
  }

  get gold() {
    return this.getResource(GOLD);
  }

  get fightIntegral() {
    return this.getResource(FIGHT_INTEGRAL);
  }

  get giftcoin() {
    return this.getResource(GIFT_COIN);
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
