import { DateUtils } from '../../core/values/DateUtils.ts';
import { i18n } from '../../core/i18n.ts';
import type { MCComponent } from '../../core/clips/MCComponent.ts';
import type { HandUpState } from '../levels/HandUpState.ts';
import { IdleViewModel } from '../levels/IdleViewModel.ts';

const FULL = 1946;
const HOURS_AND_MINUTES = 9;

/** The chest in which the idle income gathers: the fuller, the finer. */
export class IdleChest {
  readonly #model = IdleViewModel.getInst();
  #state: HandUpState | undefined;
  #animation: MCComponent | null = null;

  constructor(private readonly parts: Pick<Skins.BattleSkin, 'handUpEff' | 'btnHandUp' | 'handUpBar' | 'labHandUpCd'>) {
    parts.handUpBar.labelVis = false;
    parts.handUpBar.setProgressValue(0, 100);
    parts.btnHandUp.source = this.#model.getHandUpBtnSource(1);
  }

  draw(): void {
    const { handUpBar, labHandUpCd } = this.parts;
    const { idleTime, idleTimeMax } = this.#model;
    const share = idleTimeMax ? Math.min(100, (100 * idleTime) / idleTimeMax) : 0;
    this.#showState(this.#model.getHandUpBtnState(share));
    labHandUpCd.visible = idleTime > 0;
    if (idleTime <= 0) return;
    const isFull = idleTime >= idleTimeMax;
    labHandUpCd.text = isFull ? i18n(FULL) : DateUtils.formatByType(idleTime, HOURS_AND_MINUTES);
    handUpBar.setProgressValue(isFull ? 100 : share, 100);
  }

  clear(): void {
    this.#model.clearHandUpEff(this.parts.handUpEff, this.#animation);
    this.#animation = null;
    this.#state = undefined;
  }

  #showState(state: HandUpState) {
    if (state === this.#state) return;
    const { handUpEff, btnHandUp } = this.parts;
    this.clear();
    this.#state = state;
    this.#animation = this.#model.createHandUpEff(state, handUpEff);
    btnHandUp.visible = !this.#animation;
    btnHandUp.source = this.#model.getHandUpBtnSource(state);
  }
}
