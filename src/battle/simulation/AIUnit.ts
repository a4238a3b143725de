/*
 * Holds the state of one fighter and applies the battle rules to it. create builds it, but
 * initBarData must follow, because hit points start at 0 and the unit counts as dead until then.
 * releaseSkill picks a skill and its targets, actionFire makes the action, damaged takes the hits
 * of others, and quitPersonalRound drops what belonged to the turn. Events travel as NodeData to
 * the effect groups and buff groups. Attribute sources are summed into totalAttrs, which the
 * attack and defence getters read, so a changed source counts after resetTotalAttrs.
 */
import type { Point } from '../../engine/space.ts';
import { debug } from '../../core/debug.ts';
import type { AbstractAction } from './actions/AbstractAction.ts';
import { createActionByType } from './actions/createActionByType.ts';
import { FightStyleTemple } from './armies/FightStyleTemple.ts';
import type { UnitArray } from './armies/UnitArray.ts';
import type { UnitInfo } from './armies/UnitInfo.ts';
import { Attrib } from './Attrib.ts';
import { Attributes, type AttribRecord } from './Attributes.ts';
import { BattleData } from './BattleData.ts';
import { guarded, noUnitDrawing, type UnitDrawing } from './BattleDrawing.ts';
import { battlefield } from './battlefield.ts';
import type { Multipliers } from './BattleHost.ts';
import { BattleLog } from './BattleLog.ts';
import type { BattleNode } from './BattleNode.ts';
import type { Buff } from './buffs/Buff.ts';
import type { BuffGroup, BuffGroups } from './buffs/BuffGroup.ts';
import { createBuffGroup } from './buffs/buffFactory.ts';
import { BuffObserver, BuffObserverTier } from './buffs/BuffObserver.ts';
import { BuffType } from './buffs/BuffType.ts';
import { DamageResultData } from './DamageResultData.ts';
import type { EffectTargetVo } from './displayRecords.ts';
import type * as attributeEffects from './effects/attributeEffects.ts';
import type * as buffEffects from './effects/buffEffects.ts';
import { createAndGetPassiveEffects, createEffect } from './effects/EffectFactory.ts';
import type * as lifeEffects from './effects/lifeEffects.ts';
import type { PassiveEffect } from './effects/PassiveEffect.ts';
import { PassiveEffectGroup } from './effects/PassiveEffectGroup.ts';
import type { CarryDmgEffect } from './effects/shareEffects.ts';
import type { ReplaceEffect } from './effects/skillEffects.ts';
import { FightConst } from './FightConst.ts';
import { FightInit } from './FightInit.ts';
import { FightMath } from './FightMath.ts';
import { NodeData } from './NodeData.ts';
import type { BuffTemplate } from './skills/BuffTemplate.ts';
import { type PursuitSkill, Skill } from './skills/Skill.ts';
import { SkillConfig } from './skills/SkillConfig.ts';

/** Kinds of effects that a fighter asks for, by their number in "skill_effect". */
const Live = {
  IMPROVE_BUFF: 303,
  UNDEAD: 307,
  UNDEAD_GAIN: 308,
  BUFF_DAMAGE: 326,
  LOSS_HP_BUFF: 335,
  CARRY_DAMAGE: 344,
  IGNORE_ATTRIBUTE: 345,
  UNDEAD_CHANGE: 349,
  REPLACE: 351,
  OFFENSIVE: 401,
  DEFENSIVE: 402,
  OFFENSIVE_ADDITION: 403,
  DEFENSIVE_ADDITION: 404,
} as const;

const BOSS = 2;
const MONSTER_WITHOUT_ANGER = 1;
const FULL_RAGE = 100;

/**
 * A fighter: a hero, a monster or a mecha. It holds hit points and anger, chooses its skill, takes hits
 * and tells its effects and buffs what happens. Whatever draws it listens at `drawing`.
 */
export class AIUnit {
  readonly id: number;
  readonly type: number;
  readonly side: number;
  readonly upos: number;
  /**
   * Never undefined, so the code below calls it without asking whether anybody draws.
   */
  drawing: UnitDrawing = noUnitDrawing;
  isDestroy = false;

  // hit points and anger change through `setHp` and `setAnger` only
  private thp = 0;
  /**
   * Stays between 0 and thp. Written directly in destroy alone, where the drawing needs no word of
   * it.
   */
  private __hp = 0;
  private __anger = 0;
  /** What campaign and level buff do for the player's heroes. */
  morale?: Multipliers;
  levelBuff?: Multipliers;

  private readonly attrs = new Attributes();
  /** The sum of all sources: built anew whenever one changes, never edited. */
  private readonly totalAttrs = new Attributes();
  private extraBuff?: Attrib;
  private teamAttrib?: Attrib;
  /**
   * Summed last in resetTotalAttrs.
   */
  private attribs346: Attrib[] = [];

