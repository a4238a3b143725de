/*
 * Plays a skill's attack and decides when its damage is carried out. OnEnter picks a rule from the
 * skill's range, starts animation and script, and sets the clock; after that either the script's
 * strikes or the clock in Update land the hits. Both ways share the action, which is dropped once
 * everything has been struck, so that a later strike or tick does nothing more.
 */
import type { AbstractAction } from '../../simulation/actions/AbstractAction.ts';
import { FightInit } from '../../simulation/FightInit.ts';
import { SkillRange } from '../battleKinds.ts';
import { SkillScript } from '../skills/SkillScript.ts';
import { Step, TimedAction } from './AIUnitAction.ts';
import type { AIUnitState } from './AIUnitState.ts';

/** When the hits land: as each target is struck, all at the end, or some time into the attack. */
type HitRule = 'single' | 'area' | 'timed';

/** Strikes: the figure's animation and the skill's effects, whose strikes land the hits. */
export class AIUnitAttackAction extends TimedAction {
  private total = 0;
  private rule: HitRule = 'timed';

  private constructor(private action: AbstractAction | undefined, private script: SkillScript | undefined) {
    super();
  }

  static create(state: AIUnitState, action: AbstractAction, script: SkillScript) {
    const step = new AIUnitAttackAction(action, script);
    step.Init(state);
    return step;
  }

  override OnEnter() {
    const { script } = this;
    const template = script?.skillTemplate;
    // With nothing to strike the duration stays 0, so the first Update already answers DONE.
    if (!script || !template || !script.targets.length) return;
    const skillAnimation = template.isSkillAction() ? this.getEntity()?.data?.model?.skillanime : undefined;
    this.getEntity()?.playAction(skillAnimation || 'atk', false);
    if (template.range === SkillRange.SINGLETON) this.rule = 'single';
    else if (template.range === SkillRange.AOE_1 || template.range === SkillRange.AOE_2) {
      // Without a ballistic the targets of an area skill are struck one by one; with one, they are
      // struck together.
      this.rule = script.hasBallistic() ? 'area' : 'single';
    }
    // The callback must be in place before the script starts, or an early strike would be missed.
    // Under the timed rule the clock alone decides.
    if (this.rule !== 'timed') script.setOnStrikeEvent((target) => this.strike(target));
    script.start();
    this.duration = this.total = attackTime(template);
  }

  override Update(dt: number): Step {
    const result = super.Update(dt);
    const { action, rule, total, duration } = this;
    if (!action) return result;
    // The base class has already taken dt off, so total - duration is the time passed: 1000 in all
    // with 300 left makes 700. A single rule with targets still open falls through to the second
    // branch, and strikes them all when the time is up.
    if (rule === 'single' && action.isTargetAllHandleOver()) action.syncOver = true;
    else if (rule === 'timed' ? total - duration >= FightInit.bloodTime : duration <= 0) this.strikeAll();
    return result;
  }

  override OnExit() {
    super.OnExit();
    this.action = this.script = undefined;
  }

  private strike(target: string) {
    if (target === SkillScript.TAG_AOE) this.strikeAll();
    else this.action?.execSingleTarget(target);
  }

  private strikeAll() {
    // Dropping the action keeps this step from executing it twice.
    this.action?.execute();
    this.action = undefined;
  }
}

/** How long a skill's attack lasts. */
export function attackTime(template: { isAngerSkill(): boolean }) {
  return template.isAngerSkill() ? FightInit.skillTime : FightInit.atkTime;
}
