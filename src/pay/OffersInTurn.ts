import { isOpenOrComing, type ViewName } from '../core/views.ts';
import { App } from '../framework/App.ts';
import { singleton } from '../framework/singleton.ts';

const LOOK_MS = 500;
/** What has the stage: other offers, a victory, and the tutorial. */
const FIRST: readonly ViewName[] = ['FirstChargeView', 'HookGfitView', 'SuperVipMainView', 'BattleResultWinView', 'GuideView'];

/** Offers that open by themselves come one after the other: whoever was away for a while doesn't find a pile of them. */
export class OffersInTurn {
  readonly #waiting: (() => unknown)[] = [];

  static show(open: () => unknown): void {
    const offers = singleton(OffersInTurn);
    offers.#waiting.push(open);
    offers.#next();
  }

  #next() {
    if (!FIRST.some(isOpenOrComing)) this.#waiting.shift()?.();
    if (this.#waiting.length) App.TimerMgr.doTimer(LOOK_MS, 1, this.#next, this);
  }
}
