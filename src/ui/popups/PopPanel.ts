import { Container } from '../../engine/display/Container.ts';
import type { DisplayObject } from '../../engine/display/DisplayObject.ts';
import { hasTappedSince, standsIn } from '../../engine/display/taps.ts';
import { Group } from '../../engine/components/Group.ts';
import { UiImage } from '../../engine/components/UiImage.ts';
import { callLater, now } from '../../engine/loop.ts';
import { Scroller } from '../../engine/scrolling/Scroller.ts';
import { registerSkinClass } from '../../engine/skins/theme.ts';
import { App } from '../../framework/App.ts';
import { pulse } from '../lists/arrowPulse.ts';
import { isAtEnd } from '../lists/isAtEnd.ts';

/** Below a text that goes on: where the arrow is nothing else is drawn. */
const MORE = { source: 'zr_img_gdjt_png', height: 22, middle: 20 } as const;

/**
 * The panel of a pop-up, as high as what its list or text needs, and at most as its skin says. In the skin
 * the list hangs between `top` and `bottom`, and what lies below it on the lower edge. Once the player has tapped in
 * it, it shrinks no more: what they are about to tap next keeps its place. An arrow tells that the text goes on.
 */
export class PopPanel extends Group {
  /** Of a list that holds little or nothing yet: room for a hint. */
  leastRoom = 120;
  #most = 0;
  #shownAt = 0;
  #more: UiImage | undefined;

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.#most = this.height;
  }

  protected override enteredStage(): void {
    super.enteredStage();
    this.#shownAt = now();
    App.TimerMgr.doFrame(1, 0, this.#fit, this);
    // lists get their rows later in this frame
    callLater(() => callLater(this.#fit, this));
  }

  protected override leftStage(): void {
    super.leftStage();
    App.TimerMgr.remove(this.#fit, this);
    if (this.#more) pulse(Object.assign(this.#more, { visible: false }));
  }

  #fit() {
    const scroller = scrollerIn(this);
    if (!scroller?.viewport) return;
    scroller.viewport.layoutNow();
    const around = this.height - scroller.height;
    const wanted = Math.min(this.#most, around + Math.max(this.leastRoom, scroller.viewport.contentHeight));
    const isTapped = hasTappedSince(this.#shownAt);
    const height = isTapped ? Math.max(this.height, wanted) : wanted;
    // all that hangs on its lower edge moves
    if (height !== this.height) standsIn(this, 0);
    this.height = height;
    this.#showMore(scroller, this.height - around);
  }

  #showMore(scroller: Scroller, height: number) {
    const { parent, policyV, x, y, width } = scroller;
    const { scrollV, contentHeight } = scroller.viewport!;
    // lists and frames have arrows of their own
    if (!(parent instanceof Group) || 'downArrow' in parent || policyV === 'off') return;
    const goesOn = !isAtEnd(scrollV, height, contentHeight);
    if (goesOn) {
      this.#more ??= parent.addChild(Object.assign(new UiImage(MORE.source), {
        anchorOffsetX: MORE.middle, anchorOffsetY: MORE.middle, rotation: 90, inLayout: false, touchEnabled: false, visible: false,
      }));
      Object.assign(this.#more, { x: x + width / 2, y: y + height - MORE.height / 2 });
    }
    if (!this.#more) return;
    scroller.cover(0, goesOn ? MORE.height : 0);
    if (this.#more.visible !== goesOn) pulse(Object.assign(this.#more, { visible: goesOn }));
  }
}

function scrollerIn(part: DisplayObject): Scroller | undefined {
  if (part instanceof Scroller) return part;
  for (const child of part instanceof Container ? part.children : []) {
    const found = scrollerIn(child);
    if (found) return found;
  }
  return undefined;
}

registerSkinClass('PopPanel', PopPanel);
