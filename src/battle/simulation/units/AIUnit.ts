import { debug } from '../../../core/debug.ts';
import type { AbstractAction } from '../actions/AbstractAction.ts';
import { createActionByType } from '../actions/createActionByType.ts';
import { FightStyleTemple } from '../armies/FightStyleTemple.ts';
import type { UnitArray } from '../armies/UnitArray.ts';
import type { UnitInfo } from '../armies/UnitInfo.ts';
import { Attrib } from './Attrib.ts';
import { AttributeHolder } from './AttributeHolder.ts';
import { Attributes, type AttribRecord } from './Attributes.ts';
import { guarded, noUnitDrawing, type UnitDrawing } from '../BattleDrawing.ts';
import { battlefield } from '../battlefield.ts';
import { BattleLog } from '../BattleLog.ts';
import { BuffObserver } from '../buffs/BuffObserver.ts';
import { BuffType } from '../buffs/BuffType.ts';
import { DamageResultData } from '../DamageResultData.ts';
import type { EffectTargetVo } from '../displayRecords.ts';
import type { LossHpAddBuffEffect } from '../effects/buffEffects.ts';
import type * as lifeEffects from '../effects/lifeEffects.ts';
import type { CarryDmgEffect } from '../effects/shareEffects.ts';
import { FightConst } from '../FightConst.ts';
import { FightInit } from '../FightInit.ts';
import { FightMath } from '../FightMath.ts';
import { NodeData } from '../NodeData.ts';
import { type PursuitSkill, Skill } from '../skills/Skill.ts';

/** Kinds of effects that a fighter asks for, by their number in "skill_effect". */
const Live = {
  UNDEAD: 307,
  UNDEAD_GAIN: 308,
  LOSS_HP_BUFF: 335,
  CARRY_DAMAGE: 344,
  UNDEAD_CHANGE: 349,
} as const;

const BOSS = 2;
const MONSTER_WITHOUT_ANGER = 1;
const FULL_RAGE = 100;

/**
 * A fighter: a hero, a monster or a mecha. It holds hit points and anger, chooses its skill, takes hits
 * and tells its effects and buffs what happens. Whatever draws it listens at `drawing`.
 */
export class AIUnit extends AttributeHolder {
  readonly id: number;
  readonly type: number;
  readonly side: number;
  readonly upos: number;
  drawing: UnitDrawing = noUnitDrawing;
  isDestroy = false;

  // hit points and anger change through `setHp` and `setAnger` only
  private thp = 0;
  private __hp = 0;
  private __anger = 0;

  private _usualSkill?: Skill;
  private _angerSkill?: Skill;
  private _releaseSkill?: Skill;
  private skillTargets: AIUnit[] = [];
  private pursuitSkills: PursuitSkill[] = [];
  /** Anger that the chosen skill costs. */
  private needCostAnger = 0;

  private myArray?: UnitArray;

  constructor(private readonly info: UnitInfo) {
    super();
    this.id = Number(info.uid);
    this.type = info.type || FightConst.HERO;
    this.side = info.side;
    this.upos = info.pos;
  }

  /** A unit with its skills, standing at the place of its position, and drawn if anybody draws. */
  static create(info: UnitInfo) {
    const coordinates = info.side === FightConst.SIDE_RIGHT ? FightInit.COORD_RIGHT : FightInit.COORD_LEFT;
    info.coord = { ...coordinates[info.pos] };
    const unit = new AIUnit(info);
    unit.initAttrs(info.attr.ats, info.sk1, info.sk2);
    const drawing = battlefield.drawing.createUnit(unit);
    if (drawing) unit.drawing = guarded(drawing);
    return unit;
  }

  getInfo() {
    return this.info;
  }

  getPos() {
    return this.upos;
  }

  isDead() {
    return this.__hp <= 0;
  }

  isTarget() {
    return this.__hp > 0;
  }

  /** Bosses can't be killed outright. */
  isIneffective() {
    return this.info.mt === BOSS;
  }

