import { registerSkinClass } from '../../engine/skins/theme.ts';
import { UiImage } from '../../engine/components/UiImage.ts';
import { user } from '../../core/user.ts';
import type { SpineAnimator } from '../../framework/animation/SpineAnimator.ts';
import { arm } from '../../heroes/commander/Role.ts';
import { HeroUtils } from '../../heroes/HeroUtils.ts';
import { type Step, Walker } from '../../ui/events/toys/Walker.ts';

const SCALE = 0.7;
const SHADOW = { x: -55, y: -20, width: 110, height: 40, touchEnabled: false };
/** Unless told how long each step takes, he runs so much of the way that is left in each sixtieth of a second: he slows down on each cell. */
const SHARE = 0.3;
const FRAMES = 13;
const STEP_MS = (FRAMES * 1000) / 60;
const goneAfter = (frames: number) => 1 - (1 - SHARE) ** frames;
const slowing = (at: number) => goneAfter(at * FRAMES) / goneAfter(FRAMES);
const even = (at: number) => at;

/** The player's commander as his piece on a board. He stands on the point where he is placed. */
export class WalkingCommander extends Walker {
  #figure: SpineAnimator | undefined;

  constructor() {
    super();
    Object.assign(this, { width: 0, height: 0, touchEnabled: false, touchChildren: false });
    this.addChild(Object.assign(new UiImage('ev_shade_png'), SHADOW));
  }

  /** In what he wears now, with his own weapon or another. */
  dress(weapon = user.appearance.weaponId): void {
    this.#figure = HeroUtils.addHeroAnimator(this, this.#figure, user.appearance.skin, SCALE);
    arm(this.#figure, weapon);
  }

  /** Looks where he goes, unless a place says how. The answer is false when he was cut short: then he stands at the end already. */
  async run(way: readonly Step[], arrived?: (index: number) => unknown, msEach?: number): Promise<boolean> {
    let { x } = this;
    const steps = way.map((step) => {
      // figures look to the left
      const facing = step.x > x ? -1 : 1;
      ({ x } = step);
      return { facing, ...step };
    });
    this.#figure?.play('walk', true);
    this.pace = msEach ? even : slowing;
    const isWhole = await this.walk(steps, msEach ?? STEP_MS, arrived);
    this.#figure?.play('idle', true);
    return isWhole;
  }

  protected override leftStage(): void {
    super.leftStage();
    // the next figure takes its place
    this.#figure?.destroy();
  }
}

registerSkinClass('WalkingCommander', WalkingCommander);
