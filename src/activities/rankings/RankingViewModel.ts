import type { AwardEntry } from '../../core/items/Item.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { user } from '../../core/user.ts';
import type { RankEntry } from '../../pvp/ranking/RankData.ts';
import type { ActModelBase } from '../framework/ActModelBase.ts';
import { ActViewModelBase } from '../framework/ActViewModelBase.ts';

interface RankingRow {
  /** Ranks, as "5", "4,10" or "51,-1": from there on. */
  rr: string;
  /** What they win. */
  aw: AwardEntry[];
  /** More for who has reached a total. */
  ex?: Record<string, AwardEntry[]>;
}

export interface RankingRecord {
  /** The player's own total. */
  n?: number;
  confVo?: RankingRow[];
}

export interface RankingTexts {
  own: number;
  tab: number;
  about: number;
  cost: number;
  extra: number;
}

interface Extra {
  extraCount: number;
  extraReward?: AwardEntry;
}

/** Places of a ranking that asks for nothing but a total: who spends, who recharges. */
export abstract class RankingViewModel extends ActViewModelBase<ActModelBase<RankingRecord>> {
  abstract readonly rankType: number;
  abstract readonly texts: RankingTexts;

  get total(): number {
    return this.getModel().data?.n ?? 0;
  }

  get confVos(): readonly RankingRow[] {
    return Object.values(this.getModel().data?.confVo ?? {});
  }

  getRankByRankRate(rate: string): { firstRank: number; rearRank: number } {
    const [firstRank, rearRank = firstRank] = rate.split(',').map(Number);
    return { firstRank, rearRank };
  }

  /** The smallest total alone counts, and the first of its awards. */
  getExtra(ex: Record<string, AwardEntry[]> = {}): Extra {
    const [least] = Object.keys(ex).map(Number).sort((a, b) => a - b);
    return { extraCount: least ?? 0, extraReward: ex[least]?.[0] };
  }

  /** Rows that are open to the end serve the list of awards alone. */
  getRewardByRank(rank: number): RankingRow | undefined {
    return this.confVos.find(({ rr }) => {
      const { firstRank, rearRank } = this.getRankByRankRate(rr);
      return firstRank <= rank && rank <= rearRank;
    });
  }

  get rewardShowList() {
    return this.confVos.map(({ rr, aw, ex }) => ({ ...this.getRankByRankRate(rr), reward: aw, ...this.getExtra(ex) }));
  }

  get standings(): readonly RankEntry[] {
    return user.rank.ranking(this.rankType)?.as ?? [];
  }

  get me(): RankEntry | undefined {
    return user.rank.ranking(this.rankType)?.me;
  }

  /** All places, also those that nobody holds. */
  get rankShowList() {
    const holders = new Map(this.standings.map((entry) => [entry.r, entry]));
    return Array.from({ length: this.places }, (_, i) => {
      const row = this.getRewardByRank(i + 1);
      return { rank: i + 1, holder: holders.get(i + 1), reward: row?.aw ?? [], ...this.getExtra(row?.ex) };
    });
  }

  get places(): number {
    return TableReader.row('rank_ranklist', this.rankType)?.showlimit ?? 0;
  }
}
