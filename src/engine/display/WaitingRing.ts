import { Graphics } from 'pixi.js';
import type { DisplayObject } from './DisplayObject.ts';
import { own, screen } from './own.ts';
import { toParent } from './space.ts';

const SIZE = { share: 0.26, least: 10, most: 22 };
/** So many times as wide as high, an object has words in its middle: the ring turns at its end, so far from the edge. */
const WIDE = 2;
const EDGE = 12;
/** What is so high is no button, but a field that fills when the reply comes. */
const FIELD = 150;
const LINE = 5;
const TURN_MS = 900;
const GAP = Math.PI / 2;

/** A ring that turns on an object: something is on its way. It is no child of anything: layouts and taps don't know of it. */
export class WaitingRing {
  readonly #ring = new Graphics();
  #radius = 0;

  show(object: DisplayObject, ms: number, alpha = 1) {
    const { parent, width, height } = object;
    if (!parent) return;
    const radius = Math.max(SIZE.least, Math.min(SIZE.most, Math.min(width, height) * SIZE.share));
    if (radius !== this.#radius) this.#draw(radius);
    const ring = this.#ring;
    const { content, scrollH, scrollV } = parent[own];
    if (content.children.at(-1) !== ring) content.addChild(ring);
    const isFree = height >= FIELD || width < height * WIDE;
    const { x, y } = toParent(object, isFree ? width / 2 : width - EDGE - radius, height / 2);
    ring.position.set(x + scrollH, y + scrollV);
    ring.rotation = (2 * Math.PI * ms) / TURN_MS;
    ring.alpha = alpha;
    screen.changed = true;
  }

  end() {
    this.#ring.destroy();
    screen.changed = true;
  }

  #draw(radius: number) {
    this.#radius = radius;
    const arc = () => this.#ring.arc(0, 0, radius, 0, 2 * Math.PI - GAP);
    this.#ring.clear();
    arc().stroke({ width: LINE + 4, color: 0x000000, alpha: 0.55, cap: 'round' });
    arc().stroke({ width: LINE, color: 0xffffff, cap: 'round' });
  }
}
