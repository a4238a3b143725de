/*
 * Draws one chapter row and answers its taps. A change of data paints the fixed parts and rebuilds
 * the boxes, while two observers follow the shop's countdown and the red marks. The hero figure is
 * held only while the row is on stage: it is given up on leaving and made again on return. Whether
 * the chapter is open decides both what is drawn and where a tap leads.
 */
import { untracked } from 'mobx';
import { i18n } from '../../core/i18n.ts';
import { user } from '../../core/user.ts';
import { DateUtils } from '../../core/values/DateUtils.ts';
import { openView } from '../../core/views.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { observer } from '../../engine/state.ts';
import { ObserverBehavior } from '../../framework/behaviors/ObserverBehavior.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { HeroUtils } from '../../heroes/HeroUtils.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { ExpediBoxItem } from './ExpediBoxItem.ts';
import { ExpeditionConfig } from './ExpeditionConfig.ts';
import type { ExpeditionChapterEntry } from './ExpeditionModel.ts';
import { ExpeditionViewModel } from './ExpeditionViewModel.ts';

const Text = { go: 413, levelNeeded: 556, complete: 2046, chapterNeeded: 2081 } as const;

export interface ExpediChapterItem extends Skins.ExpediChapterItemSkin {}

/** A chapter: its land, who rules it, its stars and boxes, and the way there. */
export class ExpediChapterItem extends ListRow<ExpeditionChapterEntry> {
  readonly #model = ExpeditionViewModel.getInst();
  #figure: ReturnType<typeof HeroUtils.addHeroAnimator>;

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.addComponent(ObserverBehavior);
    this.btnGo.label = i18n(Text.go);
    for (const part of [this.imgLand, this.btnGo]) {
      part.addComponent(Click).trigger = () => this.#go();
      // the window that sells attempts closes with each one
      part.taps = 'aside';
    }
    this.btnDiscShop.addComponent(Click).trigger = () => {
      const { shopId } = this.data;
      return shopId && this.#model.isShopOn ? openView('ExpediDiscShopView', shopId) : undefined;
    };
  }

  protected override enteredStage(): void {
    super.enteredStage();
    // A row can reach the stage before it has data; dataChanged then brings the figure.
    if (this.data) this.#showFigure();
  }

  protected override leftStage(): void {
    super.leftStage();
    HeroUtils.removeHeroAnimator(this.#figure);
    // Without clearing the field, the next #showFigure would hand over a figure that was already
    // removed.
    this.#figure = undefined;
  }

  protected override dataChanged(): void {
    const { chapterId, chapterName, bsName, getStarNum, sumStarNum, boxData, isOpen1, isOpen2, lastChapterN, openCond } = this.data;
    // Both conditions must hold. With either one missing the land is darkened, the button is
    // hidden and the condition takes its place.
    const isOpen = isOpen1 && isOpen2;
    this.imgLand.source = ExpeditionConfig.getChapterConfById(chapterId)?.banner;
    this.imgDark.visible = !isOpen;
    this.labChapter.text = chapterName;
    this.labBsN.text = bsName;
    // a star lies in the gap
    this.labGetStarNum.text = `（      ${getStarNum}/${sumStarNum}）`;
    this.labMax.text = getStarNum >= sumStarNum ? i18n(Text.complete) : '';
    this.grpBox.removeChildren();
    for (const box of boxData) this.grpBox.addChild(new ExpediBoxItem()).setData(box);
    this.btnGo.visible = isOpen;
    this.grpCond.visible = !isOpen;
    // When both conditions fail, the level is named first, and the chapter before only once
    // isOpen1 holds. With both met a text is still set, but its group is hidden.
    this.labCond.text = isOpen1 ? i18n(Text.chapterNeeded, lastChapterN) : i18n(Text.levelNeeded, openCond);
    this.#showFigure();
    if (this.stage) {
      // these follow the seconds by themselves
      untracked(() => {
        this.updateDiscShop();
        this.updateBtnReds();
      });
    }
  }

  @observer protected updateDiscShop(): void {
    const { expedition } = user;
    // The value itself is not used; reading it makes this observer run again when it changes, and
    // so moves the countdown.
    void expedition.discShopT;
    const { shopId = 0 } = this.data ?? {};
    // Without data or a shop the time left counts as 0, which hides the group.
    const left = shopId ? expedition.getShopCountdown(shopId) : 0;
    this.grpDiscShop.visible = left > 0 && this.#model.isShopOn && !this.#model.judeDiscShopAllBuy(shopId);
    this.labRemaT.text = DateUtils.getRemaTStr(left);
  }

  @observer protected updateBtnReds(): void {
    if (!this.data) return;
    const { chapterId, shopId } = this.data;
    const mode = ExpeditionConfig.getChapterConfById(chapterId)?.mode ?? 0;
    // The mark needs both a chapter that the view model picks out for this mode and at least one
    // attempt left in the mode.
    this.imgRed.visible = this.#model.judeChaptIdIsMaxCanChall(mode, chapterId) && user.expedition.getRemaCNumByModeId(mode) > 0;
    this.imgRed2.visible = this.#model.discClickRed(shopId);
  }

  #go() {
    const { isOpen1, isOpen2, chapterId } = this.data;
    // The toast repeats the label that dataChanged wrote, so both name the same unmet condition.
    return isOpen1 && isOpen2 ? openView('ExpeditionCustomsView', chapterId) : ToastUtils.showTipsDownToUp(this.labCond.text);
  }

  #showFigure() {
    this.#figure = HeroUtils.addHeroAnimator(this.grpBs, this.#figure, this.data.bsShow);
  }
}
