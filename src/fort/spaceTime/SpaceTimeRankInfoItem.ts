import { i18n } from '../../core/i18n.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import type { RankEntry } from '../../pvp/ranking/RankData.ts';

const Text = { me: 2518, ownRank: 2520, unranked: 1523 } as const;
const OWN_GROUND = 'skjd_img_tmdw_png';
const BEST = 3;

export interface SpaceTimeRankInfoItem extends Skins.SpaceTimeRankInfoItemSkin {}

/** A row of the small rankings beside the boss. */
export class SpaceTimeRankInfoItem extends ListRow<RankEntry | undefined> {
  /** The player's own place, below the list. */
  isOwn = false;

  constructor() {
    super();
    this.skinName = 'skins.SpaceTimeRankInfoItemSkin';
  }

  protected override dataChanged(): void {
    if (!this.data) return;
    const { r, n, v } = this.data;
    const isBest = r > 0 && r <= BEST;
    this.bgImg.visible = this.isOwn || r <= BEST;
    this.bgImg.source = this.isOwn ? OWN_GROUND : isBest ? `skjd_img_tmd${r}_png` : undefined;
    this.rankTxt.text = this.isOwn ? i18n(Text.me) : r;
    this.nameTxt.text = this.isOwn ? i18n(Text.ownRank, r || i18n(Text.unranked)) : n;
    this.valueTxt.text = r ? BigNumUtils.format(v) : '0';
  }
}
