import type { Group } from '../../engine/components/Group.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { ListBind } from '../lists/ListBind.ts';
import { CommRow, type CommRowData } from '../screen/CommRow.ts';
import { PopupView } from './PopupView.ts';

/** A pop-up with rows in its `itemGrp`. */
export abstract class ListPopup extends PopupView {
  declare itemGrp: Group;
  #list!: ListBind<CommRow>;

  /** What the list shows: whatever it reads is followed. */
  protected abstract rows(): CommRowData[];

  /** Overridable: goods lie on shelves. */
  protected get look(): Parameters<ListBind<CommRow>['initialize']>[0] {
    return { render: CommRow, layout: new VerticalLayout({ gap: 8, alignH: 'justify' }), arrowShow: true };
  }

  protected override init(): void {
    super.init();
    this.#list = this.itemGrp.addComponent(ListBind).initialize(this.look);
  }

  override open(...given: Parameters<PopupView['open']>): void {
    super.open(...given);
    this.#list.itemList.scrollToTop();
  }

  @observer protected drawRows(): void {
    this.#list.setListData(this.rows());
  }
}
