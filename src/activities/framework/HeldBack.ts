import { EventMgr } from '../../boot/EventMgr.ts';
import { user } from '../../core/user.ts';
import { ActivityEvent } from './ActivityEvent.ts';

/**
 * What a draw has brought, held back until its animation has ended. It lies in the view model, so that it outlasts the
 * page: whoever closed that in mid-animation sees it when the page opens again.
 */
export class HeldBack<Result> {
  #results: Result[] = [];

  /**
   * `show` gets all that has come since it was last called. Once the activity is gone its page never opens again: then
   * it comes at once.
   */
  constructor(private readonly show: (results: Result[]) => void, private readonly activity?: number) {
    if (activity !== undefined) EventMgr.inst.on(ActivityEvent.REMOVE, this.#onRemoved, this);
  }

  add(result: Result): void {
    this.#results.push(result);
    if (this.activity !== undefined && !user.activity.models[this.activity]?.isExist) this.release();
  }

  /** At the animation's end, and when the page opens: shows what waits, once. */
  release(): void {
    const results = this.#results;
    this.#results = [];
    if (results.length) this.show(results);
  }

  #onRemoved({ data }: { data?: unknown }) {
    if (data === this.activity) this.release();
  }
}