  private readonly effectGroup = new PassiveEffectGroup();
  /**
   * By skill id. When both skills have the same id, they share one entry.
   */
  private readonly skillEffectGroups = new Map<number, PassiveEffectGroup>();
  /**
   * By buff type. A group stays here when its last buff is gone, until clear empties the map.
   */
  private readonly buffGroups = new Map<number, BuffGroup>();
  /** Observers that this unit counts, by the moment of counting. */
  private readonly buffObservers = new Map<number, BuffObserver[]>();
  /** Buffs that others have as long as this unit lives. */
  readonly haloBuffObsTier = new BuffObserverTier();

  private _usualSkill?: Skill;
  private _angerSkill?: Skill;
  private _releaseSkill?: Skill;
  private skillTargets: AIUnit[] = [];
  /**
   * A queue: the first one is in use, the others wait until it is used up.
   */
  private pursuitSkills: PursuitSkill[] = [];
  /** Anger that the chosen skill costs. */
  private needCostAnger = 0;

  private myArray?: UnitArray;

  // marks that an attacker leaves on this unit until its own round ends
  private atkTargetBuff3Effect?: buffEffects.AtkTargetBuff3Effect;
  private atkTargetBuff4Effect?: buffEffects.AtkTargetBuff4Effect;
  // what triggers count for this unit: first skill released, kills in this round, times at low hit points
  private et11 = false;
  private et14 = 0;
  private et15 = 0;

  constructor(private readonly info: UnitInfo) {
    this.id = Number(info.uid);
    // A type of 0 or none makes a hero.
    this.type = info.type || FightConst.HERO;
    this.side = info.side;
    this.upos = info.pos;
  }

  /** A unit with its skills, standing at the place of its position, and drawn if anybody draws. */
  static create(info: UnitInfo) {
    const coordinates = info.side === FightConst.SIDE_RIGHT ? FightInit.COORD_RIGHT : FightInit.COORD_LEFT;
    // A copy, so that changing one unit's coord leaves the shared table of positions alone.
    info.coord = { ...coordinates[info.pos] } as Point;
    const unit = new AIUnit(info);
    unit.initAttrs(info.attr.ats, info.sk1, info.sk2);
    // Comes last, so the drawing is made for a unit that already has its attributes and skills.
    // Without a drawing the silent default stays.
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
    // Exactly the opposite of isTarget, which holds because setHp refuses NaN.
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
    // Adds to what is there. refresh therefore clears attrs first; otherwise the old values would
    // count twice.
    this.attrs.add(Attributes.from(attributes));
    this._usualSkill = new Skill(usualId);
    // Without an anger skill the usual id serves for both. They are still two objects, which is
    // how angerChange tells which of them was released.
    this._angerSkill = new Skill(angerId || usualId);
    for (const skill of [this._usualSkill, this._angerSkill]) {
      this.skillEffectGroups.set(skill.getId(), createAndGetPassiveEffects(skill));
    }
  }

  addEffects(ids: readonly number[] = []) {
    for (const id of ids) this.addEffect(id);
  }

  addEffect(id: number) {
    // Ids for which the factory makes nothing are passed over.
    const effect = createEffect(id);
    if (effect) this.effectGroup.addPassiveEffect(effect);
  }

  /** Full hit points and the anger to begin with. Buffs never change the maximum. */
  initBarData(showBar = true) {
    // The sum must be ready before effects and actions ask for it. The maximum below is taken from
    // the unit's own attributes instead, so buffs stay out of it.
    this.resetTotalAttrs();
    const hp = this.type === FightConst.MECHA ? 1 : FightMath.getFinalHp(this.attrs);
    // Rounded up after both factors: 1001 hit points with a morale of 1.5 and a level buff of 1.25
    // are 1876.875, so the maximum is 1877. A missing factor counts as 1.
    this.thp = Math.ceil(hp * (this.morale?.life ?? 1) * (this.levelBuff?.life ?? 1));
    // thp must be set first, because setHp cuts the value off at it.
    this.setHp(this.thp);
    this.setAnger(this.attrs.getAttribValue(Attrib.INIT_ANGER));
    if (showBar && this.type === FightConst.HERO) {
      const angerHidden = this.info.mt === MONSTER_WITHOUT_ANGER && Number(FightStyleTemple.getMainLevels()?.angershow) === 0;
      this.drawing.initHp(this.__hp, this.thp, this.__anger, FightInit.angerValue, !angerHidden);
    }
    this.triggerReplaceEffects();
  }

