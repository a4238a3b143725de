import { ArenaRewardsConf, JourneyRewardsConf, MineWarRewardsConf } from './rankRewards.ts';

export const activities = { 10023: JourneyRewardsConf, 10024: ArenaRewardsConf, 10025: MineWarRewardsConf };
