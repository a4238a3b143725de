import type { EventPage } from '../../ui/events/EventPage.ts';
import { claimState } from './rewards.ts';

/** A box for so many points, steps or days. */
export interface StepBox {
  id?: number;
  /** Its picture, and the number that it asks for. */
  bgSoure: string;
  value: number;
  /** 1: a small box, 2: the large one at the end. */
  type: number;
  hasGet: boolean;
  canGet: boolean;
  /** Takes it, or tells what it holds. */
  callBack?: () => unknown;
}

/** Along the milestones of a page. */
export function showBoxes(page: EventPage, reached: number, boxes: readonly StepBox[]): void {
  page.showSteps(
    reached, boxes.map(({ value, bgSoure, canGet, hasGet }) => ({ at: value, icon: bgSoure, state: claimState(canGet, hasGet) })),
    (_step, place) => boxes[place].callBack?.(),
  );
}
