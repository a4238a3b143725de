import type { AIUnit } from '../units/AIUnit.ts';
import { complain } from '../complain.ts';
import { NodeData } from '../NodeData.ts';
import type { BuffTemplate } from '../skills/BuffTemplate.ts';
import { SkillConfig } from '../skills/SkillConfig.ts';
import type { Buff } from './Buff.ts';
import { createBuff } from './buffFactory.ts';
import { BuffType } from './BuffType.ts';

const PURSUIT_BUFF = 350;

/** What effects of pursuits add to the buffs that they apply. */
interface PursuitRounds {
  getBuffType(): number;
  getAddRound(): number;
}

interface Binding {
  /** Who holds the buff. */
  k: AIUnit;
  /** The buff. */
  v: Buff;
}

/**
 * Applies a buff to its targets and counts its rounds. It sits in the list of one unit, under the code
 * of the moment at which that unit counts: the releaser's for all targets, or each target's own.
 */
export class BuffObserver {
  // moments at which a unit counts the rounds of its observers
  static readonly BUFF_PERSONAL_ROUND_BEFORE = 1;
  static readonly BUFF_PERSONAL_ROUND_AFTER = 2;
  static readonly BUFF_NATURAL_ROUND = 3;
  static readonly BUFF_ATTACKED_AFTER = 6;
  static readonly BUFF_SKILL_AFTER = 7;

  // whose rounds count
  static readonly RELEASER = 1;
  static readonly TARGET = 2;

  private targetBuffs: Binding[] = [];
  private round: number;
  /** The next count only clears this. */
  private notReduceRound: boolean;

  private constructor(
    private readonly buffTemp: BuffTemplate,
    private readonly releaser: AIUnit,
  ) {
    this.round = buffTemp.round;
    this.notReduceRound = buffTemp.isNextRoundCountOne();
  }

  /** Applies a buff to all who aren't invincible. Answers the observers that count it. */
  static addBuffAndObserve(
    node: NodeData,
    releaser: AIUnit,
    targets: readonly AIUnit[],
    buffId: number,
    isPursuit = false,
  ) {
    const row = SkillConfig.getInstance().getBuffTemplate(buffId);
    if (!row) {
      complain('buff模板不存在！id:', buffId);
      return [];
    }
    const reached = this.excludeImmune(targets);
    if (!reached.length) return [];

    const observers: BuffObserver[] = [];
    const observe = (holder: AIUnit, units: readonly AIUnit[]) => {
      const observer = new BuffObserver(row, releaser);
      for (const unit of units) observer.createBuffAndBindTarget(unit, isPursuit);
      holder.putBuffObserver(row.getBuffCode(), observer);
      observers.push(observer);
    };
    if (row.consult === this.RELEASER) observe(releaser, reached);
    else if (row.consult === this.TARGET) for (const unit of reached) observe(unit, [unit]);

    releaser.notifyEffectUpdate(NodeData.ofAddBuffSuc(row, reached));
    if (row.isNegative()) releaser.getMyArray()?.allUnitsNotify(NodeData.ofEnemyAddBuffSuc(row, releaser, reached));
    return observers;
  }

  static excludeImmune(units: readonly AIUnit[]) {
    return units.filter((unit) => !unit.triggerHoldBuff(BuffType.INVINCIBLE));
  }

  private createBuffAndBindTarget(unit: AIUnit, isPursuit: boolean) {
    const buff = createBuff(this);
    if (!buff) return;
    if (isPursuit) this.addPursuitRounds(unit, buff);
    unit.addBuff(buff);
    this.targetBuffs.push({ k: unit, v: buff });
  }

  /** A pursuit can prolong a buff of a kind that the unit already has. */
  private addPursuitRounds(unit: AIUnit, buff: Buff) {
    const type = this.getBuffType();
    for (const effect of this.releaser.getNonNodeEffectByType<PursuitRounds>(PURSUIT_BUFF)) {
      if (effect.getBuffType() === type && unit.isHoldEffectBuffByType(type)) buff.addRound(effect.getAddRound());
    }
  }

  /** One count: buffs whose rounds are out, and those of the dead, end. */
  reduceRound() {
    if (this.buffTemp.isPermanent()) return;
    if (this.notReduceRound) {
      this.notReduceRound = false;
      return;
    }
    if (this.round > 0) this.round--;
    for (const binding of [...this.targetBuffs]) {
      const { k: unit, v: buff } = binding;
      const ends = !unit.containBuff(buff) || unit.isDead() || (this.round <= 0 && !buff.reduceRound());
      if (!ends) continue;
      unit.removeBuff(buff);
      this.targetBuffs = this.targetBuffs.filter((other) => other !== binding);
    }
  }

  /** Takes its buffs off again, whatever their rounds. */
  destroy() {
    const bindings = this.targetBuffs;
    this.targetBuffs = [];
    for (const { k: unit, v: buff } of bindings) unit.removeBuff(buff);
    const counting = this.buffTemp.consult === BuffObserver.RELEASER ? [this.releaser] : bindings.map(({ k }) => k);
    for (const unit of counting) unit.removeBuffObserver(this);
  }

  getBuffTemp() {
    return this.buffTemp;
  }

  getBuffType() {
    return this.buffTemp.type;
  }

  getTargetBuffs(): readonly Binding[] {
    return this.targetBuffs;
  }

  getReleaser() {
    return this.releaser;
  }

  getRound() {
    return this.round;
  }

  isExpire() {
    return !this.buffTemp.isPermanent() && this.round <= 0 && this.isEmpty();
  }

  /** Some buffs wait for their first count. */
  isEffect() {
    return !(this.notReduceRound && this.buffTemp.isEffectLater());
  }

  isEmpty() {
    return this.targetBuffs.length === 0;
  }
}

/** The buffs of an effect that comes and goes with a condition: layers, the oldest first. */
export class BuffObserverTier {
  private layerObsPts: BuffObserver[][] = [];

  addBuffObserverList(count: number, node: NodeData, releaser: AIUnit, targets: readonly AIUnit[], buffId: number) {
    for (let i = 0; i < count; i++) {
      // whoever counts layers hears of the buffs at once: this one has to be there by then
      const layer: BuffObserver[] = [];
      this.layerObsPts.push(layer);
      layer.push(...BuffObserver.addBuffAndObserve(node, releaser, targets, buffId));
    }
  }

  removeOneTier() {
    this.removeManyTier(1);
  }

  removeManyTier(count: number) {
    for (const layer of this.layerObsPts.splice(0, count)) for (const observer of layer) observer.destroy();
  }

  removeAll() {
    this.removeManyTier(this.layerObsPts.length);
  }

  /** Whether a layer is live. */
  hasBuff() {
    return this.layerObsPts.some((layer) => layer.some((observer) => !observer.isExpire()));
  }

  getLayerSize() {
    return this.layerObsPts.length;
  }
}
