/*
 * Turns an attack into a sequence of steps and plays it, or shows a hurt when no attack is on.
 * playAtk builds the steps and Update begins the first one on its next call; from there the base
 * class carries them on. A hurt runs on its own timer outside that sequence. PlayHit refuses
 * during an attack and playAtk cuts a hurt short, so the two flags are not set together. When the
 * battle goes out of sight, pause takes the runs out of a sequence that has already been built.
 */
import { SceneId } from '../../../core/kinds/SceneId.ts';
import { debug } from '../../../core/debug.ts';
import { App } from '../../../framework/App.ts';
import type { AbstractAction } from '../../simulation/actions/AbstractAction.ts';
import type { AIUnit } from '../../simulation/units/AIUnit.ts';
import { BattleMgr } from '../../simulation/BattleMgr.ts';
import { FightConst } from '../../simulation/FightConst.ts';
import { FightInit } from '../../simulation/FightInit.ts';
import { FightMath } from '../../simulation/FightMath.ts';
import type { Skill } from '../../simulation/skills/Skill.ts';
import type { SkillTemplate } from '../../simulation/skills/SkillTemplate.ts';
import type { Figure } from '../Figure.ts';
import { ShakeHandle } from '../skills/ShakeHandle.ts';
import { SkillMasking } from '../skills/SkillMasking.ts';
import { SkillRenderManager } from '../skills/SkillRenderManager.ts';
import { SkillScript } from '../skills/SkillScript.ts';
import type { RoleEntity } from '../units/RoleEntity.ts';
import { AIAttackFinishAction } from './AIAttackFinishAction.ts';
import { type AIUnitAction, Step } from './AIUnitAction.ts';
import { AIUnitAttackAction, attackTime } from './AIUnitAttackAction.ts';
import { AIUnitHitAction } from './AIUnitHitAction.ts';
import { AIUnitMoveAction } from './AIUnitMoveAction.ts';
import { AIUnitState, StateType } from './AIUnitState.ts';

/** The attack has been given, and its first step not begun. */
const NOT_BEGUN = -1;

/** Alive: the figure stands, attacks and is hurt. An attack waits while a hurt is shown. */
export class AIUnitStandState extends AIUnitState {
  private isAttack = false;
  private action?: AbstractAction;
  /**
   * One step serves for each hurt and is never put into mAction, so the sequence's index knows
   * nothing of it.
   */
  private readonly hit = new AIUnitHitAction();
  private isHit = false;

  static Create(entity: RoleEntity) {
    return new AIUnitStandState(entity, StateType.STAND);
  }

  isAttacking() {
    return this.isAttack;
  }

  isHiting() {
    return this.isHit;
  }

  override OnEnter() {
    super.OnEnter();
    this.mAction = [];
  }

  /** Who falls takes the effects of its skills along. */
  override OnExit() {
    super.OnExit();
    this.stop();
    const { uid } = this.mEntity;
    const scripts = SkillRenderManager.getInst();
    for (const script of scripts.skillScripts) {
      // Without the check for undefined, a figure that has no uid would match scripts whose holder
      // has none either.
      if (script instanceof SkillScript && uid !== undefined && script.holder?.uid === uid) scripts.remove(script);
    }
  }

  override Update(dt: number) {
    if (this.isHit) {
      if (this.hit.Update(dt) === Step.DONE) this.isHit = false;
      return;
    }
    // The first step is entered here and not in playAtk, so a pause in between can still take out
    // the run before it has begun.
    if (this.mIndex === NOT_BEGUN && this.mAction.length) {
      this.mIndex = 0;
      this.mAction[0].OnEnter();
    }
    super.Update(dt);
  }

  protected override ended() {
    this.isAttack = false;
  }

  /**
   * Answers how many milliseconds of the hurt are left, or 0 when an attack keeps it from being
   * shown. A second hit during a hurt replays the animation, but the countdown goes on from where
   * it was.
   */
  override PlayHit() {
    if (this.isAttack) return 0;
    if (!this.isHit) {
      this.hit.Init(this);
      this.hit.OnEnter();
      this.isHit = true;
    }
    this.hit.play();
    return this.hit.left;
  }

  override playAtk(action: AbstractAction) {
    this.action = action;
    this.isHit = false;
    this.mAction = this.createAttackActions(action);
    this.mIndex = NOT_BEGUN;
    this.isAttack = true;
  }

