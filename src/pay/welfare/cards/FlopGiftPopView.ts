import { ItemConfig } from '../../../core/items/ItemConfig.ts';
import { RewardState } from '../../../core/kinds/RewardState.ts';
import { keyValues } from '../../../core/tables/keyValues.ts';
import { TableReader } from '../../../core/tables/TableReader.ts';
import { UIDef } from '../../../framework/views/UIDef.ts';
import { GoodsCell, shelves } from '../../../ui/events/GoodsCell.ts';
import { ListBind } from '../../../ui/lists/ListBind.ts';
import { PopupView } from '../../../ui/popups/PopupView.ts';

export interface FlopGiftPopView extends Skins.FlopGiftPopViewSkin {}

/** What the cards can hide. */
@UIDef(['skins.FlopGiftPopViewSkin', 'skins.GoodsCellSkin'], 'UI_Popup_Top')
export class FlopGiftPopView extends PopupView {
  protected override init(): void {
    super.init();
    this.grpAward.addComponent(ListBind).initialize({ render: GoodsCell, layout: shelves(), tileDist: 1, arrowShow: true })
      .setListData(TableReader.rows('flopgift_flopgift').map(({ awards }) => {
        const award = keyValues.str2kv1(awards);
        return { title: ItemConfig.getData(award.k)?.name ?? '', awards: [award], state: RewardState.NOTATTAIN };
      }));
  }
}
