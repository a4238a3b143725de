import { i18n, tr1 } from '../../core/i18n.ts';
import { closing } from '../../core/lostReplies.ts';
import { services } from '../../core/services.ts';
import { observer } from '../../engine/state.ts';
import { takeTurns } from '../../framework/behaviors/Click.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { ClosesWithActivity } from '../framework/ClosesWithActivity.ts';
import { CombinePresentViewModel } from './CombinePresentViewModel.ts';

const Text = { no: 3, yes: 4, left: 3886 } as const;

export interface CombinePresentTipsView extends Skins.CombinePresentTipsViewSkin {}

/** Make up for a day that was missed? */
@UIDef('skins.CombinePresentTipsViewSkin', 'UI_Popup_Top')
export class CombinePresentTipsView extends PopupView {
  readonly #model = CombinePresentViewModel.getInst();

  protected override init(): void {
    super.init();
    this.addComponent(ClosesWithActivity).activity = this.#model.activityId;
    this.noBtn.showLabel(i18n(Text.no), false);
    this.closesBy(this.noBtn);
    this.yesBtn.showLabel(i18n(Text.yes));
    this.yesBtn.onclick = () => closing('CombinePresentTipsView', this.#model.sign());
    takeTurns(this.yesBtn, this.noBtn);
  }

  @observer protected updateView(): void {
    const { pid, reward } = this.#model.signInfo;
    const { price = 0 } = services.rechargeConfig.getRechargeByid(pid) ?? {};
    this.descTxt.textFlow = tr1(Text.left, this.#model.combinePresentDataVo?.rps ?? 0, price);
    this.awards.showAwards(reward);
  }
}
