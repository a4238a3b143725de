import { BLAZE, BURST, EMBER, PLATE, SOOT, SPARK, SPLINTER, WAVE } from '../../battle/presentation/effects/sparkLooks.ts';
import { MCComponent } from '../../core/clips/MCComponent.ts';
import { Emitter } from '../../engine/animation/Emitter.ts';
import { type Ease, ease, stopTweens, tween } from '../../engine/animation/tweens.ts';
import { Group } from '../../engine/components/Group.ts';
import { App } from '../../framework/App.ts';
import { breathe } from '../../framework/views/motion.ts';
import { UIUtils } from '../../ui/UIUtils.ts';

/** It is thrown back at once, and rings out. */
const BLOW = { x: 15, rotation: 3, ms: 300, flash: 0.8, flashMs: 130 };
const ringingOut: Ease = (t) => 1 - (1 - t) ** 2 * Math.cos(2.5 * Math.PI * t);
const BODY_UP = 170;
const SMOKE = { clip: 'zd_mc_smoke', y: -150, scaleX: 2.2, scaleY: 2.2 };
const BLAST = { clip: 'zd_mc_blast_big', y: -BODY_UP, scaleX: 1.9, scaleY: 1.9 };
const BANG = 'com_blast_wav';
/** What is left of it is burnt. */
const BURNT = 0.38;

/** The machine on the range: it breathes, rings under each hit, and smokes once it is destroyed. It stands on its own place. */
export class RangeTarget extends Group {
  readonly #body = new Group();
  readonly #sparks = new Emitter();
  #clips: MCComponent[] = [];
  #shine: MCComponent | undefined;
  #smoke: MCComponent | undefined;
  #isWreck = false;

  constructor() {
    super();
    for (const part of [this.#body, this.#sparks]) this.addChild(part);
  }

  /** The machine's `clip` lies over itself, and lights it up when it is hit. */
  show(clip: string, isWreck: boolean): void {
    this.clear();
    const calm = MCComponent.obtain(clip, -1);
    this.#shine = MCComponent.obtain(clip, -1);
    this.#clips = [calm, this.#shine];
    for (const { movieClip } of this.#clips) this.#body.addChild(movieClip);
    Object.assign(this.#shine.movieClip, { blendMode: 'add', alpha: 0 });
    breathe(this.#body);
    this.#burn(isWreck);
  }

  /** Sparks fly from that place on it. */
  hit(x: number, y: number): void {
    const { x: back, rotation, ms, flash, flashMs } = BLOW;
    const shine = this.#shine?.movieClip;
    if (!shine) return;
    stopTweens(this);
    Object.assign(this, { x: back, rotation });
    tween<Group>(this).to({ x: 0, rotation: 0 }, ms, ringingOut);
    stopTweens(shine);
    shine.alpha = flash;
    tween(shine).to({ alpha: 0 }, flashMs, ease.quadOut);
    this.#sparks.emit(SPARK, 12, x, y);
    this.#sparks.emit(SPLINTER, 3, x, y);
  }

  /** It bursts when it was whole until now. */
  set isWreck(isWreck: boolean) {
    if (isWreck === this.#isWreck || !this.#clips.length) return;
    this.#burn(isWreck);
    if (!isWreck) return;
    const sparks = this.#sparks;
    for (const [look, count] of [[BURST, 2], [PLATE, 14], [EMBER, 24]] as const) sparks.emit(look, count, 0, -BODY_UP);
    for (const [look, count] of [[BLAZE, 1], [WAVE, 1]] as const) sparks.emit(look, count, 0, -10);
    for (const delay of [300, 520]) sparks.emit(SOOT, 8, 0, -BODY_UP, delay);
    const { clip, ...place } = BLAST;
    const blast = MCComponent.obtain(clip, 1);
    Object.assign(blast.movieClip, place);
    this.addChild(blast.movieClip);
    App.SoundMgr.playEffectMusic(BANG);
  }

  clear(): void {
    for (const clip of this.#clips) stopTweens(clip.movieClip);
    for (const part of [this, this.#body]) stopTweens(part);
    for (const clip of this.#clips) MCComponent.release(clip);
    this.#clips = [];
    this.#shine = undefined;
    this.#burn(false);
    Object.assign(this, { x: 0, rotation: 0 });
    Object.assign(this.#body, { scaleX: 1, scaleY: 1 });
  }

  #burn(isWreck: boolean) {
    this.#isWreck = isWreck;
    UIUtils.setSaturaRate(this.#body, isWreck, BURNT);
    MCComponent.release(this.#smoke);
    this.#smoke = undefined;
    if (!isWreck) return;
    const { clip, ...place } = SMOKE;
    this.#smoke = MCComponent.obtain(clip, -1);
    Object.assign(this.#smoke.movieClip, place);
    this.addChildAt(this.#smoke.movieClip, 1);
  }
}
