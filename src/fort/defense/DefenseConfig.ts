import { type KeyValue, keyValues } from '../../core/tables/keyValues.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import type { RankRewardRow } from '../../ui/popups/CommonRankRewardItem.ts';
import { bandOf } from '../FortConfig.ts';

type Settings = Tables['defense_init'];

/** The tables of the post. */
export class DefenseConfig {
  static get rankTimeAwardItemDatas(): RankRewardRow[] {
    return TableReader.rows('defense_timerank').map(({ ranking, reward }) => bandOf(ranking, reward));
  }

  static get rankScoreAwardItemDatas(): RankRewardRow[] {
    return TableReader.rows('defense_pointrank').map(({ ranking, reward }) => bandOf(ranking, reward));
  }

  static getInitValue = (name: keyof Settings): string => TableReader.getInit('defense_init')[name];
  /** What it costs a challenger, and the holder, to fight again at once. */
  static getPlayerBattleCost = (): KeyValue => keyValues.str2kv1(DefenseConfig.getInitValue('playerBattle').split(';')[1]);
  static getChallengerBattleCost = (): KeyValue => keyValues.str2kv1(DefenseConfig.getInitValue('challengerBattle').split(';')[2]);
  static challengeReward = (): KeyValue => keyValues.str2kv1(DefenseConfig.getInitValue('challengeReward'));
}
