import { FightInit } from '../../simulation/FightInit.ts';
import { TableReader } from '../../../core/tables/TableReader.ts';
import { Entity } from '../Entity.ts';
import type { RoleEntity } from '../units/RoleEntity.ts';
import { EffectEntity } from './EffectEntity.ts';
import type { EffectType } from './EffectType.ts';

interface Slot {
  eid: number;
  entity: EffectEntity;
  priority: number;
}

/** State marks stand in a column beside the unit: the first one's anchors, and the way to the next. */
export const STATE_LOC = { x: -80, y: 70 };
const STATE_GAP = 33;

/** The effects that one unit shows: few at a time, the more important ones. */
export class BuffEntity extends Entity {
  override renderDirty = true;
  private slots: Slot[] = [];
  private states: EffectEntity[] = [];

  private constructor(private readonly role: RoleEntity) {
    super();
  }

  static create(role: RoleEntity) {
    return new BuffEntity(role);
  }

  render(dt: number) {
    for (const slot of [...this.slots]) {
      // what follows one effect may have taken the place of another
      if (!this.slots.includes(slot)) continue;
      const { entity } = slot;
      entity.render(dt);
      const { followid, followtime } = entity.eft;
      if (Number(followid) && !entity.isFollowed && entity.duration >= Number(followtime ?? 0)) {
        this.addFollowEffect(entity, Number(followid), slot.priority);
      }
    }
  }

  override onExit() {
    this.removeAllEffect();
  }

  addEffect(eid: number, entity: EffectEntity, priority: number, leader?: EffectEntity) {
    if (this.slots.length >= FightInit.showEffLimit) this.hideLowPriorityEffect(priority, leader);
    this.slots.push({ eid, entity, priority });
    entity.onEnter();
  }

  /** What comes after an effect is always shown, but not in its place: they go together. */
  addFollowEffect(entity: EffectEntity, followId: number, priority: number) {
    const type: EffectType | undefined = TableReader.row('skill_effecttype', followId);
    entity.isFollowed = true;
    if (type) this.addEffect(followId, EffectEntity.create(this.role, type), priority, entity);
  }

  hasEffect(eid: number) {
    return this.slots.some((slot) => slot.eid === eid);
  }

  removeEffect(eid: number) {
    const slot = this.slots.find((one) => one.eid === eid);
    if (slot) this.remove(slot);
  }

  removeEffects(kept: readonly number[]) {
    for (const slot of this.slots.toReversed()) if (!kept.includes(slot.eid)) this.remove(slot);
  }

  removeAllEffect() {
    while (this.slots.length) this.remove(this.slots[0]);
  }

  addStateBuff(entity: EffectEntity, priority: number) {
    if (this.states.length >= FightInit.showEffLimit) this.removeEntity(this.states[0]);
    this.states.push(entity);
    this.addEffect(entity.eid, entity, priority);
    this.updateStateBuffAnchor();
  }

  updateStateBuffAnchor() {
    this.states.forEach((entity, i) => entity.updateAnchor(STATE_LOC.x, STATE_LOC.y - STATE_GAP * i));
  }

  /** Whether there is room for an effect, or a less important one to take its place. */
  checkPriority(priority: number) {
    return this.slots.length < FightInit.showEffLimit || this.slots.some((slot) => slot.priority <= priority);
  }

  hideLowPriorityEffect(priority: number, kept?: EffectEntity) {
    const slot = this.slots.find((one) => one.priority <= priority && one.entity !== kept);
    if (slot) this.remove(slot);
  }

  setBuffEntityVis(visible: boolean) {
    for (const { entity } of this.slots) entity.setBodyVis(visible);
  }

  private removeEntity(entity: EffectEntity) {
    const slot = this.slots.find((one) => one.entity === entity);
    if (slot) this.remove(slot);
  }

  /** Takes an effect off, and what has followed it. */
  private remove(slot: Slot) {
    const { entity } = slot;
    this.slots = this.slots.filter((one) => one !== slot);
    entity.onExit();
    if (this.states.includes(entity)) {
      this.states = this.states.filter((one) => one !== entity);
      this.updateStateBuffAnchor();
    }
    if (entity.isFollowed) this.removeEffect(Number(entity.eft.followid));
  }
}
