import { i18n } from '../../core/i18n.ts';
import type { EventPage } from '../../ui/events/EventPage.ts';
import type { ActModelBase } from './ActModelBase.ts';

const OVER = 3528;
const SECOND = 1000;

/** On the page of an event that says when it is over, though it is still listed. */
export function showTimeLeft(page: EventPage, { isClose, remainCountdown }: ActModelBase<any, any>): void {
  const left = isClose ? 0 : remainCountdown * SECOND;
  page.showTime(isClose || left > 0 ? left : undefined, () => (page.labTime.text = i18n(OVER)));
}
