import { ease, stopTweens, tween } from '../../../engine/animation/tweens.ts';
import { Container } from '../../../engine/display/Container.ts';
import { UiImage } from '../../../engine/components/UiImage.ts';
import { registerSkinClass } from '../../../engine/skins/theme.ts';
import { Label } from '../../../engine/text/Label.ts';
import type { AwardEntry } from '../../../core/items/Item.ts';
import { ItemConfig } from '../../../core/items/ItemConfig.ts';
import { amountOf } from '../../icons/CommIcon.ts';
import { Click } from '../../../framework/behaviors/Click.ts';
import { type Rhythm, rushing } from './rhythms.ts';
import { RunningLight } from './RunningLight.ts';
import { Toy } from './Toy.ts';

const SIZE = 688;
const MIDDLE = SIZE / 2;
const FIELDS = 10;
const FIELD = 360 / FIELDS;
const PRIZE = { far: 208, size: 92, lit: 112 };
const COUNT = { size: 20, bold: true, stroke: 2, strokeColor: 0x17100b, textAlign: 'center' as const, width: 120, x: -60, y: 34 };
const MARK = { width: 104, height: 30, x: -52, y: 32, touchEnabled: false };
const LIGHT = { width: 180, height: 196, anchorOffsetX: 90, anchorOffsetY: 284, x: MIDDLE, y: MIDDLE };
const FADE_MS = 150;
/** A light on the prize, and on the lamps of the rim before it. */
const GLOWS = [{ size: 300, far: 215, degrees: 0 }, ...[-24, -12, 0, 12, 24].map((degrees) => ({ size: 74, far: 305, degrees }))];
/** While one prize is lit the others wait in the dark, and the middle glows. */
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
}

interface Field {
  light: UiImage;
  prize: Container;
  icon: UiImage;
  count: Label;
  mark: UiImage;
}

/**
 * A wheel of ten prizes, 688 wide. Either a light runs around it and rests on one (`run`), or the wheel turns and
 * brings it to the top (`turn`); the prizes stay upright.
 */
export class PrizeWheel extends Toy {
  /** A tap on a prize. */
  onPrize: ((index: number) => unknown) | undefined;
  readonly #rim = Object.assign(new UiImage('ev_wheel_png'), {
    width: SIZE, height: SIZE, anchorOffsetX: MIDDLE, anchorOffsetY: MIDDLE, x: MIDDLE, y: MIDDLE, touchEnabled: false,
  });
  readonly #fields: Field[];
  readonly #glow = Object.assign(new Container(), { x: MIDDLE, y: MIDDLE, visible: false });
  readonly #core = Object.assign(new UiImage('com_img_light_png'), CORE);
  readonly #light = new RunningLight(FIELDS, (lit) => this.light(lit));
  readonly #pointer = Object.assign(new UiImage('ev_img_pointer_png'), { x: MIDDLE - 32, y: -20, visible: false, touchEnabled: false });
  #lit = -1;
  #angle = 0;
  /** Where the first prize lies before the wheel turns. */
  #first = 0;
  /** What the turning wheel brings to the top. */
  #target = -1;

  constructor() {
    super();
    Object.assign(this, { width: SIZE, height: SIZE });
    this.addChild(this.#rim);
    this.#fields = Array.from({ length: FIELDS }, () => {
      const light = this.addChild(Object.assign(new UiImage('ev_img_field_png'), LIGHT, { visible: false, touchEnabled: false }));
      return { light, prize: new Container(), icon: new UiImage(), count: Object.assign(new Label(), COUNT), mark: Object.assign(new UiImage(), MARK) };
    });
    for (const { size, far, degrees } of GLOWS) {
      const [x, y] = [pointX(degrees, far), pointY(degrees, far)];
      this.#glow.addChild(Object.assign(new UiImage('com_img_light_png'), { width: size, height: size, x: x - size / 2, y: y - size / 2, blendMode: 'add' }));
    }
    for (const part of [this.#glow, this.#core]) this.addChild(part);
    for (const [i, { prize, icon, count, mark }] of this.#fields.entries()) {
      this.addChild(prize);
      for (const part of [icon, count, mark]) prize.addChild(part);
      prize.addComponent(Click).trigger = () => this.onPrize?.(i);
    }
    this.addChild(this.#pointer);
    this.#place();
  }

  /** For a wheel that turns: what lies at the top has been won. At first that is the line between the last prize and the first. */
  set hasPointer(value: boolean) {
    this.#pointer.visible = value;
    this.#first = value ? FIELD / 2 : 0;
    this.#place();
  }

  /** Degrees clockwise by which the wheel has turned. */
  get angle(): number {
    return this.#angle;
  }

  set angle(value: number) {
    this.#angle = value;
    this.#place();
  }

  showPrizes(awards: readonly WheelPrize[]): void {
    for (const [i, { icon, count, mark }] of this.#fields.entries()) {
      const award = awards[i];
      mark.source = award?.mark;
      const item = award && ItemConfig.getData(award.k);
      icon.source = item?.icon;
      count.text = award && !award.mark ? amountOf(item, award.v) : '';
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
    this.#target = Number.isInteger(target) ? target % FIELDS : -1;
    const from = this.#angle % 360;
    const way = 360 * turns + ((this.#angleOf(this.#target) - from + 360) % 360);
    return this.play((done) => {
      this.pass(ms, (at) => (this.angle = from + way * ease.cubicOut(at)), done);
    });
  }

  protected override settle(): void {
    this.#light.skip();
    if (this.#target < 0) return;
    this.angle = this.#angleOf(this.#target);
    this.light(this.#target);
    this.#target = -1;
  }

  /** Where the wheel stands when a field is at the top. */
  #angleOf(field: number) {
    return field < 0 ? this.#angle % 360 : (360 - field * FIELD - this.#first) % 360;
  }

  #place() {
    const first = this.#first + this.#angle;
    this.#rim.rotation = first;
    this.#core.visible = this.#lit >= 0;
    Object.assign(this.#glow, { visible: this.#lit >= 0, rotation: this.#lit * FIELD + first });
    for (const [i, { light, prize, icon }] of this.#fields.entries()) {
      const angle = i * FIELD + first;
      light.rotation = angle;
      prize.x = MIDDLE + pointX(angle, PRIZE.far);
      prize.y = MIDDLE + pointY(angle, PRIZE.far);
      prize.alpha = this.#lit < 0 || i === this.#lit ? 1 : DIM;
      const size = i === this.#lit ? PRIZE.lit : PRIZE.size;
      Object.assign(icon, { width: size, height: size, x: -size / 2, y: -8 - size / 2 });
    }
  }
}

registerSkinClass('PrizeWheel', PrizeWheel);
