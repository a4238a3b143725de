import { App } from '../../../../framework/App.ts';
import { CharacterSkill, leadSkillLook, shotDelays } from '../../../simulation/lead/CharacterSkill.ts';
import { DamageResultData } from '../../../simulation/DamageResultData.ts';
import { FightConst } from '../../../simulation/FightConst.ts';
import { FightInit } from '../../../simulation/FightInit.ts';
import { FightMath, type Spot } from '../../../simulation/FightMath.ts';
import { SkillConfig } from '../../../simulation/skills/SkillConfig.ts';
import type { SkillTemplate } from '../../../simulation/skills/SkillTemplate.ts';
import { ShakeHandle } from '../../skills/ShakeHandle.ts';
import { SkillMasking } from '../../skills/SkillMasking.ts';
import { SkillRenderManager } from '../../skills/SkillRenderManager.ts';
import { SkillScript } from '../../skills/SkillScript.ts';
import type { ActionVo, TargetResultVo } from '../FightReport.ts';
import type { QueueTask } from './AsyncBlockingQueue.ts';
import type { BattleContext } from './BattleContext.ts';
import { IReportRound } from './IReportRound.ts';
import { INTERRUPTED } from './ReportGlobal.ts';
import type { ReportUnit } from './ReportUnit.ts';

type OnStrike = (tag: string) => void;

/**
 * One use of a skill. Its results land as the skill's strikes are seen, each once; those that no strike
 * has brought by the end of the action's time land then.
 */
export class BattleAction extends IReportRound<ActionVo> {
  private readonly applied = new Set<TargetResultVo>();
  /** Pieces in which the damage is shown. */
  private splitNum?: number;

  constructor(
    context: BattleContext,
    data: ActionVo,
    private readonly playerUid: string,
  ) {
    super(context, data);
  }

  /** The task of the action. In a combo the next one waits a little. */
  getActionBlock(isCombo: boolean): QueueTask {
    const { fn, name } = this.getRoundBlock(`Action ${this.playerUid}`);
    return {
      name,
      fn: async () => {
        await fn();
        if (isCombo) await this.context.wait(FightInit.getComboDelay());
      },
    };
  }

  async play() {
    const { context, data } = this;
    if (context.isStop()) {
      console.error('BattleAction #play() CONTEXT IS ALREADY STOP');
      throw new Error(INTERRUPTED);
    }
    context.processEffects(data.bes);
    const unit = context.getPlayer(this.playerUid);
    if (!unit) {
      console.error('BattleAction #play() PLAYER NOT FOUNT');
      return;
    }
    try {
      await this.act(unit);
      unit.attackFinish();
      context.processEffects(data.ees);
    } catch (error) {
      if ((error as Error).message !== INTERRUPTED) console.error('BattleAction #play() CATCH ERROR', error);
      unit.comeBack();
      throw new Error(INTERRUPTED, { cause: error });
    }
  }

  private act(unit: ReportUnit) {
    const { sk, ts } = this.data;
    const results = ts ?? [];
    return unit.type === FightConst.LEADER ? this.playAvatarSkill(unit, sk, results) : this.attack(unit, sk, results);
  }

  // heroes and mechas

  private async attack(unit: ReportUnit, skillId: number, results: readonly TargetResultVo[]) {
    const { context, data } = this;
    if (data.ca) unit.changeAnger(data.ca);
    const template = SkillConfig.getInstance().getSkillTemplate(skillId);
    if (!template) throw new Error(`There is no skill ${skillId}`);
    const spot = this.getSpot(unit, template, results);
    if (spot) await this.run(unit, FightMath.getAtkPos(spot, template.releasetype), FightInit.runTime1);
    this.playSkill(template, unit, this.getTargets(results), this.onStrikeEvent(results, template));
    await context.wait(template.isAngerSkill() ? FightInit.skillTime : FightInit.atkTime);
    this.secureStrikeCheck(results);
    if (spot) await this.run(unit, unit.coord, FightInit.runTime2);
  }

  private async run(unit: ReportUnit, to: ReportUnit['coord'], ms: number) {
    unit.moveTo(to, ms);
    await this.context.wait(ms);
  }

