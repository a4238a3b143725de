/*
 * Draws the two pages of the replacement popup: the exchange itself and its rules. The exchange
 * page keeps no choice of its own; curChooseId and curTargetId live in HeroViewModel, where the
 * picker popups write them and the observers here read them. The price exists only while both a
 * giver and a valid target are set, and it decides whether the button is on. A click checks the
 * choice, then the goods, and only then sends the request.
 */
import { i18n, tr1 } from '../../../core/i18n.ts';
import { ItemConfig } from '../../../core/items/ItemConfig.ts';
import { user } from '../../../core/user.ts';
import { openView } from '../../../core/views.ts';
import { BigNumUtils } from '../../../core/values/BigNumUtils.ts';
import { TextColor } from '../../../core/values/TextColor.ts';
import type { Group } from '../../../engine/components/Group.ts';
import { observer } from '../../../engine/state.ts';
import { Click } from '../../../framework/behaviors/Click.ts';
import { UIDef } from '../../../framework/views/UIDef.ts';
import { CostLabItemRenderer } from '../../../framework/widgets/CostLabItemRenderer.ts';
import { CommIcon } from '../../../ui/icons/CommIcon.ts';
import { CommonUtils } from '../../../ui/popups/CommonUtils.ts';
import { ToastUtils } from '../../../ui/tips/ToastUtils.ts';
import { Fragment } from '../../../ui/views/Fragment.ts';
import '../../LivingFigure.ts';
import { HeroViewModel } from '../HeroViewModel.ts';
import { iconDataOf } from './iconDataOf.ts';

const Text = {
  replace: 3981, chooseFirst: 3983, chooseTarget: 3984, about: 3985, rules: 3986, lacking: 95, cost: 506, amount: 250,
} as const;
const ENOUGH = '#53DC74';
const COST_SIZE = 18;

export interface HeroReplaceView extends Skins.HeroReplaceSkin {}

/** Who gives his growth, who gets it, and what it costs. */
@UIDef(['skins.HeroReplaceSkin', 'skins.CostLabItemRendererSkin'])
export class HeroReplaceView extends Fragment {
  readonly #model = HeroViewModel.getInst();
  /**
   * The first belongs to the left card, the second to the right; both are made with the page and
   * given back in onDestroyView.
   */
  readonly #icons = [CommIcon.create(), CommIcon.create()];
  /** By item; those of the present cost show. */
  readonly #costs = new Map<number, CostLabItemRenderer>();

