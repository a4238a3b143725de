import { Component } from './Component.ts';
import { type FingerEvent, TOUCH_BEGIN, TOUCH_CANCEL, TOUCH_END, TOUCH_OUT } from '../events.ts';
import { callListeners } from '../Dispatcher.ts';
import { renew } from '../display/taps.ts';
import { ease, stopTweens, tween } from '../animation/tweens.ts';
import type { Group } from './Group.ts';
import type { Label } from '../text/Label.ts';
import type { UiImage } from './UiImage.ts';

const PRESSED = { scale: 0.94, downMs: 80, upMs: 120 };

/** What a touch does to the button's state. */
const STATES: Record<string, string> = {
  [TOUCH_BEGIN]: 'down', [TOUCH_END]: 'up', [TOUCH_OUT]: 'up', [TOUCH_CANCEL]: 'up',
};

/** A price or a countdown changes, and the button is for the same thing. */
const wordsOf = (label = '') => label.replace(/[\d\s.:,KMB]+/g, '');

/** A button: one target for touches, with the states "up", "down", "disabled" and "done". */
export class PushButton extends Component {
  declare labelDisplay?: Label;
  declare iconDisplay?: UiImage;
  /** What sinks under the finger. */
  declare grpFace?: Group;
  #label: string | undefined;
  #icon: string | undefined;
  /** What the skin itself shows. */
  #skinLabel = '';
  #skinIcon: UiImage['source'];
  #enabled = true;
  #isOff = false;
  #isDone = false;
  #touchState = 'up';
  #isSunk = false;

  constructor() {
    super();
    this.touchChildren = false;
    // its face shrinks under the finger
    this.hollow = false;
  }

  /** Shown by the part `labelDisplay`; unset, that keeps the skin's text. */
  get label(): string | undefined {
    return this.#label;
  }

  set label(value: string | undefined) {
    if (value === undefined && this.#label === undefined) return;
    if (this.#label !== undefined && wordsOf(value) !== wordsOf(this.#label)) renew(this);
    this.#label = value;
    if (this.labelDisplay) this.labelDisplay.text = value ?? this.#skinLabel;
  }

  /** Shown by the part `iconDisplay`. */
  get icon(): string | undefined {
    return this.#icon;
  }

  set icon(value: string | undefined) {
    if (value === undefined && this.#icon === undefined) return;
    this.#icon = value;
    if (this.iconDisplay) this.iconDisplay.source = value ?? this.#skinIcon;
  }

  get enabled(): boolean {
    return this.#enabled;
  }

  set enabled(value: boolean) {
    if (this.#enabled === value) return;
    this.#enabled = value;
    this.touchEnabled = value;
    this.#touchState = 'up';
    this.#showState();
  }

  /** Looks as if disabled, and takes taps still, to say why it can't be used now. */
  get isOff(): boolean {
    return this.#isOff;
  }

  set isOff(value: boolean) {
    this.#isOff = value;
    this.#showState();
  }

  /** What it was for has been done: taken, bought, over. It looks like no button any more. */
  get isDone(): boolean {
    return this.#isDone;
  }

  set isDone(value: boolean) {
    this.#isDone = value;
    this.#showState();
  }

  protected override partAdded(id: string, part: unknown) {
    super.partAdded(id, part);
    const { labelDisplay, iconDisplay } = this;
    if (id === 'labelDisplay' && labelDisplay) {
      this.#skinLabel = labelDisplay.text;
      labelDisplay.text = this.#label ?? this.#skinLabel;
    }
    if (id === 'iconDisplay' && iconDisplay) {
      this.#skinIcon = iconDisplay.source;
      iconDisplay.source = this.#icon ?? this.#skinIcon;
    }
  }

  #showState() {
    if (this.#isDone) this.skinState = 'done';
    else this.skinState = this.#isOff || !this.#enabled ? 'disabled' : this.#touchState;
  }

  #sink(isDown: boolean) {
    const { grpFace } = this;
    if (!grpFace || isDown === this.#isSunk) return;
    this.#isSunk = isDown;
    const scale = isDown ? PRESSED.scale : 1;
    stopTweens(grpFace);
    tween(grpFace).to({ scaleX: scale, scaleY: scale }, isDown ? PRESSED.downMs : PRESSED.upMs, ease.quadOut);
  }

  override [callListeners](event: FingerEvent, capture: boolean) {
    const state = STATES[event.type];
    if (state && !capture && this.#enabled) {
      this.#touchState = state;
      this.#showState();
      this.#sink(state === 'down');
    }
    super[callListeners](event, capture);
  }
}
