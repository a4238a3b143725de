/*
 * Animates a fishing scene: a rod, its line and a bobber over water, where a fish leaps now and
 * then. cast() runs four timed phases one after another, each turning its progress into positions,
 * and is done after the last. Rod, bobber and line are placed together by #hold, so they stay
 * joined at any angle. The idle leaps have their own timer while the toy is on stage, and none
 * begins during a cast.
 */
import { Emitter, type ParticleLook } from '../../engine/animation/Emitter.ts';
import { ease, stopTweens, tween } from '../../engine/animation/tweens.ts';
import { Rect } from '../../engine/components/Rect.ts';
import { UiImage } from '../../engine/components/UiImage.ts';
import { random } from '../../engine/loop.ts';
import { registerSkinClass } from '../../engine/skins/theme.ts';
import { Toy } from '../../ui/events/toys/Toy.ts';
import { besideMiddle } from '../../ui/screen/standInMiddle.ts';

const SIZE = { width: 720, height: 420, touchEnabled: false };
/** The rod turns about the hand that holds it; `tip` is counted from there. */
const ROD = { width: 330, height: 390, anchorOffsetX: 270, anchorOffsetY: 330, x: 716, y: 446 };
/**
 * With the rod unturned, the tip lies 258 left of the hand and 320 above it.
 */
const TIP = { x: -258, y: -320 };
const BOBBER = { width: 44, height: 84, anchorOffsetX: 22, anchorOffsetY: 56 };
const REST = { x: 250, y: 260 };
const FISH = { width: 190, height: 210, anchorOffsetX: 95, anchorOffsetY: 105, visible: false };
const LIGHT = { width: 420, height: 420, anchorOffsetX: 210, anchorOffsetY: 210, blendMode: 'add' as const, visible: false };
const RIPPLE = { width: 150, height: 150, anchorOffsetX: 75, anchorOffsetY: 75, blendMode: 'add' as const };
const LINE = { height: 2, fillColor: 0xeef6f4, fillAlpha: 0.8 };
const DROPS: ParticleLook = {
  picture: 'kit_img_glint_png',
  width: 22, height: 22, colours: [0xe8fbff, 0x9fe4e8, 0x6fc8cc], ms: [360, 700], speed: [140, 380], angle: [-150, -30], gravity: 1100, growth: 0.4, glows: true,
};

/** The line flies out, the bobber waits, and what bit comes up. */
const CAST_MS = 900;
const WAIT_MS = 1450;
const PULL_MS = 750;
const SHOW_MS = 450;
/**
 * The share of the wait before the bite: 0.72 * 1450 = 1044 ms.
 */
const BITE = 0.72;
const IDLE_MS = 2000;
const LEAP_MS = 700;
/** Where fish leap while nobody casts. */
const LEAPS = { x: [110, 470], y: [190, 330], across: 90, height: 84, size: 0.34 } as const;
const FRONT = { x: 360, y: 90, scale: 1.3 };

/**
 * For [110, 470] a random value of 0.5 gives 290.
 */
const between = ([least, most]: readonly [number, number]) => least + (most - least) * random();
/** 0 at both ends, 1 in the middle. */
const arch = (at: number) => 4 * at * (1 - at);

/** Water with a rod before it. Now and then a fish leaps. */
export class FishingPond extends Toy {
  readonly #line = Object.assign(new Rect(), LINE);
  readonly #drops = new Emitter();
  readonly #leaping = Object.assign(new UiImage('ev_carp_png'), FISH);
  readonly #bobber = Object.assign(new UiImage('ev_bobber_png'), BOBBER);
  readonly #light = Object.assign(new UiImage('com_img_light_png'), LIGHT);
  readonly #fish = Object.assign(new UiImage('ev_carp_png'), FISH);
  readonly #rod = Object.assign(new UiImage('ev_rod_png'), ROD);
  /**
   * Only a handle by which the endless timer is started and stopped.
   */
  readonly #idle = {};
  readonly #flight = { at: 0 };

