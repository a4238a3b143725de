import { keyValues } from '../../../core/tables/keyValues.ts';
import { rangeOf } from '../../../core/tables/ranges.ts';
import { ListRow } from '../../../engine/components/ListRow.ts';
import { ranksOf, showRanks } from '../../../ui/popups/rankLooks.ts';
import { LegionWarConfig } from '../LegionWarConfig.ts';
import type { LegionWarRankRecord } from '../LegionWarRecord.ts';

/** A range of ranks, or a member who has one. `index` says where it stands in its list. */
export type LegionWarRankData =
  | { type: 1; dataVo: Tables['legwar_rank']; index: number }
  | { type: 2; dataVo: LegionWarRankRecord; index: number };

/** All ranges with what they win, from the first rank on. */
export const rewardedRanks = (): LegionWarRankData[] => LegionWarConfig.getLegionWarRanks()
  .map((dataVo) => ({ type: 1 as const, dataVo, index: rangeOf(dataVo.rank)[0] })).sort((a, b) => a.index - b.index);

export interface LegionWarRankItem extends Skins.LegionWarRankItemSkin {}

export class LegionWarRankItem extends ListRow<LegionWarRankData> {
  protected override dataChanged(): void {
    const { data } = this;
    if (data.type === 2) {
      const { r, n, p = '0' } = data.dataVo;
      showRanks(this, this.rankTxt, r > 3 ? '' : r);
      this.rankBit.text = r > 3 ? String(r) : '';
      this.nameTxt.text = n;
      this.scoreTxt.text = String(p);
      this.itemGrp.showAwards(keyValues.str2kv(LegionWarConfig.getLegionWarRanksReward(r)?.reward));
    } else {
      showRanks(this, this.rankTxt, ranksOf(...rangeOf(data.dataVo.rank)));
      this.rankBit.text = this.nameTxt.text = this.scoreTxt.text = '';
      this.itemGrp.showAwards(keyValues.str2kv(data.dataVo.reward));
    }
  }
}
