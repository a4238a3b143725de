import { ListRow } from '../../engine/components/ListRow.ts';
import { i18n } from '../../core/i18n.ts';
import type { AwardEntry } from '../../core/items/Item.ts';
import { registerSkinClass } from '../../engine/skins/theme.ts';
import { CommIconContainer } from '../icons/CommIconContainer.ts';
import { showAwardRow } from './awardRow.ts';
import { ranksOf, showRanks } from './rankLooks.ts';

export interface RankRewardRow {
  firstRank: number;
  /** -1: down to the end. */
  rearRank: number;
  awards: AwardEntry[];
  /** In place of the ranks, where something else wins the awards. */
  caption?: string;
  /** Badges for the first three. */
  isShowRank?: boolean;
  itemGap?: number;
  itemScale?: number;
}

/** In place of the last rank: down to the end. */
export const OPEN_END = -1;
const AFTER = 3206;
const GAP = 18;
const SCALE = 0.85;

export interface CommonRankRewardItem extends Skins.CommonRankRewardItemSkin {}

/** What a rank, or a range of ranks, wins. */
export class CommonRankRewardItem extends ListRow<RankRewardRow | undefined> {
  /** Where the awards begin. */
  protected readonly side: 'left' | 'right' = 'right';
  #row: CommIconContainer | undefined;

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.#row = Object.assign(CommIconContainer.addContainer(this.rewardGrp, false), { [this.side]: 0 });
  }

  protected override leftStage(): void {
    super.leftStage();
    this.#row?.clear();
  }

  protected override dataChanged(): void {
    super.dataChanged();
    const { data } = this;
    if (!data || !this.#row) return;
    const { firstRank, rearRank, isShowRank = false, awards, caption, itemGap = GAP, itemScale = SCALE } = data;
    const ranks = rearRank === OPEN_END ? i18n(AFTER, firstRank) : ranksOf(firstRank, rearRank);
    showRanks(this, this.rankTxt, caption ?? ranks, isShowRank);
    showAwardRow(this.#row, awards, { gap: itemGap });
    this.#row.scaleX = this.#row.scaleY = itemScale;
  }
}

registerSkinClass('CommonRankRewardItem', CommonRankRewardItem);
