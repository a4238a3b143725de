import { tr1 } from '../../core/i18n.ts';
import { services } from '../../core/services.ts';
import { keyValues } from '../../core/tables/keyValues.ts';
import { user } from '../../core/user.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { showAwardRow } from '../../ui/popups/awardRow.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { UIUtils } from '../../ui/UIUtils.ts';
import { Layer } from '../../ui/views/Layer.ts';
import type { FortViewModel } from '../FortViewModel.ts';

const Text = { needs: 1915, fought: 1916 } as const;
const GAP = 40;

export interface FortBoxPopView extends Skins.FortBoxPopSkin {}

/** A box that so many fights of a day open. */
@UIDef('skins.FortBoxPopSkin', Layer.UI_Popup_Top)
export class FortBoxPopView extends PopupView {
  override open({ boxData: { challengenum, numrewards }, isFinish }: FortViewModel['challengeBoxDatas'][number]): void {
    super.open();
    this.labTip.textFlow = tr1(Text.needs, challengenum);
    this.labCount.textFlow = tr1(Text.fought, user.fort.ff?.ac ?? 0, challengenum);
    showAwardRow(this.grpAwards, keyValues.toPairList(numrewards), { gap: GAP });
    UIUtils.setBtnTouchEnable(this.btnGet, isFinish);
    this.btnGet.taps = 'claim';
    this.btnGet.onclick = () => services.fort.getChallengeNumAward(challengenum);
  }

  override close(...given: Parameters<PopupView['close']>): void {
    super.close(...given);
    this.grpAwards.clear();
  }
}
