import type { AIUnit } from '../units/AIUnit.ts';
import { Attrib } from '../units/Attrib.ts';
import { battlefield } from '../battlefield.ts';
import { BattleLog } from '../BattleLog.ts';
import { BuffObserver } from '../buffs/BuffObserver.ts';
import { BuffType } from '../buffs/BuffType.ts';
import { DamageResultData } from '../DamageResultData.ts';
import { FightInit } from '../FightInit.ts';
import { NodeData } from '../NodeData.ts';

/**
 * One hit of an attack on one unit. It goes through four stages: it hits, is calculated, is handled
 * and is over; effects hear of each and change it on the way. Every chance is drawn from the battle's
 * generator, so number and order of the draws belong to the rules.
 */
export class AttackTarget {
  completed = false;

  protected damage = 0;
  private extraCriticalPro = 0;
  private mustCrit = false;
  private finalDmgPer = 0;
  private splitNum = 0;
  private incharge = false;
  private block = false;
  private crit = false;

  constructor(protected readonly actUnit: AIUnit, protected readonly pasUnit: AIUnit) {}

  // the stages

  hit() {
    this.pasUnit.notifyEffectUpdate(NodeData.ofAttackHitEdAfter(this));
  }

  calculate() {
    this.calculateDamage();
    this.pasUnit.notifyEffectUpdate(NodeData.ofAttackCalEdAfter(undefined, this));
  }

  /** The hit as it reaches the unit: with all shares of effects, and less what protects it. */
  handle() {
    const unit = this.pasUnit;
    this.damage = Math.ceil(this.damage * (1 + this.finalDmgPer));
    if (unit.triggerHoldBuff(BuffType.INVINCIBLE)) this.damage = 0;
    for (const kind of [BuffType.SHIELD, BuffType.SHIELD2] as const) {
      if (this.damage > 0) this.damage = unit.getBuffGroup(kind)?.costShield(unit, this.damage) ?? this.damage;
    }
    const result = DamageResultData.create(this.damage, this.crit, this.block);
    result.incharge = this.incharge;
    if (this.splitNum) result.splitNum = this.splitNum;
    return result;
  }

  handleAfter() {
    this.completed = true;
    this.pasUnit.notifyEffectUpdate(NodeData.ofAttackDmgEdAfter(this));
    this.pasUnit.notifyBuffObservers(BuffObserver.BUFF_ATTACKED_AFTER);
  }

  protected calculateDamage() {
    const { actUnit: attacker, pasUnit: defender } = this;
    const skill = attacker.getReleaseSkill();
    this.incharge = !!skill?.skillTemplate?.isChargeDisable();
    this.splitNum = skill?.getSplit() ?? 0;
    this.block = this.crit = false;

    const offensive = (id: number) => attacker.getOffensiveTotalAttrVal(id, defender);
    const defensive = (id: number) => defender.getDefensiveTotalAttrVal(id, attacker);
    const succeeds = (chance: number) => battlefield.getSeedRandom().calcSucRate(chance);

    const { attParm, defParm, defConstant, damLimit, skillLimit, blockParm, minCritical, seeThrough } = FightInit;
    const atk = attacker.getOffensiveFinalAtk(defender);
    const def = defender.getDefensiveFinalDef(attacker);
    let damage = (skill?.getSkillRatio() ?? 0) * attParm * atk * (1 - def / (defParm * def + defConstant));
    damage *= 1 + Math.max(damLimit, offensive(Attrib.DMG_BONUS) - defensive(Attrib.DMG_REDUCTION));
    const anger = !!skill?.isAngerSkill();
    damage *= 1 + Math.max(skillLimit, attacker.getDmgIncreased(defender) - defender.getDmgReduction(anger, attacker));
    damage = Math.max(1, damage);

    if (!this.mustCrit) {
      this.block = succeeds(Math.max(0, defensive(Attrib.BLOCK_RATE) - offensive(Attrib.BREAKING_RATE)));
    }
    if (this.block) damage *= blockParm;
    else {
      const rate = Math.max(0, offensive(Attrib.CRITICAL_HIT_RATE) - defensive(Attrib.ANTI_RIOT_RATE));
      const chance = this.mustCrit ? 1 : rate + this.extraCriticalPro;
      this.crit = succeeds(chance);
      if (this.crit) {
        damage *= Math.max(
          minCritical,
          offensive(Attrib.CRITICAL_HIT_RATIO) - defensive(Attrib.CRITICAL_DMG_REDUCTION),
        );
        if (FightInit.isLog()) BattleLog.println(BattleLog.LOG10, attacker, chance, this.crit);
      }
    }

    const extraRate = offensive(Attrib.CRITICAL_RATE);
    const avoidRate = defensive(Attrib.PENETRATE_RATE);
    if (extraRate > 0 || avoidRate > 0) {
      const extra = extraRate > 0 && succeeds(extraRate) ? offensive(Attrib.CRITICAL_ADD_DMG) : 0;
      const avoided = avoidRate > 0 && succeeds(avoidRate)
        ? defender.getOffensiveTotalAttrVal(Attrib.PENETRATE_AVOID_DMG, attacker)
        : 0;
      damage *= Math.max(seeThrough, 1 + extra - avoided);
    }
    this.damage = Math.ceil(damage);
  }

  // for effects

  getActUnit() {
    return this.actUnit;
  }

  getPasUnit() {
    return this.pasUnit;
  }

  /** 0 before the calculation, then what it gave, in the end what was left after all protection. */
  getDamage() {
    return this.damage;
  }

  isBlock() {
    return this.block;
  }

  isCrit() {
    return this.crit;
  }

  /** The hit can't be blocked and is critical for sure. */
  setMustCrit(sure: boolean) {
    this.mustCrit = sure;
  }

  addExtraCriticalPro(chance: number) {
    this.extraCriticalPro += chance;
  }

  /** Counts until the hit is handled. */
  addFinalDmgPer(share: number) {
    this.finalDmgPer += share;
  }
}

/** A mecha's hit: what its army's heroes can do on average, without any chance. */
export class MechaAttackTarget extends AttackTarget {
  protected override calculateDamage() {
    const average = this.actUnit.getMyArray()?.getHeroAvgAtk() ?? 0;
    this.damage = Math.ceil(average * this.actUnit.getReleaseSkillSkillRatio());
  }
}
