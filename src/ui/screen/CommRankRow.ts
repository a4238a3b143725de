import { ListRow } from '../../engine/components/ListRow.ts';
import { registerSkinClass } from '../../engine/skins/theme.ts';
import { ItemUtils } from '../items/ItemUtils.ts';

export interface CommRankData {
  /** 0: not among them. */
  rank: number;
  name: string;
  /** As it is shown: "169M". */
  value: string;
  guild?: string;
  /** A picture. */
  head?: string;
  quality?: number;
  honour?: string;
  isUnique?: boolean;
  isOwn?: boolean;
}

const GROUND = { other: 'com_bg_panel_png', own: 'kit_img_own_png' };
const NO_RANK = '—';

export interface CommRankRow extends Skins.CommRankRowSkin {}

/** A row of a ranking. The player's own is also pinned below the list: `row.data = { ..., isOwn: true }`. */
export class CommRankRow extends ListRow<CommRankData | undefined> {
  constructor() {
    super();
    this.skinName = 'skins.CommRankRowSkin';
  }

  protected override dataChanged(): void {
    super.dataChanged();
    const { data } = this;
    if (!data) return;
    const { rank, name, value, guild, head, quality = 1, honour, isUnique, isOwn = false } = data;
    this.imgGround.source = isOwn ? GROUND.own : GROUND.other;
    this.imgEdge.visible = isOwn;
    this.labRank.text = rank || NO_RANK;
    this.imgFrame.source = ItemUtils.getFrameByQuality(quality);
    this.imgHead.source = head;
    this.labName.text = name;
    this.honour.show(honour, isUnique);
    this.labGuild.text = guild;
    this.labValue.text = value;
  }
}

registerSkinClass('CommRankRow', CommRankRow);