  /** Whom or what a melee fighter runs up to; nothing when it fights from its place. */
  private getSpot(unit: ReportUnit, template: SkillTemplate, results: readonly TargetResultVo[]): Spot | undefined {
    const first = results[0] && this.context.getPlayer(results[0].uid);
    if (!first || template.releasetype === FightConst.RANGE_REMOTE) return undefined;
    const { range } = unit;
    if (template.releasetype !== FightConst.RANGE_LOCAL4) return { range, coord: first.coord, side: first.side };
    return FightMath.getLocal4Target(range, template, results.map(({ uid }) => {
      const [side, , pos] = uid.split('_').map(Number);
      return { side, pos };
    }));
  }

  /** Everybody who is hit and can be seen, once. */
  private getTargets(results: readonly TargetResultVo[]) {
    const units = new Set(results.map(({ uid }) => this.context.getPlayer(uid)));
    return [...units].filter((unit): unit is ReportUnit => unit?.getEntity() !== undefined);
  }

  private playSkill(template: SkillTemplate, unit: ReportUnit, targets: readonly ReportUnit[], onStrike: OnStrike) {
    const { context } = this;
    if (context.isStop()) return;
    this.playEffect(template, unit, targets, onStrike);
    const figures = targets.map((target) => target.getEntity());
    SkillMasking.mask(template, unit.getEntity(), figures, context.getObjectLayer());
    unit.attack(template);
  }

  private playEffect(template: SkillTemplate, unit: ReportUnit, targets: readonly ReportUnit[], onStrike: OnStrike) {
    const { context } = this;
    if (context.isStop() || !targets.length || !unit.getEntity()) return;
    const script = SkillScript.create(context, template, unit, targets);
    SkillRenderManager.getInst().push(script);
    script.start();
    script.setOnStrikeEvent(onStrike);
    ShakeHandle.shake(template, context.getScene());
  }

  // results

  /** Brings the results of a strike: all of an area, or the first one of a unit. */
  private onStrikeEvent(results: readonly TargetResultVo[], template: SkillTemplate | undefined): OnStrike {
    this.splitNum = template?.bloodnum;
    return (tag) => {
      const struck = tag === SkillScript.TAG_AOE ? results : results.filter(({ uid }) => uid === tag).slice(0, 1);
      for (const result of struck) this.effect(result);
    };
  }

  private secureStrikeCheck(results: readonly TargetResultVo[]) {
    for (const result of results) this.effect(result);
  }

  effect(result: TargetResultVo) {
    const unit = this.context.getPlayer(result.uid);
    if (!unit || this.context.isStop() || this.applied.has(result)) return;
    this.applied.add(result);
    const { d, ch, b, ca, r } = result;
    if (d) {
      const hit = DamageResultData.create(d, ch === 1, b === 1);
      hit.splitNum = this.splitNum;
      unit.damaged(hit);
    }
    if (ca) unit.changeAnger(ca);
    if (r) unit.heal(r);
  }

  // lead characters

  private async playAvatarSkill(unit: ReportUnit, skillId: number, results: readonly TargetResultVo[]) {
    const { context } = this;
    unit.attack();
    const { start, finish, effect } = CharacterSkill.getInst().castSkillReportMode(skillId, results, this);
    await context.wait(start);
    const template = SkillConfig.getInstance().getSkillTemplate(skillId);
    this.playAvatarSkillById(skillId, unit, results, this.onStrikeEvent(results, template));
    void effect();
    await context.wait(finish);
  }

  /** What is seen of it: one effect on all, or shots, those at one unit in turn. Supplies show nothing. */
  private playAvatarSkillById(
    skillId: number, unit: ReportUnit, results: readonly TargetResultVo[], onStrike: OnStrike,
  ) {
    const { template, distance } = leadSkillLook(skillId);
    if (!template) return;
    if (skillId === CharacterSkill.SKILL_1) this.playEffect(template, unit, this.getTargets(results), onStrike);
    if (skillId !== CharacterSkill.SKILL_3) return;
    shotDelays(results, distance).forEach((delay, i) => {
      void App.TimerMgr.sleep(delay).then(() => {
        this.playEffect(template, unit, this.getTargets([results[i]]), onStrike);
      });
    });
  }
}
