import { i18n } from '../../core/i18n.ts';
import { RewardState } from '../../core/kinds/RewardState.ts';
import { user } from '../../core/user.ts';
import { Component } from '../../engine/components/Component.ts';
import { observer } from '../../engine/state.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { Reddot } from '../../framework/behaviors/Reddot.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { UIUtils } from '../../ui/UIUtils.ts';
import { Fragment } from '../../ui/views/Fragment.ts';
import { dayFollower } from '../framework/dayFollower.ts';
import { showTimeLeft } from '../framework/showTimeLeft.ts';
import { BoatDay } from './DragonBoatLoginModel.ts';

const Text = { claimed: 10, claim: 12, makeUp: 3885, day: 1605, ahead: 8550 } as const;
const LAST = 7;
/** Four of the days in a row; the last one, with all that it gives, as wide as two. */
const PLACES = Array.from({ length: LAST }, (_, i) => ({ x: (i % 4) * 174, y: Math.floor(i / 4) * 218 }));
const WIDE = 340;

interface DragonBoatLoginItem extends Skins.DragonBoatLoginItemSkin {}

/** A day of the race. */
class DragonBoatLoginItem extends Component {
  readonly #model = user.activity.models[10055];

  constructor(readonly day: number) {
    super();
    this.skinName = 'skins.DragonBoatLoginItemSkin';
    if (day === LAST) this.width = WIDE;
    this.labDesc.text = i18n(Text.day, day);
    this.itemGra.addComponent(Click).trigger = () => this.#model.setDay(day);
    this.itemGra.addComponent(Reddot).listener = () => (
      day === LAST ? this.#model.stateOf(day) === BoatDay.ready : this.#model.isNews(day)
    );
  }

  draw(): void {
    const awards = this.#model.days.find(({ d }) => d === this.day)?.r ?? [];
    const state = this.#model.stateOf(this.day);
    this.visible = awards.length > 0;
    this.awards.showAwards(this.day === LAST ? awards : awards.slice(0, 1));
    this.panel.showState(state === BoatDay.ready ? RewardState.NOTGET : RewardState.NOTATTAIN);
    this.imgLock.visible = state === BoatDay.ahead;
    this.BorderImg.visible = this.#model.day === this.day;
    this.grayImg.visible = this.imgHasget.visible = state === BoatDay.claimed;
    this.imgaddget.visible = state === BoatDay.missed;
  }
}

export interface DragonBoatLoginView extends Skins.DragonBoatLoginViewSkin {}

/** Seven days of the boat race. */
@UIDef(['skins.DragonBoatLoginViewSkin', 'skins.DragonBoatLoginItemSkin'])
export class DragonBoatLoginView extends Fragment {
  readonly #model = user.activity.models[10055];
  readonly #followDay = dayFollower(() => this.#model.showToday());
  readonly #tiles = PLACES.map((place, i) => Object.assign(new DragonBoatLoginItem(i + 1), place));

  override onCreateView(): void {
    super.onCreateView();
    for (const tile of this.#tiles) this.grp.addChild(tile);
    this.btnCost.onclick = () => this.#claim();
    this.btnCost.addComponent(Reddot).listener = () => this.#model.stateOf(this.#model.day) === BoatDay.ready || this.#model.isNews(this.#model.day);
  }

  override open(): void {
    super.open();
    this.#model.showToday();
  }

  @observer protected followDay(): void {
    this.#followDay(this.#model.today, () => this.#model.day);
  }

  @observer protected drawDays(): void {
    for (const tile of this.#tiles) tile.draw();
  }

  @observer protected drawDay(): void {
    const { day, days } = this.#model;
    const row = days.find(({ d }) => d === day);
    const state = this.#model.stateOf(day);
    this.dayLab.text = i18n(Text.day, day);
    this.rewards.showAwards(row?.r);
    if (state === BoatDay.missed && row) this.btnCost.showPrice(row.c[0]);
    else if (state === BoatDay.claimed) this.btnCost.showDone(i18n(Text.claimed));
    else this.btnCost.showLabel(i18n(Text.claim));
    this.labLimit.text = state === BoatDay.missed ? i18n(Text.makeUp) : '';
    UIUtils.setGrayFilter(this.btnCost, state === BoatDay.ahead);
  }

  @observer protected drawTime(): void {
    showTimeLeft(this.page, this.#model);
  }

  #claim(): unknown {
    const { day } = this.#model;
    const state = this.#model.stateOf(day);
    if (state === BoatDay.ahead) return ToastUtils.show(Text.ahead);
    if (state === BoatDay.claimed) return ToastUtils.show(Text.claimed);
    return state === BoatDay.missed ? this.#model.getAdd(day) : this.#model.getRece(day);
  }
}
