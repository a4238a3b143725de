import { i18n, tr2 } from '../../../core/i18n.ts';
import { UIDef } from '../../../framework/views/UIDef.ts';
import { PopupView } from '../../../ui/popups/PopupView.ts';
import { FlopGiftConfig } from './FlopGiftConfig.ts';

const LINE = 388;

export interface FlopGiftTipView extends Skins.FlopGiftTipViewSkin {}

/** The rules of the cards, and how many of each kind are dealt. */
@UIDef('skins.FlopGiftTipViewSkin', 'UI_Popup_Top')
export class FlopGiftTipView extends PopupView {
  protected override init(): void {
    super.init();
    for (const [label, name] of [[this.labAward, 'rewardText'], [this.labCommon, 'commonText']] as const) {
      label.textFlow = tr2(FlopGiftConfig.lines(name).map(([prize, count]) => i18n(LINE, prize, count)).join('\n'));
    }
  }
}
