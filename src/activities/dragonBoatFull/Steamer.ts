/*
 * Draws the steamer and plays its show: the chosen fillings fly into the baskets, these leap and
 * puff, and rice comes out. `wrap` makes a hidden image for each part and then places them anew on
 * every step from the elapsed time alone. `#flying` keeps these images so that `settle` can remove
 * them. The promise tells the page whether the awards may be shown. Apart from that, a looped
 * tween puffs steam while the steamer is on the stage.
 */
import { Emitter, type ParticleLook } from '../../engine/animation/Emitter.ts';
import { ease, stopTweens, tween } from '../../engine/animation/tweens.ts';
import { UiImage } from '../../engine/components/UiImage.ts';
import { random } from '../../engine/loop.ts';
import { registerSkinClass } from '../../engine/skins/theme.ts';
import { math } from '../../framework/data/math.ts';
import { Toy } from '../../ui/events/toys/Toy.ts';

const SIZE = { width: 400, height: 290, touchEnabled: false, touchChildren: false };
/** It stands on its foot, and the rice lies left of the lid. */
const FOOT = { x: 200, y: 286, anchorOffsetX: 200, anchorOffsetY: 286 };
const TOP = { y: 120, x: [80, 125, 165, 210] };
const STEAM: ParticleLook = {
  picture: 'ev_img_steam_png',
  width: 90, height: 90, colours: [0xffffff], ms: [1500, 2400], speed: [46, 90], angle: [-104, -72], growth: 2.6, alpha: 0.2,
};
const PUFF_MS = 140;
const BURST = 4;
const GLINTS: ParticleLook = {
  picture: 'kit_img_glint_png', width: 40, height: 40, colours: [0xfff6d8, 0xffd45f], ms: [320, 620], speed: [90, 320], angle: [-165, -15], gravity: 500, glows: true,
};
/** Into the middle of the baskets; out of them leaps what is done. */
const MOUTH = { x: 146, y: 120 };
const WRAP = { flyMs: 380, apartMs: 70, high: 110, size: 0.45, ms: 1050 };
/**
 * The last of five pieces starts at 430 + 4 * 40 = 590 ms and lands at 1010, within the 1050 of
 * `WRAP.ms`. With more than six pieces, or longer gaps, the run would end before the last one has
 * landed.
 */
const RICE = { source: 'ev_coin_boats_png', size: 100, from: 430, ms: 420, apartMs: 40, up: 165, apart: 74, turn: 16 };

/**
 * The share of a part's own time that has passed, 0 before its start and 1 after its end. The
 * second filling starts at 70 ms and flies for 380, so at 260 ms it is at 0.5.
 */
const progress = (ms: number, from: number, length: number) => math.clamp((ms - from) / length, 0, 1);

/** A bowl's filling, and where it stands on the stage. */
export interface Ingredient {
  source: string;
  x: number;
  y: number;
  width: number;
  height: number;
}

/** Hot baskets full of rice in leaves. */
export class Steamer extends Toy {
  readonly #steam = new Emitter();
  readonly #baskets = Object.assign(new UiImage('ev_steamer_png'), FOOT);
  /**
   * Merely a handle for the puffing loop, so that this can be stopped apart from the baskets'
   * tweens.
   */
  readonly #idle = {};
  /** What flies in and what leaps out, while it is at work. */
  #flying: UiImage[] = [];

  constructor() {
    super();
    Object.assign(this, SIZE);
    this.addChild(this.#baskets);
    this.addChild(this.#steam);
  }

  /** The fillings leap in, it boils over, and out comes rice in leaves. */
  wrap(fillings: readonly Ingredient[], count: number): Promise<boolean> {
    return this.play((done) => {
      const into = fillings.map(({ source, x, y, width, height }) => (
        { from: this.fromStage(x, y), part: this.#fly(source, width, height) }
      ));
      const out = Array.from({ length: count }, () => this.#fly(RICE.source, RICE.size, RICE.size));
      let isBoiling = false;
      this.pass(WRAP.ms, (at) => {
        const ms = at * WRAP.ms;
        for (const [i, { from, part }] of into.entries()) {
          const way = progress(ms, i * WRAP.apartMs, WRAP.flyMs);
          const scale = 1 - (1 - WRAP.size) * way;
          Object.assign(part, {
            x: from.x + (MOUTH.x - from.x) * way, y: from.y + (MOUTH.y - from.y) * ease.sineIn(way) - Math.sin(way * Math.PI) * WRAP.high,
            scaleX: scale, scaleY: scale, visible: way < 1,
          });
        }
        for (const [i, part] of out.entries()) {
          const way = progress(ms, RICE.from + i * RICE.apartMs, RICE.ms);
          // Counted from the middle: five pieces get -2 to 2 and land 74 pixels apart, the
          // outermost 36 pixels lower than the middle one and turned by 32 degrees. A single piece
          // gets 0 and goes straight up.
          const side = i - (count - 1) / 2;
          const scale = 0.3 + 0.9 * ease.backOut(way);
          Object.assign(part, {
            x: MOUTH.x + side * RICE.apart * way, y: MOUTH.y - (RICE.up - Math.abs(side) * 18) * ease.backOut(way),
            scaleX: scale, scaleY: scale, rotation: side * RICE.turn * way, visible: way > 0,
          });
        }
        // Boils once a run, on the first step at or after 430 ms, which is when the first piece
        // leaps out.
        if (isBoiling || ms < RICE.from) return;
        isBoiling = true;
        this.#boil();
      }, done);
    });
  }

  protected override settle(): void {
    for (const part of this.#flying) part.removeSelf();
    this.#flying = [];
  }

  protected override enteredStage(): void {
    super.enteredStage();
    tween(this.#idle, { loop: true }).call(() => this.#steam.emit(STEAM, 1, TOP.x[Math.floor(random() * TOP.x.length)], TOP.y)).wait(PUFF_MS);
  }

  protected override leftStage(): void {
    super.leftStage();
    stopTweens(this.#idle);
    // Leaving in the middle of a leap would keep the baskets squashed, so the tween is stopped
    // first and the scale then set back.
    stopTweens(this.#baskets);
    Object.assign(this.#baskets, { scaleX: 1, scaleY: 1 });
  }

  #fly(source: string, width: number, height: number) {
    const part = Object.assign(new UiImage(source), { width, height, anchorOffsetX: width / 2, anchorOffsetY: height / 2, visible: false });
    this.#flying.push(part);
    return this.addChild(part);
  }

  /** It leaps on the fire: more rice is done. */
  #boil() {
    for (const x of TOP.x) this.#steam.emit(STEAM, BURST, x, TOP.y);
    this.#steam.emit(GLINTS, 16, MOUTH.x, MOUTH.y);
    stopTweens(this.#baskets);
    tween(this.#baskets).to({ scaleX: 1.06, scaleY: 0.92 }, 80).to({ scaleX: 0.96, scaleY: 1.07 }, 110, ease.quadOut).to({ scaleX: 1, scaleY: 1 }, 180, ease.backOut);
  }
}

registerSkinClass('Steamer', Steamer);