  setMyArray(army: UnitArray) {
    this.myArray = army;
  }

  getMyArray() {
    return this.myArray;
  }

  // set-up

  initAttrs(attributes: readonly AttribRecord[], usualId: number, angerId?: number) {
    this.attrs.add(Attributes.from(attributes));
    this._usualSkill = new Skill(usualId);
    this._angerSkill = new Skill(angerId || usualId);
    this.setSkillEffects([this._usualSkill, this._angerSkill]);
  }

  /** Full hit points and the anger to begin with. Buffs never change the maximum. */
  initBarData(showBar = true) {
    this.resetTotalAttrs();
    const hp = this.type === FightConst.MECHA ? 1 : FightMath.getFinalHp(this.attrs);
    this.thp = Math.ceil(hp * (this.morale?.life ?? 1) * (this.levelBuff?.life ?? 1));
    this.setHp(this.thp);
    this.setAnger(this.attrs.getAttribValue(Attrib.INIT_ANGER));
    if (showBar && this.type === FightConst.HERO) {
      const angerHidden =
        this.info.mt === MONSTER_WITHOUT_ANGER && Number(FightStyleTemple.getMainLevels()?.angershow) === 0;
      this.drawing.initHp(this.__hp, this.thp, this.__anger, FightInit.angerValue, !angerHidden);
    }
    this.triggerReplaceEffects();
  }

  /** New attributes and skills for a hero that fights on. Its own effects stay, and so do its wounds. */
  refresh(attributes: readonly AttribRecord[], usualId: number, angerId?: number) {
    const hp = this.__hp;
    this.attrs.clear();
    this.initAttrs(attributes, usualId, angerId);
    this.initBarData(false);
    this.setHp(hp);
  }

  // hit points and anger

  getHP() {
    return this.__hp;
  }

  getTHP() {
    return this.thp;
  }

  getHpPer() {
    return this.__hp / this.thp;
  }

  setHp(value: number) {
    if (Number.isNaN(value)) {
      console.error('setHp NaN ', value);
      return;
    }
    const least = debug.INVINCIBLE && value < 0 ? 1 : 0;
    this.__hp = Math.max(least, Math.min(this.thp, value));
    this.drawing.hpChanged(this.__hp);
  }

  getAnger() {
    return debug.RAGE_FULL ? FULL_RAGE : this.__anger;
  }

  setAnger(value: number) {
    if (Number.isNaN(value)) {
      console.error('setAnger NaN ', value);
      return;
    }
    this.__anger = Math.min(FightInit.angerValue, Math.max(0, value));
    this.drawing.angerChanged(this.__anger);
  }

  /** Answers the change that was really made. */
  changeAnger(delta: number) {
    if (delta > 0 && this.triggerHoldBuff(BuffType.FROZEN)) return 0;
    const depressed = this.getBuffGroup(BuffType.DEPRESSED);
    const before = this.getAnger();
    this.setAnger(before + (depressed ? Math.ceil(delta * (1 + depressed.getSumPer())) : delta));
    const change = this.getAnger() - before;
    if (FightInit.isLog()) BattleLog.println(BattleLog.LOG13, this, change, this.getAnger());
    return change;
  }

  /** Acting with the usual skill gives anger, the anger skill costs what there was when it was chosen. */
  angerChange() {
    if (this._releaseSkill && this._releaseSkill === this._usualSkill) this.changeAnger(FightInit.recValue);
    if (this.needCostAnger === 0) return;
    this.changeAnger(-this.needCostAnger);
    this.needCostAnger = 0;
  }

  heal(amount: number) {
    this.setHp(this.__hp + amount);
    this.drawing.healed(amount);
  }

  /** Healing by an effect, of which others hear. */
  recoveryed(amount: number, healer: AIUnit, record?: EffectTargetVo) {
    const before = this.__hp;
    this.setHp(before + amount);
    this.notifyEffectUpdate(NodeData.ofHpChange());
    this.triggerLossHpAddBuffEffect();
    if (FightInit.isLog()) BattleLog.println(BattleLog.LOG12, healer, this, amount, before, this.__hp);
    if (record) record.r = amount;
  }

