import { MCComponent } from '../../core/clips/MCComponent.ts';
import { i18n } from '../../core/i18n.ts';
import { openView } from '../../core/views.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { BaseWidget } from '../../framework/views/BaseWidget.ts';
import { dressHead } from '../../ui/icons/foeHead.ts';
import { BraveTrialsConfig } from './BraveTrialsConfig.ts';
import { BraveTrialsModel } from './BraveTrialsModel.ts';

const NUMBER = 2567;
const RING = { clip: 'rktx_mc_raoquan', x: -29, y: -34, scale: 0.8 };

export interface BraveLevelIconItem extends Skins.BraveLevelIconItemSkin {}

/** A barrier over the road: passed, the one where the player stands, or one to come. */
export class BraveLevelIconItem extends BaseWidget {
  readonly #model = BraveTrialsModel.getInstance();
  #barrier = 0;
  #ring: MCComponent | undefined;

  constructor() {
    super();
    this.skinName = 'skins.BraveLevelIconItemSkin';
  }

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.grp.addComponent(Click).trigger = () => this.#look();
  }

  updateLevel(barrier: number): void {
    const { o } = this.#model.data;
    this.#barrier = barrier;
    this.labLv.text = i18n(NUMBER, barrier);
    this.icon.source = BraveTrialsConfig.getBarrierLevelData(barrier)?.icon;
    dressHead(this.icon);
    this.imgPass.visible = o > barrier;
    this.imgCurr.visible = o === barrier;
    this.#release();
    if (o !== barrier) return;
    const { clip, x, y, scale } = RING;
    this.#ring = MCComponent.obtain(clip, -1);
    this.grp.addChildAt(Object.assign(this.#ring.movieClip, { x, y, scaleX: scale, scaleY: scale }), 1);
  }

  protected override leftStage(): void {
    super.leftStage();
    this.#release();
  }

  /** Who holds the barrier, and which friends stand there. */
  async #look() {
    const lv = this.#barrier;
    const row = BraveTrialsConfig.getBarrierLevelData(lv);
    if (!row) return;
    const [array, oid] = await Promise.all([this.#model.fightLookArray(String(row.battleid)), this.#model.getFriendsOid(lv)]);
    await openView('BraveTrialsLevelMainPopView', { array, oid, lv });
  }

  #release() {
    MCComponent.release(this.#ring);
    this.#ring = undefined;
  }
}
