import { i18n, tr2 } from '../../core/i18n.ts';
import type { KeyValue } from '../../core/tables/keyValues.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { TileLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { HeroUtils } from '../../heroes/HeroUtils.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { Layer } from '../../ui/views/Layer.ts';
import { LegionViewModel } from '../LegionViewModel.ts';

const Text = { confirm: 4, hint: 1434 } as const;
const GRID = { columns: 2, gapH: 81, gapV: 26, alignH: 'center' } as const;

export interface LegionFlagAttrPopView extends Skins.LegionFlagAttrPopSkin {}

/** What all pieces that the legion owns give to its members. */
@UIDef(['skins.LegionFlagAttrPopSkin', 'skins.LegionFlagAttrItemRendererSkin'], Layer.UI_Popup_Top)
export class LegionFlagAttrPopView extends PopupView {
  #list!: ListBind<LegionFlagAttrItemRenderer>;

  protected override init(): void {
    this.labHint.text = i18n(Text.hint);
    Object.assign(this.btnConfirm, { label: i18n(Text.confirm), onclick: this.closeWidget });
    this.#list = this.grpList.addComponent(ListBind).initialize({
      render: LegionFlagAttrItemRenderer, renderSkin: 'skins.LegionFlagAttrItemRendererSkin', layout: new TileLayout(GRID), tileDist: 1, arrowShow: true,
    });
  }

  @observer protected updateList(): void {
    this.#list.setListData(LegionViewModel.getInst().flagAddAttrs);
  }
}

interface LegionFlagAttrItemRenderer extends Skins.LegionFlagAttrItemRendererSkin {}

class LegionFlagAttrItemRenderer extends ListRow<KeyValue[]> {
  protected override dataChanged(): void {
    this.labAttrs.textFlow = tr2(this.data.map(({ k, v }) => HeroUtils.getAttrStr(k, v)).join('\n'));
  }
}
