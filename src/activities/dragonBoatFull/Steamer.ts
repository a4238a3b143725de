import { Emitter, type ParticleLook } from '../../engine/animation/Emitter.ts';
import { ease, stopTweens, tween } from '../../engine/animation/tweens.ts';
import { Component } from '../../engine/components/Component.ts';
import { UiImage } from '../../engine/components/UiImage.ts';
import { random } from '../../engine/loop.ts';
import { registerSkinClass } from '../../engine/skins/theme.ts';

const SIZE = { width: 400, height: 290, touchEnabled: false };
/** It stands on its foot, and the rice lies left of the lid. */
const FOOT = { x: 200, y: 286, anchorOffsetX: 200, anchorOffsetY: 286 };
const TOP = { y: 120, x: [80, 125, 165, 210] };
const STEAM: ParticleLook = {
  picture: 'ev_img_steam_png',
  width: 90, height: 90, colours: [0xffffff], ms: [1500, 2400], speed: [46, 90], angle: [-104, -72], growth: 2.6, alpha: 0.2,
};
const PUFF_MS = 140;
const BURST = 4;

/** Hot baskets full of rice in leaves. */
export class Steamer extends Component {
  readonly #steam = new Emitter();
  readonly #baskets = Object.assign(new UiImage('ev_steamer_png'), FOOT);
  readonly #idle = {};

  constructor() {
    super();
    Object.assign(this, SIZE);
    this.addChild(this.#baskets);
    this.addChild(this.#steam);
  }

  /** It leaps on the fire: more rice is done. */
  boil(): void {
    for (const x of TOP.x) this.#steam.emit(STEAM, BURST, x, TOP.y);
    stopTweens(this.#baskets);
    tween(this.#baskets).to({ scaleX: 1.06, scaleY: 0.92 }, 80).to({ scaleX: 0.96, scaleY: 1.07 }, 110, ease.quadOut).to({ scaleX: 1, scaleY: 1 }, 180, ease.backOut);
  }

  protected override enteredStage(): void {
    super.enteredStage();
    tween(this.#idle, { loop: true }).call(() => this.#steam.emit(STEAM, 1, TOP.x[Math.floor(random() * TOP.x.length)], TOP.y)).wait(PUFF_MS);
  }

  protected override leftStage(): void {
    super.leftStage();
    stopTweens(this.#idle);
    stopTweens(this.#baskets);
    Object.assign(this.#baskets, { scaleX: 1, scaleY: 1 });
  }
}

registerSkinClass('Steamer', Steamer);
