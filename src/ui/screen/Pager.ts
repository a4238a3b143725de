/*
 * Steps through a counted run of pages with two arrows and a row of dots. The owner sets count,
 * index and callback together, which draws without calling back; a tap on an arrow draws the new
 * index first and reports it afterwards.
 */
import { Component } from '../../engine/components/Component.ts';
import { Rect } from '../../engine/components/Rect.ts';
import { registerSkinClass } from '../../engine/skins/theme.ts';
import { Click } from '../../framework/behaviors/Click.ts';

const DOT = { on: { width: 28, fillColor: 0xffd45f }, off: { width: 12, fillColor: 0x556170 } };

export interface Pager extends Skins.PagerSkin {}

/** Arrows, and a dot for each page. */
export class Pager extends Component {
  index = 0;
  #count = 0;
  #onChange: ((index: number) => unknown) | undefined;

  constructor() {
    super();
    this.skinName = 'skins.PagerSkin';
    this.btnPrev.taps = this.btnNext.taps = 'shot';
    this.btnPrev.addComponent(Click).trigger = () => this.#turn(this.index - 1);
    this.btnNext.addComponent(Click).trigger = () => this.#turn(this.index + 1);
  }

  /** Calls back for pages that the player turns to. */
  showPages(count: number, index = 0, onChange?: (index: number) => unknown): void {
    // Must be set before the drawing below, which reads it for the right arrow and the dots.
    this.#count = count;
    this.#onChange = onChange;
    this.show(index);
  }

  /**
   * Index 0 of 3 hides the left arrow and draws dots 28, 12 and 12 wide. Hiding the arrows at both
   * ends is what keeps taps in range, since the index is taken as given.
   */
  show(index: number): void {
    this.index = index;
    this.btnPrev.visible = index > 0;
    this.btnNext.visible = index < this.#count - 1;
    this.grpDots.removeChildren();
    for (let i = 0; i < this.#count; i++) {
      this.grpDots.addChild(Object.assign(new Rect(), { height: 12, corner: 6 }, i === index ? DOT.on : DOT.off));
    }
  }

  #turn(index: number) {
    this.show(index);
    this.#onChange?.(index);
  }
}

registerSkinClass('Pager', Pager);
