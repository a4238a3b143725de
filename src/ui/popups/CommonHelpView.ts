import { tr2 } from '../../core/i18n.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { PopupView } from './PopupView.ts';

export interface CommonHelpView extends Skins.CommonHelpSkin {}

/** The rules of a feature to read. */
@UIDef('skins.CommonHelpSkin', 'UI_Popup_Top')
export class CommonHelpView extends PopupView {
  override open({ desc }: { desc: string }): void {
    super.open();
    this.grp.scrollV = 0;
    this.labContent.textFlow = tr2(desc);
  }
}
