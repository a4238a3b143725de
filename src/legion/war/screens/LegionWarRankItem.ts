import { keyValues } from '../../../core/tables/keyValues.ts';
import { rangeOf } from '../../../core/tables/ranges.ts';
import { ListRow } from '../../../engine/components/ListRow.ts';
import { LegionConst } from '../../LegionConst.ts';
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
      this.#show(r <= 3 ? r : undefined, LegionWarConfig.getLegionWarRanksReward(r)?.reward);
      this.rankBit.text = r > 3 ? String(r) : '';
      this.nameTxt.text = n;
      this.scoreTxt.text = String(p);
      this.rankTxt.text = '';
    } else {
      const [first, last] = rangeOf(data.dataVo.rank);
      this.#show(first === last ? first : undefined, data.dataVo.reward);
      this.rankBit.text = this.nameTxt.text = this.scoreTxt.text = '';
      this.rankTxt.text = first === last ? '' : `${first}-${last}`;
    }
  }

  #show(badge: number | undefined, reward: string | undefined) {
    this.rankImg.source = badge === undefined ? undefined : LegionConst.rankSources[badge - 1];
    this.rankImg.visible = badge !== undefined;
    this.itemGrp.showAwards(keyValues.str2kv(reward));
  }
}
