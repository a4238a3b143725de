import { RankConfig } from '../../core/kinds/RankConfig.ts';
import { services } from '../../core/services.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { user } from '../../core/user.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import type { RankEntry } from './RankData.ts';
import { RankViewModel } from './RankViewModel.ts';
import { showPlayer } from './showPlayer.ts';

const GROUND = { own: 'com_bg_panel_own_png', other: 'com_bg_panel_png' };
/** The first three ranks wear their metal. */
const METALS = [0xffd45f, 0xdfe6ee, 0xe5a273];
const PLAIN = 0xfff3d6;
const NOT_RANKED = '—';

export interface RankListItemRenderer extends Skins.RankListItemRendererSkin {}

/** Somebody in a ranking. */
export class RankListItemRenderer extends ListRow<RankEntry> {
  protected override dataChanged(): void {
    const { data, head } = this;
    const { r, i, n, v, icon, tt, isNpc, npcIc } = data;
    this.imgGround.source = i === user.userInfo.userId ? GROUND.own : GROUND.other;
    Object.assign(this.labRankNum, { text: r ? String(r) : NOT_RANKED, textColor: METALS[r - 1] ?? PLAIN });
    this.labName.text = n;
    const { showtext = '' } = RankConfig.getRankDataById(RankViewModel.getInstance().currRankType ?? 0) ?? {};
    this.labNumber.text = `${showtext} ${BigNumUtils.format(v)}`;
    head.init(isNpc === 1 ? npcIc : TableReader.row('skin_base', icon ?? 0)?.picture);
    if (isNpc !== 1 && tt) head.setTitle(services.appearance.getTitlePictureById(tt));
    head.setInfoEnabled(() => showPlayer(data));
  }
}
