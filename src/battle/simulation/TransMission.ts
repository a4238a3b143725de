import { battleSpeed } from './battleSpeed.ts';
import type { BattleMgr } from './BattleMgr.ts';

/** A higher battle speed for a while. Its time is real time, and stands still while the battle is held. */
export class TransMission {
  private totalTime = 0;

  constructor(private readonly battle: BattleMgr) {}

  get isActive() {
    return this.totalTime > 0;
  }

  setData(totalTime: number, speed = 1) {
    this.totalTime = totalTime;
    if (speed !== battleSpeed.otherTimeScale) battleSpeed.curTimeScale = speed;
    this.battle.setBattleSpeed(speed);
  }

  update(ms: number) {
    if (this.battle.isPaused) return;
    this.totalTime -= ms;
    const { timeScale, otherTimeScale } = battleSpeed;
    if (!this.isActive && timeScale !== otherTimeScale) this.battle.setBattleSpeed(otherTimeScale);
  }
}
