import { keyValues, type KeyValue } from '../core/tables/keyValues.ts';
import { isWithin, rangeOf } from '../core/tables/ranges.ts';
import { TableReader } from '../core/tables/TableReader.ts';
import type { RankRewardRow } from '../ui/popups/CommonRankRewardItem.ts';

type Row<Name extends keyof Tables> = Tables[Name] | undefined;
type Patches = Tables['fort_camppatchrewards'];

export interface TrainMode {
  mode: number;
  costs: KeyValue[];
  /** Seconds. */
  time: number;
  /** What multiplies the awards. */
  multiple: number;
  /** Only whether there are any counts. */
  energyCosts: string[];
}

interface WinRewards {
  range: string;
  must: KeyValue[];
}

const NONE = '0';
const NO_REWARD = '-1';

/** "2:500|1011:3" */
const listOf = (text: string, separator: string) => (text === NONE ? [] : text.split(separator).filter(Boolean));

/** Some ranks and what they bring, from the cells of a table: "4,10" and "1:200;2:400000". */
export function bandOf(ranks: string, awards: string): RankRewardRow {
  const [firstRank, rearRank] = rangeOf(ranks);
  return { firstRank, rearRank, awards: keyValues.toPairList(awards) };
}

/** The tables of the fort. */
export class FortConfig {
  static prayLvAwardDataMap = new Map<number, KeyValue[]>();
  static trainModeDataMap = new Map<number, TrainMode>();
  static trainFragmentDataMap = new Map<number, Map<number, Patches>>();
  static enemyConfDataMap = new Map<number, Tables['fort_enemyconf']>();
  static playerMirrorWinData: readonly WinRewards[] = [];

  static getInitValue = (name: keyof Tables['fort_init']): string | undefined => TableReader.getInit('fort_init')[name];
  static getInitNumber = (name: keyof Tables['fort_init']): number => Number.parseInt(FortConfig.getInitValue(name) ?? '0', 10);

  /** Builds the look-ups, whole each time. */
  static init(): void {
    FortConfig.prayLvAwardDataMap = new Map(TableReader.rows('fort_praypool')
      .filter(({ levelrewards }) => levelrewards && levelrewards !== NO_REWARD)
      .map(({ level, levelrewards }) => [level, keyValues.toPairList(levelrewards)]));
    FortConfig.trainModeDataMap = new Map(
      listOf(FortConfig.getInitValue('campMode') ?? '', ';').map(trainModeOf).map((mode) => [mode.mode, mode]),
    );
    FortConfig.trainFragmentDataMap = new Map();
    for (const row of TableReader.rows('fort_camppatchrewards')) {
      const byEnergy = FortConfig.trainFragmentDataMap.get(row.quality) ?? new Map<number, Patches>();
      FortConfig.trainFragmentDataMap.set(row.quality, byEnergy.set(row.campenergy, row));
    }
    FortConfig.enemyConfDataMap = new Map(TableReader.rows('fort_enemyconf').map((row) => [row.quality, row]));
    FortConfig.playerMirrorWinData = listOf(FortConfig.getInitValue('enemyFortKillShow') ?? '', ';').map((entry) => {
      const [range, rewards] = entry.split('|');
      return { range, must: rewards.split(',').map(keyValues.toPair) };
    });
  }

  static getEnemyData = (tid: number): Row<'fort_enemyarray'> => TableReader.row('fort_enemyarray', tid);
  static getEnemyConfData = (quality: number): Row<'fort_enemyconf'> => FortConfig.enemyConfDataMap.get(quality);
  static getCoinLvConfig = (level: number): Row<'fort_buildlevel'> => TableReader.row('fort_buildlevel', level);
  static getPrayConfig = (level: number): Row<'fort_praypool'> => TableReader.row('fort_praypool', level);
  /** Experience that the pool's next level takes; 0 at the last one. */
  static getPrayExp = (level: number): number => Math.max(0, FortConfig.getPrayConfig(level)?.levelexp ?? 0);
  static getTrainConfig = (camp: number): Row<'fort_campitemrewards'> => TableReader.row('fort_campitemrewards', camp);
  static getTrainQuestionConfig = (id: number): Row<'fort_campquestion'> => TableReader.row('fort_campquestion', id);
  static getKillBossData = (boss: number): Row<'fort_bosskillrewards'> => TableReader.row('fort_bosskillrewards', boss);
  static getTrainModeData = (mode: number): TrainMode | undefined => FortConfig.trainModeDataMap.get(mode);
  static getTrainFragmentData = (quality: number, energy: number): Patches | undefined =>
    FortConfig.trainFragmentDataMap.get(quality)?.get(energy);

  /** Of ranges that overlap the last one counts. */
  static getPlayerMirrorWinData(passLevel: number): { must?: KeyValue[] } {
    const found = FortConfig.playerMirrorWinData.findLast(({ range }) => isWithin(passLevel, range));
    return found ? { must: found.must } : {};
  }
}

/** "1=2:500|1011:3,3600,1,0" */
function trainModeOf(entry: string): TrainMode {
  const [mode, fields] = entry.split('=');
  const [costs, time, multiple, energyCosts] = fields.split(',');
  return {
    mode: Number(mode), costs: listOf(costs, '|').map(keyValues.toPair), time: Number(time), multiple: Number(multiple),
    energyCosts: listOf(energyCosts, '|'),
  };
}
