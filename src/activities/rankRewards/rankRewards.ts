import { activityConf } from '../framework/activityConf.ts';
import { ActModelBase } from '../framework/ActModelBase.ts';

/** While it runs, a ranking brings more: the ranking's own screen says so. */
class RankRewardsModel extends ActModelBase<{ vo?: { rm: number | string } }> {
  /** What that screen shows: the player's value, and the seconds that are left. */
  get line(): { value: number | string; seconds: number } | undefined {
    const { vo, rs = 0 } = this.data ?? {};
    return this.isExist && vo ? { value: vo.rm, seconds: rs } : undefined;
  }
}

export class JourneyRewardsModel extends RankRewardsModel {}
export class ArenaRewardsModel extends RankRewardsModel {}
export class MineWarRewardsModel extends RankRewardsModel {}

export const JourneyRewardsConf = activityConf(10023, JourneyRewardsModel);
export const ArenaRewardsConf = activityConf(10024, ArenaRewardsModel);
export const MineWarRewardsConf = activityConf(10025, MineWarRewardsModel);
