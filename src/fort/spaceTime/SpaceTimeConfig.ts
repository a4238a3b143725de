import { keyValues } from '../../core/tables/keyValues.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import type { RankRewardRow } from '../../ui/popups/CommonRankRewardItem.ts';

type Settings = Tables['worldboss_init'];
type RankRow = Tables['worldboss_damagerank'];

/** The tables of the world boss. */
export const SpaceTimeConfig = {
  getInitValue: (name: keyof Settings): string => TableReader.getInit('worldboss_init')[name],
  getDamagerRanks: (): RankRow[] => TableReader.rows('worldboss_damagerank'),
  getChallengeRanks: (): RankRow[] => TableReader.rows('worldboss_challengerank'),

  /** Each row names the last place of its band; the first one begins at the top. */
  bandsOf(rows: readonly RankRow[], type: number): RankRewardRow[] {
    const own = rows.filter(({ bosstype }) => bosstype === type);
    return own.map(({ rank, rankawards }, i) => ({
      firstRank: i ? own[i - 1].rank + 1 : 1, rearRank: rank, awards: keyValues.toPairList(rankawards),
    }));
  },

  /** "1#1:30%2:500,1:20;31:99999%2:800|2#...": the awards of a boss type and a band. */
  awardsOf(text: string, type: number, key: number): string {
    for (const section of text.split('|')) {
      const [boss, bands = ''] = section.split('#');
      if (Number(boss) !== type) continue;
      for (const band of bands.split(';')) {
        const [range, awards = ''] = band.split('%');
        const [low, high] = range.split(':').map(Number);
        if (low <= key && key <= high) return awards;
      }
    }
    return '';
  },
};
