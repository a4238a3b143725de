import { RewardState } from '../../core/kinds/RewardState.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import type { CarnivalViewModel } from './CarnivalViewModel.ts';

type GiftRow = CarnivalViewModel['currGiftDatas'][number] & { onTap(grade: number): unknown };

const COLOUR = { reached: 0xeec431, far: 0xe3d7bb };

export interface CarnivalGiftItemRenderer extends Skins.CarnivalGiftItemRendererSkin {}

/** What so many points bring in each of the three grades. */
export class CarnivalGiftItemRenderer extends ListRow<GiftRow | undefined> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.#cells.forEach(({ effect }, i) => {
      effect.addComponent(Click).trigger = () => this.data?.onTap(this.data.gifts[i].grade);
    });
  }

  protected override dataChanged(): void {
    super.dataChanged();
    const { data } = this;
    if (!data) return;
    Object.assign(this.labIntegral, { text: data.points, textColor: data.isReached ? COLOUR.reached : COLOUR.far });
    this.#cells.forEach(({ panel, awards, lock, mask, effect }, i) => {
      const { award, isBought, state } = data.gifts[i];
      awards.showAwards([award]);
      panel.showState(state);
      lock.visible = !isBought;
      mask.visible = !data.isReached;
      effect.visible = state === RewardState.NOTGET;
    });
  }

  get #cells() {
    return [
      { panel: this.panelLg, awards: this.awardLg, lock: this.imgLockLg, mask: this.imgMaskLg, effect: this.grpEffectLg },
      { panel: this.panelMg, awards: this.awardMg, lock: this.imgLockMg, mask: this.imgMaskMg, effect: this.grpEffectMg },
      { panel: this.panelHg, awards: this.awardHg, lock: this.imgLockHg, mask: this.imgMaskHg, effect: this.grpEffectHg },
    ];
  }
}
