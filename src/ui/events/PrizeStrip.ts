import { stopTweens, tween } from '../../engine/animation/tweens.ts';
import { Component } from '../../engine/components/Component.ts';
import { Group } from '../../engine/components/Group.ts';
import { Rect } from '../../engine/components/Rect.ts';
import { registerSkinClass } from '../../engine/skins/theme.ts';
import type { AwardEntry } from '../../core/items/Item.ts';
import { AwardRow } from '../screen/AwardRow.ts';

/** Between two icons, and between the last and the first. */
const GAP = 8;
const SEAM = 39;
const MS_PER_PIXEL = 15;

/** Prizes that pass by without end. It takes the taps as a whole: who places it shows them all then. */
export class PrizeStrip extends Component {
  size = 84;
  readonly #belt = this.addChild(new Group());
  readonly #window = this.addChild(Object.assign(new Rect(), { fillAlpha: 0 }));
  #round = 0;

  constructor() {
    super();
    this.touchChildren = false;
    this.#belt.mask = this.#window;
  }

  showAwards(awards: readonly AwardEntry[]): void {
    const { size, width } = this;
    Object.assign(this.#window, { width, height: size });
    this.#belt.removeChildren();
    this.#round = awards.length * (size + GAP) - GAP + SEAM;
    // as many copies as fill the strip while the first one leaves it
    const copies = awards.length ? Math.ceil(width / this.#round) + 1 : 0;
    for (let copy = 0; copy < copies; copy++) {
      this.#belt.addChild(Object.assign(new AwardRow(), { size, x: copy * this.#round })).showAwards(awards);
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
