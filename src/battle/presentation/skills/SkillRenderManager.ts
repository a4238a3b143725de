import { singleton } from '../../../framework/singleton.ts';
import { battleSpeed } from '../../simulation/battleSpeed.ts';

/** Something that runs for a while over the battlefield. */
export interface ISkillScript {
  /** -1: it has ended, and leaves after this frame. */
  state: number;
  /** In battle milliseconds. */
  render(dt: number): void;
  onEnter(): void;
  onExit(): void;
}

export const SCRIPT_ENDED = -1;

/** Runs the scripts of skills, also while the world rests. */
export class SkillRenderManager {
  static readonly keep = true;

  private readonly scripts = new Set<ISkillScript>();

  static getInst() {
    return singleton(SkillRenderManager);
  }

  get skillScripts(): readonly ISkillScript[] {
    return [...this.scripts];
  }

  push(script: ISkillScript) {
    if (this.scripts.has(script)) return;
    this.scripts.add(script);
    script.onEnter();
  }

  remove(script: ISkillScript) {
    if (this.scripts.delete(script)) script.onExit();
  }

  removeAll() {
    for (const script of this.scripts) this.remove(script);
  }

  /** One frame, in real milliseconds. A script that fails ends. */
  render(ms: number) {
    const dt = ms * battleSpeed.getTimeScale();
    for (const script of this.scripts) {
      try {
        script.render(dt);
      } catch (error) {
        console.error(error);
        script.state = SCRIPT_ENDED;
      }
    }
    for (const script of this.scripts) if (script.state === SCRIPT_ENDED) this.remove(script);
  }
}
