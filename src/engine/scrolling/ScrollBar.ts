import { Component } from '../components/Component.ts';
import type { DisplayObject } from '../display/DisplayObject.ts';
import { stopTweens, tween } from '../animation/tweens.ts';

const SHORTEST_THUMB = 30;

/** For the scroller: the view's height and the offset and height of what it shows. */
export const showPlace = Symbol('showPlace');
/** For the scroller: the content moves, so the bar is shown for a moment. */
export const flash = Symbol('flash');

/** Shows how far a scroller is down its content. */
export class ScrollBar extends Component {
  declare thumb?: DisplayObject;
  #autoHide = false;

  constructor() {
    super();
    this.touchEnabled = this.touchChildren = false;
    this.autoHide = true;
  }

  /** Shown only while the content moves. */
  get autoHide(): boolean {
    return this.#autoHide;
  }

  set autoHide(value: boolean) {
    this.#autoHide = value;
    stopTweens(this);
    this.alpha = value ? 0 : 1;
  }

  [showPlace](view: number, offset: number, content: number) {
    this.visible = content > view;
    if (!this.thumb || !this.visible) return;
    const height = Math.max(SHORTEST_THUMB, (view / content) * this.height);
    const share = Math.min(1, Math.max(0, offset / (content - view)));
    Object.assign(this.thumb, { height, y: share * (this.height - height) });
  }

  [flash]() {
    if (!this.autoHide) return;
    stopTweens(this);
    tween<ScrollBar>(this).set({ alpha: 1 }).wait(600).to({ alpha: 0 }, 300);
  }
}
