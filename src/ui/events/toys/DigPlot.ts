/*
 * Shows a plot as untouched sand, as an open hole with a prize, or as a portal, either at once or
 * after a dig. The look is stored first, and `settle` derives the resting state from it, so a dig
 * cut short ends like a whole one. A dig chains its strokes, then uncovers the hole and lets the
 * prize rise.
 */
import { BigNumUtils } from '../../../core/values/BigNumUtils.ts';
import { Emitter, type ParticleLook } from '../../../engine/animation/Emitter.ts';
import { ease } from '../../../engine/animation/tweens.ts';
import { UiImage } from '../../../engine/components/UiImage.ts';
import { registerSkinClass } from '../../../engine/skins/theme.ts';
import type { AwardEntry } from '../../../core/items/Item.ts';
import { ItemConfig } from '../../../core/items/ItemConfig.ts';
import { Toy } from './Toy.ts';

const OPEN = { open: 'ev_plot_open_png', portal: 'ev_plot_portal_png' };
export type DigPlotLook = 'closed' | keyof typeof OPEN;

const GRAINS: ParticleLook = {
  width: 9, height: 7, colours: [0xe8c68a, 0xc99a58, 0xf4dca8], ms: [380, 700], speed: [140, 330], angle: [215, 300], gravity: 900,
};
const SHOVEL = { width: 130, height: 150, anchorOffsetX: 100, anchorOffsetY: 130, x: 76, y: 70, touchEnabled: false, visible: false };
const STROKES = 2;
const STROKE_MS = 330;
const RISE_MS = 260;
const RISE = 46;
const THING = 26;

export interface DigPlot extends Skins.DigPlotSkin {}

/** A plot of sand of 130 × 120, under which something lies. */
export class DigPlot extends Toy {
  #look: DigPlotLook = 'closed';
  readonly #grains = new Emitter();
  readonly #shovel = Object.assign(new UiImage('ev_shovel_png'), SHOVEL);

  constructor() {
    super();
    this.skinName = 'skins.DigPlotSkin';
    this.addChild(this.#grains);
    this.addChild(this.#shovel);
    this.settle();
  }

  show(look: DigPlotLook, award?: AwardEntry): void {
    this.skip();
    this.#take(look, award);
    this.settle();
  }

  /** Opens it with two strokes of the shovel. */
  dig(look: DigPlotLook, award?: AwardEntry): Promise<boolean> {
    // Closing first ends a running dig while its own look is still stored, and covers the sand.
    // The new look is taken after that, so its pictures are set but stay hidden until the last
    // stroke.
    this.show('closed');
    this.#take(look, award);
    return this.play((done) => {
      this.#shovel.visible = true;
      this.#strike(0, done);
    });
  }

  protected override settle(): void {
    this.#shovel.visible = false;
    this.#open();
    // During a dig the portal's light stays off until the movement has ended, as it is switched on
    // here and not in `#open`.
    this.imgLight.visible = this.#look === 'portal';
    this.#raise(this.#look === 'open' ? 1 : 0);
  }

  #take(look: DigPlotLook, award?: AwardEntry) {
    this.#look = look;
    // it comes while the shovel is at work
    this.imgOpen.source = look === 'closed' ? undefined : OPEN[look];
    const item = award && ItemConfig.getData(award.k);
    this.imgThing.source = item?.icon;
    this.labCount.text = award ? BigNumUtils.format(award.v) : '';
  }

  #open() {
    this.imgOpen.visible = this.#look !== 'closed';
    this.imgGround.visible = !this.imgOpen.visible;
  }

  #strike(count: number, done: () => void) {
    let hasThrown = false;
    this.pass(STROKE_MS, (at) => {
      // it comes down into the sand, and lifts it
      const isDown = at >= 0.4;
      // For the first 0.4 of a stroke the shovel sinks from 50 above its place, tilted by 30
      // degrees. Then it stays down and swings from 30 to -20 degrees.
      this.#shovel.y = SHOVEL.y - (isDown ? 0 : 50 * (1 - at / 0.4));
      this.#shovel.rotation = isDown ? 30 - 50 * ease.cubicOut((at - 0.4) / 0.6) : 30;
      if (at < 0.4 || hasThrown) return;
      // The step runs many times in a stroke; this flag lets the grains fly once, when the shovel
      // has come down.
      hasThrown = true;
      this.#grains.emit(GRAINS, 26, SHOVEL.x - 10, SHOVEL.y);
    }, () => {
      if (count + 1 < STROKES) {
        this.#strike(count + 1, done);
        return;
      }
      this.#shovel.visible = false;
      this.#open();
      this.pass(RISE_MS, (at) => this.#raise(ease.backOut(at)), done);
    });
  }

  /** What was found comes out of the hole. */
  #raise(at: number) {
    const isSeen = this.#look === 'open' && at > 0;
    // The prize moves from 72 up to 26 while it grows. `backOut` passes 1 before it returns, so
    // the prize briefly stands higher and larger than at rest. At 0 it is hidden, and `|| 1` keeps
    // its scale from being 0.
    Object.assign(this.imgThing, { visible: isSeen, y: THING + RISE * (1 - at), scaleX: at || 1, scaleY: at || 1 });
    this.labCount.visible = isSeen;
  }
}

registerSkinClass('DigPlot', DigPlot);
