import { i18n } from '../../core/i18n.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ListPopup } from '../../ui/popups/ListPopup.ts';
import type { CommRowData } from '../../ui/screen/CommRow.ts';
import { claimState } from '../framework/rewards.ts';
import { PromoteViewModel } from './PromoteViewModel.ts';

const CLAIM = 12;

export interface PromoteDrawRewardView extends Skins.PromoteDrawRewardViewSkin {}

/** Awards for many draws. */
@UIDef(['skins.PromoteDrawRewardViewSkin', 'skins.CommRowSkin'], 'UI_Popup_Top')
export class PromoteDrawRewardView extends ListPopup {
  protected override rows(): CommRowData[] {
    return PromoteViewModel.getInst().getRewardShowList(true).map(({ name, rewards, curValue, targetValue, hasGet, callBack }) => ({
      title: name, text: `${curValue}/${targetValue}`, progress: [curValue, targetValue], awards: rewards, state: claimState(curValue >= targetValue, hasGet),
      label: i18n(CLAIM), isEarly: curValue < targetValue, onTap: callBack,
    }));
  }
}
