import { i18n } from '../../core/i18n.ts';
import { user } from '../../core/user.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { registerSkinClass } from '../../engine/skins/theme.ts';
import type { DungeonRankRow } from './LegionDungeonViewModel.ts';

const UNRANKED = 1523;

export interface LegionDungeonRankMinItemRenderer extends Skins.LegionDungeonRankMinItemRendererSkin {}

/** A legion and how far it has come, in one line. */
export class LegionDungeonRankMinItemRenderer extends ListRow<DungeonRankRow> {
  constructor() {
    super();
    this.skinName = 'skins.LegionDungeonRankMinItemRendererSkin';
  }

  protected override dataChanged(): void {
    const { vo: { r, n, v }, isMe } = this.data;
    this.labRank.text = r > 0 ? r : i18n(UNRANKED);
    this.labName.text = isMe ? user.legion.lvo?.n ?? '' : n;
    this.labProgress.text = v;
  }
}

registerSkinClass('LegionDungeonRankMinItemRenderer', LegionDungeonRankMinItemRenderer);
