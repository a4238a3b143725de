/*
 * Fills a popup with the possible catches of the fishing event, the rare ones apart from the
 * common ones. Both lists come from getters of the shared view model, which give empty lists until
 * the activity data is there.
 */
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import '../../ui/events/PrizePreview.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { LeisurelyFishViewModel } from './LeisurelyFishViewModel.ts';

export interface LeisurelyFishLookView extends Skins.LeisurelyFishLookViewSkin {}

/** What may bite, and how often. */
@UIDef('skins.LeisurelyFishLookViewSkin', 'UI_Popup_Top')
export class LeisurelyFishLookView extends PopupView {
  @observer protected updateView(): void {
    const { getLookRewardDatas: rare, getLookRewardNormalDatas: common } = LeisurelyFishViewModel.getInst();
    this.prizes.showChances(rare, common);
  }
}
