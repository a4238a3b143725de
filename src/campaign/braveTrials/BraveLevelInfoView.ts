import { i18n } from '../../core/i18n.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import type { CommIconContainer } from '../../ui/icons/CommIconContainer.ts';
import { Fragment } from '../../ui/views/Fragment.ts';
import { awardIcons, iconsAt, showIcons, showLineUp } from './barrierIcons.ts';
import { BraveTrialsConfig } from './BraveTrialsConfig.ts';
import type { BarrierData } from './BraveTrialsLevelMainPopView.ts';
import { Foes } from './Foes.ts';

const POWER = 2593;
const GAP = 30;

export interface BraveLevelInfoView extends Skins.BraveLevelInfoSkin {}

/** Who holds a barrier, and what passing it gives. */
@UIDef('skins.BraveLevelInfoSkin')
export class BraveLevelInfoView extends Fragment {
  #back!: CommIconContainer;
  #front!: CommIconContainer;
  #rewards!: CommIconContainer;
  #foes!: Foes;

  override onCreateView(): void {
    super.onCreateView();
    this.#back = iconsAt(this, 59, 476, 0.8);
    this.#front = iconsAt(this, 430, 476, 0.8);
    this.#rewards = iconsAt(this, 103, 667, 0.9);
    this.#foes = new Foes(this.grpFoes);
  }

  override open({ array, lv }: BarrierData): void {
    super.open();
    this.labPower.text = i18n(POWER);
    this.labPowerNum.text = BigNumUtils.format(array.s);
    showLineUp(this.#back, this.#front, array);
    showIcons(this.#rewards, awardIcons(BraveTrialsConfig.getBarrierLevelData(lv)?.passrewards), GAP);
    this.#foes.show(array);
  }

  override close(): void {
    super.close();
    this.#foes.clear();
  }

  override onDestroyView(): void {
    for (const icons of [this.#back, this.#front, this.#rewards]) icons.clear();
    super.onDestroyView();
  }
}
