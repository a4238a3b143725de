import type { AwardEntry } from '../../core/items/Item.ts';
import { type KeyValue, keyValues } from '../../core/tables/keyValues.ts';
import { TableReader } from '../../core/tables/TableReader.ts';

type Settings = Tables['defense_init'];

/** What some places of a ranking bring. */
export interface DefenseAwardBand {
  firstRank: number;
  rearRank: number;
  awards: AwardEntry[];
}

function bandsOf(rows: readonly { ranking: string; reward: string }[]): DefenseAwardBand[] {
  return rows.map(({ ranking, reward }) => {
    const [firstRank, rearRank] = ranking.split('-').map(Number);
    return { firstRank, rearRank, awards: keyValues.str2kv(reward) };
  });
}

/** The tables of the post. */
export class DefenseConfig {
  static rankTimeAwardItemDatas: DefenseAwardBand[] = [];
  static rankScoreAwardItemDatas: DefenseAwardBand[] = [];

  static init(): void {
    DefenseConfig.rankTimeAwardItemDatas = bandsOf(TableReader.rows('defense_timerank'));
    DefenseConfig.rankScoreAwardItemDatas = bandsOf(TableReader.rows('defense_pointrank'));
  }

  static getInitValue = (name: keyof Settings): string => TableReader.getInit('defense_init')[name];
  /** What it costs a challenger, and the holder, to fight again at once. */
  static getPlayerBattleCost = (): KeyValue => keyValues.str2kv1(DefenseConfig.getInitValue('playerBattle').split(';')[1]);
  static getChallengerBattleCost = (): KeyValue => keyValues.str2kv1(DefenseConfig.getInitValue('challengerBattle').split(';')[2]);
  static challengeReward = (): KeyValue => keyValues.str2kv1(DefenseConfig.getInitValue('challengeReward'));
}
