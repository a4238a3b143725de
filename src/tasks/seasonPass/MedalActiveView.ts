import { i18n } from '../../core/i18n.ts';
import { mergeAward2 } from '../../core/items/awards.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { ease, stopTweens, tween } from '../../engine/animation/tweens.ts';
import { observer } from '../../engine/state.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import '../../heroes/LivingFigure.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { MedalConfig } from './MedalConfig.ts';

const Text = { price: 13, buy: 1214, bought: 342, upgrade: 715 } as const;
/** Both offers slide in, the second from the left. */
const SLIDE = { ms: 300, base: 17, super: 9, from: -695 };
const SHOWN = 4;
const LOOKS = {
  figure: { ground: 'ryhz_img_zyhl1_png', heading: 'ryhz_fonts_jbjl_png' },
  reward: { ground: 'ryhz_img_zyhl2_png', heading: 'ryhz_fonts_zsjl_png' },
};
type Offer = 'baceMoney' | 'supremeBuyMoney' | 'upBuyMoney';

export interface MedalActiveView extends Skins.MedalActiceViewSkin {}

/** Sells the paid rewards of the season pass, in two grades. */
@UIDef('skins.MedalActiceViewSkin', 'UI_Popup_Top')
export class MedalActiveView extends PopupView {
  protected override init(): void {
    super.init();
    this.baseBtn.addComponent(Click).trigger = () => this.baseBuyFunc();
    this.superBtn.addComponent(Click).trigger = () => this.superBuyFunc();
  }

  override open(): void {
    super.open();
    services.medal.isShowUpFirstRed = false;
    tween(this.baseGrp).set({ x: this.width }).to({ x: SLIDE.base }, SLIDE.ms, ease.cubicOut);
    tween(this.superGrp).set({ x: SLIDE.from }).to({ x: SLIDE.super }, SLIDE.ms, ease.cubicOut);
  }

  override close(): void {
    stopTweens(this.baseGrp);
    stopTweens(this.superGrp);
    super.close();
  }

  baseBuyFunc(): Promise<void> | void {
    return user.medal.baceBuy === 1 ? ToastUtils.show(Text.bought) : buy('baceMoney');
  }

  superBuyFunc(): Promise<void> | void {
    if (user.medal.sb === 1) return ToastUtils.show(Text.bought);
    return buy(user.medal.baceBuy === 1 ? 'upBuyMoney' : 'supremeBuyMoney');
  }

  @observer protected updateView(): void {
    const { baceBuy, sb, pv } = user.medal;
    const isUpgrade = baceBuy === 1 && sb === 0;
    this.baseBtn.label = i18n(baceBuy ? Text.bought : Text.buy);
    this.superBtn.label = i18n(isUpgrade ? Text.upgrade : sb ? Text.bought : Text.buy);
    this.baseBtn.isDone = Boolean(baceBuy);
    this.superBtn.isDone = Boolean(sb);
    this.newGrp.visible = isUpgrade;
    this.superTxt.visible = !isUpgrade;
    this.baseTxt.text = priceOf('baceMoney');
    this.superTxt.text = this.oldSuperTxt.text = priceOf('supremeBuyMoney');
    this.newSuperTxt.text = priceOf('upBuyMoney');
    const paid = MedalConfig.warpassInitMap(pv).map(({ supreward }) => supreward).join(';');
    for (const row of [this.baseAwards, this.superAwards]) row.showAwards(summed(paid).slice(0, SHOWN));
    this.extraAwards.showAwards(summed(MedalConfig.ofVersion('limitReward', pv) ?? ''));
    this.#showcase();
  }

  /** The player with the weapon and title that come with the pass, or a picture of rewards. */
  #showcase() {
    const { prize } = services.medal;
    const isFigure = Boolean(prize?.weapon);
    this.heroBg.visible = isFigure;
    this.superRewardImg.visible = prize !== undefined && !isFigure;
    this.titleImg.source = prize?.title;
    this.heroGrp.show(isFigure ? user.appearance.skin : 0, prize?.weapon);
    if (!prize) return;
    const { ground, heading } = isFigure ? LOOKS.figure : LOOKS.reward;
    this.superBgImg.source = ground;
    this.superTipImg.source = heading;
  }
}

const summed = (list: string) => mergeAward2(services.task.parseMultChooseBox(list)).sort((a, b) => a.k - b.k);
const offerOf = (offer: Offer) => MedalConfig.getInitValue(offer).split(':').map(Number);
const priceOf = (offer: Offer) => i18n(Text.price, offerOf(offer)[0]);

function buy(offer: Offer) {
  const [price, pid] = offerOf(offer);
  return services.rechargeConfig.getRechargeByid(pid) && services.recharge.rechargeReqId(pid, price);
}
