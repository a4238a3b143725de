import { observer } from '../../engine/state.ts';
import type { EventPage } from '../../ui/events/EventPage.ts';
import type { ActModelBase } from './ActModelBase.ts';
import { ListPage } from './ListPage.ts';
import { showTimeLeft } from './showTimeLeft.ts';


/** The usual page of an event: an `EventPage` with the time left, and a list. */
export abstract class EventListPage extends ListPage {
  declare page: EventPage;
  protected abstract readonly model: ActModelBase<any, any>;

  /** Overridable: an event that counts down to something else. */
  @observer protected drawTime(): void {
    showTimeLeft(this.page, this.model);
  }
}
