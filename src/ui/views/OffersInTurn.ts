import { SceneId } from '../../core/kinds/SceneId.ts';
import { layerViews } from '../../core/layerViews.ts';
import { isOpenOrComing, type ViewName } from '../../core/views.ts';
import { now } from '../../engine/loop.ts';
import { App } from '../../framework/App.ts';
import { singleton } from '../../framework/singleton.ts';

/** Long enough for the victory that brings an offer to show first. */
const LOOK_MS = 1000;
/** Whoever comes out of a window, or into a new land, plays on for a while before he is offered something. */
const REST_MS = 8000;
/** What may be on its way and takes the stage: other offers, celebrations, the tutorial, clouds over a change of land, and fights to watch. */
const FIRST: readonly ViewName[] = [
  'FirstChargeView', 'HookGfitView', 'SurGiftMenuPopView', 'SuperVipMainView', 'BattleResultWinView', 'OpenPopView', 'GuideView', 'CloudView', 'ReportPlayerView',
];
/** Wars last for minutes, and each counts. */
const AT_WAR = new Set<number | undefined>([SceneId.LEGIONWAR, SceneId.GUNFIGHT]);

/**
 * Offers that open by themselves interrupt nobody: they wait until no window is open, and come one after the other,
 * so that whoever was away for a while doesn't find a pile of them.
 */
export class OffersInTurn {
  readonly #waiting: (() => unknown)[] = [];
  #busyAt = -Infinity;

  /** `open` answers false when there is nothing to show any more: the next one needn't wait for it. */
  static show(open: () => unknown): void {
    const offers = singleton(OffersInTurn);
    offers.#waiting.push(open);
    App.TimerMgr.doTimer(LOOK_MS, 1, offers.#next, offers);
  }

  #next() {
    if (AT_WAR.has(App.SceneMgr.getCurrScene()) || layerViews.isHaveUiOpen() || FIRST.some(isOpenOrComing)) this.#busyAt = now();
    if (now() - this.#busyAt >= REST_MS) {
      // it may be closed before the next look
      if (this.#waiting.shift()?.() !== false) this.#busyAt = now();
    }
    if (this.#waiting.length) App.TimerMgr.doTimer(LOOK_MS, 1, this.#next, this);
  }
}