  override onCreateView(): void {
    super.onCreateView();
    this.descTxt.text = i18n(Text.about);
    this.leftTxt.text = i18n(Text.chooseFirst);
    this.rightTxt.text = i18n(Text.chooseTarget);
    this.btn.label = i18n(Text.replace);
    this.btn.onclick = () => this.#replace();
    this.leftCard.addChild(this.#icons[0]);
    this.rightCard.addChild(this.#icons[1]);
    // The empty place and the filled one both open the picker, so a choice already made can be
    // changed.
    for (const group of [this.leftNoneGrp, this.leftIconGrp]) {
      group.addComponent(Click).trigger = () => openView('HeroReplaceSelectView');
    }
    for (const group of [this.rightNoneGrp, this.rightIconGrp]) group.addComponent(Click).trigger = () => this.#chooseTarget();
  }

  override open({ heroId = 0 }: { heroId?: number } = {}): void {
    const model = this.#model;
    // A hero who cannot be replaced leaves both places as they are, and the page waits for a
    // choice by hand.
    if (!model.canReplace(heroId, false, true)) return;
    // The type is set before the id, in the same order as when a hero is tapped in the picker.
    model.setCurChooseType(model.checkInReplace(heroId));
    model.setCurChooseId(heroId);
  }

  /**
   * An id of 0 means nobody, so the next opening does not start with the old pair.
   */
  override close(): void {
    this.#model.setCurChooseId(0);
    this.#model.setCurTargetId(0);
  }

  override onDestroyView(): void {
    super.onDestroyView();
    for (const icon of this.#icons) CommIcon.release(icon);
    this.#costs.clear();
    this.costGrp.removeChildren();
  }

  @observer protected drawChosen(): void {
    this.#drawPlace(this.#model.curChooseId, this.leftIconGrp, this.leftNoneGrp, this.leftHero, this.#icons[0]);
  }

  @observer protected drawTarget(): void {
    this.#drawPlace(this.#model.curTargetId, this.rightIconGrp, this.rightNoneGrp, this.rightHero, this.#icons[1]);
  }

  @observer protected drawCost(): void {
    const costs = this.#cost;
    this.btn.isOff = !costs.length;
    this.costGrp.visible = costs.length > 0;
    // All rows come off first and only those of the present price go back on, so an item that is
    // no longer needed vanishes while its row stays in the map for later use.
    this.costGrp.removeChildren();
    for (const { k, v } of costs) {
      const row = this.#costs.get(k) ?? new CostLabItemRenderer();
      this.#costs.set(k, row);
      const held = user.bag.getCount(k);
      // Holding exactly the price is enough: 480 held of 480 needed gets the ENOUGH colour, 479
      // gets red.
      const colour = BigNumUtils.isGreaterThanOrEqualTo(held, v) ? ENOUGH : TextColor._RED;
      row.icon = ItemConfig.getData(k)?.icon ?? '';
      row.setDes(i18n(Text.cost), COST_SIZE);
      row.setContent(i18n(Text.amount, colour, BigNumUtils.format(held), BigNumUtils.format(v)), COST_SIZE);
      this.costGrp.addChild(row);
    }
  }

  /**
   * Worked out anew on each read. An empty list means that one of the two is missing, which makes
   * drawCost switch the button off and hide the costs.
   */
  get #cost() {
    const { curChooseId, validTargetId } = this.#model;
    return curChooseId && validTargetId ? this.#model.computerReplaceCost(curChooseId, validTargetId) : [];
  }

  #drawPlace(id: number, place: Group, empty: Group, figure: HeroReplaceView['leftHero'], icon: CommIcon) {
    // Both places go through here; an id without a hero shows the empty group, clears the figure's
    // skin and leaves the icon untouched behind its hidden group.
    const hero = user.hero.getHero(id);
    place.visible = Boolean(hero);
    empty.visible = !hero;
    figure.show(hero?.skin);
    if (hero) icon.updatData(iconDataOf(hero));
  }

  #chooseTarget() {
    // The target list depends on the giver, so the left side has to be chosen first.
    if (this.#model.curChooseId) void openView('HeroReplaceTargetView');
    else ToastUtils.showTipsDownToUp(i18n(Text.chooseFirst));
  }

  async #replace() {
    // Takes validTargetId rather than curTargetId, since a target picked for an earlier giver may
    // not fit the present one and then counts as 0.
    const { curChooseId, validTargetId } = this.#model;
    if (!curChooseId || !validTargetId) {
      // Names the first thing missing: without a giver it asks for the giver, even if the target
      // is missing too.
      ToastUtils.showTipsDownToUp(i18n(curChooseId ? Text.chooseTarget : Text.chooseFirst));
      return;
    }
    // One item that falls short is enough to stop here, before any request is made.
    if (this.#cost.some(({ k, v }) => !CommonUtils.computedGoods(k, v))) {
      ToastUtils.showTipsDownToUp(i18n(Text.lacking));
      return;
    }
    await user.hero.heroReplace(curChooseId, validTargetId);
  }
}

export interface HeroReplaceTipsView extends Skins.HeroReplaceTipsSkin {}

/** The rules. */
@UIDef('skins.HeroReplaceTipsSkin')
export class HeroReplaceTipsView extends Fragment {
  override onCreateView(): void {
    super.onCreateView();
    this.descTxt.textFlow = tr1(Text.rules);
  }

  override open(): void {
    // Comes before the reset so that a scroll still running cannot carry the text away from the
    // top.
    this.scroller.stopAnimation();
    this.scroller.viewport!.scrollV = 0;
  }
}
