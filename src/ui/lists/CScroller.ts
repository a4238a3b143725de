import { Scroller } from '../../engine/scrolling/Scroller.ts';
import { registerSkinClass } from '../../engine/skins/theme.ts';
import { CTouchScroll } from './CTouchScroll.ts';

/** Scrolls a list that grows upward: 0 is its bottom. It goes with `CVerticalLayout`. */
export class CScroller extends Scroller {
  constructor() {
    super();
    this.skinName = 'CScrollerSkin';
    this.touchH = new CTouchScroll(this.horizontalUpdateHandler, this.horizontalEndHandler, this);
    this.touchV = new CTouchScroll(this.verticalUpdateHandler, this.verticalEndHanlder, this);
  }

  /** Back to the start. */
  init(): void {
    this.stopAnimation();
    Object.assign(this.viewport ?? {}, { scrollH: 0, scrollV: 0 });
  }
}

registerSkinClass('CScroller', CScroller);
