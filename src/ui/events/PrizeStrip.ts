import { stopTweens, tween } from '../../engine/animation/tweens.ts';
import { Component } from '../../engine/components/Component.ts';
import { Group } from '../../engine/components/Group.ts';
import { Rect } from '../../engine/components/Rect.ts';
import { HorizontalLayout } from '../../engine/layout/layouts.ts';
import { registerSkinClass } from '../../engine/skins/theme.ts';
import { Label } from '../../engine/text/Label.ts';
import type { AwardEntry } from '../../core/items/Item.ts';
import { AwardRow } from '../screen/AwardRow.ts';

/** Between the last icon and the first. */
const SEAM = 39;
const MS_PER_PIXEL = 15;
const NOTE_ROOM = 32;
const NOTE_GAP = 6;
const NOTE = { size: 20, bold: true, textAlign: 'center', stroke: 2, strokeColor: 0x17100b, touchEnabled: false } as const;

/** Prizes that pass by without end. It takes the taps as a whole: who places it shows them all then. */
export class PrizeStrip extends Component {
  size = 84;
  gap = 8;
  readonly #belt = this.addChild(new Group());
  readonly #window = this.addChild(Object.assign(new Rect(), { fillAlpha: 0 }));
  #round = 0;

  constructor() {
    super();
    this.touchChildren = false;
    this.#belt.mask = this.#window;
  }

  /** `notes` stand below them, a short one for each. */
  showAwards(awards: readonly AwardEntry[], notes: readonly string[] = []): void {
    const { size, gap, width } = this;
    const step = size + gap;
    Object.assign(this.#window, { width, height: size + (notes.length ? NOTE_ROOM : 0) });
    this.#belt.removeChildren();
    this.#round = awards.length * step - gap + SEAM;
    // as many copies as fill the strip while the first one leaves it
    const copies = awards.length ? Math.ceil(width / this.#round) + 1 : 0;
    for (let copy = 0; copy < copies; copy++) {
      const x = copy * this.#round;
      this.#belt.addChild(Object.assign(new AwardRow(), { size, x, layout: new HorizontalLayout({ gap }) })).showAwards(awards);
      notes.forEach((note, i) => {
        this.#belt.addChild(Object.assign(new Label(note), NOTE, { x: x + i * step, y: size + NOTE_GAP, width: size }));
      });
    }
    this.#run();
  }

  protected override enteredStage(): void {
    super.enteredStage();
    this.#run();
  }

  protected override leftStage(): void {
    super.leftStage();
    stopTweens(this.#belt);
  }

  #run() {
    stopTweens(this.#belt);
    this.#belt.x = 0;
    if (this.stage && this.#round > 0) tween(this.#belt, { loop: true }).set({ x: 0 }).to({ x: -this.#round }, this.#round * MS_PER_PIXEL);
  }
}

registerSkinClass('PrizeStrip', PrizeStrip);
