import { tr1 } from '../../core/i18n.ts';
import { RewardState } from '../../core/kinds/RewardState.ts';
import { user } from '../../core/user.ts';
import { Component } from '../../engine/components/Component.ts';
import { follow } from '../../engine/state.ts';
import { CommonUtils } from '../../ui/popups/CommonUtils.ts';
import type { DiscountModel } from './DiscountModel.ts';

const COUNTED = 7107;
const CHESTS = ['good_chest_bronze_png', 'good_chest_silver_png', 'good_chest_purple_png', 'good_chest_gold_png'];

export interface DiscountView extends Skins.DiscountViewSkin {}

/** The boxes of a discount event, on the screen of the system that it is for. */
export class DiscountView extends Component {
  #stops: (() => void)[] = [];

  /** `nameDesc` is what is counted. */
  constructor(readonly actId: number, readonly nameDesc: string) {
    super();
    this.skinName = 'skins.DiscountViewSkin';
  }

  get #model() {
    return user.activity.models[this.actId] as DiscountModel;
  }

  protected override enteredStage(): void {
    super.enteredStage();
    this.#stops = [follow(() => this.#drawBoxes()), follow(() => this.#drawTime())];
  }

  protected override leftStage(): void {
    super.leftStage();
    for (const stop of this.#stops.splice(0)) stop();
  }

  #drawTime() {
    const { remainCountdown } = this.#model;
    this.grpTime.visible = remainCountdown > 0;
    this.timeTxt.start(remainCountdown * 1000);
  }

  #drawBoxes() {
    const model = this.#model;
    if (!model.data) return;
    const { n } = model.data;
    this.nameTxt.textFlow = tr1(COUNTED, this.nameDesc, n);
    const { boxes } = model;
    this.bar.showSteps(n, boxes.map(({ at, state }, place) => ({ at, state, icon: CHESTS[place] ?? CHESTS.at(-1) })), (_, place) => {
      const { index, state, awards } = boxes[place];
      return state === RewardState.NOTGET ? model.getReward(index) : CommonUtils.showCommonAwardPreview(awards);
    });
  }
}
