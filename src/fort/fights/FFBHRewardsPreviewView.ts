import { keyValues } from '../../core/tables/keyValues.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ForbidRankAwardItem } from '../../campaign/forbidArea/boss/ForbidRankAwardItem.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { Layer } from '../../ui/views/Layer.ts';

const GAP = 10;

export interface FFBHRewardsPreviewView extends Skins.FFBHRewardsPreviewSkin {}

/** What those get who have hurt a boss of the fort, by their rank. */
@UIDef(['skins.FFBHRewardsPreviewSkin', 'skins.ForbidRankAwardItemSkin'], Layer.UI_Popup_Top)
export class FFBHRewardsPreviewView extends PopupView {
  protected override init(): void {
    super.init();
    this.grpAward.addComponent(ListBind)
      .initialize({ render: ForbidRankAwardItem, renderSkin: 'skins.ForbidRankAwardItemSkin', layout: new VerticalLayout({ gap: GAP }), arrowShow: true })
      .setListData(TableReader.rows('fort_bosshurtrank').map(({ rankrate, deadrankrewards }) => ({
        rankDes: rankrate.replaceAll(',', '-'), award: keyValues.toPairList(deadrankrewards),
      })));
  }
}
