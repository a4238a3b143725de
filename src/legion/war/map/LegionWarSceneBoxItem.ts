/*
 * Draws the supply crate from the current event and passes taps on to the view model. Nothing is
 * subtracted here: the hp is read from the user's war state, and the bar follows when the data
 * changes.
 */
import { user } from '../../../core/user.ts';
import { stopTweens, tween } from '../../../engine/animation/tweens.ts';
import { ListRow } from '../../../engine/components/ListRow.ts';
import { Click } from '../../../framework/behaviors/Click.ts';
import { LegionWarConfig } from '../LegionWarConfig.ts';
import { LegionWarViewModel } from '../LegionWarViewModel.ts';

/** How far a tap shakes the crate. */
const JOLT = { by: 8, ms: 60 } as const;

export interface LegionWarSceneBoxItem extends Skins.LegionWarSceneBoxItemSkin {}

/** Supplies from the sky: each tap opens them a little further. */
export class LegionWarSceneBoxItem extends ListRow {
  constructor() {
    super();
    this.skinName = 'skins.LegionWarSceneBoxItemSkin';
    this.barHp.slideDuration = 0;
    this.boxImg.taps = 'shot';
    this.boxImg.addComponent(Click).trigger = () => {
      if (this.#hp <= 0) return;
      // Quick taps must not add up: the running jolt ends, and the next starts from 0, goes down 8
      // and is back after 120 ms.
      stopTweens(this.boxImg);
      tween(this.boxImg).set({ y: 0 }).to({ y: JOLT.by }, JOLT.ms).to({ y: 0 }, JOLT.ms);
      LegionWarViewModel.getInst().legionWarSupply();
    };
  }

  get #hp() {
    return user.legionWar.eventVo?.hp ?? 0;
  }

  protected override dataChanged(): void {
    // Without hp the row is undefined, which empties the picture and leaves the bar alone.
    const row = this.#hp > 0 ? LegionWarConfig.getLegionWarEventVo(user.legionWar.eventVo!.eid ?? 0) : undefined;
    this.boxImg.source = row?.img;
    if (row) this.barHp.setProgressValue(this.#hp, row.buildhp);
  }
}
