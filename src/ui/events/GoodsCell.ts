import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { ColorUtils } from '../../core/values/ColorUtils.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { TileLayout } from '../../engine/layout/layouts.ts';
import { registerSkinClass } from '../../engine/skins/theme.ts';
import { type CommRowData, drawRowButton } from '../screen/CommRow.ts';

/** Three in a row of 688. */
export const shelves = () => new TileLayout({ columns: 3, gapH: 8, gapV: 12, paddingTop: 10 });

export interface GoodsCell extends Skins.GoodsCellSkin {}

/** Goods on a shelf of an event's shop. */
export class GoodsCell extends ListRow<CommRowData | undefined> {
  constructor() {
    super();
    this.skinName = 'skins.GoodsCellSkin';
  }

  protected override dataChanged(): void {
    super.dataChanged();
    const { data } = this;
    if (!data) return;
    const { title, text, flow, awards, state, condition, tag } = data;
    // goods are named after what they are
    ColorUtils.setTextColorByQuality(this.labTitle, title, ItemConfig.getData(awards?.[0]?.k ?? 0)?.quality ?? 0);
    this.labText.text = text;
    if (flow) this.labText.textFlow = flow;
    this.awards.showAwards(awards?.slice(0, 1));
    this.grpTag.visible = Boolean(tag);
    this.labTag.text = tag;
    this.panel.showState(state, condition);
    drawRowButton(this.btn, data);
  }
}

registerSkinClass('GoodsCell', GoodsCell);
