import { Emitter, type ParticleLook } from '../../engine/animation/Emitter.ts';
import { ease, stopTweens, tween } from '../../engine/animation/tweens.ts';
import { Component } from '../../engine/components/Component.ts';
import { Container } from '../../engine/display/Container.ts';
import { UiImage } from '../../engine/components/UiImage.ts';
import { registerSkinClass } from '../../engine/skins/theme.ts';

const SIZE = { width: 720, height: 680, touchEnabled: false, touchChildren: false };
/** Turns about its foot when it jolts. */
const BODY = { x: 360, y: 560, width: 520, height: 560, anchorOffsetX: 260, anchorOffsetY: 560 };
const COGS = [{ x: 138, y: 398, turn: 360 }, { x: 582, y: 398, turn: -360 }];
const COG = { width: 200, height: 200, anchorOffsetX: 100, anchorOffsetY: 100 };
const ROUND_MS = { idle: 14_000, busy: 900 };
const CHIMNEYS = [{ x: 231, y: 52 }, { x: 297, y: 92 }];
const SMOKE: ParticleLook = {
  picture: 'zd_img_puff_png', width: 46, height: 46, colours: [0xe8dccb, 0xcbbfae], ms: [1500, 2400], speed: [46, 84], angle: [-100, -66], growth: 2.4, alpha: 0.4,
};
const PUFF_MS = 420;
/** The belt runs as fast as the prizes on it; after so many pixels it looks the same again. */
const BELT = { x: -20, y: 566 };
const PIECE = { width: 800, height: 130 };
const MARK = 39.8;
/** On wide screens it goes on at both sides, below the slanting ends of the one in the middle. */
const PIECES = [-19, 19, 0].map((marks) => marks * MARK);
const MS_PER_PIXEL = 15;
const JOLT = { from: 0.94, ms: 420 };

/** A machine that builds prizes from drawings, and the belt that takes them away. */
export class GiftWorks extends Component {
  readonly #smoke = new Emitter();
  readonly #cogs = COGS.map(({ x, y }) => Object.assign(new UiImage('ev_cog_png'), COG, { x, y }));
  readonly #body = Object.assign(new UiImage('ev_works_png'), BODY);
  readonly #belt = Object.assign(new Container(), BELT);
  readonly #clock = {};

  constructor() {
    super();
    Object.assign(this, SIZE);
    for (const x of PIECES) this.#belt.addChild(Object.assign(new UiImage('ev_belt_png'), PIECE, { x }));
    for (const part of [...this.#cogs, this.#smoke, this.#body, this.#belt]) this.addChild(part);
  }

  /** It has something to do. */
  jolt(): void {
    for (const [i, cog] of this.#cogs.entries()) {
      stopTweens(cog);
      tween(cog).to({ rotation: cog.rotation + COGS[i].turn }, ROUND_MS.busy, ease.quadOut).call(() => this.#turn(i));
    }
    stopTweens(this.#body);
    tween(this.#body).to({ scaleY: JOLT.from }, JOLT.ms / 4).to({ scaleY: 1 }, JOLT.ms, ease.backOut);
    for (let i = 0; i < 4; i++) this.#puff();
  }

  protected override enteredStage(): void {
    super.enteredStage();
    for (const i of COGS.keys()) this.#turn(i);
    tween(this.#belt, { loop: true }).set({ x: BELT.x }).to({ x: BELT.x - MARK }, MARK * MS_PER_PIXEL);
    tween(this.#clock, { loop: true }).call(() => this.#puff()).wait(PUFF_MS);
  }

  protected override leftStage(): void {
    super.leftStage();
    for (const part of [...this.#cogs, this.#body, this.#belt, this.#clock]) stopTweens(part);
    this.#body.scaleY = 1;
  }

  #turn(i: number) {
    const cog = this.#cogs[i];
    const from = cog.rotation % 360;
    tween(cog, { loop: true }).set({ rotation: from }).to({ rotation: from + COGS[i].turn }, ROUND_MS.idle);
  }

  #puff() {
    for (const { x, y } of CHIMNEYS) this.#smoke.emit(SMOKE, 1, x, y);
  }
}

registerSkinClass('GiftWorks', GiftWorks);
