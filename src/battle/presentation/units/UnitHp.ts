/*
 * Shows a unit's hit points as a sliding bar. Bars are pooled: create reuses one for a new role,
 * render follows the values of the role's owner, and onExit hands the bar back.
 */
import { onReset } from '../../../engine/reset.ts';
import { Pool } from '../../../framework/data/Pool.ts';
import type { RoleEntity } from './RoleEntity.ts';
import { RoleDisplayZIndex } from './RoleDisplayZIndex.ts';
import { type BarSettings, UnitBar } from './UnitBar.ts';

const HEIGHT = 7;
const POOL_SIZE = 12;
/** Above the bar of anger. */
const LIFT = 7;

/** Hit points over a unit. */
export class UnitHp extends UnitBar {
  private static pool = new Pool<UnitHp>(POOL_SIZE);

  static {
    onReset(() => (this.pool = new Pool(POOL_SIZE)));
  }

  private constructor() {
    super(HEIGHT, 'zjm_bar_xtd_png');
  }

  static create(role: RoleEntity) {
    return (this.pool.get() ?? new UnitHp()).assign(role);
  }

  override init(settings: BarSettings) {
    // The side is read from the role, so create must have assigned it before init runs.
    const filling = this.roleEntity?.isRightSide ? 'zjm_bar_xt_png' : 'zjm_bar_xt2_png';
    super.init(settings, RoleDisplayZIndex.HP_BAR, LIFT, filling);
  }

  render(dt: number) {
    const unit = this.roleEntity?.$owner;
    if (unit) this.updateHp(unit.getHP(), unit.getTHP());
    this.slide(dt);
  }

  updateHp(hp: number, total: number) {
    this.show(hp, total);
  }

  override onExit() {
    // roleEntity is empty after the first exit, which keeps one bar from entering the pool twice.
    if (!this.roleEntity) return;
    super.onExit();
    UnitHp.pool.put(this);
  }
}
