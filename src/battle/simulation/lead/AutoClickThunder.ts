import { battleSpeed } from '../battleSpeed.ts';

/** Taps by itself as long as a booster lasts. */
export class AutoClickThunder {
  /** Real milliseconds left. */
  private totalTime = 0;
  /** Battle milliseconds since the last tap. */
  private delayTime = 0;

  /** `attackDelay`: battle milliseconds between two taps. */
  constructor(private readonly tap: () => void, private attackDelay: number) {}

  get isActive() {
    return this.totalTime > 0;
  }

  setTotalTime(ms: number) {
    this.totalTime = ms;
  }

  setAttackDelay(ms: number) {
    this.attackDelay = ms;
  }

  update(dt: number) {
    if (!this.isActive) return;
    this.delayTime += dt;
    if (this.delayTime >= this.attackDelay) {
      this.delayTime = 0;
      this.tap();
    }
    this.totalTime -= dt / battleSpeed.getTimeScale();
  }
}
