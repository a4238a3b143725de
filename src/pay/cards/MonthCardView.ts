import { i18n, tr1 } from '../../core/i18n.ts';
import { RewardState } from '../../core/kinds/RewardState.ts';
import { services } from '../../core/services.ts';
import { stopTweens, tween } from '../../engine/animation/tweens.ts';
import { UiImage } from '../../engine/components/UiImage.ts';
import { type FingerEvent, TOUCH_BEGIN, TOUCH_CANCEL, TOUCH_END, TOUCH_MOVE, TOUCH_OUT } from '../../engine/events.ts';
import { observer } from '../../engine/state.ts';
import { App } from '../../framework/App.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { Reddot } from '../../framework/behaviors/Reddot.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { Layer } from '../../ui/views/Layer.ts';
import { UIView } from '../../ui/views/UIView.ts';
import type { CostButton } from '../../ui/widgets/CostButton.ts';
import { RechargeConst } from '../recharge/RechargeConst.ts';
import { CardTaskId } from '../recharge/RechargeDefine.ts';

const { MonthCard, ForeverCard } = CardTaskId;
const Text = { taken: 10, claim: 12, days: 36, buy: 1967, aboutMonth: 1969, aboutForever: 1970 } as const;
/** Of a picture that isn't there yet. */
const PAGE_WIDTH = 688;
const TURN = { ms: 300, every: 3000, drag: 30 };

export interface MonthCardView extends Skins.MonthCardSkin {}

/** The month card and the one for ever, below pictures of what they bring. */
@UIDef('skins.MonthCardSkin', Layer.UI_Main_Top)
export class MonthCardView extends UIView {
  #page = 0;
  #drag: { from: number; at: number } | undefined;

  override open(): void {
    super.open();
    const { cardConfDatas } = services.monthCard.getModel();
    this.grpMonthAward.showAwards(cardConfDatas[MonthCard]?.rw);
    this.grpForAward.showAwards(cardConfDatas[ForeverCard]?.rw);
    this.updateMonthDatas();
    this.updateForeverDatas();
    this.#show(0);
    App.TimerMgr.doTimer(TURN.every, 0, this.#turn, this);
  }

  override close(): void {
    App.TimerMgr.remove(this.#turn, this);
    stopTweens(this.grpTip);
    super.close();
  }

  protected override init(): void {
    this.labMondes.textFlow = tr1(Text.aboutMonth);
    this.labForDes.textFlow = tr1(Text.aboutForever);
    const { monthCard } = services;
    this.btnMonth.addComponent(Click).trigger = () => this.#tapped(MonthCard, monthCard.monthCardState);
    this.btnForever.addComponent(Click).trigger = () => this.#tapped(ForeverCard, monthCard.foreverCardState);
    this.btnMonth.addComponent(Reddot).listener = () => monthCard.canReceMonAwardRed;
    this.btnForever.addComponent(Reddot).listener = () => monthCard.canReceForAwardRed;

    for (const picture of RechargeConst.monthImgBg) this.grpTip.addChild(new UiImage(picture));
    this.grpStrip.mask = this.rectStrip;
    this.imgClick0.addComponent(Click).trigger = () => this.#show(0);
    this.imgClick1.addComponent(Click).trigger = () => this.#show(1);
    this.grpStrip.on(TOUCH_BEGIN, this.#press, this);
    this.grpStrip.on(TOUCH_MOVE, this.#move, this);
    for (const end of [TOUCH_END, TOUCH_OUT, TOUCH_CANCEL]) this.grpStrip.on(end, this.#release, this);
  }

  @observer protected updateMonthDatas(): void {
    const { monthCard } = services;
    const state = monthCard.monthCardState;
    const isActive = state !== RewardState.NOTATTAIN;
    this.grpMonRemaT.visible = this.imgActMon.visible = isActive;
    this.labMonDq.visible = this.imgMonDes.visible = !isActive;
    this.labMonRemaT.text = monthCard.getMonthCardRemaDays();
    this.labMonDq.text = `${monthCard.getModel().cardConfDatas[MonthCard]?.d ?? ''} ${i18n(Text.days)}`;
    this.#drawButton(this.btnMonth, state, MonthCard);
  }

  @observer protected updateForeverDatas(): void {
    const state = services.monthCard.foreverCardState;
    this.imgActFor.visible = state !== RewardState.NOTATTAIN;
    this.imgForDes.visible = state === RewardState.NOTATTAIN;
    this.#drawButton(this.btnForever, state, ForeverCard);
  }

  #drawButton(button: CostButton, state: number, card: number) {
    const { pid = 0 } = services.monthCard.getModel().cardConfDatas[card] ?? {};
    const price = services.rechargeConfig.getRechargeByid(pid)?.price ?? 0;
    if (state === RewardState.NOTATTAIN) {
      button.showPrice({ money: price });
      button.label = i18n(Text.buy, price);
      button.taps = 'once';
    } else if (state === RewardState.NOTGET) {
      button.showGift(i18n(Text.claim), true);
    } else {
      button.showDone(i18n(Text.taken));
      button.enabled = false;
    }
  }

  #tapped(card: number, state: number) {
    const model = services.monthCard.getModel();
    if (state === RewardState.NOTGET) return model.reqReceAward(card);
    if (state === RewardState.NOTATTAIN) return services.recharge.rechargeReqId(model.cardConfDatas[card]!.pid);
    return undefined;
  }

  #turn() {
    this.#show((this.#page + 1) % RechargeConst.monthImgBg.length);
  }

  #show(page: number) {
    this.#page = page;
    this.imgTip0.visible = page === 0;
    this.imgTip1.visible = page === 1;
    const before = this.grpTip.children.slice(0, page);
    const x = -before.reduce((sum, { width }) => sum + (width || PAGE_WIDTH), 0);
    stopTweens(this.grpTip);
    tween(this.grpTip).to({ x }, TURN.ms);
  }

  #press({ stageX }: FingerEvent) {
    stopTweens(this.grpTip);
    this.#drag = { from: stageX, at: this.grpTip.x };
  }

  #move({ stageX }: FingerEvent) {
    if (this.#drag) this.grpTip.x = this.#drag.at + stageX - this.#drag.from;
  }

  #release({ stageX }: FingerEvent) {
    if (!this.#drag) return;
    const way = stageX - this.#drag.from;
    this.#drag = undefined;
    const turned = Math.abs(way) > TURN.drag ? -Math.sign(way) : 0;
    this.#show(Math.min(Math.max(0, this.#page + turned), RechargeConst.monthImgBg.length - 1));
  }
}
