/*
 * Shows a unit's anger as a sliding bar and adds a looping glow at full anger. create takes a bar
 * from the pool and ties it to a role, init places it, render reads the anger from the role's
 * owner, and onExit returns it to the pool.
 */
import { MCComponent } from '../../../core/clips/MCComponent.ts';
import { onReset } from '../../../engine/reset.ts';
import { Pool } from '../../../framework/data/Pool.ts';
import { BattleEffectName } from '../battleKinds.ts';
import type { RoleEntity } from './RoleEntity.ts';
import { RoleDisplayZIndex } from './RoleDisplayZIndex.ts';
import { type BarSettings, UnitBar } from './UnitBar.ts';

const HEIGHT = 5;
const POOL_SIZE = 12;
const GLOW_ANCHOR = { anchorOffsetX: 50.5, anchorOffsetY: 12.5 };

/** Anger over a unit, aglow while it is full. */
export class UnitAnger extends UnitBar {
  private static pool = new Pool<UnitAnger>(POOL_SIZE);

  static {
    onReset(() => (this.pool = new Pool(POOL_SIZE)));
  }

  private angerShow = true;
  private mc?: MCComponent;

  private constructor() {
    super(HEIGHT, 'zjm_bar_xtd1_png');
  }

  static create(role: RoleEntity) {
    return (this.pool.get() ?? new UnitAnger()).assign(role);
  }

  override init(settings: BarSettings & { isShown: boolean }) {
    super.init(settings, RoleDisplayZIndex.ANGER_BAR, 0, 'zjm_bar_xt1_png');
    this.angerShow = settings.isShown;
    // Needed before updateAnger, which compares with it: assign left NaN there, and no value is >=
    // NaN.
    this.total = settings.total;
    if (settings.isShown) this.updateAnger(settings.value);
    else {
      // The base class has just added both images, so a bar that must not show takes them off
      // again.
      this.imgbgStr.removeSelf();
      this.imgFull.removeSelf();
    }
  }

  render(dt: number) {
    const unit = this.roleEntity?.$owner;
    if (unit) this.updateAnger(unit.getAnger());
    this.slide(dt);
  }

  updateAnger(anger: number) {
    if (!this.angerShow) return;
    if (anger >= this.total && !this.isHidden) this.createFullRageEffect();
    else this.releaseEffect();
    this.show(anger, this.total);
  }

  override onExit() {
    // The base class clears roleEntity, so a second exit stops here and the bar enters the pool
    // once.
    if (!this.roleEntity) return;
    this.releaseEffect();
    super.onExit();
    UnitAnger.pool.put(this);
  }

  private createFullRageEffect() {
    // Asked for at each update while anger is full; one clip is enough.
    if (this.mc) return;
    this.mc = MCComponent.obtain(BattleEffectName.RageFull, -1);
    Object.assign(this.mc.movieClip, GLOW_ANCHOR, { y: this.imgbgStr.y });
    this.roleEntity?.addDisplay(this.mc.movieClip, RoleDisplayZIndex.FULLRAGE);
  }

  private releaseEffect() {
    MCComponent.release(this.mc);
    this.mc = undefined;
  }
}
