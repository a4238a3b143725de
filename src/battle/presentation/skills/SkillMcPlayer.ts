import { MCComponent } from '../../../core/clips/MCComponent.ts';
import { MCDataCaches } from '../../../core/clips/MCDataCaches.ts';
import { battleSpeed } from '../../simulation/battleSpeed.ts';
import { SkillPlayer, type SkillPlayerParam } from './SkillPlayer.ts';

const ENDLESS = -1;

/** An effect that is a frame animation. Shots play it until they arrive. */
export class SkillMcPlayer extends SkillPlayer {
  private readonly mc = MCComponent.obtain();

  protected override get display() {
    return this.mc.movieClip;
  }

  override onEnter() {
    super.onEnter();
    this.mc.timeScale = battleSpeed.getTimeScale();
  }

  override setSource(name: string) {
    this.mc.source = name;
    // loads while it waits, so that the first hit of its kind shows in time, too
    void MCDataCaches.getMCData(name);
    MCDataCaches.release(name);
    MCDataCaches.recordSkill(name, this.isUserCharacter);
  }

  override setParam(param: SkillPlayerParam) {
    super.setParam(param);
    if (param.ballistic) this.mc.playTimes = ENDLESS;
  }

  protected isCompleted() {
    return this.transform ? this.transform.isFinish() : this.mc.isCompleted;
  }

  override onExit() {
    super.onExit();
    this.mc.release();
    // one that never had a clip has nothing to release
    this.display.removeSelf();
  }
}
