import { Component } from './Component.ts';
import { callListeners } from '../Dispatcher.ts';
import type { DisplayObject } from '../display/DisplayObject.ts';
import { CHANGE, type FingerEvent, TOUCH_BEGIN, TOUCH_MOVE } from '../events.ts';
import { arranged } from '../display/own.ts';

/** A value that the finger sets by moving a thumb along a track. `CHANGE` tells what the finger did. */
export class HSlider extends Component {
  declare track?: DisplayObject;
  declare thumb?: DisplayObject;
  #minimum = 0;
  #maximum = 100;
  #value = 0;

  constructor() {
    super();
    this.hollow = false;
    // wherever the finger lands on it
    this.touchChildren = false;
  }

  get minimum(): number {
    return this.#minimum;
  }

  set minimum(value: number) {
    this.#minimum = Number(value);
    this.setValue(this.#value);
  }

  get maximum(): number {
    return this.#maximum;
  }

  set maximum(value: number) {
    this.#maximum = Number(value);
    this.setValue(this.#value);
  }

  /** In whole steps from the minimum to the maximum. */
  get value(): number {
    return this.#value;
  }

  set value(value: number) {
    this.setValue(value);
  }

  /** Overridable: finger and code both come through here. */
  protected setValue(value: number): void {
    this.#value = Math.max(this.#minimum, Math.min(this.#maximum, Math.round(Number(value))));
    this.#place();
  }

  override [callListeners](event: FingerEvent, capture: boolean) {
    if (!capture && (event.type === TOUCH_BEGIN || event.type === TOUCH_MOVE)) this.#drag(event.stageX, event.stageY);
    super[callListeners](event, capture);
  }

  override [arranged]() {
    super[arranged]();
    this.#place();
  }

  get #way() {
    return this.width - (this.thumb?.width ?? 0);
  }

  #drag(x: number, y: number) {
    const { value } = this;
    const share = (this.fromStage(x, y).x - (this.thumb?.width ?? 0) / 2) / (this.#way || 1);
    this.setValue(this.#minimum + share * (this.#maximum - this.#minimum));
    if (this.value !== value) this.dispatchEventWith(CHANGE);
  }

  #place() {
    const range = this.#maximum - this.#minimum;
    if (this.thumb && range > 0) this.thumb.x = ((this.#value - this.#minimum) / range) * this.#way;
  }
}
