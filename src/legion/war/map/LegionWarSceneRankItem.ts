import { i18n } from '../../../core/i18n.ts';
import { user } from '../../../core/user.ts';
import { BigNumUtils } from '../../../core/values/BigNumUtils.ts';
import { ListRow } from '../../../engine/components/ListRow.ts';
import type { LegionWarRankRecord } from '../LegionWarRecord.ts';

const NO_RANK = 1523;
/** Those have a number of their own. */
const FIRST = 3;

export interface LegionWarSceneRankItem extends Skins.LegionWarSceneRankItemSkin {}

/** A member's score beside the land. The player's own row is there before they have any. */
export class LegionWarSceneRankItem extends ListRow<{ isMe: boolean; dataVo: LegionWarRankRecord | undefined }> {
  constructor() {
    super();
    this.skinName = 'skins.LegionWarSceneRankItemSkin';
  }

  protected override dataChanged(): void {
    const { isMe, dataVo } = this.data;
    const { r = 0, n = '', p } = dataVo ?? {};
    const isFirst = r >= 1 && r <= FIRST;
    this.nameTxt.text = isMe ? user.userInfo.name : n;
    this.scoreTxt.text = BigNumUtils.format(p || 0);
    this.rankBit.visible = isFirst;
    this.rankBit.text = isFirst ? String(r) : '';
    this.rankTxt.visible = !isFirst;
    this.rankTxt.text = r || i18n(NO_RANK);
  }
}
