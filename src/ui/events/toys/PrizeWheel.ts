import { BigNumUtils } from '../../../core/values/BigNumUtils.ts';
import { ease, stopTweens, tween } from '../../../engine/animation/tweens.ts';
import { Container } from '../../../engine/display/Container.ts';
import { UiImage } from '../../../engine/components/UiImage.ts';
import { registerSkinClass } from '../../../engine/skins/theme.ts';
import { Label } from '../../../engine/text/Label.ts';
import { type AwardEntry, ItemType } from '../../../core/items/Item.ts';
import { ItemConfig } from '../../../core/items/ItemConfig.ts';
import { Click } from '../../../framework/behaviors/Click.ts';
import { qualityFrames } from '../../icons/qualityFrames.ts';
import { type Rhythm, rushing } from './rhythms.ts';
import { RunningLight } from './RunningLight.ts';
import { Toy } from './Toy.ts';

const SIZE = 688;
const MIDDLE = SIZE / 2;
/** By the number of fields: the wheel, how wide the light on a field is, and how large the prizes are. */
const WHEELS = {
  10: { picture: 'ev_wheel_png', light: 180, far: 208, size: 92, lit: 112 },
  12: { picture: 'ev_wheel12_png', light: 149, far: 214, size: 82, lit: 98 },
};
const COUNT = { size: 20, bold: true, stroke: 2, strokeColor: 0x17100b, textAlign: 'center' as const, width: 120, x: -60, y: 34 };
/** Amounts are never smaller than this, however small the wheel is. */
const SMALLEST = 17;
const MARK = { width: 104, height: 30, x: -52, y: 32, touchEnabled: false };
const TAG = { y: -66, touchEnabled: false };
/** Half its width, and how far it moves outwards, away from the number above it. */
const TAG_X = { half: 28, out: 28 };
const LIGHT = { height: 196, anchorOffsetY: 284, x: MIDDLE, y: MIDDLE, visible: false, touchEnabled: false };
const FADE_MS = 150;
/** A light on the prize, and on the lamps of the rim before it. */
const GLOWS = [{ size: 300, far: 215, degrees: 0 }, ...[-24, -12, 0, 12, 24].map((degrees) => ({ size: 74, far: 305, degrees }))];
/** While the light runs all other prizes wait in the dark; the middle glows. */
const DIM = 0.4;
const CORE = { width: 330, height: 330, x: MIDDLE - 165, y: MIDDLE - 165, alpha: 0.6, blendMode: 'add' as const, touchEnabled: false };
const USUAL = rushing(240, 2200, 3000);
/** Whole turns before it slows down. */
const TURNS = 4;
const TURN_MS = 4200;

/** Clockwise from the top. */
const pointX = (degrees: number, far: number) => Math.sin((degrees * Math.PI) / 180) * far;
const pointY = (degrees: number, far: number) => -Math.cos((degrees * Math.PI) / 180) * far;

export interface WheelPrize extends AwardEntry {
  /** A picture that stands in place of its amount. */
  mark?: string;
  /** One above it, for the best. */
  tag?: string;
}

interface Field {
  light: UiImage;
  prize: Container;
  /** Heroes stand in theirs: their pictures end at its edge. */
  frame: UiImage;
  icon: UiImage;
  count: Label;
  mark: UiImage;
  tag: UiImage;
}

/**
 * A wheel of ten prizes, or of twelve (`fields="12"`), 688 wide. Either a light runs around it and rests on one (`run`),
 * or the wheel turns and brings it to the top (`turn`); the prizes stay upright.
 */
