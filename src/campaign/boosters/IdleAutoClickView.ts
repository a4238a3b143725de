import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { DateUtils } from '../../core/values/DateUtils.ts';
import { i18n, tr1 } from '../../core/i18n.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { route } from '../../core/route.ts';
import { user } from '../../core/user.ts';
import { renew } from '../../engine/display/taps.ts';
import { observer } from '../../engine/state.ts';
import { App } from '../../framework/App.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { CostLabItemRenderer } from '../../framework/widgets/CostLabItemRenderer.ts';
import { Reddot } from '../../framework/behaviors/Reddot.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { AdManager } from './AdManager.ts';
import { IdleAutoGetPropView } from './IdleAutoGetPropView.ts';
import { IdleAutoVideoView } from './IdleAutoVideoView.ts';

const Text = {
  time: 120, speed: 2267, use: 119, cost: 250, free: 1171, lacks: 123, video: 1152, noVideo: 1164, running: 1155,
  none: 1168,
} as const;
const ACTIVITY_ROUTE = 20018;
const ENOUGH = 5495924;
const LACKING = 16005177;
const CLOCK = 1;

export interface IdleAutoClickView extends Skins.IdleAutoClickSkin {}

/** Starts boosters, and shows the one that runs. */
@UIDef(['skins.IdleAutoClickSkin', 'skins.CostLabItemRendererSkin'], 'UI_Popup_Top')
export class IdleAutoClickView extends PopupView {
  readonly #ads = AdManager.getInstance();
  readonly #costs = new Map<number, CostLabItemRenderer>();
  #runs = false;

  protected override init(): void {
    super.init();
    this.setHelp({ desc: AdManager.setting('rule') });
    this.labName1.text = AdManager.nameOf(AdManager.ENERGY)[1];
    this.labName2.text = AdManager.nameOf(AdManager.CRAZY)[1];
    this.labTime1.text = i18n(Text.time, AdManager.setting('normalClickTime'));
    this.labTime2.text = i18n(Text.time, AdManager.setting('violentClickTime'));
    this.labSpeed.text = i18n(Text.speed, AdManager.setting('violentClickMult'));
    this.btnEnergy.label = this.btnCrazy.label = i18n(Text.use);
    this.labFree.text = i18n(Text.free);
    for (const [kind, group] of [[AdManager.ENERGY, this.grpCost1], [AdManager.CRAZY, this.grpCost2]] as const) {
      const cost = group.addChild(new CostLabItemRenderer());
      cost.addComponent(Click).trigger = () => this.#showItem(kind);
      this.#costs.set(kind, cost);
    }
    this.btnEnergy.addComponent(Click).trigger = () => this.#useEnergy();
    this.btnCrazy.addComponent(Click).trigger = () => this.#useCrazy();
    this.btnGetMore.addComponent(Click).trigger = () => App.ViewMgr.open(IdleAutoGetPropView);
    this.btnAd.addComponent(Click).trigger = () => {
      this.#ads.setfirstRed(false);
      App.ViewMgr.open(IdleAutoVideoView);
    };
    // the free start comes first, then the videos that bring more
    this.btnEnergy.addComponent(Reddot).listener = () => !this.#ads.hadUseFree;
    this.btnAd.addComponent(Reddot).listener = () => Boolean(this.#ads.hadUseFree) && this.#ads.firstRed;
    const pack = AdManager.setting('activity');
    this.btnPack.visible = this.btnPack.inLayout = Boolean(pack);
    this.btnPack.addComponent(Click).trigger = () => route(ACTIVITY_ROUTE, pack);
  }

  override open(): void {
    super.open();
    const { videoAvaiable } = this.#ads;
    this.btnAd.visible = this.btnAd.inLayout = videoAvaiable;
    this.labGetMore.text = i18n(videoAvaiable ? Text.video : Text.noVideo);
  }

  @observer protected drawCosts(): void {
    const isFree = !this.#ads.hadUseFree;
    this.skinState = isFree ? 'free' : 'costs';
    this.labFree.visible = isFree;
    for (const [kind, label] of this.#costs) {
      const { k, v } = AdManager.costOf(kind);
      label.visible = kind === AdManager.CRAZY || !isFree;
      label.icon = ItemConfig.getData(k)?.icon ?? '';
      const colour = ItemUtils.isEnough(k, v) ? ENOUGH : LACKING;
      label.setContent(i18n(Text.cost, colour, BigNumUtils.format(user.bag.getCount(k)), v));
    }
  }

  @observer protected drawRunning(): void {
    const { clickDuration, clickType } = this.#ads;
    const runs = clickDuration > 0;
    // one more only adds time
    if (runs && !this.#runs) for (const button of [this.btnEnergy, this.btnCrazy]) renew(button);
    this.#runs = runs;
    this.labRunning.textFlow = runs && clickType
      ? tr1(Text.running, ...AdManager.nameOf(clickType), DateUtils.formatByType(clickDuration, CLOCK))
      : tr1(Text.none);
  }

  #useEnergy() {
    if (this.#ads.hadUseFree && this.#isShort(AdManager.ENERGY)) {
      App.ViewMgr.open(IdleAutoGetPropView);
      return undefined;
    }
    return this.#ads.clickUseBefore(AdManager.ENERGY);
  }

  #useCrazy() {
    if (!this.#isShort(AdManager.CRAZY)) return this.#ads.clickUseBefore(AdManager.CRAZY);
    this.#showItem(AdManager.CRAZY);
    return undefined;
  }

  /** The player reads what is missing. */
  #isShort(kind: number) {
    const { k, v } = AdManager.costOf(kind);
    if (ItemUtils.isEnough(k, v)) return false;
    ToastUtils.showTipsDownToUp(i18n(Text.lacks, ItemConfig.getData(k)?.name));
    return true;
  }

  #showItem(kind: number) {
    ItemUtils.showDetail(AdManager.costOf(kind).k);
  }
}
