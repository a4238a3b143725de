/*
 * Draws the two recruiting pages, one for all camps and one for a chosen camp, and passes their
 * taps on to services.recruit. A shared base class wires the buttons once in init; its observer
 * methods then redraw tickets and costs from the bag and the recruit state. The subclasses supply
 * the mode, the calls that draw and buy, and what their own page shows besides.
 */
import { MCComponent } from '../../core/clips/MCComponent.ts';
import { RecruitKind } from '../../core/kinds/featureKinds.ts';
import { HeroConst } from '../../core/kinds/HeroConst.ts';
import { i18n, tr1 } from '../../core/i18n.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { services } from '../../core/services.ts';
import type { KeyValue } from '../../core/tables/keyValues.ts';
import { user } from '../../core/user.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { DateUtils } from '../../core/values/DateUtils.ts';
import { TextColor } from '../../core/values/TextColor.ts';
import { openView } from '../../core/views.ts';
import { observer } from '../../engine/state.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { Reddot } from '../../framework/behaviors/Reddot.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import type { CostLabItemRenderer } from '../../framework/widgets/CostLabItemRenderer.ts';
import { drawsBy } from '../../ui/events/drawsBy.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { UIView } from '../../ui/views/UIView.ts';
import { RecruitConst } from './RecruitConst.ts';
import type { Mode } from './RecruitViewModel.ts';

const { NORMAL, CAMP } = RecruitKind;
/**
 * Keys for i18n and tr1. The text of heldOfCost takes a colour, the count held and the price, in
 * this order.
 */
const Text = { heldOfCost: 250, free: 505, freeIn: 502, freeChange: 507, camp: 508, times: 518 } as const;
const COST_SIZE = 22;
/**
 * Only name goes to MCComponent; the other entries are copied onto the movie clip as they are, so
 * each must be a property of it.
 */
const GLOW = { name: 'zbjm_mc_hpyx_sg', anchorOffsetX: 120, anchorOffsetY: 50, scaleX: 0.78, scaleY: 1.14 };
const TEN = 10;

/** Tickets, costs and the two buttons of a mode. */
interface RecruitPanel extends Pick<Skins.RecruitNormalSkin, keyof Skins.RecruitNormalSkin & keyof Skins.RecruitCampSkin> {}

/**
 * Merges with the interface above, so only parts that both skins have are typed here. A part of
 * one skin alone belongs in its subclass.
 */
abstract class RecruitPanel extends UIView {
  protected abstract readonly mode: Mode;
  protected abstract recruit(draws: number): unknown;
  protected abstract buy(): void;

  /**
   * Reads this.mode at once, which subclasses set as a field after the base constructor has
   * returned, so init must not be called from a constructor.
   */
  protected override init(): void {
    super.init();
    const { recruit: model } = services;
    drawsBy(this.btnRecruit, () => this.recruit(1));
    drawsBy(this.btnTen, () => this.recruit(TEN));
    this.btnAdd.addComponent(Click).trigger = () => this.buy();
    this.btnPre.addComponent(Click).trigger = () => openView('RecruitPrePopView');
    // A free draw lights the hint even when no ticket is left.
    this.btnRecruit.addComponent(Reddot).listener = () => this.isFree || model.canPay(this.mode, 1);
    this.btnTen.addComponent(Reddot).listener = () => model.canPay(this.mode, TEN);
    this.btnTen.label = i18n(Text.times, TEN);
    // A discount of 9 picks zhzt_img_9zhe_png; below 1 the picture is cleared.
    const discount = model.discountOf(this.mode);
    this.imgDiscount.source = discount >= 1 ? `zhzt_img_${discount}zhe_png` : undefined;
  }

  /** Complete from the first frame on: observers follow one by one. */
  override open(): void {
    super.open();
    this.drawTickets();
    this.drawCosts();
  }

  /**
   * The camp page keeps this answer and so always shows its price; the normal page overrides it.
   */
  protected get isFree(): boolean {
    return false;
  }

  /**
   * The item comes from the price of a single draw, so icon and count follow the mode. The count
   * is converted before the comparison because it can be a string.
   */
  @observer protected drawTickets(): void {
    const { k } = services.recruit.costOf(this.mode, 1);
    const held = user.bag.getCount(k);
    this.imgTicket.source = ItemConfig.getData(k)?.icon;
    Object.assign(this.labTicket, { text: BigNumUtils.format(held), textColor: Number(held) > 0 ? TextColor.YELLOW_LIGHT : TextColor.RED });
  }

