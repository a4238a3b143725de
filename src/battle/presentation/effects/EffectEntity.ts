import { MCComponent } from '../../../core/clips/MCComponent.ts';
import { MCDataCaches } from '../../../core/clips/MCDataCaches.ts';
import { Group } from '../../../engine/components/Group.ts';
import { Entity } from '../Entity.ts';
import type { RoleEntity } from '../units/RoleEntity.ts';
import { RoleDisplayZIndex } from '../units/RoleDisplayZIndex.ts';
import type { EffectType } from './EffectType.ts';

/** Where a clip sits on a figure. */
type Place = Partial<Record<'x' | 'y' | 'rotation' | 'scaleX' | 'scaleY', number>>;

/** A clip that sits on a bone of a figure. */
export class EffectEntity extends Entity {
  /** Battle milliseconds since it came. */
  duration = 0;
  /** The effect that comes after it is there. */
  isFollowed = false;
  private readonly body = Object.assign(new Group(), { width: 0, height: 0, touchEnabled: false, touchChildren: false });
  private mc?: MCComponent;

  private constructor(private role: RoleEntity | undefined, readonly eft: EffectType) {
    super();
  }

  static create(role: RoleEntity, type: EffectType) {
    return new EffectEntity(role, type);
  }

  /** The place of a bone on the battlefield; an empty one when there is no such bone. */
  static getEffectShowPos(role: RoleEntity, bone: string | undefined): Place {
    const pose = bone ? role.spine?.display?.bone(bone) : undefined;
    if (!pose) return {};
    const scale = role.getScale();
    return { ...pose, x: (role.isRightSide ? pose.x : -pose.x) * scale, y: pose.y * scale };
  }

  get eid() {
    return this.eft.id;
  }

  override onEnter() {
    const { role, eft } = this;
    if (!role) return;
    this.duration = 0;
    const picture = role.isRightSide ? eft.effecticonu! : eft.effecticond!;
    this.mc = MCComponent.obtain(picture, Number(eft.duringtype) === 1 ? -1 : 1);
    MCDataCaches.recordSkill(picture);
    this.updateAnchor(Number(eft.anchorx ?? 0), Number(eft.anchory ?? 0));
    this.body.addChild(this.mc.movieClip);
    this.body.name = `${role.uid}_EffectEntity`;
    Object.assign(this.body, EffectEntity.getEffectShowPos(role, eft.bones));
    role.addDisplay(this.body, RoleDisplayZIndex.EFFECT);
  }

  override onExit() {
    MCComponent.release(this.mc);
    this.mc = undefined;
    this.body.removeSelf();
    this.role = undefined;
  }

  render(dt: number) {
    this.duration += dt;
  }

  updateAnchor(anchorOffsetX: number, anchorOffsetY: number) {
    if (this.mc) Object.assign(this.mc.movieClip, { anchorOffsetX, anchorOffsetY });
  }

  setBodyVis(visible: boolean) {
    this.body.visible = visible;
  }
}
