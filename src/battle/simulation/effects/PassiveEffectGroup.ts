/*
 * Files effects by how they are used: node effects in one list that every event runs through, type
 * effects by kind, so that other rules can look them up by number. `triggerForever` goes to both
 * sorts, and whether a type effect is live depends on it.
 */
import type { AIUnit } from '../units/AIUnit.ts';
import { BattleNode } from '../BattleNode.ts';
import type { NodeData } from '../NodeData.ts';
import type { PassiveEffect } from './PassiveEffect.ts';

/** The effects of one fighter, or of one of its skills, in the order in which they came. */
export class PassiveEffectGroup {
  private readonly nodeEffects: PassiveEffect[] = [];
  private readonly typeEffects = new Map<number, PassiveEffect[]>();

  addPassiveEffect(effect: PassiveEffect) {
    if (effect.isNode()) {
      this.nodeEffects.push(effect);
      return;
    }
    const kind = effect.getEffectType();
    const list = this.typeEffects.get(kind);
    if (list) list.push(effect);
    else this.typeEffects.set(kind, [effect]);
  }

  /** Type effects only hear of the start of a wave. */
  nodeUpdate(holder: AIUnit, node: NodeData) {
    for (const effect of this.nodeEffects) effect.update(holder, node);
    if (node.node !== BattleNode.PREPARE) return;
    for (const list of this.typeEffects.values()) for (const effect of list) effect.update(holder, node);
  }

  triggerForever(holder: AIUnit, node: NodeData) {
    for (const effect of this.all()) effect.triggerForever(holder, node);
  }

  /**
   * Hands out the list itself, not a copy: undefined for a kind that never came, empty once its
   * last effect is removed.
   */
  getNonNodeEffectByType(kind: number) {
    return this.typeEffects.get(kind);
  }

  getEffectById(id: number) {
    return this.all().find((effect) => effect.getEffectId() === id);
  }

  removeEffect(effect: PassiveEffect) {
    const list = effect.isNode() ? this.nodeEffects : this.typeEffects.get(effect.getEffectType());
    const index = list?.indexOf(effect) ?? -1;
    // Without this check an index of -1 would make `splice` drop the last effect.
    if (index >= 0) list!.splice(index, 1);
  }

  clear() {
    for (const effect of this.all()) effect.clear();
  }

  /**
   * A fresh array, node effects first, then type effects kind by kind.
   */
  private all() {
    return [...this.nodeEffects, ...[...this.typeEffects.values()].flat()];
  }
}