  /** New attributes and skills for a hero that fights on. Its own effects stay, and so do its wounds. */
  refresh(attributes: readonly AttribRecord[], usualId: number, angerId?: number) {
    // Kept because initBarData fills the hit points up. They go through setHp again at the end, so
    // a lower new maximum cuts them. Anger is not kept: it begins again at its initial value.
    const hp = this.__hp;
    this.attrs.clear();
    this.skillEffectGroups.clear();
    this.initAttrs(attributes, usualId, angerId);
    this.initBarData(false);
    this.setHp(hp);
  }

  private triggerReplaceEffects() {
    // The list is a fresh array, so removing and adding effects inside the loop does not disturb
    // it.
    for (const replacement of this.getNonNodeEffectByType<ReplaceEffect>(Live.REPLACE)) {
      const before = replacement.getBfEfId();
      const after = replacement.getAfEfId();
      const own = this.effectGroup.getEffectById(before);
      // The unit's own effects are looked through first. The skills' groups are searched only when
      // the effect is not among them, and the first group where the exchange works ends the
      // search.
      if (own) {
        this.effectGroup.removeEffect(own);
        this.addEffect(after);
        continue;
      }
      for (const group of this.skillEffectGroups.values()) {
        const old = group.getEffectById(before);
        // The new effect takes over the skill template of the old one. If none can be made, the
        // old one stays in its group.
        const effect = old && createEffect(after, old.getSkillTemp());
        if (!effect) continue;
        group.removeEffect(old);
        group.addPassiveEffect(effect);
        break;
      }
    }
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
    // NaN would pass through min and max and stay, and the unit would then be neither dead nor a
    // target.
    if (Number.isNaN(value)) {
      console.error('setHp NaN ', value);
      return;
    }
    const least = debug.INVINCIBLE && value < 0 ? 1 : 0;
    // With a maximum of 500, a value of 620 becomes 500 and one of -30 becomes 0. The drawing is
    // told even when nothing changed.
    this.__hp = Math.max(least, Math.min(this.thp, value));
    this.drawing.hpChanged(this.__hp);
  }

  getAnger() {
    // With the debug switch on, the stored anger is not looked at. changeAnger measures with this
    // getter and then answers 0.
    return debug.RAGE_FULL ? FULL_RAGE : this.__anger;
  }

  setAnger(value: number) {
    if (Number.isNaN(value)) {
      console.error('setAnger NaN ', value);
      return;
    }
    // Kept from 0 to angerValue, so full anger is exactly the value at which releaseSkill takes
    // the anger skill.
    this.__anger = Math.min(FightInit.angerValue, Math.max(0, value));
    this.drawing.angerChanged(this.__anger);
  }

  /** Answers the change that was really made. */
  changeAnger(delta: number) {
    // A frozen unit gains no anger but can still lose it. The sign is tested first, so a loss does
    // not trigger the buff.
    if (delta > 0 && this.triggerHoldBuff(BuffType.FROZEN)) return 0;
    const depressed = this.getBuffGroup(BuffType.DEPRESSED);
    const before = this.getAnger();
    // With a sum of -0.5, a gain of 25 becomes 12.5 and is rounded up to 13.
    this.setAnger(before + (depressed ? Math.ceil(delta * (1 + depressed.getSumPer())) : delta));
    // Measured after the limits: at 90 of 100, a gain of 25 answers 10.
    const change = this.getAnger() - before;
    if (FightInit.isLog()) BattleLog.println(BattleLog.LOG13, this, change, this.getAnger());
    return change;
  }

  /** Acting with the usual skill gives anger, the anger skill costs what there was when it was chosen. */
  angerChange() {
    // Compared as objects, not by id. A pursuit skill is neither of the two, so striking again
    // gives no anger and costs none.
    if (this._releaseSkill && this._releaseSkill === this._usualSkill) this.changeAnger(FightInit.recValue);
    if (this.needCostAnger === 0) return;
    this.changeAnger(-this.needCostAnger);
    // Cleared so that a second call in the same turn does not charge again.
    this.needCostAnger = 0;
  }

  heal(amount: number) {
    // Unlike recoveryed, this tells the drawing and no effects.
    this.setHp(this.__hp + amount);
    this.drawing.healed(amount);
  }

  /** Healing by an effect, of which others hear. */
  recoveryed(amount: number, healer: AIUnit, record?: EffectTargetVo) {
    const before = this.__hp;
    this.setHp(before + amount);
    this.notifyEffectUpdate(NodeData.ofHpChange());
    // Runs after the effects have heard of the change, with whatever hit points they left.
    this.triggerLossHpAddBuffEffect();
    if (FightInit.isLog()) BattleLog.println(BattleLog.LOG12, healer, this, amount, before, this.__hp);
    if (record) record.r = amount;
  }

