import { i18n } from '../../core/i18n.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import type { CommIconContainer } from '../../ui/icons/CommIconContainer.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { awardIcons, iconsAt, showIcons, showLineUp } from './barrierIcons.ts';
import { BraveTrialsConfig } from './BraveTrialsConfig.ts';
import type { LineUpInfo } from '../../pvp/LineUpInfo.ts';
import { BraveTrialsModel } from './BraveTrialsModel.ts';
import { Foes } from './Foes.ts';

const Text = { title: 160, fight: 1509, enemies: 2592, power: 2593, reward: 2594 } as const;
/** The rewards stand over the middle of the button. */
const REWARDS = { scale: 0.9, width: 110, gap: 41 };

export interface BraveTrialsFightPopView extends Skins.BraveTrialsFightPopSkin {}

/** The next barrier before the fight: who holds it, and what it gives. */
@UIDef('skins.BraveTrialsFightPopSkin', 'UI_Popup_Top')
export class BraveTrialsFightPopView extends PopupView {
  readonly #model = BraveTrialsModel.getInstance();
  #back!: CommIconContainer;
  #front!: CommIconContainer;
  #rewards!: CommIconContainer;
  #foes!: Foes;

  protected override init(): void {
    super.init();
    this.btnFight.label = i18n(Text.fight);
    this.btnFight.addComponent(Click).trigger = () => this.#model.challengeNextLv();
    this.#back = iconsAt(this.grpView, 8, 274, 0.8);
    this.#front = iconsAt(this.grpView, 375, 274, 0.8);
    this.#rewards = iconsAt(this.grpView, 0, 448, REWARDS.scale);
    this.#foes = new Foes(this.grpFoes);
  }

  override open(lineUp: LineUpInfo): void {
    const { nextLv } = this.#model.data;
    const { expend, passrewards } = BraveTrialsConfig.getBarrierLevelData(nextLv) ?? {};
    super.open(lineUp);
    this.setTitle(i18n(Text.title, nextLv));
    this.labPower.text = i18n(Text.power);
    this.labPowerNum.text = BigNumUtils.format(lineUp.s);
    this.labTips.text = i18n(Text.enemies);
    this.labRew.text = i18n(Text.reward, expend);
    showLineUp(this.#back, this.#front, lineUp);
    const rewards = awardIcons(passrewards);
    const { scale, width, gap } = REWARDS;
    this.#rewards.x = (this.grpView.width - scale * (rewards.length * (width + gap) - gap)) / 2;
    showIcons(this.#rewards, rewards, gap);
    this.#foes.show(lineUp);
  }

  override close(): void {
    super.close();
    this.#foes.clear();
  }

  override destroy(): void {
    for (const icons of [this.#back, this.#front, this.#rewards]) icons.clear();
    super.destroy();
  }
}
