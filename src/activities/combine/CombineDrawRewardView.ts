import { i18n } from '../../core/i18n.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ListPopup } from '../../ui/popups/ListPopup.ts';
import type { CommRowData } from '../../ui/screen/CommRow.ts';
import { ClosesWithActivity } from '../framework/ClosesWithActivity.ts';
import { CombineDrawViewModel } from './CombineDrawViewModel.ts';

const Text = { claim: 12, draws: 3851 } as const;

export interface CombineDrawRewardView extends Skins.CombineDrawRewardViewSkin {}

/** What many draws bring besides. */
@UIDef(['skins.CombineDrawRewardViewSkin', 'skins.CommRowSkin'], 'UI_Popup_Top')
export class CombineDrawRewardView extends ListPopup {
  protected override init(): void {
    super.init();
    this.addComponent(ClosesWithActivity).activity = CombineDrawViewModel.getInst().activityId;
  }

  protected override rows(): CommRowData[] {
    const model = CombineDrawViewModel.getInst();
    return model.getRewardShowList().map(({ targetValue, curValue, rewards, state }) => ({
      title: i18n(Text.draws, targetValue), text: `${curValue}/${targetValue}`, progress: [curValue, targetValue], awards: rewards, state,
      label: i18n(Text.claim), isEarly: curValue < targetValue, onTap: () => model.getReward(targetValue),
    }));
  }
}
