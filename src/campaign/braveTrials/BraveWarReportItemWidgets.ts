import { CLOUDED_MS, openClouds } from '../../battle/presentation/stage/clouds.ts';
import { isLookedAt } from '../../core/attention.ts';
import { i18n } from '../../core/i18n.ts';
import { SceneId } from '../../core/kinds/SceneId.ts';
import { services } from '../../core/services.ts';
import { socket } from '../../core/socket.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { hasTappedSince } from '../../engine/display/taps.ts';
import { now } from '../../engine/loop.ts';
import { App } from '../../framework/App.ts';
import { Wait } from '../../framework/behaviors/Wait.ts';
import { beginErrand } from '../../framework/place.ts';
import { UIUtils } from '../../ui/UIUtils.ts';
import { BraveTrialsConfig } from './BraveTrialsConfig.ts';
import { showIncome } from './income.ts';

const Text = { goOn: 180, top: 2548, countdown: 2549 } as const;
const SECOND = 1000;
const SIZE = 22;

export interface BraveWarReportItemWidgets extends Skins.BraveWarReportItemSkin {}

/**
 * In the report of a won fight: what the barrier adds to the income, and the next fight. It soon begins by itself, but not for
 * players who have left this one while it was played back: they aren't pulled out of their base.
 */
export class BraveWarReportItemWidgets extends ListRow<number> {
  #times = 0;
  #tickedAt = now();

  constructor() {
    super();
    this.skinName = 'skins.BraveWarReportItemSkin';
  }

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.touchEnabled = false;
    this.btnGoto.label = i18n(Text.goOn);
    this.btnGoto.onclick = () => this.#challenge();
    this.#begin();
    this.labTime.visible = App.SceneMgr.getCurrScene() === SceneId.BATTLE;
    if (this.#times > 0 && this.labTime.visible) App.TimerMgr.doTimer(SECOND, 0, this.#tick, this);
  }

  protected override dataChanged(): void {
    const [before, now] = [this.data - 1, this.data].map(BraveTrialsConfig.getBarrierLevelData);
    // the first barrier begins the income, and most pay as much as the one before
    const isMore = before !== undefined && before.baserewards !== now?.baserewards;
    for (const part of [this.cost1, this.imgArrow]) part.visible = part.inLayout = isMore;
    if (before) showIncome(this.cost1, before.baserewards, SIZE);
    if (now) showIncome(this.cost2, now.baserewards, SIZE);
    if (BraveTrialsConfig.isTop(this.data)) this.#stop();
  }

  protected override leftStage(): void {
    super.leftStage();
    App.TimerMgr.remove(this.#tick, this);
  }

  #begin() {
    this.#times = Math.floor(Number(BraveTrialsConfig.getInit().next));
    this.#drawTime();
  }

  /** Who taps beside it or comes back from the figures of the fight has all of the time again; and no fight begins on a lost line. */
  #tick() {
    const hasTapped = hasTappedSince(this.#tickedAt);
    this.#tickedAt = now();
    if (!isLookedAt(this) || hasTapped || !socket.isReady) {
      this.#begin();
      return;
    }
    this.#times--;
    this.#drawTime();
    if (this.#times) return;
    // as if the button were tapped
    beginErrand();
    new Wait(this.btnGoto).for(this.#challenge(CLOUDED_MS));
  }

  /**
   * Whatever comes first, the tap or the end of the countdown, stops the other. Clouds close at once, so that nobody leaves a fight that
   * is asked for; whoever is on their way back when they come has left before that.
   */
  @UIUtils.oneAtATime async #challenge(later = 0) {
    App.TimerMgr.remove(this.#tick, this);
    this.labTime.visible = false;
    openClouds();
    if (later) await App.TimerMgr.sleep(later);
    if (this.stage) await services.braveTrials.challengeNextLv();
  }

  #drawTime() {
    this.labTime.text = i18n(Text.countdown, this.#times);
  }

  #stop() {
    App.TimerMgr.remove(this.#tick, this);
    this.btnGoto.visible = false;
    this.labTime.text = i18n(Text.top);
    this.labTime.visible = true;
  }
}
