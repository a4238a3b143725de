import { TouchScroll } from '../../engine/scrolling/TouchScroll.ts';

/** Touch scrolling whose positions run from minus the maximum up to 0, for content that grows upward. */
export class CTouchScroll extends TouchScroll {
  /** From these positions to those of the ordinary range. */
  #shift = 0;

  constructor(updated: (position: number) => void, ended: () => void, owner?: unknown) {
    super((position) => updated.call(owner, position - this.#shift), ended, owner);
  }

  override covers(position: number, maximum: number): boolean {
    return super.covers(position + maximum, maximum);
  }

  override update(touch: number, maximum: number, current: number): void {
    this.#shift = maximum;
    super.update(touch, maximum, current + maximum);
  }

  override finish(current: number, maximum: number): void {
    this.#shift = maximum;
    super.finish(current + maximum, maximum);
  }

  protected override askOwner(from: number, to: number): number {
    return super.askOwner(from - this.#shift, to - this.#shift) + this.#shift;
  }
}
