/*
 * Shows legions in a ranking that grows by pages. Opening scrolls to the top and asks
 * LegionViewModel for the first page, the end of the list asks for the next, and the observer
 * hands over whatever rows the view model then holds. Nothing is kept here but the list itself.
 */
import { ListRow } from '../../engine/components/ListRow.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { Layer } from '../../ui/views/Layer.ts';
import '../flag/LegionFlag.ts';
import { LegionUtils } from '../LegionUtils.ts';
import { type LegionRankRowData, LegionViewModel } from '../LegionViewModel.ts';
import { showLegion } from './legionRow.ts';

const GAP = 5;

export interface LegionRankPopView extends Skins.LegionRankPopSkin {}

/** All legions by their power, each with its flag. */
@UIDef(['skins.LegionRankPopSkin', 'skins.LegionRankItemRendererSkin', 'skins.LegionFlagSkin'], Layer.UI_Popup_Top)
export class LegionRankPopView extends PopupView {
  readonly #legion = LegionViewModel.getInst();
  #list!: ListBind<LegionRankItemRenderer>;

  protected override init(): void {
    this.#list = this.grpList.addComponent(ListBind).initialize({
      render: LegionRankItemRenderer, renderSkin: 'skins.LegionRankItemRendererSkin', arrowShow: true,
      layout: new VerticalLayout({ gap: GAP }), waits: true,
    });
    // Set once and kept across openings, so open has only to scroll back and load the first page.
    this.#list.itemList.setListChangeEndCallback(() => this.#legion.loadNextPage());
  }

  override open(): void {
    super.open();
    this.#list.itemList.scrollToTop();
    this.#legion.loadFirstPage();
  }

  @observer protected updateList(): void {
    this.#list.setListData(this.#legion.rankItemDatas);
  }
}

interface LegionRankItemRenderer extends Skins.LegionRankItemRendererSkin {}

class LegionRankItemRenderer extends ListRow<LegionRankRowData> {
  protected override dataChanged(): void {
    showLegion(this, this.data);
    // The flag is drawn here because showLegion knows only the parts it is given in its Parts
    // type, and the flag is not among them.
    this.flag.updateData(LegionUtils.getFlagData(this.data.vo.pf));
  }
}
