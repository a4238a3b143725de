import type { DisplayObject } from '../engine/display/DisplayObject.ts';
import { ShaderFilter } from '../engine/display/filters.ts';
import { cancel, every } from '../engine/loop.ts';

/**
 * The picture shifted by the way gone so far; what leaves it on one side comes in on the other. Where it
 * stands still its edges stay what they are: the top row is not the bottom one.
 */
const MOVED = `
  vec2 moved(vec2 at, float way, vec2 direction) {
    vec2 to = at - way * direction;
    return mix(1.0 - (ceil(to) - to), at, vec2(equal(to, at)));
  }`;

/** Steps are added up without rounding errors. */
const PARTS = 10_000;

type Uniforms = { time: number; speed: number; sinA?: number; cosA?: number };

/**
 * Draws a picture, which needs a texture of its own, by a shader that reads a running time. The
 * effect's filter takes the place of all others.
 */
export abstract class IEffect {
  target: DisplayObject | undefined;
  uniform: Uniforms | undefined;
  protected abstract readonly _step: number;
  protected abstract readonly _maxTime: number;
  protected timer: number | undefined;

  constructor(target: DisplayObject, shader: string, uniform: Uniforms) {
    this.target = target;
    this.uniform = uniform;
    target.filters = [new ShaderFilter(MOVED + shader, uniform)];
  }

  get speed(): number {
    return this.uniform?.speed ?? 0;
  }

  set speed(value: number) {
    if (this.uniform) this.uniform.speed = value;
  }

  /** Moves the time on at every interval, from where it stands. */
  start(interval: number): void {
    this.stop();
    this.timer = every(interval, this.refreshData, this);
  }

  stop(): void {
    if (this.timer !== undefined) cancel(this.timer);
    this.timer = undefined;
  }

  reset(): void {
    if (this.uniform) this.uniform.time = 0;
  }

  dispose(): void {
    this.stop();
    if (this.target) this.target.filters = undefined;
    this.target = this.uniform = undefined;
  }

  protected refreshData(): void {
    const time = Math.round((this.uniform!.time + this._step) * PARTS) / PARTS;
    if (time >= this._maxTime) this.reset();
    else this.uniform!.time = time;
  }
}

/** A faint shimmer, like light on water. */
export class WaterEffect extends IEffect {
  protected readonly _step = 0.0025;
  protected readonly _maxTime = 10;

  constructor(target: DisplayObject) {
    super(target, `
      vec4 colour(vec2 at) {
        vec2 direction = vec2(cosA, sinA);
        vec4 fast = picture(moved(at, time * speed, direction));
        return fast * picture(moved(at, time * speed * 0.5, direction)) * 0.15;
      }`, { sinA: 0.9, cosA: -1.5, time: 1, speed: 0.2 });
  }

  override start(interval: number): void {
    this.reset();
    super.start(interval);
  }

  override reset(): void {
    if (this.uniform) this.uniform.time = 1;
  }
}

/** Runs the picture past in the direction of `cosA` and `sinA`. */
export class Scroll extends IEffect {
  protected readonly _step = 0.01;
  protected readonly _maxTime = 999;
  #delay = 0;

  constructor(target: DisplayObject) {
    super(target, 'vec4 colour(vec2 at) { return picture(moved(at, time * speed, vec2(cosA, sinA))); }', {
      sinA: 0, cosA: -1, time: 0, speed: 1,
    });
  }

  override start(interval: number): void {
    if (this.timer !== undefined && interval === this.#delay) return;
    this.#delay = interval;
    super.start(interval);
  }
}

/** Runs the picture past to the right; with a speed below 0 to the left. */
export class HorizontalScroll extends IEffect {
  protected readonly _step = 0.01;
  protected readonly _maxTime = 999;

  constructor(target: DisplayObject) {
    super(target, 'vec4 colour(vec2 at) { return picture(moved(at, time * speed, vec2(1.0, 0.0))); }', { time: 0, speed: 1 });
  }

  get isRunning(): boolean {
    return this.timer !== undefined;
  }
}

export class SpecialEffects {
  /** Puts an effect on an object. */
  static createEffects<T extends IEffect>(target: DisplayObject, type: new (target: DisplayObject) => T): T {
    return new type(target);
  }
}
