import { i18n } from '../../core/i18n.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { keyValues, type KeyValue } from '../../core/tables/keyValues.ts';
import { isWithin } from '../../core/tables/ranges.ts';
import { user } from '../../core/user.ts';
import { LocalMineWarConfig, MineWarConfig } from './MineWarConfig.ts';
import { CROSS_SERVER, OWN_SERVER } from './wars.ts';

/** Who holds a mine. Even ones but 0 are protected. */
export const MineState = {
  free: 0, own: 1, ownSafe: 2, mate: 3, mateSafe: 4, other: 5, otherSafe: 6,
  // whose holder has no legion
  loneOwn: 7, loneOwnSafe: 8, lone: 9, loneSafe: 10,
} as const;

const LONGER = 644;
const HOUR = 3600;

export const isOwn = (state: number) => [MineState.own, MineState.ownSafe, MineState.loneOwn, MineState.loneOwnSafe].includes(state as 1);
export const isMate = (state: number) => state === MineState.mate || state === MineState.mateSafe;
export const isRobbable = (state: number) => state === MineState.other || state === MineState.lone;
export const isProtected = (state: number) => state === MineState.otherSafe || state === MineState.loneSafe;

/** The prices from one purchase on; what lies past the last one costs nothing. */
const sum = (prices: readonly string[], count: number, start: number) =>
  prices.slice(start, start + count).reduce((total, price) => total + keyValues.toPair(price).v, 0);

/** What follows from a war's tables and from how things stand in it. */
class MineWarRules {
  constructor(private readonly store: 'minewar' | 'localMinewar', private readonly config: typeof MineWarConfig) {}

  getMineWarState(id: number): number {
    const mine = user[this.store].mineInfo.get(id);
    if (!mine || (mine.ucd <= 0 && mine.pcd <= 0)) return MineState.free;
    const { userId, name } = user.userInfo;
    const isOwner = mine.aid === userId && mine.n === name;
    const isMember = mine.lid === user.legion.lvo?.lid;
    const state = mine.lid === 0
      ? isOwner ? MineState.loneOwn : MineState.lone
      : isMember ? (isOwner ? MineState.own : MineState.mate) : MineState.other;
    return mine.pcd > 0 ? state + 1 : state;
  }

  getMiningMoney = (count: number, start: number): number => sum(this.config.miningPrices, count, start);
  getWarFreeMoney = (count: number, start: number): number => sum(this.config.warFreePrices, count, start);

  /** What so many mines of one legion in an area add to the output, in percent. */
  getPercent = (count: number): number => Math.round((this.config.bonuses.find(({ sites }) => sites === count)?.share ?? 0) * 100);

  /** 0: nobody's, 1: the own legion's, 2: somebody else's. */
  getAreaState(area: number, site: number): 0 | 1 | 2 {
    const mark = user[this.store].mineAreaMap.get(area)?.get(site);
    return mark === 0 ? 1 : mark === 1 ? 2 : 0;
  }

  /** What a kind of mine yields a second for who stands on a level of the campaign: "2:8;8:0.005". */
  getMineReward(kind: number, level: number): string | undefined {
    return this.config.getCityByid(kind)?.reward.split('|').map((entry) => entry.split(',')).find(([range]) => isWithin(level, range))?.[1];
  }

  timeOption(i: number): { seconds: number; cost: KeyValue } {
    const [seconds, cost] = (this.config.getMiningTimeBuy(i) ?? '0,0:0').split(',');
    return { seconds: Number(seconds), cost: keyValues.toPair(cost) };
  }

  getDesStr(i: number): string {
    const { seconds, cost } = this.timeOption(i);
    return i18n(LONGER, Math.floor(seconds / HOUR), cost.v, ItemConfig.getData(cost.k)?.name);
  }
}

export const MineWarUtils = new MineWarRules(CROSS_SERVER.store, MineWarConfig);
export const LocalMineWarUtils = new MineWarRules(OWN_SERVER.store, LocalMineWarConfig);
