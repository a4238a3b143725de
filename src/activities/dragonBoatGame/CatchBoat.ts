/*
 * Moves the player's boat frame by frame while it is on the stage. `steer` sets just a goal and
 * the side to look to; `#move` then brings the position towards that goal, derives a smoothed
 * speed from the way covered, and lets the hull's tilt, the oars and the wake follow that speed.
 * `showBomb` and `showPoints` each put up a tip that floats upwards for a moment, and a new tip
 * replaces the one before.
 */
import { Emitter, type ParticleLook } from '../../engine/animation/Emitter.ts';
import { Component } from '../../engine/components/Component.ts';
import type { DisplayObject } from '../../engine/display/DisplayObject.ts';
import type { UiImage } from '../../engine/components/UiImage.ts';
import { now, offFrame, onFrame } from '../../engine/loop.ts';
import { registerSkinClass } from '../../engine/skins/theme.ts';
import { math } from '../../framework/data/math.ts';

/** Where it may be, and where a game begins. */
const SHORE = { left: -5, right: 385 };
const START = 186;
/** It has gone most of its way after that; longer frames count no more than `LONGEST_MS`. */
const GLIDE_MS = 55;
const LONGEST_MS = 100;
/** Degrees for each pixel a millisecond; waves; oars. */
const LEAN = 5;
const WAVES = { ms: 620, angle: 1.4 };
const OARS = { angle: 28, idle: 0.0016, row: 0.014, apart: 0.5 };
const TURN_MS = 45;
/** A bomb shakes it. */
const JOLT = { ms: 160, angle: 11, beat: 26 };
/** What was caught stands over it for a moment. */
const TIP = { ms: 800, top: -50 };
const DIGITS = ['', ...Array.from({ length: 9 }, (_, i) => `xzlx_img_jf${i + 1}_png`)];
const ZERO = 'xzlx_img_jf20_png';
const GLINTS: ParticleLook = {
  picture: 'kit_img_glint_png', width: 26, height: 26, colours: [0xfff0b0, 0xffd45f, 0xffffff], ms: [300, 620], speed: [60, 230], angle: [-160, -20], gravity: 320, glows: true,
};
const WAKE: ParticleLook = {
  width: 5, height: 5, colours: [0xe8fbff, 0xbfeef0], ms: [220, 420], speed: [40, 130], angle: [-150, -30], gravity: 420, alpha: 0.8,
};
const WAKE_FROM = 0.35;

export interface CatchBoat extends Skins.CatchBoatSkin {}

/** The player's boat: it glides to where it is steered, leans into its way, and its oars row. */
export class CatchBoat extends Component {
  readonly #glints = new Emitter();
  readonly #oars: UiImage[];
  #goal = START;
  #speed = 0;
  #stroke = 0;
  /** 1: it looks to the left. */
  #side = 1;
  #turned = 1;
  #last = 0;
  #jolt = 0;
  #tip: DisplayObject | undefined;
  #tipFrom = 0;
  #tipMs = 0;

  constructor() {
    super();
    this.skinName = 'skins.CatchBoatSkin';
    this.#oars = this.grpOars.children as UiImage[];
    this.addChild(this.#glints);
  }

  /** Where a game begins. */
  begin(): void {
    // The goal is set along with `x`; otherwise the boat would glide back to where it was last
    // steered.
    this.x = this.#goal = START;
    this.#speed = this.#jolt = 0;
    this.#showTip(undefined, 0);
  }

  steer(step: number): void {
    // Steps add to the goal and not to the present position, so quick steps add up while the boat
    // still glides. The goal stays within -5 and 385.
    this.#goal = math.clamp(this.#goal + step, SHORE.left, SHORE.right);
    this.#side = step < 0 ? 1 : -1;
  }

  showBomb(): void {
    this.#showTip(this.graTip1, -18);
    this.#jolt = 1;
  }

  showPoints(points: number): void {
    // The last two digits are shown: 5 leaves the tens without a picture, and 20 gives a 2 and the
    // picture in `ZERO`, since index 0 of `DIGITS` names none.
    const tens = Math.floor(points / 10) % 10;
    this.oneNum.source = DIGITS[tens];
    this.twoNum.source = DIGITS[points % 10] || ZERO;
    this.#showTip(this.graTip2, 0);
    this.#glints.emit(GLINTS, 9, this.boatImg.width / 2, this.boatImg.height / 2);
  }

  protected override enteredStage(): void {
    super.enteredStage();
    this.#last = now();
    onFrame(this.#move, this);
  }

  protected override leftStage(): void {
    super.leftStage();
    offFrame(this.#move, this);
  }

  #showTip(tip: DisplayObject | undefined, from: number) {
    this.graTip1.visible = this.graTip2.visible = false;
    this.#tip = tip;
    this.#tipFrom = from;
    this.#tipMs = 0;
    if (tip) Object.assign(tip, { visible: true, y: from });
  }

  #move() {
    const time = now();
    const ms = Math.min(time - this.#last, LONGEST_MS);
    this.#last = time;
    // With no time passed, the division for the speed below would be 0 / 0, and the NaN would stay
    // in `#speed` from then on.
    if (!ms) return;
    const { x } = this;
    // What is left of the way shrinks exponentially, so the glide doesn't depend on the frame
    // rate: of 100 pixels about 37 are left after 55 ms and 14 after 110. Below 0.3 pixels the
    // boat snaps to its goal.
    const rest = (x - this.#goal) * Math.exp(-ms / GLIDE_MS);
    this.x = Math.abs(rest) < 0.3 ? this.#goal : this.#goal + rest;
    // Follows the actual speed with some delay, so that the tilt doesn't jerk at each step; the
    // cap of 1 keeps a long frame from overshooting.
    this.#speed += ((this.x - x) / ms - this.#speed) * Math.min(1, ms / 60);
    this.#row(ms, time);
    if (this.#tip) this.#float(this.#tip, ms);
  }

  #row(ms: number, time: number) {
    const { grpHull } = this;
    const pace = Math.abs(this.#speed);
    this.#turned += (this.#side - this.#turned) * Math.min(1, ms / TURN_MS);
    grpHull.scaleX = this.#turned;
    grpHull.rotation = this.#speed * LEAN + Math.sin(time / WAVES.ms) * WAVES.angle + this.#jolt * Math.sin(time / JOLT.beat) * JOLT.angle;
    this.#jolt *= Math.exp(-ms / JOLT.ms);
    this.#stroke += ms * (OARS.idle + pace * OARS.row);
    for (let i = 0; i < this.#oars.length; i++) this.#oars[i].rotation = Math.sin(this.#stroke + i * OARS.apart) * OARS.angle;
    // Speed is in pixels per millisecond. The spray starts behind the boat: on the way to the
    // right, 50 pixels left of its middle.
    if (pace > WAKE_FROM) this.#glints.emit(WAKE, 1, this.boatImg.width / 2 - Math.sign(this.#speed) * 50, this.boatImg.height);
  }

  #float(tip: DisplayObject, ms: number) {
    this.#tipMs += ms;
    tip.y = this.#tipFrom + (TIP.top - this.#tipFrom) * Math.min(1, this.#tipMs / TIP.ms);
    if (this.#tipMs >= TIP.ms) this.#showTip(undefined, 0);
  }
}

registerSkinClass('CatchBoat', CatchBoat);
