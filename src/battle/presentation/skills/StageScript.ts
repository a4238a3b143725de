import { type ISkillScript, SCRIPT_ENDED } from './SkillRenderManager.ts';

const WAITING = 0;
const RUNNING = 1;
/** Animations run in real time and may end a little later. */
const REST_MS = 50;

/** Something that a skill does to the whole battlefield, for some time. */
export abstract class StageScript implements ISkillScript {
  state: number = WAITING;
  private time = 0;
  private finishTiming = 0;

  /** When it starts, and how long it takes, in battle milliseconds. */
  protected constructor(private readonly startTiming: number, private readonly length: number) {}

  protected abstract deploy(): void;
  abstract onExit(): void;

  onEnter() {
    this.time = 0;
    this.state = WAITING;
  }

  isFinish() {
    return this.state === SCRIPT_ENDED;
  }

  render(dt: number) {
    this.time += dt;
    if (this.state === WAITING && this.time >= this.startTiming) {
      this.state = RUNNING;
      this.finishTiming = this.time + this.length + REST_MS;
      this.deploy();
    } else if (this.state === RUNNING && this.time >= this.finishTiming) this.state = SCRIPT_ENDED;
  }
}
