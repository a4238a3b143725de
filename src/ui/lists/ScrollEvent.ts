import { DisplayEvent } from '../../engine/Dispatcher.ts';

/** Tells where a scroller has come to rest. */
export class ScrollEvent extends DisplayEvent {
  static readonly REACH_START = 'reach_start';
  static readonly REACH_END = 'reach_end';
  /** Between the two. */
  static readonly REACH_RANGE = 'reach_range';
}
