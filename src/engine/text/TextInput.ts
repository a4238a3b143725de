import { colourFrom } from '../display/colours.ts';
import { Component } from '../components/Component.ts';
import { CHANGE, FOCUS_IN, FOCUS_OUT, TOUCH_TAP } from '../events.ts';
import { drawnStyle, Label } from './Label.ts';
import { arranged, own, screen } from '../display/own.ts';
import { PageInput } from './PageInput.ts';

const QUIET = 0xc3b9a5;

/** What the player does to an input: for the page's own input, and for tests. */
export const focus = Symbol('focus');
export const write = Symbol('write');
export const blur = Symbol('blur');

/** A line or field of text that the player writes. While it is edited, an input of the page lies over it. */
export class TextInput extends Component {
  /** Characters that may be typed, such as "0-9". */
  allowed: string | undefined;
  /** 0: any. */
  maxLength = 0;
  readonly #shown = new Label();
  readonly #prompt = Object.assign(new Label(), { textColor: QUIET });
  #input: PageInput | undefined;
  #isFocused = false;
  /** What the player has written here last. */
  #written = '';

  constructor() {
    super();
    this.hollow = false;
    this.touchChildren = false;
    for (const label of [this.#prompt, this.#shown]) {
      Object.assign(label, { left: 0, right: 0, top: 0, bottom: 0, multiline: false, verticalAlign: 'middle' });
      this.addChild(label);
    }
    this.on(TOUCH_TAP, this[focus], this);
  }

  get text(): string {
    return this.#shown.text;
  }

  set text(value: string | number | undefined) {
    this.#shown.text = value;
    this.#prompt.visible = !this.text;
    if (this.#input) this.#input.text = this.text;
  }

  /** Shown while there is no text. */
  get prompt(): string {
    return this.#prompt.text;
  }

  set prompt(value: string | undefined) {
    this.#prompt.text = value;
  }

  get multiline(): boolean {
    return this.#shown.multiline;
  }

  set multiline(value: boolean) {
    this.#each((label) => Object.assign(label, { multiline: value, verticalAlign: value ? 'top' : 'middle' }));
  }

  get textAlign(): 'left' | 'center' | 'right' {
    return this.#shown.textAlign;
  }

  set textAlign(value: 'left' | 'center' | 'right') {
    this.#each((label) => (label.textAlign = value));
  }

  get size(): number {
    return this.#shown.size;
  }

  set size(value: number) {
    this.#each((label) => (label.size = value));
  }

  get textColor(): number {
    return this.#shown.textColor;
  }

  set textColor(value: number | string) {
    this.#shown.textColor = colourFrom(value) ?? this.textColor;
  }

  /** Takes what the player has written, as far as it is allowed. */
  [write](value: string) {
    const { text, maxLength, allowed } = this;
    let next = allowed ? value.replace(new RegExp(`[^${allowed.replace(/[\]\\^]/g, '\\$&')}]`, 'gu'), '') : value;
    if (!this.multiline) next = next.replace(/\r?\n/g, '');
    if (maxLength > 0) next = [...next].slice(0, maxLength).join('');
    this.text = this.#written = next;
    if (next !== text) this.dispatchEventWith(CHANGE);
  }

  /** As if the player had tapped it. */
  [focus]() {
    if (this.#isFocused || !this.stage) return;
    this.#isFocused = true;
    if (screen.canvas) {
      this.#input = new PageInput(this, {
        text: this.text,
        // what was only proposed gives way to what the player types
        isSelected: this.text !== this.#written,
        multiline: this.multiline,
        textAlign: this.textAlign,
        style: this.#shown[drawnStyle],
        changed: (text) => this[write](text),
        left: () => this[blur](),
      });
      this.#shown.visible = false;
    }
    this.dispatchEventWith(FOCUS_IN);
  }

  [blur]() {
    if (!this.#isFocused) return;
    this.#isFocused = false;
    const input = this.#input;
    this.#input = undefined;
    input?.remove();
    this.#shown.visible = true;
    this.dispatchEventWith(FOCUS_OUT);
  }

  protected override leftStage() {
    super.leftStage();
    this[blur]();
  }

  /** A text that is longer than its box is cut. */
  override [arranged]() {
    super[arranged]();
    this[own].clipped = this.#shown.lines.some(({ width }) => width > this.width);
  }

  #each(change: (label: Label) => void) {
    change(this.#shown);
    change(this.#prompt);
  }
}