  /** Takes a hit. Nobody may read its record afterwards. */
  damaged(result: DamageResultData, attacker?: AIUnit, record?: EffectTargetVo) {
    // An invincible unit leaves here early: no anger, no notice to effects, no text. The result
    // still has to be recovered on this way out.
    if (this.triggerHoldBuff(BuffType.INVINCIBLE)) {
      if (record) record.d = 0;
      result.damage = 0;
      DamageResultData.recover(result);
      return;
    }
    const before = this.__hp;
    this.setHp(before - result.damage);
    // The hit is applied first, because a rescue looks for a dead unit. With 80 hit points and a
    // hit of 200, taken is 80, or 79 when an effect rescues the unit at 1. The 1 is fixed here, so
    // whatever the rescue's handler does to the hit points afterwards does not alter the count.
    const taken = before - (this.triggerUndeadEffect(NodeData.ofHpChange()) ? 1 : this.__hp);
    if (record) record.d = taken;

    if (!result.incharge) {
      // Based on what was really taken, so damage beyond the remaining hit points brings no extra
      // anger.
      const change = this.changeAnger(FightMath.hitRestoreRage(this.side, taken, this.thp));
      if (record) record.ca = change;
    }
    if (FightInit.isLog()) BattleLog.println(BattleLog.LOG11, attacker, this, result.damage, before, this.__hp);

    // A dead unit sends the death notice in place of the notice of changed hit points; a rescued
    // one takes the other branch.
    if (this.isDead()) this.died(attacker);
    else {
      this.notifyEffectUpdate(NodeData.ofHpChange());
      this.triggerLossHpAddBuffEffect();
    }

    if (attacker) {
      // The tally gets the part taken, while computerMaxHurt gets the full damage of the hit, also
      // beyond the remaining hit points.
      this.myArray?.getEnemyArray()?.addDmg(attacker.info.id, this.info.id, taken, attacker.upos, this.upos);
      if (attacker.side === FightConst.SIDE_CHARACTER) battlefield.computerMaxHurt(attacker.upos, result.damage);
    }
    if (this.side === FightConst.SIDE_ENEMY) BattleData.getInstance().damage(before - this.__hp);
    // Must come before recover, since the drawing still reads the result. A hit of 0 is not drawn.
    if (result.damage !== 0) this.drawing.afterDamage(result);
    DamageResultData.recover(result);
  }

  private died(killer?: AIUnit) {
    const node = NodeData.ofDeadAfter(this, killer);
    // The order matters: the unit's own effects hear of the death first, then its army, then the
    // enemies. Its halos are removed after that, so they still hold while the others react.
    this.notifyEffectUpdate(node);
    this.myArray?.allUnitsNotify(node);
    this.myArray?.getEnemyArray()?.allUnitsNotify(node);
    this.haloBuffObsTier.removeAll();
    if (this.side === FightConst.SIDE_ENEMY) battlefield.enemyKilled();
  }

  /** Whether an effect saves the unit from a fatal hit: it then stands at one hit point. */
  private triggerUndeadEffect(node: NodeData) {
    // damaged calls this after every hit, so a unit still standing leaves at once.
    if (!this.isDead()) return false;
    const rescues = this.getNonNodeEffectByType<lifeEffects.UndeadEffect>(Live.UNDEAD);
    if (!rescues.length) return false;
    const changes = this.getNonNodeEffectByType<lifeEffects.Effect307ChangeEffect>(Live.UNDEAD_CHANGE);
    // One rescue at most: the first that matches, with the change effects taken into account.
    const rescue = rescues.find((effect) => effect.isMatch(changes));
    if (!rescue) return false;
    // Before handle, so the handler meets a unit that is alive and counts as a target again.
    this.setHp(1);
    rescue.handle(this, node, this.getNonNodeEffectByType<lifeEffects.UndeadGainEffect>(Live.UNDEAD_GAIN), changes);
    return true;
  }

  private triggerLossHpAddBuffEffect() {
    const effects = this.getNonNodeEffectByType<buffEffects.LossHpAddBuffEffect>(Live.LOSS_HP_BUFF);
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
    // Each hit of the action is changed, not just the one on this unit. Two effects that add 0.25
    // and 0.5 give this unit's own hit 0.75, and the hits on the others get the summed reduction.
    for (const hit of action.getTargets()) hit.addFinalDmgPer(hit.getPasUnit() === this ? add : reduce);
  }

  // attributes

  /** Sums all sources. Sums never fall below 0, so this order is part of the rules. */
  resetTotalAttrs() {
    const total = this.totalAttrs;
    total.clear();
    total.add(this.attrs);
    // A unit that never had such a buff has no group, and nothing is added for it.
    total.add(this.getBuffGroup(BuffType.ATTRIB)?.sumAttrs());
    total.add(this.getBuffGroup(BuffType.DEPRESSED)?.sumAttrs());
    if (this.teamAttrib) total.addAttrib(this.teamAttrib);
    if (this.extraBuff) total.addAttrib(this.extraBuff);
    total.add(this.attribs346);
  }

