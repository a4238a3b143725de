import { TableReader } from '../../core/tables/TableReader.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { Layer } from '../../ui/views/Layer.ts';
import { bandOf } from '../FortConfig.ts';
import { showRankAwards } from '../ranking/rankAwards.ts';

export interface FFBHRewardsPreviewView extends Skins.FFBHRewardsPreviewSkin {}

/** What those get who have hurt a boss of the fort, by their rank. */
@UIDef(['skins.FFBHRewardsPreviewSkin', 'skins.ForbidRankAwardItemSkin'], Layer.UI_Popup_Top)
export class FFBHRewardsPreviewView extends PopupView {
  protected override init(): void {
    super.init();
    showRankAwards(this.grpAward, TableReader.rows('fort_bosshurtrank').map(({ rankrate, deadrankrewards }) => bandOf(rankrate, deadrankrewards)));
  }
}
