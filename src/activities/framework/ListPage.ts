import type { Group } from '../../engine/components/Group.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { CommRow, type CommRowData } from '../../ui/screen/CommRow.ts';
import { Fragment } from '../../ui/views/Fragment.ts';

/** A page with rows in its `itemGrp`. */
export abstract class ListPage extends Fragment {
  declare itemGrp: Group;
  protected list!: ListBind<CommRow>;
  /** Overridable: what shows a row, such as `PackRow`. */
  protected readonly row: typeof CommRow = CommRow;

  /** What the list shows: whatever it reads is followed. */
  protected abstract rows(): CommRowData[];

  override onCreateView(): void {
    super.onCreateView();
    this.list = this.itemGrp.addComponent(ListBind).initialize({ render: this.row, layout: new VerticalLayout({ gap: 8 }), arrowShow: true });
  }

  override open(): void {
    super.open();
    this.list.itemList.scrollToTop();
  }

  @observer protected drawRows(): void {
    this.list.setListData(this.rows());
  }
}