  getAttrs() {
    return this.attrs;
  }

  getTotalAttrs() {
    return this.totalAttrs;
  }

  getTotalAttrVal(id: number) {
    return this.totalAttrs.getAttribValue(id);
  }

  setTeamAttrib(attrib?: Attrib) {
    // Just stored: it enters the sum at the next resetTotalAttrs, whereas setExtraBuff builds the
    // sum anew at once.
    this.teamAttrib = attrib;
  }

  setExtraBuff(attrib?: Attrib) {
    this.extraBuff = attrib;
    this.resetTotalAttrs();
  }

  getAttribs346() {
    // The list itself, not a copy. A change made to it counts after resetTotalAttrs, and clear
    // puts a new list in its place.
    return this.attribs346;
  }

  getBaseTreatRatio() {
    return this.getTotalAttrVal(Attrib.TREATMENT_EFFICIENCY);
  }

  getFinalAtk() {
    // Attack without regard to an opponent; getOffensiveFinalAtk weighs one in.
    return this.multiplied(FightMath.getFinalAtk(this.totalAttrs));
  }

  private multiplied(attack: number) {
    // Both factors multiply: an attack of 200 with 1.5 and 1.25 becomes 375.
    return attack * (this.morale?.attack ?? 1) * (this.levelBuff?.attack ?? 1);
  }

  /** An attribute as it counts against an opponent: offensive power above its defensive power adds to it. */
  getOffensiveTotalAttrVal(id: number, target?: AIUnit) {
    const base = this.getTotalAttrVal(id);
    if (!target) return base;
    const mine = this.getTotalAttrVal(Attrib.OFFENSIVE);
    const theirs = target.getTotalAttrVal(Attrib.DEFENSIVE);
    if (mine <= theirs) return base;
    // undefined means that no effect covers this attribute. A sum of 0 is a different case and
    // goes on to the formula.
    const sum = this.advantage(id, Live.OFFENSIVE, Live.OFFENSIVE_ADDITION);
    if (sum === undefined) return base;
    // Suppose power 300 against 100, attMettle 0.5, constantAM 700, minAM 0.25 and a sum of 0.2.
    // The weight is 0.5 * 200 / 1000 + 0.25 = 0.35, so 0.07 is added to the base. minAM is added
    // in full as soon as the power is greater at all.
    const { attMettle, constantAM, minAM } = FightInit;
    return base + this.weighed(id, sum, (attMettle * (mine - theirs)) / (mine + constantAM) + minAM);
  }

  /** The same for the defender, without what the attacker ignores. */
  getDefensiveTotalAttrVal2(id: number, attacker?: AIUnit) {
    const base = this.getTotalAttrVal(id);
    if (!attacker) return base;
    const mine = this.getTotalAttrVal(Attrib.DEFENSIVE);
    const theirs = attacker.getTotalAttrVal(Attrib.OFFENSIVE);
    // Equal powers bring nothing to either side, since the attacker's method stops at equality,
    // too.
    if (mine <= theirs) return base;
    const sum = this.advantage(id, Live.DEFENSIVE, Live.DEFENSIVE_ADDITION);
    if (sum === undefined) return base;
    const { defMettle, constantDM, minDM } = FightInit;
    return base + this.weighed(id, sum, (defMettle * (mine - theirs)) / (mine + constantDM) + minDM);
  }

  getDefensiveTotalAttrVal(id: number, attacker: AIUnit) {
    let value = this.getDefensiveTotalAttrVal2(id, attacker);
    for (const effect of attacker.getNonNodeEffectByType<attributeEffects.IgnoreAttrEffect>(Live.IGNORE_ATTRIBUTE)) {
      // Effects are applied one after another, each with a floor of 0: a value of 0.3 and a change
      // of -0.5 give 0, not -0.2.
      if (effect.getAttrId() === id) value = Math.max(0, value + effect.getReduceVal());
    }
    return value;
  }

  /** What the effects for an attribute add up to; nothing when there are none. */
  private advantage(id: number, kind: number, additions: number) {
    type Main = attributeEffects.OffensiveEffect | attributeEffects.DefensiveEffect;
    type More = attributeEffects.OffensiveAdditionEffect | attributeEffects.DefensiveAdditionEffect;
    const effects = this.getNonNodeEffectByType<Main>(kind).filter((effect) => effect.isMatch(id));
    // The additions raise an existing advantage. Alone, without a main effect for the attribute,
    // they count for nothing.
    if (!effects.length) return undefined;
    let sum = 0;
    for (const effect of effects) sum += effect.getVal();
    for (const effect of this.getNonNodeEffectByType<More>(additions)) if (effect.isMatch(id)) sum += effect.getAddVal();
    return sum;
  }

