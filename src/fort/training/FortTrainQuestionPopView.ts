import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { Layer } from '../../ui/views/Layer.ts';
import { FortConfig } from '../FortConfig.ts';
import { FortEnergyRefillKind } from '../FortDefine.ts';

export interface FortTrainQuestionPopView extends Skins.FortTrainQuestionPopSkin {}

/** A question whose right answer restores energy of a camp. */
@UIDef('skins.FortTrainQuestionPopSkin', Layer.UI_Popup_Top)
export class FortTrainQuestionPopView extends PopupView {
  #isFirstRight = true;
  /** An answer is on its way: there is only one. */
  #isAnswered = false;

  protected override init(): void {
    super.init();
    this.btn1.onclick = () => this.#answer(this.#isFirstRight);
    this.btn2.onclick = () => this.#answer(!this.#isFirstRight);
  }

  override open(): void {
    super.open();
    this.#isAnswered = false;
  }

  /** It was paid for: a tap beside it is no answer. */
  override onShadowTouchClose(): void {}

  /** Who leaves without an answer doesn't know it. */
  override closeWidget(): void {
    super.closeWidget();
    void this.#answer(false);
  }

  @observer protected updateQuestion(): void {
    const row = FortConfig.getTrainQuestionConfig(user.fort.a ?? 0);
    if (!row) return;
    this.#isFirstRight = Math.random() < 0.5;
    const answers = [row.true, row.false];
    this.labQuestion.text = row.question;
    [this.btn1.label, this.btn2.label] = this.#isFirstRight ? answers : answers.toReversed();
  }

  async #answer(isRight: boolean) {
    if (this.#isAnswered) return;
    this.#isAnswered = true;
    try {
      await services.fort.trainReplenish(FortEnergyRefillKind.WIT, false, Number(isRight));
    } finally {
      this.#isAnswered = false;
    }
  }
}
