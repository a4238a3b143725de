import { RoleDisplayZIndex } from '../../battle/presentation/units/RoleDisplayZIndex.ts';
import type { RoleEntity } from '../../battle/presentation/units/RoleEntity.ts';
import type { AIUnit } from '../../battle/simulation/units/AIUnit.ts';
import { MCComponent } from '../../core/clips/MCComponent.ts';

const BURNS_BELOW = 0.5;
/** Flames leave most of the machine in sight. */
const LOW = { scaleX: 0.8, scaleY: 0.55 };

/** Whoever was shot at smokes, then burns, until he is gone: each shot is seen to hurt. */
export class Wounds {
  readonly #clips = new Map<AIUnit, { name: string; clip: MCComponent }>();

  show(unit: AIUnit): void {
    const name = unit.isDead() ? undefined : unit.getHpPer() < BURNS_BELOW ? 'zd_mc_fire' : 'zd_mc_smoke';
    const old = this.#clips.get(unit);
    if (old?.name === name) return;
    MCComponent.release(old?.clip);
    this.#clips.delete(unit);
    const entity: RoleEntity | undefined = unit.drawing.getEntity();
    if (!name || !entity) return;
    const clip = MCComponent.obtain(name, -1);
    if (name === 'zd_mc_fire') Object.assign(clip.movieClip, LOW);
    entity.addDisplay(clip.movieClip, RoleDisplayZIndex.EFFECT);
    this.#clips.set(unit, { name, clip });
  }

  clear(): void {
    for (const { clip } of this.#clips.values()) MCComponent.release(clip);
    this.#clips.clear();
  }
}
