import { observable } from 'mobx';
import { ActivityEvent } from '../../activities/framework/ActivityEvent.ts';
import { EventMgr } from '../../boot/EventMgr.ts';
import { i18n, tr1 } from '../../core/i18n.ts';
import type { AwardEntry } from '../../core/items/Item.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { route } from '../../core/route.ts';
import { services } from '../../core/services.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { user } from '../../core/user.ts';
import { openView } from '../../core/views.ts';
import { ColorUtils } from '../../core/values/ColorUtils.ts';
import { stopTweens, tween } from '../../engine/animation/tweens.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { HorizontalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import type { ShadowConfig } from '../../framework/views/BaseUiView.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import '../../ui/events/skinClasses.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { Layer } from '../../ui/views/Layer.ts';
import { UIView } from '../../ui/views/UIView.ts';

const Text = { about: 2240, tips: 2241, value: 2242, show: 2243 } as const;
const ACTIVITY = 10002;
const OFFER = 20024;
const BLINK = { low: 0.25, ms: 700 };

export interface FirstChargeView extends Skins.FirstChargeViewSkin {}

/** The offer for the first payment, with the heroes that it brings nearer. */
@UIDef('skins.FirstChargeViewSkin', Layer.UI_Popup_Top)
export class FirstChargeView extends UIView {
  @observable accessor curIndex = 0;
  #awards!: ListBind<FirstChargeItem>;

  override hasShade(): boolean {
    return true;
  }

  override getShadowConfig(): ShadowConfig {
    return { alpha: 0.6 };
  }

  override open(): void {
    super.open();
    EventMgr.inst.on(ActivityEvent.REMOVE, this.#onRemove, this);
    for (const arrow of [this.leftBtn, this.rightBtn]) {
      arrow.alpha = BLINK.low;
      tween(arrow, { loop: true }).to({ alpha: 1 }, BLINK.ms).to({ alpha: BLINK.low }, BLINK.ms);
    }
    services.firstCharge.setReddotNum();
    this.updateInfo();
    this.updateView();
  }

  override close(): void {
    EventMgr.inst.remove(ActivityEvent.REMOVE, this.#onRemove, this);
    for (const arrow of [this.leftBtn, this.rightBtn]) {
      stopTweens(arrow);
      arrow.alpha = 1;
    }
    super.close();
  }

  updateInfo(): void {
    const { cf } = services.firstCharge;
    if (!cf) return;
    const { wt, rws, ir } = cf;
    this.curIndex = 0;
    this.valueTxt.textFlow = tr1(Text.value, wt.v);
    this.#awards.setListData(rws.map((award, index) => ({ award, picture: ir?.[index] })));
  }

  protected override init(): void {
    this.showTxt.text = i18n(Text.show);
    this.tipsTxt.text = i18n(Text.tips);
    this.infoTxt.textFlow = tr1(Text.about);
    const taps = [
      [this.chargeBtn, () => this.#buy()], [this.btnCoinCost, () => this.#buy()],
      [this.leftBtn, () => this.#step(-1)], [this.rightBtn, () => this.#step(1)],
      [this.infoTxt, () => openView('HeroInfoPopView', [this.#hero, user.hero.getHero(this.#hero)])],
      [this.showBtn, () => this.#watch()],
    ] as const;
    this.closesBy(this.closeBtn, this.clickGrp);
    for (const [part, trigger] of taps) part.addComponent(Click).trigger = trigger;
    this.leftBtn.taps = this.rightBtn.taps = 'shot';
    this.#awards = this.awardGrp.addComponent(ListBind).initialize({
      render: FirstChargeItem, layout: new HorizontalLayout({ gap: 8, alignH: 'center' }), arrowShow: false,
    });
  }

  /** What is paid with changes when gift coins come or go. */
  @observer protected drawPrice(): void {
    const { pid = 0 } = services.firstCharge.cf ?? {};
    const isForCoins = services.recharge.isForCoins(pid) && !services.firstCharge.getModel().data?.b;
    const { price = 0 } = services.rechargeConfig.getRechargeByid(pid) ?? {};
    this.chargeBtn.visible = !isForCoins;
    this.chargeBtn.showPrice({ money: price });
    this.btnCoinCost.visible = isForCoins;
    this.btnCoinCost.showPrice({ k: 21, v: price });
  }

  @observer protected updateView(): void {
    const [, title, video] = this.#hs[this.curIndex] ?? [];
    const hero = TableReader.row('hero_base', this.#hero);
    if (!hero) return;
    ColorUtils.setTextColorByQuality(this.nameTxt, hero.name, hero.quality);
    this.figure.show(Number(hero.skin));
    this.titleImg.source = title;
    this.showBtn.visible = Boolean(Number(video));
    this.leftBtn.visible = this.curIndex > 0;
    this.rightBtn.visible = this.curIndex < this.#hs.length - 1;
  }

  get #hs() {
    return services.firstCharge.cf?.hs ?? [];
  }

  get #hero() {
    return Number(this.#hs[this.curIndex]?.[0]);
  }

  #step(by: number) {
    this.curIndex = Math.min(Math.max(0, this.curIndex + by), this.#hs.length - 1);
  }

  #buy() {
    const { data } = services.firstCharge.getModel();
    return data?.b === 0 ? services.recharge.buyOffer(data.cf.pid) : undefined;
  }

  #watch() {
    // afterwards the offer is there again
    return services.reportPlayer.fightLookVideo(Number(this.#hs[this.curIndex][2]), () => void route(OFFER));
  }

  #onRemove({ data }: { data: number }) {
    if (data === ACTIVITY) this.closeWidget();
  }
}

interface FirstChargeItem extends Skins.FirstChargeItemSkin {}

class FirstChargeItem extends ListRow<{ award: AwardEntry; picture?: string }> {
  constructor() {
    super();
    this.skinName = 'skins.FirstChargeItemSkin';
  }

  protected override dataChanged(): void {
    const { award: { k, v }, picture } = this.data;
    this.grpIcon.show({ itemData: ItemConfig.getData(k), count: v });
    this.showImg.source = picture && `${picture.split('.')[0]}_png`;
  }
}
