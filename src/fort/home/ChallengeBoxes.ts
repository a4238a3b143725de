import { MCComponent } from '../../core/clips/MCComponent.ts';
import { ComponentPool } from '../../core/clips/ComponentPool.ts';
import type { Group } from '../../engine/components/Group.ts';
import type { FortViewModel } from '../FortViewModel.ts';
import { FortBoxItemRenderer } from './FortBoxItemRenderer.ts';

type Box = FortViewModel['challengeBoxDatas'][number];

const SHINE = 'bx_mc_gx';
/** Further boxes don't shine. */
const SLOTS = 5;
/** From a box to the corner of its light, whose clip is larger. */
const BESIDE = 100;
const SIZE = (2 * BESIDE) / 260;

/** The boxes along the count of the day's fights. Those that can be opened shine. */
export class ChallengeBoxes {
  readonly effPosList: Group[];
  readonly #lights = new Map<number, MCComponent>();

  constructor(private readonly grpBox: Group, grpBoxEffect: Group) {
    this.effPosList = Array.from({ length: SLOTS }, () => grpBoxEffect.addChild(Object.assign(ComponentPool.getGroup(), { scaleX: SIZE, scaleY: SIZE })));
  }

  show(boxes: readonly Box[]): void {
    const { grpBox } = this;
    const last = boxes.at(-1)?.boxData.challengenum ?? 1;
    for (const [index, box] of boxes.entries()) {
      const x = (box.boxData.challengenum / last) * grpBox.width;
      const item = (grpBox.getChildAt(index) as FortBoxItemRenderer | undefined)
        ?? grpBox.addChild(Object.assign(new FortBoxItemRenderer(), { skinName: 'skins.FortBoxItemRendererSkin' }));
      Object.assign(item, { data: box, x, y: 0 });
      this.#light(index, x, box.isFinish && !box.isGet);
    }
    while (grpBox.numChildren > boxes.length) grpBox.removeChild(grpBox.getChildAt(boxes.length)!);
  }

  clear(): void {
    for (const light of this.#lights.values()) MCComponent.release(light);
    this.#lights.clear();
  }

  destroy(): void {
    this.clear();
    for (const slot of this.effPosList) ComponentPool.release(slot);
  }

  #light(slot: number, x: number, isReady: boolean) {
    const place = this.effPosList[slot];
    if (!place) return;
    MCComponent.release(this.#lights.get(slot));
    this.#lights.delete(slot);
    place.x = x - BESIDE;
    if (!isReady) return;
    const light = MCComponent.obtain(SHINE, -1);
    light.movieClip.blendMode = 'add';
    place.addChild(light.movieClip);
    this.#lights.set(slot, light);
  }
}
