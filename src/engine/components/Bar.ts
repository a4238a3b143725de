/*
 * Draws a filling as a share of a maximum, with a text beside it. New values, maxima and label
 * functions all pass through one private step, which writes the text and then sizes a mask over
 * the thumb. Layout passes size the mask again. While a slide plays, the mask follows its running
 * value and the text already shows the final one.
 */
import { Component } from './Component.ts';
import type { DisplayObject } from '../display/DisplayObject.ts';
import type { Label } from '../text/Label.ts';
import { arranged } from '../display/own.ts';
import { Rect } from './Rect.ts';
import { ScrollAnimation } from '../scrolling/ScrollAnimation.ts';

/** A bar that is filled as far as its value has come. */
export class Bar extends Component {
  declare labelDisplay?: Label;
  /** The filling: cut at the value, not squeezed. */
  declare thumb?: DisplayObject;
  /** How long the filling takes to reach a new value. */
  slideDuration = 0;
  #value = 0;
  #maximum = 100;
  #labelFunction: ((value: number, maximum: number) => string) | undefined;
  /** Lies where the thumb does, as wide as the value says. */
  readonly #cut = new Rect();
  readonly #slide = new ScrollAnimation(() => this.#fill());

  get value(): number {
    return this.#value;
  }

  set value(value: number) {
    // Read before the value is overwritten: a value set in mid-slide goes on from where the
    // filling stands now.
    const from = this.#slide.isPlaying ? this.#slide.value : this.#value;
    this.#value = Number(value);
    if (this.slideDuration > 0 && this.stage) {
      Object.assign(this.#slide, { from, to: this.#value, duration: this.slideDuration });
      this.#slide.play();
    } else this.#slide.stop();
    this.#show();
  }

  get maximum(): number {
    return this.#maximum;
  }

  set maximum(value: number) {
    this.#maximum = Number(value);
    this.#show();
  }

  /** Makes the label's text. */
  get labelFunction(): ((value: number, maximum: number) => string) | undefined {
    return this.#labelFunction;
  }

  set labelFunction(value: ((value: number, maximum: number) => string) | undefined) {
    this.#labelFunction = value;
    this.#show();
  }

  protected override partAdded(id: string, part: unknown) {
    super.partAdded(id, part);
    if (id === 'thumb') this.#cutThumb(part as DisplayObject);
    if (id === 'labelDisplay') this.#show();
  }

  override [arranged]() {
    super[arranged]();
    this.#fill();
  }

  /**
   * The mask needs the thumb's own parent, because the thumb's x and y are copied to it unchanged.
   */
  #cutThumb(thumb: DisplayObject) {
    Object.assign(this.#cut, { touchEnabled: false, inLayout: false });
    thumb.parent?.addChild(this.#cut);
    thumb.mask = this.#cut;
  }

  #show() {
    const { value, maximum } = this;
    if (this.labelDisplay) this.labelDisplay.text = this.#labelFunction?.(value, maximum) ?? `${value} / ${maximum}`;
    this.#fill();
  }

  #fill() {
    const { thumb } = this;
    if (!thumb) return;
    const value = this.#slide.isPlaying ? this.#slide.value : this.#value;
    // With a maximum of 120, a value of 30 shows 50 of a 200 wide thumb; 150 shows all of it, and
    // a maximum of 0 or less shows nothing.
    const share = this.#maximum > 0 ? Math.min(1, Math.max(0, value / this.#maximum)) : 0;
    const { x, y, width, height } = thumb;
    Object.assign(this.#cut, { x, y, width: width * share, height });
  }
}
