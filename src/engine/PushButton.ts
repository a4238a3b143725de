import { Component } from './Component.ts';
import { type FingerEvent, TOUCH_BEGIN, TOUCH_CANCEL, TOUCH_END, TOUCH_OUT } from './events.ts';
import { callListeners } from './Dispatcher.ts';
import type { Label } from './Label.ts';
import type { UiImage } from './UiImage.ts';

/** What a touch does to the button's state. */
const STATES: Record<string, string> = {
  [TOUCH_BEGIN]: 'down', [TOUCH_END]: 'up', [TOUCH_OUT]: 'up', [TOUCH_CANCEL]: 'up',
};

/** A button: one target for touches, with the states "up", "down" and "disabled". */
export class PushButton extends Component {
  declare labelDisplay?: Label;
  declare iconDisplay?: UiImage;
  #label: string | undefined;
  #icon: string | undefined;
  #enabled = true;

  constructor() {
    super();
    this.touchChildren = false;
  }

  /** Shown by the part `labelDisplay`; unset, that keeps the skin's text. */
  get label(): string | undefined {
    return this.#label;
  }

  set label(value: string | undefined) {
    this.#label = value;
    this.#showLabel();
  }

  /** Shown by the part `iconDisplay`. */
  get icon(): string | undefined {
    return this.#icon;
  }

  set icon(value: string | undefined) {
    this.#icon = value;
    this.#showIcon();
  }

  get enabled(): boolean {
    return this.#enabled;
  }

  set enabled(value: boolean) {
    if (this.#enabled === value) return;
    this.#enabled = value;
    this.touchEnabled = value;
    this.skinState = value ? 'up' : 'disabled';
  }

  protected override partAdded(id: string, part: unknown) {
    super.partAdded(id, part);
    if (id === 'labelDisplay') this.#showLabel();
    if (id === 'iconDisplay') this.#showIcon();
  }

  override [callListeners](event: FingerEvent, capture: boolean) {
    const state = STATES[event.type];
    if (state && !capture && this.#enabled) this.skinState = state;
    super[callListeners](event, capture);
  }

  #showLabel() {
    if (this.labelDisplay && this.#label !== undefined) this.labelDisplay.text = this.#label;
  }

  #showIcon() {
    if (this.iconDisplay && this.#icon !== undefined) this.iconDisplay.source = this.#icon;
  }
}
