import { AirdropConfig } from '../../battle/simulation/airdrops/AirdropConfig.ts';
import { i18n } from '../../core/i18n.ts';
import { random } from '../../engine/loop.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { AirdropModel } from './AirdropModel.ts';

const Text = { wrong: 2264, right: 2265 } as const;
/** The tip on the answer stands below the window with what it brings. */
const BELOW_AWARDS = 470;
const Answer = { wrong: 0, right: 1, none: 2 } as const;

export interface AirdropQAView extends Skins.AirdropQASkin {}

/** The question that comes before what an airdrop brings. */
@UIDef('skins.AirdropQASkin', 'UI_Popup_Top')
export class AirdropQAView extends PopupView {
  #ask = 0;
  #isAnswered = false;
  #isRightFirst = true;

  protected override init(): void {
    super.init();
    this.btnQA1.addComponent(Click).trigger = () => this.#answer(this.#isRightFirst);
    this.btnQA2.addComponent(Click).trigger = () => this.#answer(!this.#isRightFirst);
  }

  override open({ ask }: { ask: number }): void {
    super.open();
    const { q = '', t = '', f = '' } = AirdropConfig.getQuestions(ask) ?? {};
    this.#ask = ask;
    this.#isAnswered = false;
    this.#isRightFirst = random() < 0.5;
    this.labQuestion.text = q;
    [this.btnQA1.label, this.btnQA2.label] = this.#isRightFirst ? [t, f] : [f, t];
  }

  /** What the airdrop brings is lost with the question: only its own buttons give it up. */
  override onShadowTouchClose(): void {}

  /** The player leaves; the outcome of an answer closes the view without this. */
  override closeWidget(): void {
    super.closeWidget();
    if (!this.#isAnswered) void this.#send(Answer.none);
  }

  #answer(isRight: boolean) {
    if (this.#isAnswered) return undefined;
    ToastUtils.showTipsDownToUp(i18n(isRight ? Text.right : Text.wrong), false, BELOW_AWARDS);
    return this.#send(isRight ? Answer.right : Answer.wrong);
  }

  /** One answer counts; a request that failed may be made again. */
  async #send(answer: number) {
    this.#isAnswered = true;
    try {
      await AirdropModel.getInstance().reqAnswer(this.#ask, answer);
    } catch (error) {
      this.#isAnswered = false;
      throw error;
    }
  }
}
