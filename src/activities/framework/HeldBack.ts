import { EventMgr } from '../../boot/EventMgr.ts';
import { windowsOpen } from '../../core/attention.ts';
import { user } from '../../core/user.ts';
import { ActivityEvent } from './ActivityEvent.ts';

const windows = () => windowsOpen().filter((view) => view.holds() !== 'moment').map((view) => view.constructor);

/**
 * What a draw has brought, held back until its animation has ended. It lies in the view model, so that it outlasts the
 * page: whoever closed that in mid-animation sees it when the page opens again.
 */
export class HeldBack<Result> {
  #results: Result[] = [];
  /** What lay there when a draw last came. */
  #below: readonly unknown[] = [];

  /**
   * `show` gets all that has come since it was last called, and whether players have turned to another window
   * meanwhile. Once the activity is gone its page never opens again: then it comes at once.
   */
  constructor(private readonly show: (results: Result[], isCovered: boolean) => void, private readonly activity?: number) {
    if (activity !== undefined) EventMgr.inst.on(ActivityEvent.REMOVE, this.#onRemoved, this);
  }

  add(result: Result): void {
    this.#below = windows();
    this.#results.push(result);
    if (this.activity !== undefined && !user.activity.models[this.activity]?.isExist) this.release();
  }

  /** At the animation's end, and when the page opens: shows what waits, once. */
  release(): void {
    const results = this.#results;
    this.#results = [];
    if (results.length) this.show(results, this.#isCovered);
  }

  get #isCovered() {
    const top = windows().at(-1);
    return top !== undefined && !this.#below.includes(top);
  }

  #onRemoved({ data }: { data?: unknown }) {
    if (data === this.activity) this.release();
  }
}
