import { i18n } from '../../core/i18n.ts';
import { activityConf } from '../framework/activityConf.ts';
import { ActModelBase } from '../framework/ActModelBase.ts';
import type { RankingRecord } from './RankingViewModel.ts';

const RULES = 3209;

/** Who spends the most. */
export class ConsumeRankModel extends ActModelBase<RankingRecord> {
  override getRuleDes(): string {
    return i18n(RULES);
  }
}

export const ConsumeRankConf = activityConf(10033, ConsumeRankModel, 'ConsumeRankMainView');
