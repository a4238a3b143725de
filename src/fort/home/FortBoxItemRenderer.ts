import { i18n } from '../../core/i18n.ts';
import { services } from '../../core/services.ts';
import { openView } from '../../core/views.ts';
import { stopTweens, tween } from '../../engine/animation/tweens.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { UIUtils } from '../../ui/UIUtils.ts';
import type { FortViewModel } from '../FortViewModel.ts';

const FIGHTS = 1914;

export interface FortBoxItemRenderer extends Skins.FortBoxItemRendererSkin {}

/** A box that so many fights of a day open. */
export class FortBoxItemRenderer extends ListRow<FortViewModel['challengeBoxDatas'][number]> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.btnReward.addComponent(Click).trigger = () => {
      const { isFinish, isGet, boxData } = this.data;
      return isFinish && !isGet ? services.fort.getChallengeNumAward(boxData.challengenum) : openView('FortBoxPopView', this.data);
    };
  }

  protected override leftStage(): void {
    super.leftStage();
    stopTweens(this.btnReward);
  }

  protected override dataChanged(): void {
    const { boxData: { challengenum, openboxshow, closeboxshow }, isGet, isFinish } = this.data;
    const { btnReward } = this;
    this.imgGet.visible = isGet;
    this.labCount.text = i18n(FIGHTS, challengenum);
    btnReward.source = isGet ? openboxshow : closeboxshow;
    UIUtils.setBtnTouchEnable(btnReward, !isGet);
    stopTweens(btnReward);
    btnReward.rotation = 0;
    const waits = isFinish && !isGet;
    this.imgLight.visible = this.imgRed.visible = waits;
    if (waits) tween(btnReward, { loop: true }).to({ rotation: -5 }, 160).to({ rotation: 5 }, 300);
  }
}
