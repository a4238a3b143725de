/*
 * Shows one gold building of a fort, with its level, its lock and a bubble for gold that waits.
 * FortMapView works out the flags and passes them in as data; this code turns them into pictures
 * and decides what a tap does. Waiting gold comes first: while there is some, a tap on the
 * building collects it, and otherwise the tap opens the building or tells when it unlocks.
 */
import { i18n, tr1 } from '../../core/i18n.ts';
import { services } from '../../core/services.ts';
import { openView } from '../../core/views.ts';
import { stopTweens } from '../../engine/animation/tweens.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { renew } from '../../engine/display/taps.ts';
import { escapeMarkup } from '../../engine/text/markup.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { FortUtils } from '../FortUtils.ts';
import type { FortCoinBuildData } from '../FortViewModel.ts';
import { bob } from './bob.ts';

const Text = { canGrow: 1935, opensAt: 1936, name: 1966 } as const;
const LEVEL_COLOUR = '#FFE822';
const BUBBLE = -34;

export interface FortCoinBuildItemRenderer extends Skins.FortCoinBuildItemRendererSkin {}

/** A building that brings gold. Its bubble collects what lies there, the building itself opens. */
export class FortCoinBuildItemRenderer extends ListRow<FortCoinBuildData> {
  /**
   * Keeps the last value of isGet || isFull. dataChanged compares it with the new one in a single
   * expression, where the old value is read before the assignment, so renew runs only when the
   * state flips and not on each refresh.
   */
  #holdsGold = false;

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.labGrade.text = i18n(Text.canGrow);
    this.rectMask.mask = this.imgMask;
    this.grpClick.addComponent(Click).trigger = () => this.#visit();
    // all of them are emptied at once
    this.grpTip.addComponent(Click).trigger = () => (this.#holdsGold ? services.fort.getCoinProfit() : undefined);
  }

  protected override leftStage(): void {
    super.leftStage();
    stopTweens(this.grpTip);
  }

  protected override dataChanged(): void {
    const { isMe, name, id, curLv, isLock, isGrade, isGet, isFull } = this.data;
    // On a visit the whole row ignores taps, so the handlers below can assume the player's own
    // building.
    this.touchEnabled = this.touchChildren = isMe;
    this.labName.textFlow = tr1(Text.name, escapeMarkup(name), LEVEL_COLOUR, curLv);
    // The mask takes the same picture, so the lock's shade keeps the building's outline at every
    // level.
    this.imgBuild.source = this.imgMask.source = FortUtils.getBuildPicture(id, curLv);
    bob(this.grpTip, BUBBLE, isGet || isFull);
    // a tap on it opens it from now on
    if (this.#holdsGold !== (this.#holdsGold = isGet || isFull)) renew(this.grpClick);
    this.imgFull.visible = isFull;
    this.imgGet.visible = isGet;
    // The mining sign needs an unlocked building with nothing to collect and a level that yields
    // more than 0.
    this.imgMine.visible = !isLock && !isGet && !isFull && Number(FortUtils.getCoinValue(curLv)) > 0;
    this.imgGrade.visible = this.labGrade.visible = isGrade;
    this.imgLock.visible = this.imgLock.inLayout = this.rectMask.visible = isLock;
  }

  #visit() {
    const { isGet, isFull, isLock, lockCondition } = this.data;
    if (isGet || isFull) return services.fort.getCoinProfit();
    return isLock ? ToastUtils.showTipsDownToUp(i18n(Text.opensAt, lockCondition)) : openView('FortCoinPopView', this.data);
  }
}
