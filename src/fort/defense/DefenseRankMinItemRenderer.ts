import { i18n } from '../../core/i18n.ts';
import { user } from '../../core/user.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { registerSkinClass } from '../../engine/skins/theme.ts';
import { DefenseRank } from './DefenseDefine.ts';
import type { DefenseRankRow } from './DefenseViewModel.ts';

const UNRANKED = 1523;

export interface DefenseRankMinItemRenderer extends Skins.DefenseRankMinItemRendererSkin {}

/** One of the best, or the player, beside the post. */
export class DefenseRankMinItemRenderer extends ListRow<DefenseRankRow | undefined> {
  constructor() {
    super();
    this.skinName = 'skins.DefenseRankMinItemRendererSkin';
    this.labRankNull.text = i18n(UNRANKED);
  }

  protected override dataChanged(): void {
    if (!this.data) return;
    const { vo: { r = 0, n = '', s = 0 }, isMe, type } = this.data;
    this.labRankNull.visible = r <= 0;
    this.labRank.text = r > 0 ? r : '';
    this.labName.text = isMe ? user.userInfo.name : n;
    this.labPass.text = type === DefenseRank.TIME ? `${s}s` : BigNumUtils.format(s);
  }
}

registerSkinClass('DefenseRankMinItemRenderer', DefenseRankMinItemRenderer);