  private weighed(id: number, sum: number, weight: number) {
    if (FightInit.isLog()) BattleLog.println(BattleLog.LOG22, this, id, sum, weight);
    return sum * weight;
  }

  getOffensiveFinalAtk(target: AIUnit) {
    const value = (id: number) => this.getOffensiveTotalAttrVal(id, target);
    // Each part is weighed against the target by itself. A flat 100 and a base of 1000 with rates
    // of 0.5 and 0.25 give 100 + 1000 * 1.5 * 1.25 = 1975, before morale and level buff.
    return this.multiplied(value(Attrib.FINAL_ATK)
      + value(Attrib.BASE_ATK) * (1 + value(Attrib.ATK_PER)) * (1 + value(Attrib.TOTAL_ATK_PER)));
  }

  getDefensiveFinalDef(attacker: AIUnit) {
    const value = (id: number) => this.getDefensiveTotalAttrVal(id, attacker);
    // Built like the attack, but morale and level buff have no part in it.
    return value(Attrib.FINAL_DEF)
      + value(Attrib.BASE_DEF) * (1 + value(Attrib.DEF_PER)) * (1 + value(Attrib.TOTAL_DEF_PER));
  }

  getDmgIncreased(target: AIUnit) {
    // The rate depends on the kind of skill, so there is none before a skill is chosen or after
    // the turn has ended.
    if (!this._releaseSkill) return 0;
    const anger = this._releaseSkill.isAngerSkill();
    return this.getOffensiveTotalAttrVal(anger ? Attrib.SKILL_DMG_INCREASED : Attrib.GENERAL_ATK_DMG_INCREASED, target);
  }

  getDmgReduction(anger: boolean, attacker: AIUnit) {
    return this.getDefensiveTotalAttrVal(anger ? Attrib.SKILL_DMG_REDUCTION : Attrib.GENERAL_ATK_DMG_REDUCTION, attacker);
  }

  // skills and turns

  getUsualSkill() {
    return this._usualSkill;
  }

  getReleaseSkill() {
    return this._releaseSkill;
  }

  getReleaseSkillSkillType() {
    // -1 stands for no chosen skill.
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
    // Asking for a buff also triggers it, so the order counts: a dead unit triggers none, and one
    // held by VERTIGO is not asked about FROZEN.
    return !this.isDead() && !this.triggerHoldBuff(BuffType.VERTIGO) && !this.triggerHoldBuff(BuffType.FROZEN);
  }

