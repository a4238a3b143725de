import { ActModelBase } from '../framework/ActModelBase.ts';
import type { IActBuildConf } from '../framework/activityRegistry.ts';

/** While it runs, a ranking brings more: the ranking's own screen says so. */
class RankRewardsModel extends ActModelBase<{ vo?: { rm: number | string } }> {
  /** What that screen shows: the player's value, and the seconds that are left. */
  get line(): { value: number | string; seconds: number } | undefined {
    void this.observer;
    const { vo, rs = 0 } = this.data ?? {};
    return this.isExist && vo ? { value: vo.rm, seconds: rs } : undefined;
  }
}

export class JourneyRewardsModel extends RankRewardsModel {}
export class ArenaRewardsModel extends RankRewardsModel {}
export class MineWarRewardsModel extends RankRewardsModel {}

const confOf = (id: number, Model: new () => RankRewardsModel) => class implements IActBuildConf {
  static readonly openAcId = id;
  readonly activityId = id;

  static createModel() {
    return new Model();
  }

  enterView() {
    return undefined;
  }
};

export const JourneyRewardsConf = confOf(10023, JourneyRewardsModel);
export const ArenaRewardsConf = confOf(10024, ArenaRewardsModel);
export const MineWarRewardsConf = confOf(10025, MineWarRewardsModel);
