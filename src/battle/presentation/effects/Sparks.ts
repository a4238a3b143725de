import type { Container } from '../../../engine/display/Container.ts';
import { Emitter, type ParticleLook } from '../../../engine/animation/Emitter.ts';
import type { RoleEntity } from '../units/RoleEntity.ts';
import { EffectEntity } from './EffectEntity.ts';

const PUFF = 'zd_img_puff_png';
/** Upwards, seen from a figure on the ground. */
const UP = [-160, -20] as const;

const SPARK: ParticleLook = {
  width: 24, height: 4, colours: [0xffe9a8, 0xffc04a, 0xff8a2c], ms: [220, 420], speed: [220, 560], angle: [-175, -5],
  gravity: 700, glows: true, streaks: true,
};
const SPLINTER: ParticleLook = {
  width: 13, height: 7, colours: [0x2c2723, 0x4a423a, 0x6d655a], ms: [400, 700], speed: [200, 460], angle: UP, gravity: 1100, streaks: true,
};
const SMOKE: ParticleLook = {
  picture: PUFF, width: 34, height: 30, colours: [0x4a433d, 0x5d554d], ms: [500, 900], speed: [10, 40], angle: UP, gravity: -40,
  growth: 2.2, alpha: 0.5,
};
const GUN_SMOKE: ParticleLook = { ...SMOKE, width: 18, height: 16, colours: [0xcfc4b2, 0xb3a894], ms: [300, 600], alpha: 0.45 };
const DUST: ParticleLook = {
  picture: PUFF, width: 58, height: 34, colours: [0xefe6d8, 0xdccfbc], ms: [400, 750], speed: [40, 130], angle: [-178, -160], gravity: -30,
  growth: 2.4, alpha: 0.85,
};
/** Of who comes from the right. */
const DUST_RIGHT: ParticleLook = { ...DUST, angle: [-20, -2] };
/** Light of a shot or a blow on the ground. */
const FLARE: ParticleLook = { picture: PUFF, width: 150, height: 46, colours: [0xff9a3c], ms: [140, 200], alpha: 0.55, glows: true };
const BLAZE: ParticleLook = { ...FLARE, width: 260, height: 80, ms: [350, 450], alpha: 0.8 };
/** What lies on the ground, under the figures. */
const LOW: ReadonlySet<ParticleLook> = new Set([DUST, DUST_RIGHT, FLARE, BLAZE]);

/** When the fire leaves the muzzle, by action. */
const FIRES_AT: Readonly<Record<string, number>> = { atk: 190, skill: 500 };
const SMOKE_AFTER_MS = 120;
const DUST_MS = 70;
/** From a machine's middle to where its dust rises. */
const TAIL = 46;
/** Under all figures, and over them. */
const [GROUND, AIR] = [-1, 99];

const emitters = new WeakMap<Container, Emitter[]>();

/** The emitters in a layer of figures: a cleared layer gets them again. */
function emittersIn(layer: Container) {
  let pair = emitters.get(layer);
  if (!pair) {
    pair = [GROUND, AIR].map((zIndex) => Object.assign(new Emitter(), { zIndex }));
    emitters.set(layer, pair);
  }
  if (pair[0].parent !== layer) {
    for (const emitter of pair) layer.addChild(emitter);
    layer.sortChildren();
  }
  return pair;
}

/** What fights throw about a figure: smoke and light of its shots, sparks where it is hit, dust where it drives. */
export class Sparks {
  private dust = 0;

  constructor(private readonly role: RoleEntity) {}

  /** It begins an attack. */
  fires(action: string, speed: number) {
    const at = FIRES_AT[action];
    if (at === undefined) return;
    const { x = 0, y = 0 } = EffectEntity.getEffectShowPos(this.role, 'muzzle');
    this.throw(GUN_SMOKE, 3, x, y, at / speed);
    this.throw(FLARE, 1, x, 0, at / speed);
  }

  struck() {
    const { x = 0, y = 0 } = EffectEntity.getEffectShowPos(this.role, 'chest');
    this.throw(SPARK, 9, x, y);
    this.throw(SPLINTER, 4, x, y);
    this.throw(SMOKE, 2, x, y, SMOKE_AFTER_MS);
    this.throw(FLARE, 1, 0, 0);
  }

  falls() {
    const { x = 0, y = 0 } = EffectEntity.getEffectShowPos(this.role, 'chest');
    this.throw(BLAZE, 1, 0, 0);
    this.throw(SPARK, 12, x, y);
    this.throw(SPLINTER, 10, x, y);
    this.throw(SMOKE, 7, x, y);
  }

  /** It is on its way: what doesn't fly whirls up dust. */
  moves(ms: number) {
    this.dust += ms;
    if (this.dust < DUST_MS) return;
    this.dust = 0;
    const { display } = this.role.spine ?? {};
    if (display?.bone('low') || display?.bone('left')) this.throw(this.role.isRightSide ? DUST_RIGHT : DUST, 1, this.role.isRightSide ? TAIL : -TAIL, -8);
  }

  private throw(look: ParticleLook, count: number, x: number, y: number, delay?: number) {
    const { display } = this.role;
    const layer = display.visible && display.stage ? display.parent : undefined;
    if (!layer) return;
    const [ground, air] = emittersIn(layer);
    (LOW.has(look) ? ground : air).emit(look, count, this.role.x + x, this.role.y + y, delay);
  }
}
