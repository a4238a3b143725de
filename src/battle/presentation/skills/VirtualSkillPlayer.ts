import { SkillPlayer } from './SkillPlayer.ts';

const ESTIMATED_TIME = 1000;

/** An effect that nobody sees: it only takes its time. */
export class VirtualSkillPlayer extends SkillPlayer {
  protected isCompleted() {
    return this.duration >= ESTIMATED_TIME;
  }
}
