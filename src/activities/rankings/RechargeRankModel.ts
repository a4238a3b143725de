import { i18n } from '../../core/i18n.ts';
import { activityConf } from '../framework/activityConf.ts';
import { ActModelBase } from '../framework/ActModelBase.ts';
import type { RankingRecord } from './RankingViewModel.ts';

const RULES = 3224;

/** Who recharges the most. */
export class RechargeRankModel extends ActModelBase<RankingRecord> {
  override getRuleDes(): string {
    return i18n(RULES);
  }
}

export const RechargeRankConf = activityConf(10034, RechargeRankModel, 'RechargeRankMainView');
