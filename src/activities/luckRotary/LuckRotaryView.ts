import { i18n } from '../../core/i18n.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { RewardState } from '../../core/kinds/RewardState.ts';
import { user } from '../../core/user.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { observer } from '../../engine/state.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { Reddot } from '../../framework/behaviors/Reddot.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { UIUtils } from '../../ui/UIUtils.ts';
import { coinsFirst } from '../../ui/events/coinsFirst.ts';
import type { WheelPrize } from '../../ui/events/toys/PrizeWheel.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { Fragment } from '../../ui/views/Fragment.ts';
import { showTimeLeft } from '../framework/showTimeLeft.ts';
import { LuckRotaryViewModel } from './LuckRotaryViewModel.ts';

const Text = { draw: 1635, held: 1636, score: 1638, price: 7109 } as const;
/** What the price without tickets is paid for. */
const BOUGHT = [1642, 1643];
/** Of the best prizes. */
const LABELS: Record<number, string> = { 1: 'xyzp_fonts_jx_png', 2: 'xyzp_fonts_xy_png' };
const LACKING = 0xf0806c;
const PLAIN = 0xfff3d6;
const FIELDS = 12;
const SIZES = [1, 10] as const;

export interface LuckRotaryView extends Skins.LuckRotaryViewSkin {}

/** A wheel of twelve prizes, around which a light runs. */
@UIDef('skins.LuckRotaryViewSkin')
export class LuckRotaryView extends Fragment {
  readonly #model = LuckRotaryViewModel.getInstance();

  override onCreateView(): void {
    super.onCreateView();
    this.wheel.onPrize = (field) => this.#prizes[field] && ItemUtils.showDetail(this.#prizes[field].k);
    for (const [i, button] of [this.btnConsumeOne, this.btnConsumeTen].entries()) {
      const ask = coinsFirst(() => this.#model.costOf(SIZES[i]));
      button.onclick = () => ask(() => this.#model.isNeedBuy(SIZES[i]));
      button.addComponent(Reddot).listener = () => this.#model.isRed(SIZES[i]);
    }
    this.btnAdd.addComponent(Click).trigger = () => ItemUtils.showDetail(this.#model.getModel().config!.ri.k);
    this.skip.taps = 'exit';
    this.skip.addComponent(Click).trigger = () => this.#stop();
  }

  override open(): void {
    super.open();
    this.#model.isWatched = true;
  }

  override close(): void {
    this.#model.isWatched = false;
    this.#stop();
    super.close();
  }

  @observer protected drawWheel(): void {
    this.wheel.showPrizes(this.#prizes);
  }

  @observer protected drawCosts(): void {
    const { config } = this.#model.getModel();
    if (!config) return;
    const held = user.bag.getCount(config.ri.k);
    this.imgTicket.source = ItemConfig.getData(config.ri.k)?.icon ?? '';
    Object.assign(this.labTickets, { text: `${i18n(Text.held)}${BigNumUtils.format(held)}`, textColor: Number(held) ? PLAIN : LACKING });
    for (const [i, button] of [this.btnConsumeOne, this.btnConsumeTen].entries()) {
      button.showPrice(this.#model.isClose ? 'over' : this.#model.costOf(SIZES[i])!, i > 0);
    }
    for (const [i, label] of [this.labOne, this.labTen].entries()) label.text = this.#wordsOf(i);
  }

  @observer protected drawSteps(): void {
    const { steps } = this.#model;
    const model = this.#model.getModel();
    this.labIntegral.text = `${i18n(Text.score)} ${model.rotaryIntegral}`;
    this.page.showSteps(model.rotaryIntegral, steps, ({ at, state, award }) => (
      state === RewardState.NOTGET ? model.reqReceive(at) : ItemUtils.showDetail(award!.k)
    ));
  }

  @observer protected runLight(): void {
    const { resultId } = this.#model;
    const isIdle = resultId === 0;
    this.skip.visible = !isIdle;
    for (const button of [this.btnConsumeOne, this.btnConsumeTen]) UIUtils.setBtnTouchEnable(button, isIdle);
    if (isIdle) return;
    // a prize that isn't on the wheel ends the run, too
    void this.wheel.run(resultId - 1).then(() => this.#model.resultId && this.#model.endTime());
  }

  @observer protected updateCountDown(): void {
    showTimeLeft(this.page, this.#model.getModel());
  }

  /** By their fields, clockwise from the top. */
  get #prizes(): (WheelPrize | undefined)[] {
    const slots = this.#model.getModel().config?.rl ?? [];
    return Array.from({ length: FIELDS }, (_, i) => {
      const slot = slots.find(({ id }) => id === i + 1);
      return slot && { ...slot.rw, tag: LABELS[slot.ty] };
    });
  }

  /** A draw for tickets, or what is paid for it without them. */
  #wordsOf(place: number): string {
    const draws = SIZES[place];
    if (this.#model.hasTickets(draws)) return i18n(Text.draw, draws);
    const { k, v } = this.#model.times(this.#model.getModel().config!.m, draws);
    return `${i18n(Text.price, BigNumUtils.format(v), ItemConfig.getData(k)?.name)} ${i18n(BOUGHT[place])}`;
  }

  #stop(): void {
    this.wheel.skip();
    if (this.#model.resultId) this.#model.endTime();
  }
}
