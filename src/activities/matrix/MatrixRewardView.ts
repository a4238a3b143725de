/*
 * Lists the floor rewards with the progress on each floor. Rows are built from the view model
 * alone and offer no way to claim.
 */
import { i18n } from '../../core/i18n.ts';
import { RewardState } from '../../core/kinds/RewardState.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ListPopup } from '../../ui/popups/ListPopup.ts';
import type { CommRowData } from '../../ui/screen/CommRow.ts';
import { MatrixViewModel } from './MatrixViewModel.ts';

const Text = { floor: 3510, claim: 12 } as const;

export interface MatrixRewardView extends Skins.MatrixRewardViewSkin {}

/** What each floor brings, and how far the player is. The map page is where it is claimed. */
@UIDef(['skins.MatrixRewardViewSkin', 'skins.CommRowSkin'], 'UI_Popup_Top')
export class MatrixRewardView extends ListPopup {
  protected override rows(): CommRowData[] {
    const model = MatrixViewModel.getInst();
    return model.rewardShowList.map(({ l, reward }) => {
      const con = model.getMatrixMapVoByFloor(l)?.con ?? 0;
      // Floors behind the player count as full, later ones as empty. With con at 3, the player on
      // floor 5 and 2 cells counted, floor 4 shows 3 of 3, floor 5 shows 2 of 3 and floor 6 shows
      // 0 of 3.
      const value = l < model.curFloor ? con : l === model.curFloor ? model.curTimeCount : 0;
      const isPassed = value >= con;
      return {
        title: i18n(Text.floor, l), awards: reward, progress: [value, con], state: isPassed ? RewardState.HASGET : RewardState.NOTATTAIN,
        label: i18n(Text.claim), isEarly: !isPassed,
      };
    });
  }
}
