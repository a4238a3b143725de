/*
 * Turns the view model's milestones into the rows of a list popup, in the order in which they come
 * sorted; a tap on a row goes back to `getTaskReward`, which decides whether there is something to
 * claim.
 */
import { i18n } from '../../core/i18n.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ListPopup } from '../../ui/popups/ListPopup.ts';
import type { CommRowData } from '../../ui/screen/CommRow.ts';
import { claimState } from '../framework/rewards.ts';
import { DragonBoatFullViewModel } from './DragonBoatFullViewModel.ts';

const Text = { claim: 12, draws: 3851 } as const;

export interface DragonBoatFullRewardView extends Skins.DragonBoatFullRewardViewSkin {}

/** What many draws bring besides. */
@UIDef(['skins.DragonBoatFullRewardViewSkin', 'skins.CommRowSkin'], 'UI_Popup_Top')
export class DragonBoatFullRewardView extends ListPopup {
  protected override rows(): CommRowData[] {
    const model = DragonBoatFullViewModel.getInst();
    const { cnt = 0 } = model.getModel().data ?? {};
    // `num` is a string, so it is converted for the bar, and the count is capped: 25 draws against
    // a step of 20 show 20 of 20.
    return model.getRewardList.map(({ num, itemData, isFinish, hasGet }) => ({
      title: i18n(Text.draws, num), progress: [Math.min(cnt, Number(num)), Number(num)], awards: itemData,
      state: claimState(isFinish, hasGet), label: i18n(Text.claim), isEarly: !isFinish, onTap: () => model.getTaskReward(num),
    }));
  }
}