  /** Takes a hit. Nobody may read its record afterwards. */
  damaged(result: DamageResultData, attacker?: AIUnit, record?: EffectTargetVo) {
    if (this.triggerHoldBuff(BuffType.INVINCIBLE)) {
      if (record) record.d = 0;
      result.damage = 0;
      DamageResultData.recover(result);
      return;
    }
    const before = this.__hp;
    this.setHp(before - result.damage);
    const taken = before - (this.triggerUndeadEffect(NodeData.ofHpChange()) ? 1 : this.__hp);
    if (record) record.d = taken;

    if (!result.incharge) {
      const change = this.changeAnger(FightMath.hitRestoreRage(this.side, taken, this.thp));
      if (record) record.ca = change;
    }
    if (FightInit.isLog()) BattleLog.println(BattleLog.LOG11, attacker, this, result.damage, before, this.__hp);

    if (this.isDead()) this.died(attacker);
    else {
      this.notifyEffectUpdate(NodeData.ofHpChange());
      this.triggerLossHpAddBuffEffect();
    }

    if (attacker) {
      this.myArray?.getEnemyArray()?.addDmg(attacker.info.id, this.info.id, taken, attacker.upos, this.upos);
      if (attacker.side === FightConst.SIDE_CHARACTER) battlefield.computerMaxHurt(attacker.upos, result.damage);
    }
    if (this.side === FightConst.SIDE_ENEMY) battlefield.enemyHurt(before - this.__hp);
    if (result.damage !== 0) this.drawing.afterDamage(result);
    DamageResultData.recover(result);
  }

  private died(killer?: AIUnit) {
    const node = NodeData.ofDeadAfter(this, killer);
    this.notifyEffectUpdate(node);
    this.myArray?.allUnitsNotify(node);
    this.myArray?.getEnemyArray()?.allUnitsNotify(node);
    this.haloBuffObsTier.removeAll();
    if (this.side === FightConst.SIDE_ENEMY) battlefield.enemyKilled();
  }

  /** Whether an effect saves the unit from a fatal hit: it then stands at one hit point. */
  private triggerUndeadEffect(node: NodeData) {
    if (!this.isDead()) return false;
    const rescues = this.getNonNodeEffectByType<lifeEffects.UndeadEffect>(Live.UNDEAD);
    if (!rescues.length) return false;
    const changes = this.getNonNodeEffectByType<lifeEffects.Effect307ChangeEffect>(Live.UNDEAD_CHANGE);
    const rescue = rescues.find((effect) => effect.isMatch(changes));
    if (!rescue) return false;
    this.setHp(1);
    rescue.handle(this, node, this.getNonNodeEffectByType<lifeEffects.UndeadGainEffect>(Live.UNDEAD_GAIN), changes);
    return true;
  }

  private triggerLossHpAddBuffEffect() {
    const effects = this.getNonNodeEffectByType<LossHpAddBuffEffect>(Live.LOSS_HP_BUFF);
    for (const effect of effects) effect.handle(this, NodeData.ofHpChange());
  }

  /** Draws the damage of an enemy's attack onto this unit, with effects made for it. */
  trigger344Effects(action: AbstractAction) {
    const effects = this.getNonNodeEffectByType<CarryDmgEffect>(Live.CARRY_DAMAGE);
    if (!effects.length) return;
    let reduce = 0;
    let add = 0;
    for (const effect of effects) {
      reduce += effect.getReducePer();
      add += effect.getAddPer();
    }
    for (const hit of action.getTargets()) hit.addFinalDmgPer(hit.getPasUnit() === this ? add : reduce);
  }

  // skills and turns

  getUsualSkill() {
    return this._usualSkill;
  }

  getReleaseSkill() {
    return this._releaseSkill;
  }

  getReleaseSkillSkillType() {
    return this._releaseSkill?.getSkillType() ?? -1;
  }

