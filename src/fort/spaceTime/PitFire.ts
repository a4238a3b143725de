import { MCComponent } from '../../core/clips/MCComponent.ts';
import { Emitter, type ParticleLook } from '../../engine/animation/Emitter.ts';
import { Group } from '../../engine/components/Group.ts';
import { random } from '../../engine/loop.ts';
import { App } from '../../framework/App.ts';

const EMBER: ParticleLook = {
  picture: 'kit_img_glint_png', width: 16, height: 16, colours: [0xffd45f, 0xffa640, 0xff7a2f], ms: [1800, 3400], speed: [50, 130], angle: [-110, -70],
  growth: 0.4, glows: true,
};
const EMBERS = { every: 260, width: 620, count: 2 };
/** Seen from where the giant stands: his furnace, and the chimneys on his back. */
const FURNACE = { clip: 'zd_mc_fire', x: -10, y: -170, scale: 0.86 };
const CHIMNEYS = [{ x: -64, y: -506 }, { x: 76, y: -512 }, { x: 132, y: -466 }].map((place) => ({ ...place, clip: 'zd_mc_smoke', scale: 0.55 }));

/** The fire within the giant and his pit: it burns as long as he lives. */
export class PitFire extends Group {
  readonly #embers = new Emitter();
  #clips: MCComponent[] = [];
  #burns = false;

  constructor() {
    super();
    Object.assign(this, { width: 0, height: 0, touchEnabled: false, touchChildren: false });
    this.addChild(this.#embers);
  }

  burn(burns: boolean): void {
    if (burns === this.#burns) return;
    this.#burns = burns;
    App.TimerMgr.remove(this.#rise, this);
    for (const clip of this.#clips) MCComponent.release(clip);
    this.#clips = [];
    if (!burns) return;
    this.#clips = [FURNACE, ...CHIMNEYS].map(({ clip, x, y, scale }) => {
      const player = MCComponent.obtain(clip, -1);
      this.addChild(Object.assign(player.movieClip, { x, y, scaleX: scale, scaleY: scale }));
      return player;
    });
    App.TimerMgr.doTimer(EMBERS.every, 0, this.#rise, this);
  }

  protected override leftStage(): void {
    super.leftStage();
    this.burn(false);
  }

  #rise() {
    this.#embers.emit(EMBER, EMBERS.count, (random() - 0.5) * EMBERS.width, 0);
  }
}
