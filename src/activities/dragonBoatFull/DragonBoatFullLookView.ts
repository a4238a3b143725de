/*
 * Hands the view model's two award lists to the popup's prize panel, the first group's as the good
 * ones and the second group's as the normal ones, whatever the player has chosen.
 */
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import '../../ui/events/PrizePreview.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { DragonBoatFullViewModel } from './DragonBoatFullViewModel.ts';

export interface DragonBoatFullLookView extends Skins.DragonBoatFullLookViewSkin {}

/** What the fillings may bring. */
@UIDef('skins.DragonBoatFullLookViewSkin', 'UI_Popup_Top')
export class DragonBoatFullLookView extends PopupView {
  @observer protected updateView(): void {
    const { getGoodList, getNormalList } = DragonBoatFullViewModel.getInst();
    this.prizes.showAwards(getGoodList, getNormalList);
  }
}
