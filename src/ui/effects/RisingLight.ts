import { Emitter, type ParticleLook } from '../../engine/animation/Emitter.ts';
import { ease, stopTweens, tween } from '../../engine/animation/tweens.ts';
import { Group } from '../../engine/components/Group.ts';
import { UiImage } from '../../engine/components/UiImage.ts';

const GLINT = 'kit_img_glint_png';
const SPARK = 'kit_img_spark_png';
const GOLD = [0xfff6d8, 0xffd45f, 0xffa640];
/** From the ground up, quick ones first. */
const STREAK: ParticleLook = {
  picture: SPARK, width: 110, height: 12, colours: GOLD, ms: [380, 760], speed: [420, 1150], angle: [-97, -83], gravity: 500, glows: true, streaks: true,
};
/** Outwards, and down again. */
const SPRAY: ParticleLook = {
  picture: SPARK, width: 60, height: 12, colours: GOLD, ms: [340, 620], speed: [260, 720], angle: [-172, -8], gravity: 1500, glows: true, streaks: true,
};
const MOTE: ParticleLook = {
  picture: GLINT, width: 40, height: 40, colours: GOLD, ms: [520, 1050], speed: [90, 330], angle: [-100, -80], growth: 0.25, glows: true,
};
/** About the feet: who stands there is as wide. */
const PLACES = [-200, -130, -64, 0, 64, 130, 200];
const RING = { flat: 0.3, size: 640, ms: 420, secondMs: 110 };
const PILLAR = { width: 420, height: 700 };
const GLOW = { width: 720, height: 210 };

function light(source: string, width: number, height: number, foot = 0.5) {
  return Object.assign(new UiImage(source), {
    width, height, anchorOffsetX: width / 2, anchorOffsetY: height * foot, alpha: 0, blendMode: 'add' as const, touchEnabled: false,
  });
}

/** Who stands here has become better: light bursts from the ground under him and rises. It has no size and takes no touches. */
export class RisingLight extends Group {
  /** What shines behind him; it may be put there. */
  readonly behind = Object.assign(new Group(), { width: 0, height: 0, touchEnabled: false, touchChildren: false });
  readonly #pillar = light('kit_img_pillar_png', PILLAR.width, PILLAR.height, 0.97);
  readonly #glow = light('com_img_light_png', GLOW.width, GLOW.height);
  readonly #rings = [light('kit_img_ring_png', RING.size, RING.size), light('kit_img_ring_png', RING.size, RING.size)];
  readonly #sparks = new Emitter();

  constructor() {
    super();
    Object.assign(this, { width: 0, height: 0, touchEnabled: false, touchChildren: false });
    for (const part of [this.#pillar, this.#glow]) this.behind.addChild(part);
    this.addChild(this.behind);
    for (const ring of this.#rings) this.addChild(ring);
    this.addChild(this.#sparks);
  }

  play() {
    this.#stop();
    const sparks = this.#sparks;
    tween(this.#glow).set({ alpha: 1, scaleX: 0.35, scaleY: 0.5 }).to({ scaleX: 1, scaleY: 1 }, 90, ease.quadOut).to({ alpha: 0 }, 560, ease.sineIn);
    tween(this.#pillar).set({ alpha: 0.95, scaleX: 0.5, scaleY: 0.15 }).to({ scaleX: 1, scaleY: 1 }, 150, ease.cubicOut)
      .to({ alpha: 0, scaleX: 0.25, scaleY: 1.12 }, 470, ease.sineIn);
    this.#rings.forEach((ring, i) => {
      tween(ring).wait(i * RING.secondMs).set({ alpha: 1 - i * 0.35, scaleX: 0.12, scaleY: 0.12 * RING.flat })
        .to({ scaleX: 1.15, scaleY: 1.15 * RING.flat, alpha: 0 }, RING.ms + i * 80, ease.quadOut);
    });
    sparks.emit(SPRAY, 16, 0, -10);
    PLACES.forEach((x, i) => {
      const delay = 30 + ((i * 3) % PLACES.length) * 38;
      sparks.emit(STREAK, 3, x, -8, delay);
      sparks.emit(MOTE, 2, x * 0.9, -40 - ((i * 97) % 240), delay + 60);
    });
  }

  /** Somebody else stands here. */
  end() {
    this.#stop();
    this.#sparks.clear();
  }

  protected override leftStage() {
    super.leftStage();
    this.#stop();
  }

  #stop() {
    for (const part of [this.#glow, this.#pillar, ...this.#rings]) {
      stopTweens(part);
      part.alpha = 0;
    }
  }
}
