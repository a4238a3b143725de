import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { RewardState } from '../../core/kinds/RewardState.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { GoodsPopup } from '../../ui/events/GoodsPopup.ts';
import type { CommRowData } from '../../ui/screen/CommRow.ts';
import { ClosesWithActivity } from '../framework/ClosesWithActivity.ts';
import { CombineDrawViewModel } from './CombineDrawViewModel.ts';

export interface CombineDrawShowView extends Skins.CombineDrawShowViewSkin {}

/** What can be drawn, the best first, and how often it is. */
@UIDef(['skins.CombineDrawShowViewSkin', 'skins.GoodsCellSkin'], 'UI_Popup_Top')
export class CombineDrawShowView extends GoodsPopup {
  protected override init(): void {
    super.init();
    this.addComponent(ClosesWithActivity).activity = CombineDrawViewModel.getInst().activityId;
  }

  protected override rows(): CommRowData[] {
    return CombineDrawViewModel.getInst().getItemShowList(true).map(({ pair, value }) => (
      { title: ItemConfig.getData(pair.k)?.name ?? '', text: value, awards: [pair], state: RewardState.NOTATTAIN }
    ));
  }
}
