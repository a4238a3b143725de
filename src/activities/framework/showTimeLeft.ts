import { i18n } from '../../core/i18n.ts';
import type { EventPage } from '../../ui/events/EventPage.ts';
import type { ActModelBase } from './ActModelBase.ts';

const OVER = 3528;
const SECOND = 1000;

/** On the page of an event that says when it is over, though it is still listed. */
export function showTimeLeft(page: EventPage, { isClose, remainCountdown }: ActModelBase<any, any>): void {
  page.showTime(isClose ? 0 : remainCountdown * SECOND, () => (page.labTime.text = i18n(OVER)));
  // one that runs without an end
  page.grpTime.visible = isClose || remainCountdown > 0;
}
