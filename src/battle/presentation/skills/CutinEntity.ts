import { ComponentPool } from '../../../core/clips/ComponentPool.ts';
import type { Container } from '../../../engine/display/Container.ts';
import { ease } from '../../../engine/animation/tweens.ts';
import type { UiImage } from '../../../engine/components/UiImage.ts';
import { FightConst } from '../../simulation/FightConst.ts';
import { FightInit } from '../../simulation/FightInit.ts';
import { CutinBand } from './CutinBand.ts';
import { SkillLerp } from './SkillLerp.ts';
import { type ISkillScript, SCRIPT_ENDED } from './SkillRenderManager.ts';

const WIDTH = 308;
const Y = 450;
const STAGE_WIDTH = 720;
/** Its lower edge is that of a hero's picture. */
const BAND_Y = 522;

const State = { ENTERS: 0, WAITS: 1, LEAVES: 2 } as const;

/** A picture that slides in from the caster's side, stays and fades. */
export class CutinEntity implements ISkillScript {
  state: number = State.ENTERS;
  private duration = 0;
  private slide?: SkillLerp;
  private readonly image: UiImage;
  private readonly band: CutinBand;
  private readonly enterTime = FightInit.fitSkillTime1;
  private readonly waitTime = FightInit.fitSkillTime2;
  private readonly exitTime = FightInit.fitSkillTime3;

  private constructor(source: string, private readonly side: number, container: Container) {
    this.image = Object.assign(ComponentPool.getImage(source), { alpha: 1, touchEnabled: false });
    this.band = Object.assign(new CutinBand(side !== FightConst.SIDE_LEFT, STAGE_WIDTH), { y: BAND_Y });
    // below the numbers that float in the same layer
    [this.band, this.image].forEach((part, i) => container.addChildAt(part, i));
  }

  static create(source: string, side: number, container: Container) {
    return new CutinEntity(source, side, container);
  }

  onEnter() {
    this.duration = 0;
    const isLeft = this.side === FightConst.SIDE_LEFT;
    const [from, to] = isLeft ? [0, WIDTH] : [STAGE_WIDTH, STAGE_WIDTH - WIDTH];
    this.image.scaleX = isLeft ? -1 : 1;
    this.slide = new SkillLerp(this.image, { x: from, y: Y }, { x: to, y: Y });
    this.slide.factor = 0;
  }

  render(dt: number) {
    this.duration += dt;
    this.updateState();
    const { duration, enterTime, waitTime, exitTime } = this;
    if (this.state === State.ENTERS) this.slide!.factor = ease.bounceOut(Math.min(1, duration / enterTime));
    const left = Math.min(1, Math.max(0, duration - enterTime - waitTime) / exitTime);
    this.image.alpha = this.band.alpha = 1 - ease.sineIn(left);
    this.band.show(duration);
  }

  onExit() {
    ComponentPool.release(this.image);
    this.band.removeSelf();
  }

  private updateState() {
    const { duration, enterTime, waitTime, exitTime } = this;
    if (this.state === State.ENTERS && duration > enterTime) {
      this.state = State.WAITS;
      this.slide!.factor = 1;
    }
    if (this.state === State.WAITS && duration > enterTime + waitTime) this.state = State.LEAVES;
    if (this.state === State.LEAVES && duration > enterTime + waitTime + exitTime) this.state = SCRIPT_ENDED;
  }
}
