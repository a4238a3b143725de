import { stopTweens, tween } from '../../../engine/animation/tweens.ts';
import { ListRow } from '../../../engine/components/ListRow.ts';
import type { Container } from '../../../engine/display/Container.ts';
import { random } from '../../../engine/loop.ts';
import { onReset } from '../../../engine/reset.ts';
import { Click } from '../../../framework/behaviors/Click.ts';
import { Pool } from '../../../framework/data/Pool.ts';
import { DESIGN_WIDTH } from '../../../core/screenBorders.ts';
import type { GunFightEventRecord } from '../GunFightRecord.ts';
import { GunFightUtils } from '../GunFightUtils.ts';
import { GunFightViewModel } from '../GunFightViewModel.ts';

/** One begins to fall so long after the other. */
const APART = 200;
const FALL = { to: GunFightUtils.sceneHeight / 2, ms: 10_000 } as const;
/** The folded rankings end at this line of the screen: what falls comes into sight below it, within so many pixels. */
const SIGHT = { from: 244, within: 40 } as const;
const KEPT = 5;
let pool = new Pool<GunFightSceneEventItem>(KEPT);

export interface GunFightSceneEventItem extends Skins.GunFightSceneEventItemSkin {}

/** Supplies that fall onto the map: for who taps them first. */
export class GunFightSceneEventItem extends ListRow {
  dataVo: GunFightEventRecord | undefined;

  constructor() {
    super();
    this.skinName = 'skins.GunFightSceneEventItemSkin';
    this.anchorOffsetY = this.height;
    this.boxImg.addComponent(Click).trigger = () => this.dataVo && GunFightViewModel.getInst().gunFightGetEvent(this.dataVo.uuid);
  }

  static create(sky: Container, record: GunFightEventRecord): GunFightSceneEventItem {
    const item = pool.get() ?? new GunFightSceneEventItem();
    Object.assign(item, { dataVo: record, visible: false, x: Math.floor(random() * (DESIGN_WIDTH - item.width)), y: 0 });
    return sky.addChild(item);
  }

  static release(item: GunFightSceneEventItem): void {
    stopTweens(item);
    Object.assign(item, { dataVo: undefined, visible: false });
    item.removeSelf();
    pool.put(item);
  }

  /** `place`: its number among those that fall together. */
  playTween(place: number): void {
    const onStep = () => this.#comeIntoSight();
    this.#comeIntoSight();
    tween<GunFightSceneEventItem>(this, { onStep }).wait(place * APART).set({ visible: true }).to({ y: FALL.to }, FALL.ms);
  }

  #comeIntoSight() {
    const top = (this.parent?.y ?? 0) + this.y - this.height;
    this.alpha = Math.max(0, Math.min(1, (top - SIGHT.from) / SIGHT.within));
  }
}

onReset(() => (pool = new Pool(KEPT)));
