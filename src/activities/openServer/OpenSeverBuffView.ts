import { htmlParser, i18n } from '../../core/i18n.ts';
import { ColorUtils } from '../../core/values/ColorUtils.ts';
import { Label } from '../../engine/text/Label.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { HeroUtils } from '../../heroes/HeroUtils.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { OpenServerChallViewModel } from './OpenServerChallViewModel.ts';

const Text = { active: 140, inactive: 141 } as const;
const COLOUR = { active: '#52DC73', inactive: ColorUtils.hex2htm(ColorUtils._cc.lack) };
const LINE = { size: 22, stroke: 1, strokeColor: 0 };

export interface OpenSeverBuffView extends Skins.OpenSeverBuffViewSkin {}

/** What strengthens the player against the bosses, and from when. */
@UIDef('skins.OpenSeverBuffViewSkin', 'UI_Popup_Top')
export class OpenSeverBuffView extends PopupView {
  override open(): void {
    super.open();
    this.grpBuff.removeChildren();
    for (const { isActive, confData: { attr, d } } of OpenServerChallViewModel.getInst().getModel().buffDatas) {
      const state = isActive ? 'active' : 'inactive';
      const line = `${d}：${HeroUtils.getAttrStrT(attr.k, attr.v)}  <font color='${COLOUR[state]}'>${i18n(Text[state])}</font>`;
      this.grpBuff.addChild(Object.assign(new Label(), LINE, { textFlow: htmlParser(line) }));
    }
  }
}
