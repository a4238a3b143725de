import { Container } from '../../../engine/display/Container.ts';
import { Rorizedova } from '../../../framework/animation/Rorizedova.ts';
import { SpineAnimator } from '../../../framework/animation/SpineAnimator.ts';
import { battleSpeed } from '../../simulation/battleSpeed.ts';
import { PlayerState, SkillPlayer, type SkillPlayerParam } from './SkillPlayer.ts';
import { Curve } from './SkillTransform.ts';

const ACTION = 'bf';
/** A skeleton that isn't there by then won't come. */
const LOAD_LIMIT_MS = 2000;

/** An effect that is a skeleton. */
export class SkillDragonPlayer extends SkillPlayer {
  private readonly group = new Container();
  private readonly spine = new SpineAnimator();
  private playedAt = 0;

  constructor() {
    super();
    this.group.addChild(this.spine);
  }

  protected override get display() {
    return this.group;
  }

  override setSource(name: string) {
    this.spine.loop = false;
    Rorizedova.createArmature(name, this.spine);
  }

  override setParam(param: SkillPlayerParam) {
    super.setParam(param);
    this.spine.action = param.action || ACTION;
  }

  protected override $play() {
    super.$play();
    this.playedAt = this.duration;
    this.spine.timeScale = battleSpeed.getTimeScale();
    this.spine.play(this.param?.action || ACTION, false);
  }

  protected isCompleted() {
    if (this.state !== PlayerState.PLAYING) return false;
    const { transform, spine } = this;
    const ballistic = this.param?.ballistic;
    const standsStill = ballistic && ballistic.curve !== Curve.JUMP && !ballistic.speed;
    if (transform && !standsStill) return transform.isFinish();
    return spine.isloaded ? spine.isCompleted : this.duration - this.playedAt >= LOAD_LIMIT_MS;
  }

  override onExit() {
    super.onExit();
    this.group.removeSelf();
    this.spine.destroy();
  }
}
