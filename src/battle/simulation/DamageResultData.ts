import { Pool } from '../../framework/data/Pool.ts';

/** What one hit comes to, on its way from the calculation to the unit that takes it. */
export class DamageResultData {
  private static readonly pool = new Pool<DamageResultData>(2);

  damage = 0;
  isCritical = false;
  isBlocked = false;
  /** From a buff or an effect: no number floats up for it. */
  isBuff?: boolean;
  /** Gives the unit that is hit no anger. */
  incharge?: boolean;
  /** Pieces in which the hit arrives; 0 or absent: whole. */
  splitNum?: number;

  static create(damage: number, critical = false, blocked = false) {
    const result = this.pool.get() ?? new DamageResultData();
    result.damage = damage;
    result.isCritical = critical;
    result.isBlocked = blocked;
    return result;
  }

  static createByBuff(damage: number, critical = false, blocked = false) {
    const result = this.create(damage, critical, blocked);
    result.isBuff = true;
    return result;
  }

  /** Back into the pool. Whoever takes the hit does it last: nobody may read the record afterwards. */
  static recover(result: DamageResultData) {
    result.damage = 0;
    result.isCritical = result.isBlocked = false;
    result.isBuff = result.incharge = result.splitNum = undefined;
    this.pool.put(result);
  }
}