export class PrizeWheel extends Toy {
  /** A tap on a prize. */
  onPrize: ((index: number) => unknown) | undefined;
  readonly #rim = Object.assign(new UiImage(), {
    width: SIZE, height: SIZE, anchorOffsetX: MIDDLE, anchorOffsetY: MIDDLE, x: MIDDLE, y: MIDDLE, touchEnabled: false,
  });
  readonly #grpLights = new Container();
  readonly #grpPrizes = new Container();
  #look = WHEELS[10];
  #fields: Field[] = [];
  readonly #glow = Object.assign(new Container(), { x: MIDDLE, y: MIDDLE, visible: false });
  readonly #core = Object.assign(new UiImage('com_img_light_png'), CORE);
  #light = new RunningLight(0, () => {});
  readonly #pointer = Object.assign(new UiImage('ev_img_pointer_png'), { x: MIDDLE - 32, y: -20, visible: false, touchEnabled: false });
  #lit = -1;
  #angle = 0;
  /** What the turning wheel brings to the top. */
  #target = -1;

  constructor() {
    super();
    Object.assign(this, { width: SIZE, height: SIZE });
    this.addChild(this.#rim);
    this.addChild(this.#grpLights);
    for (const { size, far, degrees } of GLOWS) {
      const [x, y] = [pointX(degrees, far), pointY(degrees, far)];
      this.#glow.addChild(Object.assign(new UiImage('com_img_light_png'), { width: size, height: size, x: x - size / 2, y: y - size / 2, blendMode: 'add' }));
    }
    for (const part of [this.#glow, this.#core, this.#grpPrizes, this.#pointer]) this.addChild(part);
    this.fields = 10;
  }

  set fields(count: keyof typeof WHEELS) {
    this.skip();
    this.#look = WHEELS[count];
    const { picture, light: width } = this.#look;
    this.#rim.source = picture;
    this.#grpLights.removeChildren();
    this.#grpPrizes.removeChildren();
    this.#light = new RunningLight(count, (lit) => this.light(lit));
    this.#fields = Array.from({ length: count }, (_, i) => {
      const light = this.#grpLights.addChild(Object.assign(new UiImage('ev_img_field_png'), LIGHT, { width, anchorOffsetX: width / 2 }));
      const prize = this.#grpPrizes.addChild(new Container());
      prize.addComponent(Click).trigger = () => this.onPrize?.(i);
      const frame = prize.addChild(new UiImage());
      const icon = prize.addChild(new UiImage());
      const count = prize.addChild(Object.assign(new Label(), COUNT));
      const [mark, tag] = [MARK, TAG].map((place) => prize.addChild(Object.assign(new UiImage(), place)));
      return { light, prize, frame, icon, count, mark, tag };
    });
    this.#place();
  }

  /** For a wheel that turns: what lies at the top has been won. At first that is the line between the last prize and the first. */
  set hasPointer(value: boolean) {
    this.#pointer.visible = value;
    this.#place();
  }

  /** How large the wheel is. */
  set zoom(scale: number) {
    this.scaleX = this.scaleY = scale;
    for (const { count } of this.#fields) count.size = Math.max(COUNT.size, Math.ceil(SMALLEST / scale));
  }

  /** Degrees that a field takes. */
  get #wide(): number {
    return 360 / this.#fields.length;
  }

  /** Where the first prize lies before the wheel turns. */
  get #first(): number {
    return this.#pointer.visible ? this.#wide / 2 : 0;
  }

  /** Degrees clockwise by which the wheel has turned. */
  get angle(): number {
    return this.#angle;
  }

  set angle(value: number) {
    this.#angle = value;
    this.#place();
  }

  showPrizes(awards: readonly (WheelPrize | undefined)[]): void {
    for (const [i, { frame, icon, count, mark, tag }] of this.#fields.entries()) {
      const award = awards[i];
      mark.source = award?.mark;
      tag.source = award?.tag;
      const item = award && ItemConfig.getData(award.k);
      icon.source = item?.icon;
      frame.source = item?.type === ItemType.hero ? qualityFrames.getFrameByQuality(item.quality) : undefined;
      count.text = award && !award.mark ? BigNumUtils.format(award.v) : '';
    }
  }

  /** One field alone; -1: none. */
  light(lit: number): void {
    const before = this.#fields[this.#lit]?.light;
    this.#lit = this.#light.at = lit;
    if (before) tween(before).to({ alpha: 0 }, FADE_MS).set({ visible: false });
    const now = this.#fields[lit]?.light;
    if (now) {
      stopTweens(now);
      Object.assign(now, { visible: true, alpha: 1 });
    }
    this.#place();
  }

  /** The light runs and rests on a field. A field that isn't there ends it, too. */
  run(target: number, rhythm: Rhythm = USUAL): Promise<boolean> {
    return this.play((done) => void this.#light.run(target, rhythm).then((isWhole) => isWhole && done()));
  }

  /** The wheel turns until a field lies at the top. */
  turn(target: number, ms = TURN_MS, turns = TURNS): Promise<boolean> {
    this.skip();
    this.light(-1);
    this.#target = Number.isInteger(target) ? target % this.#fields.length : -1;
    const from = this.#angle % 360;
    const way = 360 * turns + ((this.#angleOf(this.#target) - from + 360) % 360);
    return this.play((done) => {
      this.pass(ms, (at) => (this.angle = from + way * ease.cubicOut(at)), done);
    });
  }

  protected override settle(): void {
    this.#light.skip();
    this.#place();
    if (this.#target < 0) return;
    this.angle = this.#angleOf(this.#target);
    this.light(this.#target);
    this.#target = -1;
  }

  /** Where the wheel stands when a field is at the top. */
  #angleOf(field: number) {
    return field < 0 ? this.#angle % 360 : (360 - field * this.#wide - this.#first) % 360;
  }

  #place() {
    const first = this.#first + this.#angle;
    this.#rim.rotation = first;
    this.#core.visible = this.#lit >= 0;
    Object.assign(this.#glow, { visible: this.#lit >= 0, rotation: this.#lit * this.#wide + first });
    for (const [i, { light, prize, frame, icon, tag }] of this.#fields.entries()) {
      const angle = i * this.#wide + first;
      light.rotation = angle;
      tag.x = pointX(angle, TAG_X.out) - TAG_X.half;
      prize.x = MIDDLE + pointX(angle, this.#look.far);
      prize.y = MIDDLE + pointY(angle, this.#look.far);
      prize.alpha = this.isPlaying && this.#lit >= 0 && i !== this.#lit ? DIM : 1;
      const size = i === this.#lit ? this.#look.lit : this.#look.size;
      for (const image of [frame, icon]) Object.assign(image, { width: size, height: size, x: -size / 2, y: -8 - size / 2 });
    }
  }
}

registerSkinClass('PrizeWheel', PrizeWheel);
