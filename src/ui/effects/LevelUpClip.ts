import { MCComponent } from '../../core/clips/MCComponent.ts';
import type { Group } from '../../engine/components/Group.ts';

const CLIP = 'yctx_mc_sjgx';
const SCALE = 1.25;

/** A burst of light for who has gained a level: in a group of its skin, which has no size and lies on him. */
export class LevelUpClip {
  #clip: MCComponent | undefined;

  play(group: Group, scale = SCALE): void {
    this.end();
    this.#clip = MCComponent.obtain(CLIP, 1);
    this.#clip.movieClip.blendMode = 'add';
    Object.assign(group, { scaleX: scale, scaleY: scale });
    group.addChild(this.#clip.movieClip);
  }

  end(): void {
    MCComponent.release(this.#clip);
    this.#clip = undefined;
  }
}
