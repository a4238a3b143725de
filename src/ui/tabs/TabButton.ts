/*
 * Draws one tab from a set of looks laid over defaults. The constructor applies the skin, then
 * sizes and places the parts that the skin has, and last sets selection, lock, visibility and dot
 * through the same update methods that a strip calls later. Lock and dot are noted in the button's
 * own copy of the looks, and each change of selection draws the lock from there again.
 */
import type { UiImage } from '../../engine/components/UiImage.ts';
import { PushButton } from '../../engine/components/PushButton.ts';
import { registerSkinClass } from '../../engine/skins/theme.ts';
import { sizeDot } from '../../framework/behaviors/Reddot.ts';
import { STEEL, toneOf } from '../screen/tone.ts';

type Colour = number | string;

/** How a tab's button looks. Whatever is missing looks as in most windows. */
export interface TabButtonData {
  /** Name of its skin. */
  isSkin?: string;
  width?: number;
  height?: number;
  labWidth?: number;
  labSize?: number;
  labColor?: Colour;
  labSelectColor?: Colour;
  /** Outlines of the label, if both are given. */
  strokeColor?: Colour;
  strokeSelectColor?: Colour;
  isShowLab?: boolean;
  labelHorCen?: number;
  labelVerCen?: number;
  normalImg?: string;
  selectImg?: string;
  scale9Grid?: { x: number; y: number; width: number; height: number };
  isLock?: boolean;
  /** Place of the lock. */
  selectHorCen?: number;
  selectVerCen?: number;
  isShow?: boolean;
  isRed?: boolean;
}

type Looks = TabButtonData & Required<Pick<TabButtonData, 'isSkin' | 'labColor' | 'labSelectColor' | 'isLock'>>;

const DEFAULTS: Looks = {
  isSkin: 'skins.TabButtonSkin', width: 104, height: 51, labSize: 22, labColor: 0xaeaeae, labSelectColor: 0xf0e0c0,
  isShowLab: true, labelHorCen: 0, labelVerCen: 0, normalImg: STEEL.tab, selectImg: 'zr_btn_yqxz_png',
  isLock: false, selectHorCen: 0, selectVerCen: 0, isShow: true,
};
const DOT = { source: 'zr_img_hd_png', top: -5, right: -3 };

/** One tab of a strip, with a lock and a red dot if its skin has them. */
export class TabButton extends PushButton {
  /** The lock. */
  declare imgSelect?: UiImage;
  declare imgRed?: UiImage;
  id: number | undefined = undefined;
  /**
   * A copy of its own: locking one tab doesn't touch the data it was made from. A key given as
   * undefined still hides its default.
   */
  readonly data: Looks;

  constructor(data: TabButtonData = {}) {
    super();
    this.taps = 'tab';
    this.data = { ...DEFAULTS, ...data };
    const { isSkin, width, height, labWidth, labSize, isShowLab, labelHorCen, labelVerCen } = this.data;
    // The skin comes first, since the parts below are looked for right after it.
    this.skinName = isSkin;
    Object.assign(this, { width, height });
    if (this.labelDisplay) {
      Object.assign(this.labelDisplay, {
        width: labWidth, size: labSize, visible: isShowLab, horizontalCenter: labelHorCen, verticalCenter: labelVerCen,
      });
    }
    const { scale9Grid, selectHorCen, selectVerCen, isLock, isShow } = this.data;
    if (this.iconDisplay && scale9Grid) this.iconDisplay.scale9Grid = scale9Grid;
    if (this.imgSelect) Object.assign(this.imgSelect, { horizontalCenter: selectHorCen, verticalCenter: selectVerCen });
    this.updateState(false);
    this.updateLock(isLock);
    this.updateShow(isShow);
    if (this.data.isRed) this.updateReddot(true);
  }

  get isLock(): boolean {
    return this.data.isLock;
  }

  updateState(selected: boolean): void {
    const { selectImg, normalImg, labColor, labSelectColor, strokeColor, strokeSelectColor } = this.data;
    this.icon = selected ? selectImg : normalImg;
    this.#takeTone();
    if (this.labelDisplay) {
      this.labelDisplay.textColor = selected ? labSelectColor : labColor;
      if (strokeColor !== undefined && strokeSelectColor !== undefined) {
        this.labelDisplay.strokeColor = selected ? strokeSelectColor : strokeColor;
      }
    }
    this.updateLock(this.isLock);
  }

  /** The dot is small where nothing free waits behind it. */
  updateReddot(show: boolean, top = DOT.top, right = DOT.right, isSmall = false): void {
    // A skin without a dot leaves isRed untouched as well.
    if (!this.imgRed) return;
    this.data.isRed = show;
    // Size and place are set anew at each showing, so a call without them brings the usual corner
    // back.
    if (show) sizeDot(Object.assign(this.imgRed, { source: DOT.source }), !isSmall, top, right);
    this.imgRed.visible = show;
  }

  updateLock(lock: boolean): void {
    this.data.isLock = lock;
    if (this.imgSelect) this.imgSelect.visible = lock;
  }

  /** A hidden tab leaves no gap. */
  updateShow(show = true): void {
    // Undefined shows the tab: updateTabState without isShow brings a hidden one back.
    this.visible = this.inLayout = show;
  }

  protected override enteredStage(): void {
    super.enteredStage();
    // The tone is asked for with the button itself, so it is asked again once the button stands on
    // the stage.
    this.#takeTone();
  }

  #takeTone() {
    // The steel picture gives way to the tone's; a different one that the data names stays. Since
    // updateState sets the icon from the data first, the swap works anew after each change of
    // selection.
    if (this.icon === STEEL.tab) this.icon = toneOf(this).tab;
  }
}

registerSkinClass('TabButton', TabButton);
