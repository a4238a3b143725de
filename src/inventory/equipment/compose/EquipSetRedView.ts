import { i18n } from '../../../core/i18n.ts';
import { user } from '../../../core/user.ts';
import { observer } from '../../../engine/state.ts';
import { Click } from '../../../framework/behaviors/Click.ts';
import { UIDef } from '../../../framework/views/UIDef.ts';
import { PopupView } from '../../../ui/popups/PopupView.ts';

/** The quality of the first row, and its text; the others follow. */
const FIRST = { quality: 4, text: 944 };
const ROWS = [1, 2, 3, 4] as const;

export interface EquipSetRedView extends Skins.BagSetRedViewSkin {}

/** Which qualities never show a red dot for composing. */
@UIDef('skins.BagSetRedViewSkin', 'UI_Popup_Top')
export class EquipSetRedView extends PopupView {
  protected override init(): void {
    super.init();
    for (const row of ROWS) {
      this[`lab${row}`].text = i18n(FIRST.text + row - 1);
      this[`imgDi${row}`].addComponent(Click).trigger = () => user.equip.composeRed(FIRST.quality + row - 1);
    }
  }

  @observer protected showImgDg(): void {
    for (const row of ROWS) this[`imgDg${row}`].visible = Boolean(user.equip.equipSuitCompTipDatas[FIRST.quality + row - 1]);
  }
}
