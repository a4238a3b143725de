import { ItemConfig } from '../../../core/items/ItemConfig.ts';
import { RewardState } from '../../../core/kinds/RewardState.ts';
import { keyValues } from '../../../core/tables/keyValues.ts';
import { TableReader } from '../../../core/tables/TableReader.ts';
import { UIDef } from '../../../framework/views/UIDef.ts';
import { GoodsPopup } from '../../../ui/events/GoodsPopup.ts';
import type { CommRowData } from '../../../ui/screen/CommRow.ts';

export interface FlopGiftPopView extends Skins.FlopGiftPopViewSkin {}

/** What the cards can hide. */
@UIDef(['skins.FlopGiftPopViewSkin', 'skins.GoodsCellSkin'], 'UI_Popup_Top')
export class FlopGiftPopView extends GoodsPopup {
  protected override rows(): CommRowData[] {
    return TableReader.rows('flopgift_flopgift').map(({ awards }) => {
      const award = keyValues.str2kv1(awards);
      return { title: ItemConfig.getData(award.k)?.name ?? '', awards: [award], state: RewardState.NOTATTAIN };
    });
  }
}
