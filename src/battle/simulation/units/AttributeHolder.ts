import type { AIUnit } from './AIUnit.ts';
import { Attrib } from './Attrib.ts';
import { Attributes } from './Attributes.ts';
import type { Multipliers } from '../BattleHost.ts';
import { BattleLog } from '../BattleLog.ts';
import { BuffHolder } from './BuffHolder.ts';
import { BuffType } from '../buffs/BuffType.ts';
import type * as attributeEffects from '../effects/attributeEffects.ts';
import { FightInit } from '../FightInit.ts';
import { FightMath } from '../FightMath.ts';

// kinds of effects that change how an attribute counts against an opponent
const IGNORE_ATTRIBUTE = 345;
const OFFENSIVE = { effects: 401, additions: 403 };
const DEFENSIVE = { effects: 402, additions: 404 };

/** The attributes of a fighter: the sum of all sources, and what they come to against an opponent. */
export abstract class AttributeHolder extends BuffHolder {
  /** What campaign and level buff do for the player's heroes. */
  morale?: Multipliers;
  levelBuff?: Multipliers;

  protected readonly attrs = new Attributes();
  /** The sum of all sources: built anew whenever one changes, never edited. */
  private readonly totalAttrs = new Attributes();
  private extraBuff?: Attrib;
  private teamAttrib?: Attrib;
  private attribs346: Attrib[] = [];

  /** Sums all sources, in an order that is part of the rules: sums of what a unit has never fall below 0. */
  resetTotalAttrs() {
    const total = this.totalAttrs;
    total.clear();
    total.add(this.attrs);
    total.change(this.getBuffGroup(BuffType.ATTRIB)?.sumAttrs().attribMap.values());
    total.change(this.getBuffGroup(BuffType.DEPRESSED)?.sumAttrs().attribMap.values());
    if (this.teamAttrib) total.change([this.teamAttrib]);
    if (this.extraBuff) total.change([this.extraBuff]);
    total.change(this.attribs346);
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
    this.teamAttrib = attrib;
  }

  setExtraBuff(attrib?: Attrib) {
    this.extraBuff = attrib;
    this.resetTotalAttrs();
  }

  getAttribs346() {
    return this.attribs346;
  }

  getBaseTreatRatio() {
    return this.getTotalAttrVal(Attrib.TREATMENT_EFFICIENCY);
  }

  getFinalAtk() {
    return this.multiplied(FightMath.getFinalAtk(this.totalAttrs));
  }

  private multiplied(attack: number) {
    return attack * (this.morale?.attack ?? 1) * (this.levelBuff?.attack ?? 1);
  }

  /** An attribute as it counts against an opponent: offensive power above its defensive power adds to it. */
  getOffensiveTotalAttrVal(id: number, target?: AIUnit) {
    const base = this.getTotalAttrVal(id);
    if (!target) return base;
    const mine = this.getTotalAttrVal(Attrib.OFFENSIVE);
    const lead = mine - target.getTotalAttrVal(Attrib.DEFENSIVE);
    const { attMettle, constantAM, minAM } = FightInit;
    return lead > 0 ? base + this.advantage(id, OFFENSIVE, (attMettle * lead) / (mine + constantAM) + minAM) : base;
  }

  /** The same for the defender, without what the attacker ignores. */
  getDefensiveTotalAttrVal2(id: number, attacker?: AIUnit) {
    const base = this.getTotalAttrVal(id);
    if (!attacker) return base;
    const mine = this.getTotalAttrVal(Attrib.DEFENSIVE);
    const lead = mine - attacker.getTotalAttrVal(Attrib.OFFENSIVE);
    const { defMettle, constantDM, minDM } = FightInit;
    return lead > 0 ? base + this.advantage(id, DEFENSIVE, (defMettle * lead) / (mine + constantDM) + minDM) : base;
  }

  getDefensiveTotalAttrVal(id: number, attacker: AIUnit) {
    let value = this.getDefensiveTotalAttrVal2(id, attacker);
    for (const effect of attacker.getNonNodeEffectByType<attributeEffects.IgnoreAttrEffect>(IGNORE_ATTRIBUTE)) {
      if (effect.getAttrId() === id) value = Math.max(0, value + effect.getReduceVal());
    }
    return value;
  }

  /**
   * What the unit's effects for an attribute give, weighed by how far its power leads. Additions need
   * something to add to.
   */
  private advantage(id: number, kinds: typeof OFFENSIVE, weight: number) {
    type Main = attributeEffects.OffensiveEffect | attributeEffects.DefensiveEffect;
    type More = attributeEffects.OffensiveAdditionEffect | attributeEffects.DefensiveAdditionEffect;
    const effects = this.getNonNodeEffectByType<Main>(kinds.effects).filter((effect) => effect.isMatch(id));
    if (!effects.length) return 0;
    let sum = 0;
    for (const effect of effects) sum += effect.getVal();
    for (const effect of this.getNonNodeEffectByType<More>(kinds.additions))
      if (effect.isMatch(id)) sum += effect.getAddVal();
    if (FightInit.isLog()) BattleLog.println(BattleLog.LOG22, this, id, sum, weight);
    return sum * weight;
  }

  getOffensiveFinalAtk(target: AIUnit) {
    const value = (id: number) => this.getOffensiveTotalAttrVal(id, target);
    return this.multiplied(value(Attrib.FINAL_ATK)
      + value(Attrib.BASE_ATK) * (1 + value(Attrib.ATK_PER)) * (1 + value(Attrib.TOTAL_ATK_PER)));
  }

  getDefensiveFinalDef(attacker: AIUnit) {
    const value = (id: number) => this.getDefensiveTotalAttrVal(id, attacker);
    return value(Attrib.FINAL_DEF)
      + value(Attrib.BASE_DEF) * (1 + value(Attrib.DEF_PER)) * (1 + value(Attrib.TOTAL_DEF_PER));
  }

  getDmgIncreased(target: AIUnit) {
    const skill = this.getReleaseSkill();
    if (!skill) return 0;
    const anger = skill.isAngerSkill();
    return this.getOffensiveTotalAttrVal(anger ? Attrib.SKILL_DMG_INCREASED : Attrib.GENERAL_ATK_DMG_INCREASED, target);
  }

  getDmgReduction(anger: boolean, attacker: AIUnit) {
    return this.getDefensiveTotalAttrVal(
      anger ? Attrib.SKILL_DMG_REDUCTION : Attrib.GENERAL_ATK_DMG_REDUCTION,
      attacker,
    );
  }

  /** The wave is over: bonuses for it end. */
  protected clearAttributes() {
    this.extraBuff = undefined;
    this.attribs346 = [];
    this.resetTotalAttrs();
  }
}
