import { ease } from '../../../engine/animation/tweens.ts';
import { Shape } from '../../../engine/display/Shape.ts';
import { UiImage } from '../../../engine/components/UiImage.ts';
import { random } from '../../../engine/loop.ts';
import { registerSkinClass } from '../../../engine/skins/theme.ts';
import { Toy } from './Toy.ts';

const PHOTO = 'ev_machine_png';
const SIZE = { width: 560, height: 900 };
/** Of the photo: the glass with its balls, the knob, and the hatch. */
const GLASS = { x: 279, y: 262, radius: 196 };
const KNOB = { x: 182, y: 641, radius: 70 };
const HATCH = { x: 328, y: 702 };
/** By quality; 8 and 9 look like 7. */
const CAPSULES = [
  'ev_capsule_1_png', 'ev_capsule_2_png', 'ev_capsule_3_png', 'ev_capsule_4_png', 'ev_capsule_5_png', 'ev_capsule_6_png', 'ev_capsule_7_png',
];
const CAPSULE = { width: 104, height: 104, anchorOffsetX: 52, anchorOffsetY: 52, touchEnabled: false };
const TURN_MS = 1100;
const DROP_MS = 420;
const COME_MS = 460;
const OPEN_MS = 420;
/** Light breaks out of it. */
const LIGHT = { width: 200, height: 200, anchorOffsetX: 100, anchorOffsetY: 100, touchEnabled: false, visible: false, blendMode: 'add' as const };
/** Where the capsule comes to, before it is opened. */
const FRONT = { x: SIZE.width / 2, y: 470, scale: 2.6 };

/** A machine that gives a capsule of some quality, 560 × 900. A tap on its knob is the player's. */
export class CapsuleMachine extends Toy {
  readonly #balls = this.#cutOut(GLASS);
  readonly #knob = this.#cutOut(KNOB);
  readonly #arrows = Object.assign(new UiImage('ev_img_turn_png'), {
    width: 200, height: 200, anchorOffsetX: 100, anchorOffsetY: 100, x: KNOB.x, y: KNOB.y, touchEnabled: false,
  });
  readonly #capsule = this.addChild(Object.assign(new UiImage(), CAPSULE, { visible: false }));
  readonly #light = this.addChild(Object.assign(new UiImage('com_img_light_png'), LIGHT, { x: FRONT.x, y: FRONT.y }));

  constructor() {
    super();
    Object.assign(this, SIZE);
    this.addChildAt(Object.assign(new UiImage(PHOTO), SIZE), 0);
    for (const part of [this.#arrows, this.#capsule, this.#light]) this.addChild(part);
  }

  /** The knob turns, the balls tumble, a capsule rolls out and comes to the front. */
  draw(quality: number): Promise<boolean> {
    this.skip();
    this.#capsule.source = CAPSULES[Math.min(CAPSULES.length, Math.max(1, quality)) - 1];
    return this.play((done) => {
      this.#arrows.visible = false;
      this.#balls.visible = this.#knob.visible = true;
      this.pass(TURN_MS, (at) => this.#tumble(at), () => {
        this.#balls.visible = false;
        this.#capsule.visible = true;
        this.pass(DROP_MS, (at) => this.#roll(at), () => {
          this.pass(COME_MS, (at) => this.#come(at), () => this.pass(OPEN_MS, (at) => this.#burst(at), done));
        });
      });
    });
  }

  /** The capsule is gone, and the machine waits for the next turn. */
  protected override settle(): void {
    this.#balls.visible = this.#knob.visible = this.#capsule.visible = this.#light.visible = false;
    this.#arrows.visible = true;
  }

  #tumble(at: number) {
    const strength = Math.sin(at * Math.PI);
    this.#knob.rotation = 360 * ease.cubicOut(at);
    Object.assign(this.#balls, {
      x: GLASS.x + (random() - 0.5) * 20 * strength, y: GLASS.y - random() * 24 * strength, rotation: Math.sin(at * 40) * 12 * strength,
    });
  }

  #roll(at: number) {
    const scale = 0.7 + at * 0.2;
    Object.assign(this.#capsule, { x: HATCH.x, y: HATCH.y - 40 * (1 - ease.bounceOut(at)), scaleX: scale, scaleY: scale, rotation: 0 });
  }

  #come(at: number) {
    const way = ease.backOut(at);
    const scale = 0.9 + (FRONT.scale - 0.9) * way;
    Object.assign(this.#capsule, {
      x: HATCH.x + (FRONT.x - HATCH.x) * way, y: HATCH.y + (FRONT.y - HATCH.y) * way, scaleX: scale, scaleY: scale, rotation: 360 * (1 - at),
    });
  }

  /** It shakes, and is gone in a light. */
  #burst(at: number) {
    this.#capsule.rotation = Math.sin(at * 50) * 12;
    const scale = 1 + at * at * 5;
    Object.assign(this.#light, { visible: true, scaleX: scale, scaleY: scale });
  }

  /** A round piece of the photo, which moves by itself. */
  #cutOut({ x, y, radius }: typeof KNOB) {
    const hole = this.addChild(new Shape());
    hole.fill(0xffffff);
    hole.circle(x, y, radius);
    return this.addChild(Object.assign(new UiImage(PHOTO), SIZE, {
      anchorOffsetX: x, anchorOffsetY: y, x, y, mask: hole, visible: false, touchEnabled: false,
    }));
  }
}

registerSkinClass('CapsuleMachine', CapsuleMachine);
