/*
 * Lists the prizes of the current board in a popup, three to a row. The list is built in init,
 * updateView refills it from the observed record, and opening the popup scrolls it back to the
 * top.
 */
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { TileLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ItemIconView } from '../../ui/icons/ItemIconView.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { JigsawViewModel } from './JigsawViewModel.ts';

/** Each icon's name hangs below it. */
const GRID = { columns: 3, gapH: 70, gapV: 46, paddingLeft: 30, paddingBottom: 28 };

export interface JigsawRewardView extends Skins.JigsawRewardViewSkin {}

/** What can be won on the board. */
@UIDef('skins.JigsawRewardViewSkin', 'UI_Popup_Top')
export class JigsawRewardView extends PopupView {
  #list!: ListBind<ItemIconView>;

  protected override init(): void {
    super.init();
    this.#list = this.grpList.addComponent(ListBind).initialize({ render: ItemIconView, layout: new TileLayout(GRID), tileDist: 1 });
  }

  override open(): void {
    super.open();
    this.#list.itemList.scrollToTop();
  }

  @observer protected updateView(): void {
    // Without a record, or without srw in it, the list is filled with no rows. Each row must have
    // at least one entry in rw, and only the first is shown.
    const { srw = [] } = JigsawViewModel.getInst().record ?? {};
    this.#list.setListData(srw.map(({ rw: [{ k, v }] }) => ({ itemData: ItemConfig.getData(k), count: v, isBottom: true })));
  }
}