  /**
   * While a draw is free, the single price is hidden but still filled in; the price of ten stays
   * visible, since the free draw covers one only.
   */
  @observer protected drawCosts(): void {
    this.skinState = this.isFree ? 'free' : 'costs';
    this.cost.visible = !this.isFree;
    this.btnRecruit.taps = this.isFree ? 'claim' : 'once';
    this.btnRecruit.skinName = this.isFree ? 'skins.ButtonYellowSkin' : 'skins.ButtonBlueSkin';
    this.btnRecruit.label = this.isFree ? i18n(Text.free) : i18n(Text.times, 1);
    this.#drawCost(this.cost, services.recruit.costOf(this.mode, 1));
    this.#drawCost(this.costTen, services.recruit.costOf(this.mode, TEN));
  }

  /**
   * Colour, count and price go into one text, so the line has to be drawn again when the bag
   * changes; reading the bag inside the observer sees to that.
   */
  #drawCost(line: CostLabItemRenderer, { k, v }: KeyValue) {
    const colour = ItemUtils.isEnough(k, v) ? TextColor._GREEN : TextColor._RED;
    line.icon = ItemConfig.getData(k)?.icon ?? '';
    line.setContent(i18n(Text.heldOfCost, colour, user.bag.getCount(k), v), COST_SIZE);
  }
}

export interface RecruitNormalView extends Skins.RecruitNormalSkin {}

/** Recruits from all camps, one a day for free. */
@UIDef('skins.RecruitNormalSkin', 'UI_Main_Top')
export class RecruitNormalView extends RecruitPanel {
  protected readonly mode = NORMAL;
  protected recruit = (draws: number) => services.recruit.normalRecruit(draws);
  protected buy = () => services.recruit.openBuyItem();

  /**
   * dailyFree is 0 while the free draw is open and 1 once it has been used.
   */
  protected override get isFree(): boolean {
    return user.recruit.dailyFree <= 0;
  }

  /**
   * Separate from drawCosts because cd changes as time runs: only this label needs to follow it,
   * not the buttons and prices.
   */
  @observer protected drawCountdown(): void {
    this.labFree.text = i18n(Text.freeIn, DateUtils.formatByType(user.recruit.cd, 1));
  }
}

export interface RecruitCampView extends Skins.RecruitCampSkin {}

/** Recruits from the one camp that the player has chosen. */
@UIDef('skins.RecruitCampSkin', 'UI_Main_Top')
export class RecruitCampView extends RecruitPanel {
  protected readonly mode = CAMP;
  protected recruit = (draws: number) => services.recruit.campRecruit(draws);
  protected buy = () => services.recruit.openCapmBuyItem();
  /**
   * Obtained in init and handed back in destroy; undefined before init.
   */
  #glow: MCComponent | undefined;

  protected override init(): void {
    super.init();
    this.btnChange.addComponent(Click).trigger = () => openView('RecruitSelectCampPopView');
    this.labChange.text = i18n(Text.freeChange);
    // Splits off the clip's name, so that assigning the rest doesn't overwrite the name of the
    // display object.
    const { name, ...place } = GLOW;
    this.#glow = MCComponent.obtain(name, -1);
    this.grpEffect.addChild(Object.assign(this.#glow.movieClip, place));
  }

  /**
   * Gives the clip back before the base class destroys the view that holds it.
   */
  override destroy(): void {
    MCComponent.release(this.#glow);
    super.destroy();
  }

  /** It calls for what can be done. */
  @observer protected drawGlow(): void {
    this.grpEffect.visible = services.recruit.canPay(this.mode, TEN);
  }

  /**
   * A camp without an entry in the table gets an empty name instead of an error. freeChange is 0
   * until the first choice, so the label about a free change goes away after it.
   */
  @observer protected drawCamp(): void {
    const { pid, freeChange } = user.recruit;
    this.labCamp.textFlow = tr1(Text.camp, RecruitConst.nameColors[pid], i18n(HeroConst.countryI18Code[pid] ?? ''));
    this.labChange.visible = freeChange <= 0;
  }
}
