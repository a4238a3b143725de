import type { Group } from '../../engine/components/Group.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import type { EventPage } from '../../ui/events/EventPage.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { CommRow, type CommRowData } from '../../ui/screen/CommRow.ts';
import { Fragment } from '../../ui/views/Fragment.ts';
import { BackViewModel } from './BackViewModel.ts';

/** A page of the window with rows to take from. */
export abstract class BackListPage extends Fragment {
  declare page: EventPage;
  declare itemGrp: Group;
  protected readonly model = BackViewModel.getInst();
  #list!: ListBind;

  protected abstract rows(): CommRowData[];

  override onCreateView(): void {
    super.onCreateView();
    this.#list = this.itemGrp.addComponent(ListBind).initialize({ render: CommRow, layout: new VerticalLayout({ gap: 8 }), arrowShow: true });
  }

  override open(): void {
    super.open();
    this.#list.itemList.scrollToTop();
  }

  @observer protected updateView(): void {
    this.#list.setListData(this.rows());
  }
}
