import { COLLECTION, PROPERTY, RESIZED, SCROLL_CHANGE } from '../../engine/events.ts';
import type { DisplayObject } from '../../engine/display/DisplayObject.ts';
import type { Group } from '../../engine/components/Group.ts';
import { List } from '../../engine/components/List.ts';
import { callLater } from '../../engine/loop.ts';
import { Panel } from '../../engine/components/Panel.ts';
import type { Scroller } from '../../engine/scrolling/Scroller.ts';
import { registerSkinClass } from '../../engine/skins/theme.ts';
import { stopTweens } from '../../engine/animation/tweens.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { pulse } from './arrowPulse.ts';
import { isAtEnd } from './isAtEnd.ts';

export interface CommonRectRollerView extends Skins.CommonRectRollerSkin {}

const FREE = { horizontalCenter: undefined, verticalCenter: undefined, left: undefined, right: undefined, top: undefined, bottom: undefined };
const FILLING = { x: 0, y: 0, width: '100%', height: '100%' };

/** Frames any scroller with four arrows, which page it. */
export class CommonRectRollerView extends Panel {
  /** Picture of the arrows; it points to the right. */
  arrowStr = 'zr_img_gdjt_png';
  showLeftRight = true;
  showTopBottom = true;
  /** Whether the arrows at the sides pulse too. */
  showLeftRightAni = false;
  /** Whether an arrow shows when nothing is left that way. */
  everShowButton = false;
  scroller: Scroller | undefined;
  #updated: { handler: (this: any) => void; owner: unknown } | undefined;
  #isWaiting = false;

  constructor() {
    super();
    this.skinName = 'skins.CommonRectRollerSkin';
  }

  /** The scrolled group or list. */
  get content(): Group | undefined {
    return this.scroller?.viewport;
  }

  open(scroller: Scroller): void {
    this.#unhook();
    this.addChildAt(Object.assign(scroller, FREE, FILLING), 0);
    this.scroller = scroller;
    for (const [object, type, handler] of this.#listeners) object.on(type, handler, this);
    this.#updateLater();
  }

  close(): void {
    this.#unhook();
    this.#updated = undefined;
    for (const arrow of this.#arrows) stopTweens(arrow);
  }

  /** Called after every look at the arrows. */
  setCallFunc(handler: ((this: any) => void) | undefined, owner: unknown): void {
    this.#updated = handler && owner ? { handler, owner } : undefined;
  }

  stopAnimation(): void {
    this.scroller?.stopAnimation();
  }

  protected override childrenCreated(): void {
    super.childrenCreated();
    const moves: [number, number][] = [[-1, 0], [1, 0], [0, -1], [0, 1]];
    this.#arrows.forEach((arrow, i) => {
      arrow.taps = 'shot';
      arrow.addComponent(Click).trigger = () => this.#page(...moves[i]);
    });
  }

  get #arrows() {
    return [this.leftArrow, this.rightArrow, this.upArrow, this.downArrow];
  }

  get #listeners(): [{ on: DisplayObject['on']; remove: DisplayObject['remove'] }, string, (event: any) => void][] {
    const { scroller, content } = this;
    if (!scroller || !content) return [];
    const source = content instanceof List ? content.source : undefined;
    return [
      [scroller, SCROLL_CHANGE, this.#updateLater],
      [content, RESIZED, this.#updateLater],
      [content, PROPERTY, this.#updateLater],
      ...(source ? [[source, COLLECTION, this.#updateLater] as [typeof source, string, () => void]] : []),
    ];
  }

  #unhook() {
    for (const [object, type, handler] of this.#listeners) object.remove(type, handler, this);
  }

  /** Later in the frame, once for all that happens until then. */
  #updateLater() {
    if (this.#isWaiting) return;
    this.#isWaiting = true;
    callLater(this.#update, this);
  }

  #update() {
    this.#isWaiting = false;
    const { scroller, content, everShowButton } = this;
    if (!scroller || !content) return;
    content.layoutNow();
    const { scrollH, scrollV, contentWidth, contentHeight } = content;
    const look = (before: DisplayObject, after: DisplayObject, offset: number, size: number, total: number) => {
      if (offset <= 0) before.visible = everShowButton;
      else if (size < total) before.visible = true;
      after.visible = total <= size || isAtEnd(offset, size, total) ? everShowButton : true;
    };
    if (this.showTopBottom) look(this.upArrow, this.downArrow, scrollV, scroller.height, contentHeight);
    if (this.showLeftRight) look(this.leftArrow, this.rightArrow, scrollH, scroller.width, contentWidth);
    pulse(this.upArrow);
    pulse(this.downArrow);
    if (this.showLeftRightAni) {
      pulse(this.leftArrow);
      pulse(this.rightArrow);
    }
    this.#updated?.handler.call(this.#updated.owner);
  }

  #page(across: number, down: number) {
    const { scroller, content } = this;
    if (!scroller || !content) return;
    scroller.stopAnimation();
    const { contentWidth, contentHeight, scrollH, scrollV } = content;
    const { width, height } = scroller;
    content.scrollH = Math.max(0, Math.min(scrollH + across * width, contentWidth - width));
    content.scrollV = Math.max(0, Math.min(scrollV + down * height, contentHeight - height));
    this.#updateLater();
  }
}

registerSkinClass('CommonRectRollerView', CommonRectRollerView);
