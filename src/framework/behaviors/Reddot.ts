import { Container } from '../../engine/display/Container.ts';
import { follow } from '../../engine/state.ts';
import { UiImage } from '../../engine/components/UiImage.ts';
import { Behavior } from './Behavior.ts';

const DELAY = 30;
const OUTSIDE = -5;
/** A dot that only tells what the player could do. So much further inside it has the same middle. */
const SMALL = { scale: 0.55, inside: 6 };

/** A dot at its owner's corner is small while nothing free waits. */
export function sizeDot(dot: UiImage, isGift: boolean, top = OUTSIDE, right = OUTSIDE): void {
  const { scale, inside } = isGift ? { scale: 1, inside: 0 } : SMALL;
  Object.assign(dot, { scaleX: scale, scaleY: scale, top: top + inside, right: right + inside });
}

/** A red dot at the owner's corner while a condition holds. */
export class Reddot extends Behavior {
  redPoint!: UiImage;
  /** Whether something free waits to be taken. Where this is asked, the dot is small as long as nothing does. */
  isGift: (() => boolean) | undefined;
  readonly #corner = { top: OUTSIDE, right: OUTSIDE };
  #listener: (() => boolean | undefined) | undefined;
  #stop: (() => void) | undefined;

  /** The condition; whatever it reads is followed. */
  set listener(listener: (() => boolean | undefined) | undefined) {
    this.#listener = listener;
    if (this.isEnabled) this.#evaluate();
  }

  set x(value: number) {
    this.redPoint.right = undefined;
    this.redPoint.x = value;
  }

  set y(value: number) {
    this.redPoint.top = undefined;
    this.redPoint.y = value;
  }

  set top(value: number) {
    this.redPoint.top = this.#corner.top = value;
  }

  set right(value: number) {
    this.redPoint.right = this.#corner.right = value;
  }

  redUpdate() {
    if (!this.#listener) return;
    const { redPoint } = this;
    redPoint.visible = Boolean(this.#listener());
    if (this.isGift && redPoint.visible) sizeDot(redPoint, this.isGift(), this.#corner.top, this.#corner.right);
  }

  override onStart() {
    super.onStart();
    this.redPoint = Object.assign(new UiImage('zr_img_hd_png'), {
      name: 'Reddot', visible: false, touchEnabled: false, top: OUTSIDE, right: OUTSIDE,
    });
  }

  override onEnable() {
    super.onEnable();
    if (!this.redPoint.parent) {
      const owner = this.$owner;
      // a plain image holds no children
      (owner instanceof Container ? owner : owner.parent)?.addChild(this.redPoint);
    }
    this.#evaluate();
  }

  override onDisable() {
    super.onDisable();
    this.#end();
    this.redPoint.visible = false;
  }

  #evaluate() {
    this.#end();
    if (this.#listener) this.#stop = follow(() => this.redUpdate(), { name: 'Reddot', delay: DELAY });
    else this.redPoint.visible = false;
  }

  #end() {
    this.#stop?.();
    this.#stop = undefined;
  }
}
