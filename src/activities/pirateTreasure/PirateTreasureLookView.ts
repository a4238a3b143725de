import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { TextColor } from '../../core/values/TextColor.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { TileLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { PirateTreasureViewModel } from './PirateTreasureViewModel.ts';

interface PirateTreasureLookItem extends Skins.PirateTreasureLookItemSkin {}

/** An award, and how many of it are still hidden. */
class PirateTreasureLookItem extends ListRow<PirateTreasureViewModel['getLookRewardDatas'][number] | undefined> {
  protected override dataChanged(): void {
    super.dataChanged();
    if (!this.data) return;
    const { award: { k, v }, curNum, sumNum } = this.data;
    this.grpIcon.show({ itemData: ItemConfig.getData(k), count: v, isBottom: true });
    this.labRema.text = `${curNum}/${sumNum}`;
    this.labRema.textColor = curNum > 0 ? TextColor.GREEN : TextColor.RED;
  }
}

export interface PirateTreasureLookView extends Skins.PirateTreasureLookSkin {}

/** What the floor still hides. */
@UIDef(['skins.PirateTreasureLookSkin', 'skins.PirateTreasureLookItemSkin'], 'UI_Popup_Top')
export class PirateTreasureLookView extends PopupView {
  #list!: ListBind<PirateTreasureLookItem>;

  protected override init(): void {
    super.init();
    this.#list = this.grpList.addComponent(ListBind).initialize({
      render: PirateTreasureLookItem, renderSkin: 'skins.PirateTreasureLookItemSkin', layout: new TileLayout({ columns: 4, gapH: 20, gapV: 15 }),
      arrowShow: true,
    });
  }

  @observer protected updateData(): void {
    this.#list.setListData(PirateTreasureViewModel.getInst().getLookRewardDatas);
  }
}
