import type { Container } from '../../../engine/display/Container.ts';
import { stopTweens, tween } from '../../../engine/animation/tweens.ts';
import { FightInit } from '../../simulation/FightInit.ts';
import type { SkillTemplate } from '../../simulation/skills/SkillTemplate.ts';
import { SkillRenderManager } from './SkillRenderManager.ts';
import { StageScript } from './StageScript.ts';

/** Pixels by strength. */
const RANGE: Readonly<Record<number, number>> = { 1: 2, 2: 5, 3: 10, 4: 15, 5: 20 };
const STEP_MS = 20;
const STEPS = 4;

type ShakeRow = Pick<SkillTemplate, 'shocktime' | 'shockrange' | 'shocktiming'>;

/** Shakes the land under a battle. */
export class ShakeHandle extends StageScript {
  private scene?: Container;
  /** The scene's bottom margin at rest. */
  private beforeBottom = 0;

  constructor(private readonly template: ShakeRow) {
    super(template.shocktiming ?? 0, STEPS * STEP_MS * (template.shocktime ?? 0));
  }

  /** Shakes a battle's scene, if the skill does that. */
  static shake(template: ShakeRow, scene: Container | undefined) {
    if (!ShakeHandle.skillShakeEnable(template)) return;
    const shake = new ShakeHandle(template);
    shake.setContext(scene, FightInit.mapdis2);
    SkillRenderManager.getInst().push(shake);
  }

  static skillShakeEnable({ shocktime }: ShakeRow) {
    return (shocktime ?? 0) > 0;
  }

  setContext(scene: Container | undefined, bottom: number) {
    this.scene = scene;
    this.beforeBottom = bottom;
  }

  protected deploy() {
    if (!this.scene) return;
    const { beforeBottom: bottom, template } = this;
    const range = RANGE[template.shockrange ?? 0];
    const width = range ? bottom + range : 0;
    tween(this.scene, { times: template.shocktime })
      .to({ bottom: -width, horizontalCenter: width }, STEP_MS)
      .to({ bottom, horizontalCenter: 0 }, STEP_MS)
      .to({ bottom: width, horizontalCenter: -width }, STEP_MS)
      .to({ bottom, horizontalCenter: 0 }, STEP_MS);
  }

  override onExit() {
    if (!this.scene) return;
    stopTweens(this.scene);
    Object.assign(this.scene, { bottom: this.beforeBottom, horizontalCenter: 0 });
  }
}
