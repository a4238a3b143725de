/*
 * Keeps the pool of figures, builds main characters and looks up where a position stands. Figures
 * leave through createRoleEntity and must come back through destroyUnit, which destroys them
 * before pooling.
 */
import { user } from '../../../core/user.ts';
import { onReset } from '../../../engine/reset.ts';
import type { Point } from '../../../engine/display/space.ts';
import { Pool } from '../../../framework/data/Pool.ts';
import { Rorizedova } from '../../../framework/animation/Rorizedova.ts';
import { singleton } from '../../../framework/singleton.ts';
import { FightConst } from '../../simulation/FightConst.ts';
import { FightInit } from '../../simulation/FightInit.ts';
import { MainCharacter, WEAPON_SLOT } from './MainCharacter.ts';
import { RoleEntity } from './RoleEntity.ts';

const POOL_SIZE = 20;
const WEAPON_ARMATURE = 'weaponSkin';

/** Gives out figures and takes them back, and knows where each position stands. */
export class UnitMgr {
  static readonly keep = true;

  private rolePool = new Pool<RoleEntity>(POOL_SIZE);

  constructor() {
    // A reset swaps in an empty pool, so figures from before it are not given out again.
    onReset(() => (this.rolePool = new Pool(POOL_SIZE)));
  }

  static getInstance() {
    return singleton(UnitMgr);
  }

  createRoleEntity() {
    return this.rolePool.get() ?? new RoleEntity();
  }

  destroyUnit(role: RoleEntity) {
    // A figure that is already destroyed is not pooled again; otherwise two units could be given
    // the same one.
    if (role.isDestroy) return;
    role.destroy();
    this.rolePool.put(role);
  }

  /** The player's lead character, or one that stands on the enemies' side. */
  createCharacter(picture: string, isEnemy = false) {
    const spine = Rorizedova.createArmature(picture);
    const { weaponId, weaponPicture } = user.appearance;
    // Not awaited: the character is returned at once, and the weapon may appear later. Without a
    // weapon id or picture the slot stays as the armature has it.
    if (weaponId && weaponPicture) void spine.replaceSlot(WEAPON_SLOT, { ...weaponPicture, armatureName: WEAPON_ARMATURE });
    const character = MainCharacter.create();
    character.init(spine, isEnemy ? FightConst.SIDE_ENEMY : FightConst.SIDE_CHARACTER);
    character.coord(this.getMainCharacterLoc(isEnemy));
    return character;
  }

  getMainCharacterLoc(isEnemy = false) {
    const side = isEnemy ? FightConst.SIDE_ENEMY : FightConst.SIDE_CHARACTER;
    return this.getCoordByPos(FightConst.MAIN_CHARACTER_POS, side);
  }

  getCoordByPos(position: number, side: number): Point {
    // Every side other than SIDE_RIGHT reads the left table. A position missing from the table
    // gives the origin.
    const coordinates = side === FightConst.SIDE_RIGHT ? FightInit.COORD_RIGHT : FightInit.COORD_LEFT;
    return coordinates[position] ?? { x: 0, y: 0 };
  }
}
