/*
 * Shows one reward box at its place on the progress bar and opens a tip with the contents when it
 * is tapped. A tap does nothing until setData has stored a record, from which the tap handler then
 * reads awards, state and threshold. Taking the box goes through user.legionSupport, with the
 * threshold as its key.
 */
import { i18n } from '../../core/i18n.ts';
import { RewardState } from '../../core/kinds/RewardState.ts';
import { user } from '../../core/user.ts';
import { Component } from '../../engine/components/Component.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { CommonUtils } from '../../ui/popups/CommonUtils.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import type { LegionSupportBoxRecord } from './LegionSupportModel.ts';

const NOT_YET = 1808;

export interface LegionSupportBoxAwardItem extends Skins.LegionSupportAwardItemSkin {}

/** A box above the bar of the day's support, with the progress that opens it. */
export class LegionSupportBoxAwardItem extends Component {
  #data: LegionSupportBoxRecord | undefined;

  constructor() {
    super();
    this.skinName = 'skins.LegionSupportAwardItemSkin';
    this.touchArea.addComponent(Click).trigger = () => this.#look();
  }

  setData(data: LegionSupportBoxRecord): void {
    this.#data = data;
    const { receState, imgIcon, emptyIcon, proValue, posX } = data;
    this.labValue.text = proValue;
    // posX is where the middle of the box belongs, so half the width comes off: 235 with a width
    // of 80 gives 155 + 40, that is 195.
    this.x = posX - this.width / 2;
    this.box.setData({ state: receState, boxSource: imgIcon, openBoxSource: emptyIcon, openShine: true });
  }

  #look() {
    if (!this.#data) return undefined;
    const { awardArr, receState, proValue } = this.#data;
    return CommonUtils.showCommonReceTipView({
      award: awardArr.map((award) => ({ ...award })), receState, isShowBtn: true,
      receCallBack: () => {
        // receState is the value from the moment of the tap; a push that comes in while the tip is
        // open doesn't change which way this goes.
        if (receState === RewardState.NOTGET) return user.legionSupport.reqReciBoxAward(proValue);
        return ToastUtils.showTipsDownToUp(i18n(NOT_YET));
      },
    });
  }
}
