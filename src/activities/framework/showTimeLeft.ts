import { i18n } from '../../core/i18n.ts';
import type { EventPage } from '../../ui/events/EventPage.ts';
import type { ActModelBase } from './ActModelBase.ts';

const Text = { over: 3528, claim: 3529 } as const;
const SECOND = 1000;

/** On the page of an event that says when it is over, though it is still listed. */
export function showTimeLeft(page: EventPage, model: ActModelBase<any, any>): void {
  const { isClose, remainCountdown } = model;
  const left = isClose ? 0 : remainCountdown * SECOND;
  page.showTime(isClose || left > 0 ? left : undefined, () => (page.labTime.text = i18n(model.reddotNum > 0 ? Text.claim : Text.over)));
}
