import { ListRow } from '../../engine/components/ListRow.ts';
import { UiImage } from '../../engine/components/UiImage.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import type { MineWar } from './wars.ts';

/** A mark by whose mine it is: nobody's, the own legion's, somebody else's. */
const MARKS = ['tcgk_img_wxs_png', 'tcgk_img_wt_png', 'tcgk_img_dj_png'] as const;

/** An area to go to. */
export interface AreaButton {
  index: number;
  lbdes: string;
  isChooesed: boolean;
  war: MineWar;
}

export interface MineWarBtnItem extends Skins.MineWarBtnItemSkin {}

/** An area's name, and who holds its mines. */
export class MineWarBtnItem extends ListRow<AreaButton> {
  protected override dataChanged(): void {
    const { index, lbdes, isChooesed, war } = this.data;
    this.lbDes.text = lbdes;
    this.imgChooesBg.visible = isChooesed;
    this.grpState.removeChildren();
    for (const { minearea, site } of user[war.store].config.getMineDataByindex(index).toSorted((a, b) => a.site - b.site)) {
      this.grpState.addChild(new UiImage(MARKS[services[war.service].utils.getAreaState(minearea, site)]));
    }
  }
}
