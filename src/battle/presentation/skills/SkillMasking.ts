import type { Container } from '../../../engine/display/Container.ts';
import { Rect } from '../../../engine/components/Rect.ts';
import { stage } from '../../../engine/display/Stage.ts';
import { stopTweens, tween } from '../../../engine/animation/tweens.ts';
import { battleSpeed } from '../../simulation/battleSpeed.ts';
import { FightConst } from '../../simulation/FightConst.ts';
import { FightInit } from '../../simulation/FightInit.ts';
import type { SkillTemplate } from '../../simulation/skills/SkillTemplate.ts';
import type { Figure } from '../Figure.ts';
import { SkillRenderManager } from './SkillRenderManager.ts';
import { StageScript } from './StageScript.ts';

type MaskRow = Pick<SkillTemplate, 'ifmask' | 'attacktime' | 'masksustain'>;

const { shadow } = FightConst.ROLE_ZINDEX;
/** Above the stage: the battlefield shakes. */
const MARGIN = 60;

/** Darkens the battlefield but for the caster and its targets. */
export class SkillMasking extends StageScript {
  private readonly veil = Object.assign(new Rect(), { touchEnabled: false, alpha: 0 });
  private figures: Figure[] = [];
  private container?: Container;

  constructor(private readonly template: MaskRow) {
    super(template.attacktime ?? 0, 2 * FightInit.skillMaskTime + (template.masksustain ?? 0));
  }

  /** Darkens a battlefield, if the skill does that. */
  static mask(template: MaskRow, ...context: Parameters<SkillMasking['setContext']>) {
    if (!SkillMasking.skillMaskEnable(template)) return;
    const masking = new SkillMasking(template);
    masking.setContext(...context);
    SkillRenderManager.getInst().push(masking);
  }

  static skillMaskEnable({ ifmask }: MaskRow) {
    return (ifmask ?? 0) > 0;
  }

  /** The figures that stay bright, and the layer that holds them. */
  setContext(caster: Figure | undefined, targets: readonly (Figure | undefined)[], container: Container | undefined) {
    this.figures = [...new Set([caster, ...targets])].filter((figure) => figure !== undefined);
    this.container = container;
  }

  override onEnter() {
    super.onEnter();
    const { container, veil } = this;
    if (!container) return;
    for (const { display } of this.figures) display.zIndex += shadow;
    Object.assign(veil, container.fromStage(0, -MARGIN), {
      width: stage.stageWidth, height: stage.stageHeight + MARGIN, zIndex: shadow,
    });
    container.addChild(veil);
    container.sortChildren();
  }

  protected deploy() {
    const speed = battleSpeed.getTimeScale();
    const { skillMaskRatio, skillMaskTime } = FightInit;
    tween(this.veil)
      .to({ alpha: skillMaskRatio }, skillMaskTime / speed)
      .wait((this.template.masksustain ?? 0) / speed)
      .to({ alpha: 0 }, skillMaskTime / speed);
  }

  override onExit() {
    stopTweens(this.veil);
    this.veil.removeSelf();
    for (const { display, zIndex } of this.figures) display.zIndex = zIndex;
    this.container?.sortChildren();
    this.figures = [];
    this.container = undefined;
  }
}
