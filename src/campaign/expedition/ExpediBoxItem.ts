/*
 * Shows one star box of a chapter and opens its award window on a tap. Setting an entry draws the
 * box at once and keeps the entry, which the tap reads later, so the item can be given another
 * entry at any time. The window's button either requests the award or repeats the star condition
 * as a toast.
 */
import { i18n } from '../../core/i18n.ts';
import { RewardState } from '../../core/kinds/RewardState.ts';
import { keyValues } from '../../core/tables/keyValues.ts';
import { user } from '../../core/user.ts';
import { Component } from '../../engine/components/Component.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { CommonUtils } from '../../ui/popups/CommonUtils.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { CommonBoxItem } from '../../ui/widgets/CommonBoxItem.ts';
import type { ExpeditionBoxEntry } from './ExpeditionModel.ts';

const NEEDED = 2052;

export interface ExpediBoxItem extends Skins.ExpediChapBoxItemSkin {}

/** A box that a chapter's stars open. */
export class ExpediBoxItem extends Component {
  #data: ExpeditionBoxEntry | undefined;
  readonly #box = new CommonBoxItem();

  constructor() {
    super();
    this.touchEnabled = false;
    this.skinName = 'skins.ExpediChapBoxItemSkin';
    this.grpBox.addChild(this.#box);
    this.grpTouch.addComponent(Click).trigger = () => this.#show();
  }

  setData(data: ExpeditionBoxEntry): void {
    this.#data = data;
    const { state, boxSource, openBoxSource, confData } = data;
    this.labStar.text = String(confData.star);
    this.#box.setData({ state, boxSource, openBoxSource, openShine: true });
  }

  #show() {
    // A tap that comes before the first setData has no entry to show and does nothing.
    if (!this.#data) return undefined;
    const { state, cId, confData: { star, awards } } = this.#data;
    const des = i18n(NEEDED, star);
    return CommonUtils.showCommonReceTipView({
      award: keyValues.str2kv(awards), receState: state, des, isShowBtn: true,
      // The state is the one read when the window opened; a later setData does not change what
      // this button does.
      receCallBack: () => state === RewardState.NOTATTAIN
        ? ToastUtils.showTipsDownToUp(des) : user.expedition.reqReceStarAward(cId, star),
    });
  }
}
