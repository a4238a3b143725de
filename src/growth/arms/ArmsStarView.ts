/*
 * Draws the pop-up for a single arm and sends the request for its activation or next star. Opening
 * it sets baseId, which updateView observes; that method works out the state of the arm, the price
 * and what the bag holds, and leaves isEnough, totalCount and needCount behind for the click
 * handlers. The main button redraws first, then either sends the request or leads to a supply of
 * fragments.
 */
import { observable } from 'mobx';
import { i18n, tr1, tr2 } from '../../core/i18n.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { user } from '../../core/user.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { ColorUtils } from '../../core/values/ColorUtils.ts';
import { observer } from '../../engine/state.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { Reddot } from '../../framework/behaviors/Reddot.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { ArmsConfig } from './ArmsConfig.ts';
import { ArmsIcon } from './ArmsIcon.ts';
import { ArmsViewModel } from './ArmsViewModel.ts';

const Text = {
  held: 1467, stars: 918, notActive: 705, full: 1458, needsActive: 1459, raise: 202, activate: 710, lacksStar: 1460, lacksActive: 1462,
} as const;
const MAX = 'MAX';
const HEIGHT = { grows: 676, full: 590 };
const ENOUGH = 0x53dc74;

export interface ArmsStarView extends Skins.ArmsStarViewSkin {}

/** Activates an arm, or gives it its next star. */
@UIDef(['skins.ArmsStarViewSkin', 'skins.HeroStarItemRendererSkin'], 'UI_Popup_Top')
export class ArmsStarView extends PopupView {
  @observable accessor baseId = 0;
  /**
   * These three are plain fields that updateView writes and the handlers read later, so they are
   * as fresh as the last drawing.
   */
  isEnough = false;
  totalCount = 0;
  needCount = 1;
  readonly #model = ArmsViewModel.getInst();
  #icon!: ArmsIcon;

  protected override init(): void {
    super.init();
    this.#icon = new ArmsIcon(this);
    this.btn.addComponent(Reddot).listener = () => this.#model.isShowOneVoRedDots(this.baseId);
    this.btn.onclick = () => this.#step();
    // The arrow reads the id and the totals at the moment of the tap, so one handler serves
    // whichever arm was drawn last.
    this.addBtn.addComponent(Click).trigger = () => this.#model.addClickFunc(this.baseId, this.totalCount, this.needCount);
  }

  override open(id: number): void {
    super.open();
    this.baseId = id;
    // Both panes go back to the top, since they may have been scrolled while another arm was
    // shown.
    for (const { viewport } of [this.curScroller, this.nextScroller]) if (viewport) viewport.scrollV = 0;
  }

  override close(): void {
    super.close();
    this.#icon.clear();
  }

  @observer protected updateView(): void {
    const row = ArmsConfig.armsVo(this.baseId);
    if (!row) return;
    const model = this.#model;
    const vo = model.getArmsDataVo(row.id);
    const isActive = vo !== undefined;
    const stars = vo?.sr ?? 0;
    const isFull = stars >= row.starmax;
    // With 3 stars of 5 the right side describes 4; a full arm stays at its own count. For an arm
    // not yet activated the lines below use 0 instead, because activation brings no star.
    const next = isFull ? stars : stars + 1;
    const given = (at: number) => tr2(row.desc, model.getAttrDesc(row, at));

    this.thing.show(row.icon);
    this.#icon.show(row, stars);
    ColorUtils.setTextColorByQuality(this.nameTxt, row.name, row.quality);
    this.descTxt.text = row.details;
    this.curStarTxt.text = isActive ? i18n(Text.stars, stars) : i18n(Text.notActive);
    this.nextStarTxt.text = isFull ? MAX : i18n(Text.stars, isActive ? next : 0);
    this.curDescTxt.textFlow = isActive ? given(stars) : tr1(Text.needsActive);
    this.nextDescTxt.textFlow = isFull ? tr1(Text.full) : given(isActive ? next : 0);

    const need = model.getCurStarNeedCost(row, stars, isActive);
    const held = user.bag.getCount(row.patchid);
    this.isEnough = ItemUtils.isEnough(row.patchid, need);
    this.totalCount = need;
    // What is still missing, but at least 1: with 10 needed and 3 held it is 7, while 12 held
    // would give -2 and becomes 1.
    this.needCount = Math.max(Number(BigNumUtils.minus(need, held)), 1);
    this.numGrp.visible = this.btn.visible = !isFull;
    // before that, the cost says what is there
    this.maxGrp.visible = this.hasTxt.visible = isFull;
    this.grpPanel.height = isFull ? HEIGHT.full : HEIGHT.grows;
    this.btn.label = i18n(isActive ? Text.raise : Text.activate);
    // This asks what is in reach, boxes included, whereas isEnough looks at the fragments
    // themselves. The button can therefore be lit while a tap still leads to the supply.
    this.btn.isOff = !ItemUtils.isInReach(row.patchid, need);
    this.hasTxt.text = i18n(Text.held, BigNumUtils.format(held));
    this.iconImg.source = ItemConfig.getData(row.patchid)?.icon;
    const colour = ColorUtils.hex2htm(this.isEnough ? ENOUGH : ColorUtils._cc.lack);
    this.numTxt.textFlow = tr2('<font color="{0}">{1}</font>/{2}', colour, BigNumUtils.format(held), need);
  }

  #step() {
    // fragments may have come since it was drawn
    this.updateView();
    if (this.isEnough) return this.#model.getArmsActive(this.baseId);
    // One request serves both activation and stars, so it is the presence of a record that decides
    // which shortage is named.
    ToastUtils.show(this.#model.getArmsDataVo(this.baseId) ? Text.lacksStar : Text.lacksActive);
    this.#model.openSupply(ArmsConfig.armsVo(this.baseId)!.patchid, this.totalCount, this.needCount);
    return undefined;
  }
}