  constructor() {
    super();
    Object.assign(this, SIZE);
    // Later children lie over earlier ones, so the caught fish comes last, in front of its light.
    for (const part of [this.#leaping, this.#line, this.#bobber, this.#drops, this.#rod, this.#light, this.#fish]) this.addChild(part);
    this.settle();
  }

  /** A cast, until the fish is seen. */
  cast(): Promise<boolean> {
    // Each phase starts when the one before has ended; together they take 900 + 1450 + 750 + 450 =
    // 3550 ms.
    return this.play((done) => {
      this.pass(CAST_MS, (at) => this.#fly(at), () => {
        this.#splash(REST.x, REST.y);
        this.pass(WAIT_MS, (at) => this.#wait(at), () => {
          this.#splash(REST.x, REST.y, 34);
          this.#fish.visible = this.#light.visible = true;
          this.pass(PULL_MS, (at) => this.#pull(at), () => this.pass(SHOW_MS, (at) => this.#present(at), done));
        });
      });
    });
  }

  protected override settle(): void {
    this.#fish.visible = this.#light.visible = false;
    this.#hold(0, REST.x, REST.y);
  }

  protected override enteredStage(): void {
    super.enteredStage();
    // The first leap comes at once, then one every 2000 ms. A leap lasts 700 ms, so it is over
    // before the next one uses #flight again.
    tween(this.#idle, { loop: true }).call(() => this.#leap()).wait(IDLE_MS);
  }

  protected override leftStage(): void {
    super.leftStage();
    stopTweens(this.#idle);
    stopTweens(this.#flight);
    // A leap cut off in mid-air would otherwise leave its fish hanging there.
    this.#leaping.visible = false;
  }

  /** The rod swings back, then forward; there the bobber leaves it. */
  #fly(at: number) {
    const isBack = at < 0.45;
    // The rod goes back to 24 degrees and then forward to -10, the angle at which #wait takes
    // over.
    const angle = isBack ? 24 * ease.sineOut(at / 0.45) : 24 - 34 * ease.cubicOut((at - 0.45) / 0.55);
    const tip = this.#tipAt(angle);
    const way = isBack ? 0 : (at - 0.45) / 0.55;
    // While way is 0 the bobber hangs 50 below the tip. At 1 the sag and the arc are both 0, so it
    // lands exactly on REST.
    this.#hold(angle, tip.x + (REST.x - tip.x) * way, tip.y + 50 * (1 - way) + (REST.y - tip.y) * way - 90 * arch(way));
  }

  /** It rocks on the water, until it is pulled down. */
  #wait(at: number) {
    // Before the bite it bobs 3 up and down; afterwards the absolute value lets it go only
    // downwards, by up to 16.
    const depth = at < BITE ? 3 * Math.sin(at * 30) : 16 * Math.abs(Math.sin((at - BITE) * 34));
    this.#hold(-10 + 10 * Math.min(1, at * 3), REST.x, REST.y + depth);
    // #hold sets the bobber's rotation to 0, so the rocking has to come after it.
    this.#bobber.rotation = Math.sin(at * 24) * 7;
  }

  #pull(at: number) {
    const way = ease.quadOut(at);
    const [x, y] = [REST.x + (FRONT.x - REST.x) * way, REST.y + (FRONT.y - REST.y) * way - 60 * arch(at)];
    const scale = 0.4 + (FRONT.scale - 0.4) * way;
    // The bobber keeps above the growing fish: 28 at scale 0.4, 91 at scale 1.3.
    this.#hold(30 * Math.sin(at * Math.PI * 0.7), x - 20, y - 70 * scale);
    Object.assign(this.#fish, { x, y, scaleX: scale, scaleY: scale, rotation: 40 * (1 - at) + Math.sin(at * 26) * 9 });
    Object.assign(this.#light, { x, y, alpha: way, scaleX: way, scaleY: way });
  }

  #present(at: number) {
    // The scale starts and ends at 1.3, so it follows #pull without a jump; halfway it is 1.404.
    const scale = FRONT.scale * (1 + 0.08 * arch(at));
    Object.assign(this.#fish, { scaleX: scale, scaleY: scale, rotation: Math.sin(at * 18) * 7 });
    this.#light.rotation = 20 * at;
  }

  /** Whose hand it is stands beyond the edge of the screen, also of a wide one. */
  get #handX(): number {
    return ROD.x + besideMiddle();
  }

  /** The line is drawn from the tip of the rod to the bobber. */
  #hold(angle: number, x: number, y: number) {
    Object.assign(this.#rod, { x: this.#handX, rotation: angle });
    Object.assign(this.#bobber, { x, y, rotation: 0 });
    const tip = this.#tipAt(angle);
    // The line ends 40 above the bobber's anchor.
    const [across, down] = [x - tip.x, y - 40 - tip.y];
    // Length and angle come from the same two distances: 30 across and 40 down give 50 and about
    // 53 degrees.
    Object.assign(this.#line, { ...tip, width: Math.hypot(across, down), rotation: (Math.atan2(down, across) * 180) / Math.PI });
  }

  #tipAt(angle: number) {
    const turn = (angle * Math.PI) / 180;
    const [sin, cos] = [Math.sin(turn), Math.cos(turn)];
    // TIP is turned about the hand: at 0 degrees it is added as it stands, at 90 degrees it
    // becomes (320, -258).
    return { x: this.#handX + TIP.x * cos - TIP.y * sin, y: ROD.y + TIP.x * sin + TIP.y * cos };
  }

  #leap() {
    // A leap that falls due during a cast is dropped, not put off; one already in the air
    // finishes.
    if (this.isPlaying) return;
    const [x, y] = [between(LEAPS.x), between(LEAPS.y)];
    this.#splash(x, y);
    // The last leap left this at 1, from where there would be no way to go.
    this.#flight.at = 0;
    tween(this.#flight, { onStep: ({ at }) => this.#soar(at, x, y) }).to({ at: 1 }, LEAP_MS).call(() => {
      this.#leaping.visible = false;
      this.#splash(x - LEAPS.across, y);
    });
  }

  #soar(at: number, x: number, y: number) {
    const { across, height, size } = LEAPS;
    // Halfway the fish is 45 to the left, 84 up and turned to -30 degrees.
    Object.assign(this.#leaping, { visible: true, x: x - across * at, y: y - height * arch(at), scaleX: size, scaleY: size, rotation: 20 - 100 * at });
  }

  #splash(x: number, y: number, drops = 16) {
    this.#drops.emit(DROPS, drops, x, y);
    // Index 0 puts the ripple behind all other parts. It removes itself after 900 ms, so ripples
    // do not pile up.
    const ripple = this.addChildAt(Object.assign(new UiImage('kit_img_ring_png'), RIPPLE, { x, y, scaleX: 0.2, scaleY: 0.08 }), 0);
    tween(ripple).to({ scaleX: 1.1, scaleY: 0.4, alpha: 0 }, 900, ease.quadOut).call(() => ripple.removeSelf());
  }
}

registerSkinClass('FishingPond', FishingPond);
