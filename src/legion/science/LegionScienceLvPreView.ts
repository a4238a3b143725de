import { keyValues } from '../../core/tables/keyValues.ts';
import { user } from '../../core/user.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { getAttrName, getAttrValue } from '../../core/values/getAttrStr.ts';
import { TextColor } from '../../core/values/TextColor.ts';
import { Label } from '../../engine/text/Label.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { Layer } from '../../ui/views/Layer.ts';
import './LegionScienceItemRenderer.ts';
import { itemDataOf } from './LegionScienceViewModel.ts';

export interface LegionScienceLvPreView extends Skins.LegionScienceLvPreSkin {}

/** What each level of a piece of research adds. */
@UIDef(['skins.LegionScienceLvPreSkin', 'skins.LegionScienceRendererSkin'], Layer.UI_Popup_Top)
export class LegionScienceLvPreView extends PopupView {
  protected override init(): void {
    super.init();
    this.item.setClick(false);
  }

  override open(id = 0): void {
    super.open();
    this.grpList.scrollV = 0;
    this.grpList.removeChildren();
    const science = user.legionScience.scienceVoMap.get(id);
    if (!science) return;
    this.item.setData({ ...itemDataOf(science), redFlag: false });
    const { k, v } = keyValues.str2kv1(science.confiData.techplus);
    for (let level = 1; level <= science.confiData.lvlimit; level++) {
      const text = `Lv.${level}:${getAttrName(k)}+${getAttrValue(k, Number(BigNumUtils.mult(v, level)))}`;
      const textColor = level <= science.scienLv ? TextColor.YELLOW : TextColor.WHITE;
      this.grpList.addChild(Object.assign(new Label(), { size: 22, stroke: 1, strokeColor: 0, textColor, text }));
    }
  }
}