  /** Chooses a skill and locks its targets. False when it finds none. */
  releaseSkill() {
    const anger = this.getAnger();
    // Reset first, so a cost from an earlier choice can't be charged to this one.
    this.needCostAnger = 0;
    // A waiting pursuit skill goes before the others, even at full anger, and leaves the anger
    // untouched.
    if (this.pursuitSkills.length) this._releaseSkill = this.pursuitSkills[0];
    else if (anger < FightInit.angerValue) this._releaseSkill = this._usualSkill;
    else {
      this._releaseSkill = this._angerSkill;
      // The whole anger at this moment, not just the threshold. Anger gained between the choice
      // and angerChange is kept.
      this.needCostAnger = anger;
    }
    const skill = this._releaseSkill!;
    // The skill is already set here, so effects that belong to it answer while targets are being
    // locked.
    this.skillTargets = skill.lockTargets(this);
    if (FightInit.isLog()) {
      const { length } = this.skillTargets;
      BattleLog.println(BattleLog.LOG3, skill.getId(), skill.getName(), skill.isAngerSkill(), skill.getTargetNum(), length);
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
    // When the first skill has no use left, it leaves the queue and the next one pays its first
    // use at once. releaseSkill then finds the right skill at the front.
    if (!this.pursuitSkills[0].use()) {
      this.pursuitSkills.shift();
      if (!this.pursuitSkills.length) return false;
      this.pursuitSkills[0].use();
    }
    // Asked last, so the use is spent even when no enemy is left to strike.
    return !this.myArray?.getEnemyArray()?.isAllDead();
  }

  enterPersonalRound() {
    // Rounds of buffs are counted before effects hear of the turn, so a buff that ends now is over
    // for them.
    this.notifyBuffObservers(BuffObserver.BUFF_PERSONAL_ROUND_BEFORE);
    this.notifyEffectUpdate(NodeData.ofPersonalRoundBefore());
  }

  quitPersonalRound() {
    // Cleared before the notices below, so effects of the released skill do not hear the end of
    // the turn; the unit's own effects do.
    this._releaseSkill = undefined;
    this.atkTargetBuff3Effect = this.atkTargetBuff4Effect = undefined;
    this.notifyBuffObservers(BuffObserver.BUFF_PERSONAL_ROUND_AFTER);
    this.notifyEffectUpdate(NodeData.ofPersonalRoundAfter());
  }

  // effects

  /** Tells what happened: own effects, those of the skill being released, then damage over time. */
  notifyEffectUpdate(node: NodeData) {
    this.effectGroup.nodeUpdate(this, node);
    this.releasedEffects()?.nodeUpdate(this, node);
    // Kinds of groups without an effectUpdate are skipped.
    for (const group of this.buffGroups.values()) group.effectUpdate?.(this, node);
  }

  private releasedEffects() {
    return this._releaseSkill && this.skillEffectGroups.get(this._releaseSkill.getId());
  }

  prepare(node: NodeData) {
    this.effectGroup.nodeUpdate(this, node);
    // Reaches the effects of both skills, unlike notifyEffectUpdate, which reaches those of the
    // released skill alone.
    for (const group of this.skillEffectGroups.values()) group.nodeUpdate(this, node);
  }

  triggerForever(node: NodeData) {
    this.effectGroup.triggerForever(this, node);
    // Here, too, it makes no difference which skill is released.
    for (const group of this.skillEffectGroups.values()) group.triggerForever(this, node);
  }

  /** The live effects of a kind that others ask for. */
  getNonNodeEffectByType<T = PassiveEffect>(kind: number): T[] {
    const own = this.effectGroup.getNonNodeEffectByType(kind);
    const released = this.releasedEffects()?.getNonNodeEffectByType(kind);
    if (!own && !released) return [];
    // A new array on each call, without the effects that can't match now. Callers may change the
    // groups while they go through it.
    return [...(own ?? []), ...(released ?? [])].filter((effect) => effect.isCanMatch()) as T[];
  }

  /** How much likelier the unit's effects make a buff at this event. */
  getImproveBuffPro(row: BuffTemplate, { node }: { node: BattleNode }) {
    let sum = 0;
    for (const effect of this.getNonNodeEffectByType<buffEffects.ImproveBuffProEffect>(Live.IMPROVE_BUFF)) {
      // Chances of several effects add up: 0.1 and 0.25 give 0.35, and 0 means no improvement.
      if (effect.isMatch(node, row.type)) sum += effect.getPro();
    }
    return sum;
  }

  /** How much more the unit's damage over time of a kind does. */
  getBuffDmgPer(buffType: number) {
    let sum = 0;
    for (const effect of this.getNonNodeEffectByType<buffEffects.BuffAdvanceEffect>(Live.BUFF_DAMAGE)) {
      if (effect.isMatch(buffType)) sum += effect.getPer();
    }
    return sum;
  }

  getAtkTargetBuff3Effect() {
    return this.atkTargetBuff3Effect;
  }

  setAtkTargetBuff3Effect(effect: buffEffects.AtkTargetBuff3Effect) {
    this.atkTargetBuff3Effect = effect;
  }

  getAtkTargetBuff4Effect() {
    return this.atkTargetBuff4Effect;
  }

  setAtkTargetBuff4Effect(effect: buffEffects.AtkTargetBuff4Effect) {
    this.atkTargetBuff4Effect = effect;
  }

  getEt11() {
    return this.et11;
  }

  setEt11(released: boolean) {
    this.et11 = released;
  }

  getEt14() {
    return this.et14;
  }

  setEt14(kills: number) {
    this.et14 = kills;
  }

  getEt15() {
    return this.et15;
  }

  setEt15(times: number) {
    this.et15 = times;
  }

  // buffs

  addBuff(buff: Buff) {
    const type = buff.getBuffType();
    let group = this.buffGroups.get(type);
    // The first buff of a type brings its group into being; later ones join it, and the group
    // decides how they go together.
    if (!group) this.buffGroups.set(type, (group = createBuffGroup(type)));
    group.addBuff(this, buff);
  }

  removeBuff(buff: Buff) {
    this.buffGroups.get(buff.getBuffType())?.removeBuff(this, buff);
  }

  /** Takes all buffs of a kind off. */
  removeBuff2(type: number) {
    this.buffGroups.get(type)?.removeAllBuff(this);
  }

  /** Whether there were any. A group is negative when its first buff was. */
  removeNegativeBuffs() {
    let removed = false;
    for (const group of this.buffGroups.values()) {
      if (!group.isNegative()) continue;
      // Read before the buffs are removed. A negative group that is already empty does not count
      // as a removal.
      removed ||= group.getAllBuffs().length > 0;
      group.removeAllBuff(this);
    }
    return removed;
  }

  containBuff(buff: Buff) {
    return !!this.buffGroups.get(buff.getBuffType())?.containBuff(buff);
  }

  getBuffGroup<K extends number>(type: K) {
    return this.buffGroups.get(type) as (K extends keyof BuffGroups ? BuffGroups[K] : BuffGroup) | undefined;
  }

  isHoldEffectBuffByType(type: number) {
    return !!this.buffGroups.get(type)?.containEffectBuffByType(type);
  }

  isHoldEffectBuffById(id: number) {
    // Groups are kept by type, so the template has to name the type first. An id without a
    // template is held by nobody.
    const type = SkillConfig.getInstance().getBuffTemplate(id)?.type;
    return type !== undefined && !!this.buffGroups.get(type)?.containEffectBuffById(id);
  }

  /** Whether a buff of a kind takes effect on the living unit now. That shows it. */
  triggerHoldBuff(type: number) {
    // A dead unit stops here, and its buffs are not triggered.
    return this.isTarget() && !!this.buffGroups.get(type)?.triggerBuff(this);
  }

  putBuffObserver(code: number, observer: BuffObserver) {
    const observers = this.buffObservers.get(code);
    if (observers) observers.push(observer);
    else this.buffObservers.set(code, [observer]);
  }

  removeBuffObserver(observer: BuffObserver) {
    const code = observer.getBuffTemp().getBuffCode();
    const observers = this.buffObservers.get(code);
    // Sets a new list and leaves the old one as it was, so a loop still running over it misses
    // nobody.
    if (observers) this.buffObservers.set(code, observers.filter((other) => other !== observer));
  }

  /** Counts a round of the buffs that go by this moment. */
  notifyBuffObservers(code: number) {
    // The list may change while rounds are counted, since a buff that ends can take observers
    // away. Hence the loop runs over a copy.
    const observers = this.buffObservers.get(code);
    if (!observers?.length) return;
    const done = new Set<BuffObserver>();
    for (const observer of [...observers]) {
      // An empty observer is dropped without counting; the others count first and are then asked
      // whether they have expired.
      if (!observer.isEmpty()) observer.reduceRound();
      else done.add(observer);
      if (observer.isExpire()) done.add(observer);
    }
    // Reads the list from the map again, so observers added or removed during the loop are
    // respected. Only the finished ones are taken out.
    if (done.size) this.buffObservers.set(code, this.buffObservers.get(code)!.filter((observer) => !done.has(observer)));
  }

  // life

  /** The wave is over: nothing of it stays but hit points, and what effects count over waves. */
  clear() {
    this.effectGroup.clear();
    this.haloBuffObsTier.removeAll();
    // Each group takes its buffs off properly before the map is emptied; emptying it alone would
    // skip what removal does to the unit.
    for (const group of this.buffGroups.values()) group.removeAllBuff(this);
    this.buffGroups.clear();
    this.buffObservers.clear();
    this.extraBuff = undefined;
    this.attribs346 = [];
    // Must follow the removal of the sources above. The team's attribute is not among them and
    // stays in the sum.
    this.resetTotalAttrs();
    this.pursuitSkills = [];
    this.skillTargets = [];
    this._releaseSkill = undefined;
    this.drawing.clear();
  }

  destroy() {
    this.myArray = undefined;
    this.morale = this.levelBuff = undefined;
    // Set without setHp, so the drawing gets no change of hit points just before it is destroyed.
    // The unit counts as dead from here on, and follow refuses it.
    this.__hp = 0;
    this.isDestroy = true;
    this.drawing.destroy();
  }

  // the battle's log

  toString() {
    const texts = BattleLog.battleLogStr;
    const side = this.side === FightConst.SIDE_LEFT ? texts.AIUnitSideLeft : texts.AIUnitSideRight;
    // Any type other than these two is named as a mecha.
    const types: Record<number, string> = { [FightConst.HERO]: texts.AIUnitTypeHero, [FightConst.LEADER]: texts.AIUnitTypeRole };
    const values = [side, types[this.type] ?? texts.AIUnitTypeMecha, this.upos, this.info.name];
    // A digit in braces picks from the values above: {0} is the side, {1} the type, {2} the
    // position and {3} the name.
    return (texts.AIUnitStr ?? '').replace(/\{(\d)\}/g, (_, index) => String(values[index]));
  }

  logPersonInfo() {
    this.logState(BattleLog.LOG2);
  }

  logTargetInfo() {
    this.logState(BattleLog.LOG8);
  }

  private logState(line: number) {
    // Prints the summed attributes, so the log shows what buffs make of the unit, not its bare
    // values.
    if (FightInit.isLog()) BattleLog.println(line, this, this.totalAttrs, this.__hp, this.thp, this.getAnger());
  }
}
