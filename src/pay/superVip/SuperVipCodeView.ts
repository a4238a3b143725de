import { i18n } from '../../core/i18n.ts';
import { user } from '../../core/user.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { Layer } from '../../ui/views/Layer.ts';
import { UIView } from '../../ui/views/UIView.ts';

const TIPS = [3805, 3806, 3807] as const;

export interface SuperVipCodeView extends Skins.SuperVipCodeViewSkin {}

/** The code under which the personal service is reached. */
@UIDef('skins.SuperVipCodeViewSkin', Layer.UI_Popup_Top)
export class SuperVipCodeView extends UIView {
  override hasShade(): boolean {
    return true;
  }

  protected override init(): void {
    [this.tipsTxt1, this.tipsTxt2, this.tipsTxt3].forEach((label, i) => {
      label.text = i18n(TIPS[i]);
    });
    this.closesBy(this.closeBtn);
  }

  @observer protected updateCode(): void {
    this.codeImg.source = user.superVip.sv?.co;
  }
}
