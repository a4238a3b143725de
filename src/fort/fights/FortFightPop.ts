import { i18n, tr1 } from '../../core/i18n.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import type { UiImage } from '../../engine/components/UiImage.ts';
import type { Rect } from '../../engine/components/Rect.ts';
import { Decimal } from '../../engine/resources/codecs.ts';
import { observer } from '../../engine/state.ts';
import type { Label } from '../../engine/text/Label.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import '../../heroes/LivingFigure.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { FortUtils } from '../FortUtils.ts';

const Text = { fightsLeft: 1904, percent: 1909 } as const;

/** What all views before a fight in the fort share: how many fights are left, and where more come from. */
export abstract class FortFightPop extends PopupView {
  declare labCount: Label;
  declare btnAdd: UiImage;

  protected override init(): void {
    super.init();
    this.btnAdd.addComponent(Click).trigger = () => services.fort.buyChallengeCount();
  }

  @observer protected updateChallengeNum(): void {
    const most = FortUtils.getChallengeNum();
    this.labCount.textFlow = tr1(Text.fightsLeft, most - (user.fort.ff?.uc ?? 0), most);
  }
}

/** How much of somebody is left, when that share of their hit points is gone. */
export function showBlood(
  { imgBlood, rectBloodMask, labBarBlood }: { imgBlood: UiImage; rectBloodMask: Rect; labBarBlood: Label }, hurt: number,
): void {
  const left = new Decimal(1).minus(hurt);
  imgBlood.mask = rectBloodMask;
  rectBloodMask.width = left.times(imgBlood.width).toNumber();
  labBarBlood.text = i18n(Text.percent, left.times(100).decimalPlaces(2, Decimal.ROUND_HALF_UP).toFixed());
}
