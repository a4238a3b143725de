import { LinearLayout } from '../../engine/layout/LinearLayout.ts';
import { registerSkinClass } from '../../engine/skins/theme.ts';

/**
 * Stacks the rows of a virtual list upward: the first lies at the bottom, and what is above the
 * view has negative places. Rows that do not fill the view hang from its top.
 */
export class CVerticalLayout extends LinearLayout {
  #width = 0;

  override clearSizes(): void {
    super.clearSizes();
    this.#width = 0;
  }

  protected override updateDisplayListVirtual(): void {
    this.learnTypicalSize();
    for (let isSettled = false; !isSettled; ) {
      this.getIndexInView();
      isSettled = this.#place();
    }
    this.#followEnd();
    const width = this.#width + this.paddingLeft + this.paddingRight;
    this.setContentSize(width, this.totalSize());
  }

  /** Content that has shrunk takes an offset past its upper end along. */
  #followEnd() {
    const target = this.target!;
    const total = this.totalSize();
    if (total < target.contentHeight) target.scrollV = Math.max(target.scrollV, Math.min(0, target.height - total));
  }

  protected override updateDisplayListReal(): void {}

  protected override measureReal(): void {}

  protected override getStartPosition(index: number): number {
    let start = this.target!.height - this.paddingBottom - this.elementSize(0);
    for (let i = 1; i <= index; i++) start -= this.elementSize(i) + this.gap;
    return start;
  }

  protected override getIndexInView(): boolean {
    const { first, last, count, paddingTop, paddingBottom } = this;
    const { scrollV, width, height } = this.target!;
    const top = count ? this.getStartPosition(count - 1) - this.elementSize(count - 1) - paddingTop : 0;
    if (!count || !width || !height || scrollV + height < top || scrollV > height - paddingBottom) {
      this.first = this.last = -1;
    } else {
      const highest = this.indexAt(scrollV);
      this.first = Math.max(0, this.indexAt(scrollV + height));
      this.last = highest < 0 ? count - 1 : highest;
    }
    return first !== this.first || last !== this.last;
  }

  /** Places the rows in view. Answers whether their heights were as expected. */
  #place() {
    const { first, last, paddingLeft, gap } = this;
    this.showRange(first, last);
    if (first < 0) return true;
    let isAsExpected = true;
    for (let i = first; i <= last; i++) {
      const element = this.elementAt(i);
      if (!element) continue;
      const { width, height } = this.putElement(element, Math.round(paddingLeft), Math.round(this.getStartPosition(i)));
      this.#width = Math.max(this.#width, width);
      if (height === this.elementSize(i)) continue;
      this.setElementSize(i, height);
      isAsExpected = false;
    }
    if (isAsExpected && this.totalSize() < this.target!.height) {
      let y = this.paddingTop;
      for (let i = last; i >= first; i--) {
        const element = this.elementAt(i);
        if (element) y += this.putElement(element, Math.round(paddingLeft), Math.round(y)).height + gap;
      }
    }
    return isAsExpected;
  }
}

registerSkinClass('CVerticalLayout', CVerticalLayout);
