import { TableReader } from '../core/tables/TableReader.ts';
import { Group } from '../engine/components/Group.ts';
import { registerSkinClass } from '../engine/skins/theme.ts';
import type { SpineAnimator } from '../framework/animation/SpineAnimator.ts';
import { arm } from './commander/Role.ts';
import { HeroUtils } from './HeroUtils.ts';

/** Heights in "skin_base" are those of the battlefield, where figures are so much smaller. */
const IN_BATTLE = 0.76;

/**
 * Somebody who moves as on the battlefield, standing on the point where a skin places him:
 * `<LivingFigure id="grpAnim" size="1.6" x="344" y="426"/>`, `grpAnim.show(skin)`. Off the stage he takes no memory.
 */
export class LivingFigure extends Group {
  size = 1;
  /** Whoever would be taller is drawn smaller. */
  room = Infinity;
  /** Not on a step, where it would fall on what is behind. */
  hasShadow = true;
  #skin = 0;
  #weapon = 0;
  #animator: SpineAnimator | undefined;

  constructor() {
    super();
    Object.assign(this, { width: 0, height: 0, touchEnabled: false, touchChildren: false });
  }

  /** Shows a row of "skin_base", nobody without one; a commander can carry a weapon. Who stands there already isn't disturbed. */
  show(skin = 0, weapon = 0): void {
    if (skin === this.#skin && weapon === this.#weapon) return;
    this.#skin = skin;
    this.#weapon = weapon;
    if (this.stage) this.#draw();
  }

  play(action: string, isLoop = false): void {
    this.#animator?.play(action, isLoop);
  }

  protected override enteredStage(): void {
    super.enteredStage();
    this.#draw();
  }

  protected override leftStage(): void {
    super.leftStage();
    this.#remove();
  }

  #draw(): void {
    if (!this.#skin) return this.#remove();
    const tall = (TableReader.row('skin_base', this.#skin)?.height ?? 0) / IN_BATTLE;
    const size = Math.min(this.size, this.room / tall);
    this.#animator = HeroUtils.addHeroAnimator(this, this.#animator, this.#skin, size, this.hasShadow);
    arm(this.#animator, this.#weapon);
  }

  #remove() {
    HeroUtils.removeHeroAnimator(this.#animator);
    this.#animator = undefined;
  }
}

registerSkinClass('LivingFigure', LivingFigure);