  getReleaseSkillSkillRatio() {
    return this._releaseSkill?.getSkillRatio() ?? 0;
  }

  /** Whom the chosen skill aims at. */
  getHitTargets() {
    return this.skillTargets;
  }

  getActionType() {
    return this._releaseSkill?.getType() ?? 0;
  }

  isCanFire() {
    return !this.isDead() && !this.triggerHoldBuff(BuffType.VERTIGO) && !this.triggerHoldBuff(BuffType.FROZEN);
  }

  /** Chooses a skill and locks its targets. False when it finds none. */
  releaseSkill() {
    const anger = this.getAnger();
    this.needCostAnger = 0;
    if (this.pursuitSkills.length) this._releaseSkill = this.pursuitSkills[0];
    else if (anger < FightInit.angerValue) this._releaseSkill = this._usualSkill;
    else {
      this._releaseSkill = this._angerSkill;
      this.needCostAnger = anger;
    }
    const skill = this._releaseSkill!;
    this.skillTargets = skill.lockTargets(this);
    if (FightInit.isLog()) {
      const { length } = this.skillTargets;
      BattleLog.println(
        BattleLog.LOG3,
        skill.getId(),
        skill.getName(),
        skill.isAngerSkill(),
        skill.getTargetNum(),
        length,
      );
    }
    return this.skillTargets.length > 0;
  }

  actionFire(type: number) {
    const action = createActionByType(type);
    action.init(this);
    return action;
  }

  addPursuitSkill(skill: PursuitSkill) {
    this.pursuitSkills.push(skill);
  }

  /** Whether the unit strikes again now. Asking spends a use of its pursuit skill. */
  follow() {
    if (this.isDead() || this.isDestroy || !this.pursuitSkills.length) return false;
    if (!this.pursuitSkills[0].use()) {
      this.pursuitSkills.shift();
      if (!this.pursuitSkills.length) return false;
      this.pursuitSkills[0].use();
    }
    return !this.myArray?.getEnemyArray()?.isAllDead();
  }

  enterPersonalRound() {
    this.notifyBuffObservers(BuffObserver.BUFF_PERSONAL_ROUND_BEFORE);
    this.notifyEffectUpdate(NodeData.ofPersonalRoundBefore());
  }

  quitPersonalRound() {
    this._releaseSkill = undefined;
    this.forgetMarks();
    this.notifyBuffObservers(BuffObserver.BUFF_PERSONAL_ROUND_AFTER);
    this.notifyEffectUpdate(NodeData.ofPersonalRoundAfter());
  }

  // life

  /** The wave is over: nothing of it stays but hit points, and what effects count over waves. */
  clear() {
    this.clearEffects();
    this.clearBuffs();
    this.clearAttributes();
    this.pursuitSkills = [];
    this.skillTargets = [];
    this._releaseSkill = undefined;
    this.drawing.clear();
  }

  destroy() {
    this.myArray = undefined;
    this.morale = this.levelBuff = undefined;
    this.__hp = 0;
    this.isDestroy = true;
    this.drawing.destroy();
  }

  // the battle's log

  override toString() {
    const texts = BattleLog.battleLogStr;
    const side = this.side === FightConst.SIDE_LEFT ? texts.AIUnitSideLeft : texts.AIUnitSideRight;
    const types: Record<number, string> = {
      [FightConst.HERO]: texts.AIUnitTypeHero,
      [FightConst.LEADER]: texts.AIUnitTypeRole,
    };
    const values = [side, types[this.type] ?? texts.AIUnitTypeMecha, this.upos, this.info.name];
    return (texts.AIUnitStr ?? '').replace(/\{(\d)\}/g, (_, index) => String(values[index]));
  }

  logPersonInfo() {
    this.logState(BattleLog.LOG2);
  }

  logTargetInfo() {
    this.logState(BattleLog.LOG8);
  }

  private logState(line: number) {
    if (FightInit.isLog()) BattleLog.println(line, this, this.getTotalAttrs(), this.__hp, this.thp, this.getAnger());
  }
}
