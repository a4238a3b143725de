import { UiImage } from '../../../engine/components/UiImage.ts';
import { registerSkinClass } from '../../../engine/skins/theme.ts';
import type { AwardEntry } from '../../../core/items/Item.ts';
import { CardFace } from './CardFace.ts';
import { Toy } from './Toy.ts';

const SIZE = { width: 156, height: 208 };
const MIDDLE = { anchorOffsetX: SIZE.width / 2, anchorOffsetY: SIZE.height / 2, x: SIZE.width / 2, y: SIZE.height / 2 };
const SHADOW = { left: -24, right: -34, top: -18, bottom: -38, touchEnabled: false };
const HALF_MS = 155;
/** It leaves the table a little while it turns. */
const LIFT = { scale: 0.1, slant: 4 };

/** A card of 156 × 208 with an award on its face. */
export class TurningCard extends Toy {
  #isOpen = false;
  readonly #back = Object.assign(new UiImage('ev_card_back_png'), SIZE, MIDDLE);
  readonly #face = Object.assign(new CardFace(), MIDDLE, { visible: false });

  constructor() {
    super();
    Object.assign(this, SIZE);
    this.addChild(Object.assign(new UiImage('ev_shade_png'), SHADOW));
    this.addChild(this.#back);
    this.addChild(this.#face);
  }

  get isOpen(): boolean {
    return this.#isOpen;
  }

  /** At once, without turning. Without an award it lies face down. */
  show(award?: AwardEntry): void {
    this.skip();
    if (award) this.#face.show(award);
    this.#isOpen = award !== undefined;
    this.settle();
  }

  /** Turns up and shows the award, or down again without one. */
  turn(award?: AwardEntry): Promise<boolean> {
    this.skip();
    if (award) this.#face.show(award);
    const [before, after] = award ? [this.#back, this.#face] : [this.#face, this.#back];
    this.#isOpen = award !== undefined;
    return this.play((done) => {
      Object.assign(before, { visible: true });
      this.pass(HALF_MS, (at) => hold(before, 1 - at), () => {
        before.visible = false;
        after.visible = true;
        this.pass(HALF_MS, (at) => hold(after, at), done);
      });
    });
  }

  protected override settle(): void {
    this.#back.visible = !this.#isOpen;
    this.#face.visible = this.#isOpen;
    for (const side of [this.#back, this.#face]) hold(side, 1);
  }
}

/** A side of the card, seen so wide. */
function hold(side: UiImage | CardFace, width: number) {
  const scaleY = 1 + LIFT.scale * (1 - width);
  Object.assign(side, { scaleX: width * scaleY, scaleY, rotation: LIFT.slant * (1 - width) });
}

registerSkinClass('TurningCard', TurningCard);
