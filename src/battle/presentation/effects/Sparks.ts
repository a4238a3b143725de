import { MCComponent } from '../../../core/clips/MCComponent.ts';
import { Emitter, type ParticleLook } from '../../../engine/animation/Emitter.ts';
import type { Container } from '../../../engine/display/Container.ts';
import type { RoleEntity } from '../units/RoleEntity.ts';
import { EffectEntity } from './EffectEntity.ts';
import * as looks from './sparkLooks.ts';

/** When the fire leaves the muzzle, by action. */
const FIRES_AT: Readonly<Record<string, number>> = { atk: 190, skill: 500 };
const SMOKE_AFTER_MS = 120;
/** Where light rises about who gathers power, in its order. */
const CHARGES = [-50, 10, -10, 50, -30, 30];
const FIREBALL = 'zd_mc_blast_big';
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

function throwIn(layer: Container, look: ParticleLook, count: number, x: number, y: number, delay?: number) {
  const [ground, air] = emittersIn(layer);
  (looks.LOW.has(look) ? ground : air).emit(look, count, x, y, delay);
}

/** A machine bursts where it stands: light, fire about its middle, its parts, and smoke that stays. */
export function burst(layer: Container, { x, y, zIndex }: Pick<Container, 'x' | 'y' | 'zIndex'>, middle: number): void {
  const fly = (look: ParticleLook, count: number, up = middle, delay = 0) => throwIn(layer, look, count, x, y + up, delay);
  for (const look of [looks.SCORCH, looks.BLAZE, looks.WAVE]) fly(look, 1, 0);
  const { movieClip } = MCComponent.obtain(FIREBALL, 1);
  layer.addChild(Object.assign(movieClip, { x, y: y + middle, zIndex: zIndex + 1 }));
  layer.sortChildren();
  for (const look of [looks.BURST, looks.GLARE]) fly(look, 1);
  fly(looks.SPARK, 12);
  fly(looks.PLATE, 7);
  fly(looks.EMBER, 6, middle, 90);
  // earlier it would be a black hole in the fire
  fly(looks.SOOT, 5, middle, 300);
  fly(looks.SOOT, 4, -20, 520);
}

/** What fights throw about a figure: smoke and light of its shots, sparks where it is hit, dust where it drives. */
export class Sparks {
  private dust = 0;

  constructor(private readonly role: RoleEntity) {}

  /** It begins an attack. */
  fires(action: string, speed: number) {
    const at = FIRES_AT[action] / speed;
    if (!at) return;
    const { x = 0, y = 0 } = EffectEntity.getEffectShowPos(this.role, 'muzzle');
    if (action === 'skill') this.gathers(x, y, at);
    this.throw(looks.GUN_SMOKE, 3, x, y, at);
    this.throw(looks.FLARE, 1, x, 0, at);
  }

  struck(isHard: boolean) {
    const { x = 0, y = 0 } = EffectEntity.getEffectShowPos(this.role, 'chest');
    this.throw(looks.IMPACT, 1, x, y);
    this.throw(looks.SPARK, 9, x, y);
    this.throw(looks.SPLINTER, 4, x, y);
    this.throw(looks.SMOKE, 2, x, y, SMOKE_AFTER_MS);
    this.throw(looks.FLARE, 1, 0, 0);
    if (!isHard) return;
    this.flashes(x, y);
    this.throw(looks.NEEDLE, 14, x, y);
    this.throw(looks.PLATE, 2, x, y);
  }

  falls() {
    const { role, layer } = this;
    if (layer) burst(layer, { x: role.x, y: role.y, zIndex: role.display.zIndex }, EffectEntity.getEffectShowPos(role, 'chest').y ?? 0);
  }

  /** It is on its way: what doesn't fly whirls up dust. */
  moves(ms: number) {
    this.dust += ms;
    if (this.dust < DUST_MS) return;
    this.dust = 0;
    const { display } = this.role.spine ?? {};
    if (!display?.bone('low') && !display?.bone('left')) return;
    if (this.role.isRightSide) this.throw(looks.DUST_RIGHT, 1, TAIL, -8);
    else this.throw(looks.DUST, 1, -TAIL, -8);
  }

  /** Power comes together before a skill, and leaves with a blow that the ground feels. */
  private gathers(x: number, y: number, at: number) {
    CHARGES.forEach((place, turn) => this.throw(looks.CHARGE, 3, place, 0, (turn * at * 0.8) / CHARGES.length));
    this.throw(looks.WAVE, 1, 0, 0);
    this.throw(looks.WAVE, 1, 0, 0, at);
    this.flashes(x, y, at);
  }

  private flashes(x: number, y: number, delay?: number) {
    this.throw(looks.BURST, 1, x, y, delay);
    this.throw(looks.GLARE, 1, x, y, delay);
  }

  private throw(look: ParticleLook, count: number, x: number, y: number, delay?: number) {
    const { role, layer } = this;
    if (layer) throwIn(layer, look, count, role.x + x, role.y + y, delay);
  }

  /** Where the figures stand, while this one can be seen. */
  private get layer() {
    const { display } = this.role;
    return display.visible && display.stage ? display.parent : undefined;
  }
}
