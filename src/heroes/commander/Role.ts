import { SpineAnimator } from '../../framework/animation/SpineAnimator.ts';
import { Behavior } from '../../framework/behaviors/Behavior.ts';
import { AvatarConfig } from './AvatarConfig.ts';

/** The armature of every weapon. */
export const ARMATURE_WEAPON = 'weaponSkin';

export function getWeaponSlotData(id: number) {
  const picture = AvatarConfig.getWeaponPictureById(id);
  return picture && { ...picture, armatureName: ARMATURE_WEAPON };
}

/** Puts a weapon into the hand of the commander's figure. A new figure wants it set again. */
export class Role extends Behavior {
  static readonly SLOT_WEAPON = 'WuQi';
  #weapon = 0;

  get weapon(): number {
    return this.#weapon;
  }

  /** Without an id the hand keeps what it holds. */
  set weapon(id: number) {
    const figure = this.$owner as SpineAnimator;
    // one that was emptied before its skeleton had come has told nobody
    if (id === this.#weapon && figure.slotSupport) return;
    this.#weapon = id;
    const data = id ? getWeaponSlotData(id) : undefined;
    if (data) void figure.replaceSlot(Role.SLOT_WEAPON, data);
  }

  override onEnable(): void {
    super.onEnable();
    this.$owner.on(SpineAnimator.REMOVE_ARMATURE, this.#forget, this);
  }

  override onDisable(): void {
    super.onDisable();
    this.$owner.remove(SpineAnimator.REMOVE_ARMATURE, this.#forget, this);
  }

  #forget() {
    this.#weapon = 0;
  }
}

/** Gives a figure its weapon; without one its hand keeps what it holds. */
export function arm(figure: SpineAnimator | undefined, weapon: number | undefined): void {
  if (figure && weapon) (figure.getComponent(Role) ?? figure.addComponent(Role)).weapon = weapon;
}
