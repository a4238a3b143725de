import { openView } from '../../core/views.ts';
import { observer } from '../../engine/state.ts';
import type { EventPage } from '../../ui/events/EventPage.ts';
import '../../ui/events/skinClasses.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { ClosesWithActivity } from '../framework/ClosesWithActivity.ts';
import { showTimeLeft } from '../framework/showTimeLeft.ts';
import { PromoteViewModel } from './PromoteViewModel.ts';

/** A page of the promotion: who closes it comes back to the menu. A scene that ends, or a logout, leads nowhere. */
export abstract class PromotePage extends PopupView {
  declare page: EventPage;

  protected override init(): void {
    super.init();
    this.addComponent(ClosesWithActivity).activity = PromoteViewModel.getInst().activityId;
  }

  override closeWidget(): void {
    super.closeWidget();
    if (PromoteViewModel.getInst().isExist()) void openView('PromoteMainView');
  }

  @observer protected drawTime(): void {
    showTimeLeft(this.page, PromoteViewModel.getInst().getModel());
  }
}
