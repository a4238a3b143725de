import { i18n } from '../../core/i18n.ts';
import { user } from '../../core/user.ts';
import { observer } from '../../engine/state.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { Reddot } from '../../framework/behaviors/Reddot.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { UIUtils } from '../../ui/UIUtils.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { Fragment } from '../../ui/views/Fragment.ts';
import { LuckRotaryViewModel } from './LuckRotaryViewModel.ts';

const Text = { draw: 1635, held: 1636 } as const;
/** Clockwise, the corners larger. */
const PLACES = [
  [19, 0, 1.1], [199, 4, 0.9], [349, 4, 0.9], [495, 0, 1.1], [513, 138, 0.9], [513, 258, 0.9], [495, 375, 1.1], [349, 393, 0.9], [199, 393, 0.9],
  [25, 375, 1.1], [28, 258, 0.9], [29, 138, 0.9],
].map(([x, y, scale]) => ({ x, y, size: 110 * scale }));
const SECOND = 1000;
const SIZES = [1, 10] as const;

export interface LuckRotaryView extends Skins.LuckRotaryViewSkin {}

/** A ring of twelve lights. */
@UIDef('skins.LuckRotaryViewSkin')
export class LuckRotaryView extends Fragment {
  readonly #model = LuckRotaryViewModel.getInstance();

  override onCreateView(): void {
    super.onCreateView();
    this.ring.setPlaces(PLACES);
    for (const [i, button] of [this.btnConsumeOne, this.btnConsumeTen].entries()) {
      button.onclick = () => void this.#model.isNeedBuy(SIZES[i]).catch(() => {});
      button.addComponent(Reddot).listener = () => this.#model.isRed(SIZES[i]);
    }
    this.btnAdd.addComponent(Click).trigger = () => ItemUtils.showDetail(this.#model.getModel().config!.ri.k);
    this.skip.addComponent(Click).trigger = () => this.#stop();
  }

  override close(): void {
    this.#stop();
    super.close();
  }

  @observer protected drawRing(): void {
    const slots = this.#model.getModel().config?.rl ?? [];
    this.ring.showPrizes(PLACES.map((_, i) => slots.find(({ id }) => id === i + 1)?.rw));
  }

  @observer protected drawCosts(): void {
    void user.bag.observer;
    const { config } = this.#model.getModel();
    if (!config) return;
    this.labTickets.text = `${i18n(Text.held)}${user.bag.getCount(config.ri.k)}`;
    for (const [i, button] of [this.btnConsumeOne, this.btnConsumeTen].entries()) button.showPrice(this.#model.costOf(SIZES[i])!);
    this.labOne.text = i18n(Text.draw, SIZES[0]);
    this.labTen.text = i18n(Text.draw, SIZES[1]);
  }

  @observer protected drawSteps(): void {
    const { steps } = this.#model;
    const { rotaryIntegral } = this.#model.getModel();
    this.page.showSteps(rotaryIntegral, steps, ({ at }) => void this.#model.getModel().reqReceive(at));
  }

  @observer protected runLight(): void {
    const { resultId } = this.#model;
    const isIdle = resultId === 0;
    this.skip.visible = !isIdle;
    for (const button of [this.btnConsumeOne, this.btnConsumeTen]) UIUtils.setBtnTouchEnable(button, isIdle);
    if (isIdle) return;
    // a prize that isn't on the ring ends the run, too
    void this.ring.run(resultId - 1).then(() => this.#model.resultId && this.#model.endTime());
  }

  @observer protected updateCountDown(): void {
    this.page.showTime(this.#model.getModel().remainCountdown * SECOND);
  }

  #stop(): void {
    this.ring.skip();
    if (this.#model.resultId) this.#model.endTime();
  }
}
