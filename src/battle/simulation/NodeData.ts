/*
 * Ties a moment of the battle to the objects that took part in it. The constructor is private, so
 * a record comes from one of the static factories, which pairs a node with the fields that belong
 * to it. There is a factory for each node but the reserved healing ones. Fields that a factory
 * doesn't fill stay undefined, so a reader has to go by the node before it relies on one.
 */
import type { AbstractAction } from './actions/AbstractAction.ts';
import type { AttackTarget } from './actions/AttackTarget.ts';
import type { AIUnit } from './units/AIUnit.ts';
import { BattleNode } from './BattleNode.ts';
import { battlefield } from './battlefield.ts';
import type { Buff } from './buffs/Buff.ts';
import type { BuffTemplate } from './skills/BuffTemplate.ts';

/**
 * Leaves out the two fields that the constructor settles itself, so that no factory can overwrite
 * them through the assignment.
 */
type Fields = Partial<Omit<NodeData, 'node' | 'battlefield'>>;

/** One event of the battle: what happened, and who and what took part. A new record for each. */
export class NodeData {
  /**
   * The one shared battlefield, not a snapshot: a record that is kept shows its later state too.
   */
  readonly battlefield = battlefield;
  action?: AbstractAction;
  /** The same action, at the nodes of an attacker. */
  attackAction?: AbstractAction;
  /** The hit on one unit, at the nodes of the unit that is hit. */
  attackTarget?: AttackTarget;
  /** Who acted, died or released the buff. */
  unit?: AIUnit;
  killer?: AIUnit;
  /** The buff that was applied, and to whom. */
  buffTemp?: BuffTemplate;
  targets?: readonly AIUnit[];
  /** The buff that was removed. */
  buff?: Buff;

  /**
   * Copying in the body is safe because field initialisers run before it and can't wipe what is
   * assigned here.
   */
  private constructor(readonly node: BattleNode, fields?: Fields) {
    if (fields) Object.assign(this, fields);
  }

  static ofPrepare() {
    return new NodeData(BattleNode.PREPARE);
  }

  static ofNaturalRoundBegin() {
    return new NodeData(BattleNode.NATURAL_ROUND_BEGIN);
  }

  static ofPersonalRoundBefore() {
    return new NodeData(BattleNode.PERSONAL_ROUND_BEFORE);
  }

  static ofActionBefore() {
    return new NodeData(BattleNode.ACTION_BEFORE);
  }

  static ofAttackHitAfter(action: AbstractAction) {
    return new NodeData(BattleNode.ATTACK_HIT_AFTER, { attackAction: action, action });
  }

  /**
   * Carries no action of its own: listeners on the side that is hit have to start from the hit.
   */
  static ofAttackHitEdAfter(attackTarget: AttackTarget) {
    return new NodeData(BattleNode.ATTACK_HIT_ED_AFTER, { attackTarget });
  }

  static ofAttackCalAfter(action: AbstractAction) {
    return new NodeData(BattleNode.ATTACK_CAL_AFTER, { attackAction: action, action });
  }

  /**
   * The only node of a unit that is hit which also names the action. It may be undefined, for
   * damage that no action stands behind, so both action fields need a check.
   */
  static ofAttackCalEdAfter(action: AbstractAction | undefined, attackTarget: AttackTarget) {
    return new NodeData(BattleNode.ATTACK_CAL_ED_AFTER, { attackAction: action, action, attackTarget });
  }

  static ofAttackDmgAfter(action: AbstractAction) {
    return new NodeData(BattleNode.ATTACK_DMG_AFTER, { attackAction: action, action });
  }

  static ofAttackDmgEdAfter(attackTarget: AttackTarget) {
    return new NodeData(BattleNode.ATTACK_DMG_ED_AFTER, { attackTarget });
  }

  static ofActionAfter(action: AbstractAction, unit: AIUnit) {
    return new NodeData(BattleNode.ACTION_AFTER, { action, unit });
  }

  static ofPersonalRoundAfter() {
    return new NodeData(BattleNode.PERSONAL_ROUND_AFTER);
  }

  static ofNaturalRoundEnd() {
    return new NodeData(BattleNode.NATURAL_ROUND_END);
  }

  static ofDeadBefore(unit: AIUnit) {
    return new NodeData(BattleNode.DEAD_BEFORE, { unit });
  }

  /**
   * The killer may be undefined, and the dead unit is in `unit`, not in `targets`.
   */
  static ofDeadAfter(unit: AIUnit, killer: AIUnit | undefined) {
    return new NodeData(BattleNode.DEAD_AFTER, { unit, killer });
  }

  static ofAddBuffSuc(buffTemp: BuffTemplate, targets: readonly AIUnit[]) {
    return new NodeData(BattleNode.ADD_BUFF_SUC, { buffTemp, targets });
  }

  static ofHpChange() {
    return new NodeData(BattleNode.HP_CHANGE);
  }

  static ofRemoveBuffSuc(buff: Buff) {
    return new NodeData(BattleNode.REMOVE_BUFF_SUC, { buff });
  }

  /**
   * Unlike ADD_BUFF_SUC, this one also fills `unit`, next to the targets.
   */
  static ofEnemyAddBuffSuc(buffTemp: BuffTemplate, unit: AIUnit, targets: readonly AIUnit[]) {
    return new NodeData(BattleNode.ENEMY_ADD_BUFF_SUC, { buffTemp, unit, targets });
  }

  static ofEnemyRemoveBuffSuc(buff: Buff) {
    return new NodeData(BattleNode.ENEMY_REMOVE_BUFF_SUC, { buff });
  }
}
