import { Container } from '../../engine/display/Container.ts';
import { UiImage } from '../../engine/components/UiImage.ts';
import { now, offFrame, onFrame, random } from '../../engine/loop.ts';
import { registerSkinClass } from '../../engine/skins/theme.ts';
import type { Falling } from './lands.ts';

/** They come in above the upper edge and are gone below the lower one. */
const MARGIN = 40;
const SWAY = { width: 26, ms: 900 };
/** Over so many pixels they come out of the air, where nothing covers the upper edge. */
const APPEARS = 80;
/** Degrees a second. */
const TURN = 40;

interface Thing {
  picture: UiImage;
  x: number;
  y: number;
  speed: number;
  phase: number;
  alpha: number;
}

/** Petals, snow or leaves over a scene. Their places come from the time alone, so that the air is full at once. */
export class FallingThings extends Container {
  #things: Thing[] = [];

  show(falling?: Falling): void {
    this.removeChildren();
    this.#things = Array.from({ length: falling?.count ?? 0 }, () => {
      const { picture, size, speed, isSolid } = falling!;
      const width = size * (0.5 + random() * 0.7);
      const thing = Object.assign(new UiImage(picture), {
        width, height: width * 0.8, anchorOffsetX: width / 2, anchorOffsetY: width * 0.4,
      });
      const alpha = isSolid ? 1 : 0.55 + random() * 0.45;
      return { picture: this.addChild(thing), x: random(), y: random(), speed: speed * (0.7 + random() * 0.6), phase: random() * 10, alpha };
    });
    this.#move();
  }

  protected override enteredStage(): void {
    super.enteredStage();
    onFrame(this.#move, this);
  }

  protected override leftStage(): void {
    super.leftStage();
    offFrame(this.#move, this);
  }

  #move() {
    const time = now();
    const height = this.height + MARGIN * 2;
    for (const { picture, x, y, speed, phase, alpha } of this.#things) {
      picture.x = x * this.width + Math.sin(time / SWAY.ms + phase) * SWAY.width;
      const fallen = (y * height + (time / 1000) * speed) % height;
      picture.y = fallen - MARGIN;
      picture.alpha = alpha * Math.min(1, fallen / APPEARS);
      picture.rotation = phase * 90 + (time / 1000) * TURN;
    }
  }
}

registerSkinClass('FallingThings', FallingThings);
