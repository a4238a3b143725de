import { Container as View, Sprite, Texture as PixiTexture } from 'pixi.js';
import { DisplayObject } from '../display/DisplayObject.ts';
import { screen } from '../display/own.ts';
import { type Texture, textureGone, type TextureUser } from '../display/Texture.ts';
import { uiHooks } from '../hooks.ts';
import { now, random } from '../loop.ts';
import { onReset } from '../reset.ts';
import { frameSteps } from './frameSteps.ts';

type Range = readonly [least: number, most: number];

/** One kind of particles. Each takes its own values from the ranges. */
export interface ParticleLook {
  /** A picture's key; without one it is a plain rectangle. */
  picture?: string;
  width: number;
  height: number;
  colours: readonly number[];
  /** Milliseconds that it lives. */
  ms: Range;
  /** Pixels a second, and where to: degrees clockwise from the right. */
  speed?: Range;
  angle?: Range;
  /** Pixels a second, each second. */
  gravity?: number;
  /** How many times as large it is at its end. */
  growth?: number;
  alpha?: number;
  /** It adds light to what lies below. */
  glows?: boolean;
  /** It lies along its way, as sparks do. */
  streaks?: boolean;
  /** Degrees a second that it turns, either way. */
  spin?: number;
}

interface Particle {
  readonly sprite: Sprite;
  look: ParticleLook;
  /** Below 0 it has not begun. */
  age: number;
  ms: number;
  speedX: number;
  speedY: number;
  /** Radians a second. */
  spin: number;
  /** Against the size that its look names. */
  size: number;
  scaleX: number;
  scaleY: number;
}

/** What comes beyond that is left out: nobody counts splinters. */
const MOST = 160;
/** Frames that took longer move particles no further than this. */
const LONGEST_STEP = 100;
const FADE_FROM = 0.35;

const working = new Set<Emitter>();
const between = ([least, most]: Range) => least + (most - least) * random();

/** Throws sparks, splinters and smoke. It has no size and takes no touches. */
export class Emitter extends DisplayObject implements TextureUser {
  readonly #solid = new View();
  readonly #glowing = new View();
  readonly #textures = new Map<string, Texture | undefined>();
  readonly #living: Particle[] = [];
  readonly #free: Particle[] = [];
  #last = 0;

  constructor() {
    const view = new View();
    super(view);
    this.#glowing.blendMode = 'add';
    view.addChild(this.#solid, this.#glowing);
  }

  /** How many there are now. */
  get count() {
    return this.#living.length;
  }

  /** Throws some from a place in its own space, `delay` milliseconds from now. */
  emit(look: ParticleLook, count: number, x: number, y: number, delay = 0) {
    if (!this.stage) return;
    if (!working.has(this)) this.#last = now();
    working.add(this);
    const texture = this.#textureOf(look.picture);
    for (let i = 0; i < count && this.#living.length < MOST; i++) this.#start(look, texture, x, y, delay);
  }

  /** For the frame: moves on to `time`. */
  advance(time: number) {
    const ms = Math.min(time - this.#last, LONGEST_STEP);
    this.#last = time;
    for (let i = this.#living.length - 1; i >= 0; i--) {
      const particle = this.#living[i];
      particle.age += ms;
      if (particle.age < particle.ms) move(particle, ms / 1000);
      else this.#end(i);
    }
    if (!this.#living.length) working.delete(this);
    screen.changed = true;
  }

  /** What is on its way ends here. */
  clear() {
    while (this.#living.length) this.#end(this.#living.length - 1);
    working.delete(this);
    for (const texture of this.#textures.values()) texture?.removeUser(this);
    this.#textures.clear();
  }

  [textureGone]() {
    this.clear();
  }

  protected override leftStage() {
    super.leftStage();
    this.clear();
  }

  #start(look: ParticleLook, texture: PixiTexture, x: number, y: number, delay: number) {
    const particle = this.#free.pop() ?? {
      sprite: new Sprite({ anchor: 0.5 }), look, age: 0, ms: 0, speedX: 0, speedY: 0, spin: 0, size: 1, scaleX: 1, scaleY: 1,
    };
    const angle = (between(look.angle ?? [0, 360]) * Math.PI) / 180;
    const speed = between(look.speed ?? [0, 0]);
    particle.look = look;
    particle.age = -delay;
    particle.ms = between(look.ms);
    particle.speedX = Math.cos(angle) * speed;
    particle.speedY = Math.sin(angle) * speed;
    particle.size = 0.75 + random() * 0.5;
    dress(particle, texture);
    const { sprite } = particle;
    sprite.position.set(x, y);
    particle.spin = look.spin ? ((random() * 2 - 1) * look.spin * Math.PI) / 180 : 0;
    sprite.rotation = look.streaks ? angle : particle.spin;
    sprite.tint = look.colours[Math.floor(random() * look.colours.length)];
    sprite.visible = false;
    (look.glows ? this.#glowing : this.#solid).addChild(sprite);
    this.#living.push(particle);
  }

  #end(index: number) {
    const particle = this.#living[index];
    this.#living[index] = this.#living.at(-1)!;
    this.#living.pop();
    particle.sprite.removeFromParent();
    this.#free.push(particle);
  }

  /** When a picture comes later than its particles, they get it on their way. */
  #textureOf(key: string | undefined) {
    if (!key) return PixiTexture.WHITE;
    if (!this.#textures.has(key)) {
      this.#textures.set(key, undefined);
      uiHooks.fetchAsset(key, undefined, (texture) => {
        if (!this.stage || this.#textures.get(key)) return;
        texture?.addUser(this);
        this.#textures.set(key, texture);
        for (const particle of this.#living) if (texture && particle.look.picture === key) dress(particle, texture.pixi);
      });
    }
    return this.#textures.get(key)?.pixi ?? PixiTexture.EMPTY;
  }
}

function dress(particle: Particle, texture: PixiTexture) {
  const { sprite, look, size } = particle;
  sprite.texture = texture;
  particle.scaleX = (look.width * size) / (texture.width || 1);
  particle.scaleY = (look.height * size) / (texture.height || 1);
  // a picture that has come just now is drawn before it next moves
  sprite.scale.set(particle.scaleX, particle.scaleY);
}

function move(particle: Particle, seconds: number) {
  const { sprite, look, age, ms, scaleX, scaleY } = particle;
  if (age < 0) return;
  sprite.visible = true;
  particle.speedY += (look.gravity ?? 0) * seconds;
  sprite.x += particle.speedX * seconds;
  sprite.y += particle.speedY * seconds;
  if (look.streaks) sprite.rotation = Math.atan2(particle.speedY, particle.speedX);
  else if (particle.spin) sprite.rotation += particle.spin * seconds;
  const part = age / ms;
  const growth = 1 + ((look.growth ?? 1) - 1) * part;
  sprite.scale.set(scaleX * growth, scaleY * growth);
  sprite.alpha = (look.alpha ?? 1) * Math.min(1, (1 - part) / (1 - FADE_FROM));
}

frameSteps.particles = (time) => {
  for (const emitter of working) emitter.advance(time);
};

onReset(() => working.clear());
