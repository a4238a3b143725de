import type { AIUnit } from '../units/AIUnit.ts';
import { battlefield } from '../battlefield.ts';
import { NodeData } from '../NodeData.ts';
import { AbstractAction } from './AbstractAction.ts';
import { AttackTarget, MechaAttackTarget } from './AttackTarget.ts';

/** The hits land without the display after so many battle milliseconds. */
const PROTECT_TIME = 2000;

/**
 * An attack. The display tells when its strikes land, one target at a time or all at once; when it
 * doesn't, they land together as the protect time runs out.
 */
export class AttackAction extends AbstractAction {
  private time = 0;
  // what the attacker's effects have heard of this attack, and what those of its victims have done
  private isAttackHitAfter = false;
  private isAttackCalAfter = false;
  private isAttackDmgAfter = false;
  private isCarried = false;

  protected createTarget(actUnit: AIUnit, pasUnit: AIUnit) {
    return new AttackTarget(actUnit, pasUnit);
  }

  override init(unit: AIUnit) {
    super.init(unit);
    this.targets = unit.getHitTargets().map((target) => {
      target.logTargetInfo();
      return this.createTarget(unit, target);
    });
  }

  override enter() {
    const unit = this.actUnit!;
    this.time = 0;
    this.isActionOver = false;
    unit.notifyEffectUpdate(NodeData.ofActionBefore());
    unit.angerChange();
    if (this.targets.length) unit.drawing.attack(this);
  }

  Update(dt: number) {
    if (this.actUnit && !this.actUnit.isCanFire()) return true;
    if (this.isActionOver) return true;
    this.time += dt;
    if (this.time < (this.totalTime || PROTECT_TIME)) return false;
    this.syncState();
    return true;
  }

  /** However the attack ended, the attacker stands as before. */
  override exit() {
    this.actUnit?.drawing.attackFinish();
    super.exit();
  }

  override execute() {
    if (!this.isActionOver) this.syncState();
  }

  /** All hits together, stage by stage. Those that have landed before take no more damage. */
  private syncState() {
    if (!this.actUnit || this.syncOver) return;
    this.syncOver = true;
    const targets = [...this.targets];
    for (const target of targets) target.hit();
    this.hitAfter();
    for (const target of targets) target.calculate();
    this.calculateAfter();
    for (const target of targets) if (!target.completed) this.land(target);
    for (const target of targets) target.handleAfter();
    this.damageAfter();
  }

  override execSingleTarget(uid: string | number) {
    if (!this.actUnit || this.syncOver) return;
    const target = this.getTarget(uid);
    if (!target || target.completed) return;
    this.hitAfter();
    target.hit();
    target.calculate();
    this.calculateAfter();
    this.land(target);
    target.handleAfter();
    this.damageAfter();
  }

  private land(target: AttackTarget) {
    battlefield.doAttack(target.getActUnit(), target.getPasUnit(), target.handle());
  }

  // what the attacker's effects hear, once an attack

  private hitAfter() {
    if (this.isAttackHitAfter) return;
    this.isAttackHitAfter = true;
    this.actUnit?.notifyEffectUpdate(NodeData.ofAttackHitAfter(this));
  }

  private calculateAfter() {
    if (!this.isAttackCalAfter) {
      this.isAttackCalAfter = true;
      this.actUnit?.notifyEffectUpdate(NodeData.ofAttackCalAfter(this));
    }
    this.carry();
  }

  private damageAfter() {
    if (this.isAttackDmgAfter) return;
    this.isAttackDmgAfter = true;
    this.actUnit?.notifyEffectUpdate(NodeData.ofAttackDmgAfter(this));
  }

  /** Heroes of the other side draw the damage onto themselves, before any of it is dealt. */
  private carry() {
    if (this.isCarried || !this.actUnit) return;
    this.isCarried = true;
    for (const hero of this.actUnit.getMyArray()?.getEnemyArray()?.getAliveHeroUnits() ?? [])
      hero.trigger344Effects(this);
  }
}

export class MechaAttackAction extends AttackAction {
  protected override createTarget(actUnit: AIUnit, pasUnit: AIUnit) {
    return new MechaAttackTarget(actUnit, pasUnit);
  }
}