  /** The battle is not shown any more: nobody walks meanwhile. */
  pause() {
    const running = this.mAction[this.mIndex];
    const isWalking = running instanceof AIUnitMoveAction;
    // The index has to be counted anew among the steps that stay. Of run, strike, run back,
    // finish, strike and finish are left: from the run back (2) one kept step has passed, so the
    // index becomes 1, the finish; from the strike (1) none has, so it becomes 0, still the
    // strike.
    const passed = this.mAction.slice(0, Math.max(0, this.mIndex)).filter(isNoMove).length;
    this.mAction = this.mAction.filter(isNoMove);
    if (this.mIndex !== NOT_BEGUN) this.mIndex = passed;
    // A strike or finish under way just goes on, since entering it again would start it twice.
    // Only when a run was cut off does the step after it have to be entered.
    if (!isWalking) return;
    this.leave(running);
    this.mAction[this.mIndex]?.OnEnter();
  }

  /** It is shown again: an attack that has ended without being seen is over. */
  resume() {
    // An action without its unit has nothing left to play, so steps and flags are cleared;
    // otherwise the sequence continues without its runs.
    if (!this.action?.getActUnit()) this.stop();
  }

  private stop() {
    this.mAction = [];
    this.mIndex = 0;
    this.isAttack = this.isHit = false;
    this.action = undefined;
  }

  /** Runs up, strikes, runs back. Who fights from its place only strikes. */
  private createAttackActions(action: AbstractAction): AIUnitAction[] {
    const unit = action.getActUnit();
    const skill = unit?.getReleaseSkill();
    const template = skill?.getSkillTemplate();
    const targets = unit?.getHitTargets();
    // Without a unit, a skill or a target there are no steps at all, not even a finish.
    if (!unit || !template || !targets?.length) return [];

    const isHidden = BattleMgr.getInst().isBackground();
    const script = this.createScript(unit, template, targets, isHidden);
    if (!isHidden) this.createStageEffects(unit, template, targets);

    const isRemote = skill!.getReleaseType() === FightConst.RANGE_REMOTE;
    if (App.SceneMgr.getCurrScene() === SceneId.HOME) {
      // The home scene counts both runs for a melee attack even if the battle is hidden and they
      // are left out below, so the total does not depend on whether anybody watches.
      action.totalTime = attackTime(template) + (isRemote ? 0 : FightInit.runTime1 + FightInit.runTime2);
    }
    const steps: AIUnitAction[] = [AIUnitAttackAction.create(this, action, script)];
    // A melee attack that is seen becomes run, strike, run back, finish; a remote or hidden one is
    // strike and finish. The debug switch adds the runs in either case.
    if ((!isHidden && !isRemote) || debug.meleeDamageOnly) {
      const point = attackPoint(unit, skill!, template, targets);
      script.holderTargetCoord = point;
      steps.unshift(AIUnitMoveAction.create(this, point, FightInit.runTime1));
      steps.push(AIUnitMoveAction.create(this, unit.getInfo().coord, FightInit.runTime2));
    }
    return [...steps, AIAttackFinishAction.create(action)];
  }

  private createScript(unit: AIUnit, template: SkillTemplate, targets: readonly AIUnit[], isHidden: boolean) {
    const infos = targets.map((target) => target.getInfo());
    const script = SkillScript.create(BattleMgr.getInst(), template, unit.getInfo(), infos);
    script.isUserCharacter = unit.side === FightConst.SIDE_CHARACTER;
    script.enableVirtualPlayer = isHidden;
    SkillRenderManager.getInst().push(script);
    return script;
  }

  private createStageEffects(unit: AIUnit, template: SkillTemplate, targets: readonly AIUnit[]) {
    const battle = BattleMgr.getInst();
    ShakeHandle.shake(template, battle.getScene());
    // Dead targets get no place among the figures handed to the masking.
    const figures = targets.filter((target) => !target.isDead()).map(figureOf);
    SkillMasking.mask(template, figureOf(unit), figures, battle.getRoleLayer());
  }
}

const isNoMove = (step: AIUnitAction) => !(step instanceof AIUnitMoveAction);
const figureOf = (unit: AIUnit): Figure | undefined => unit.drawing.getEntity();

function attackPoint(unit: AIUnit, skill: Skill, template: SkillTemplate, targets: readonly AIUnit[]) {
  const { range } = unit.getInfo();
  const releaseType = skill.getReleaseType();
  const infos = targets.map((target) => target.getInfo());
  // The first target stands for all of them, except with RANGE_LOCAL4, which works the spot out
  // from the whole list. There must be at least one, which createAttackActions has checked before
  // it calls this.
  const { coord, side } = infos[0];
  const spot = releaseType === FightConst.RANGE_LOCAL4
    ? FightMath.getLocal4Target(range, template, infos)
    : { range, coord, side };
  return FightMath.getAtkPos(spot, releaseType);
}
