import { observer } from '../../engine/state.ts';
import type { EventPage } from '../../ui/events/EventPage.ts';
import { Fragment } from '../../ui/views/Fragment.ts';
import { showTimeLeft } from '../framework/showTimeLeft.ts';
import type { CarnivalViewModel } from './CarnivalViewModel.ts';


/** A page of a carnival, with the time that is left. */
export abstract class CarnivalFragment extends Fragment {
  declare page: EventPage;
  protected abstract readonly model: CarnivalViewModel;

  @observer protected drawTime(): void {
    showTimeLeft(this.page, this.model.getModel());
  }
}
