import type { Group } from '../../engine/components/Group.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import type { EventPage } from '../../ui/events/EventPage.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { CommRow, type CommRowData } from '../../ui/screen/CommRow.ts';
import { Fragment } from '../../ui/views/Fragment.ts';
import type { ActModelBase } from './ActModelBase.ts';

const SECOND = 1000;

/** The usual page of an event: an `EventPage` with the time left, and rows in its `itemGrp`. */
export abstract class EventListPage extends Fragment {
  declare page: EventPage;
  declare itemGrp: Group;
  protected abstract readonly model: ActModelBase<any, any>;
  protected list!: ListBind;

  /** What the list shows: whatever it reads is followed. */
  protected abstract rows(): CommRowData[];

  override onCreateView(): void {
    super.onCreateView();
    this.list = this.itemGrp.addComponent(ListBind).initialize({ render: CommRow, layout: new VerticalLayout({ gap: 8 }), arrowShow: true });
  }

  override open(): void {
    super.open();
    this.list.itemList.scrollToTop();
  }

  @observer protected drawRows(): void {
    this.list.setListData(this.rows());
  }

  /** Overridable: an event that counts down to something else. */
  @observer protected drawTime(): void {
    this.page.showTime(this.model.remainCountdown * SECOND);
  }
}
