import { ListRow } from '../../engine/components/ListRow.ts';
import { getAttrStr } from '../../core/values/getAttrStr.ts';
import { tr2 } from '../../core/i18n.ts';

export interface HeroAttrItemRenderer extends Skins.HeroAttrItemRendererSkin {}

/** A block of attributes, one a line. */
export class HeroAttrItemRenderer extends ListRow<{ k: number; v: number }[] | undefined> {
  protected override dataChanged(): void {
    super.dataChanged();
    this.labAttr.textFlow = tr2((this.data ?? []).map(({ k, v }) => getAttrStr(k, v)).join('\n'));
  }
}
