/*
 * Shows a game's score and awards from the activity's data in a popup with turning rays. `init`
 * makes the award row once, `updateAwards` fills it, and `close` undoes what the popup has set
 * going.
 */
import { i18n } from '../../core/i18n.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { turnRays } from '../../framework/views/motion.ts';
import { stopTweens } from '../../engine/animation/tweens.ts';
import { CommIconContainer } from '../../ui/icons/CommIconContainer.ts';
import { showAwardRow } from '../../ui/popups/awardRow.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import './CatchBoat.ts';
import { DragonBoatGameViewModel } from './DragonBoatGameViewModel.ts';

const SCORE = 8605;

export interface DragonBoatEndGameView extends Skins.DragonBoatEndGameViewSkin {}

/** A game's score, and what it has won: that comes with the server's answer. Whoever still steers doesn't tap it away. */
@UIDef('skins.DragonBoatEndGameViewSkin', 'UI_Popup_Top')
export class DragonBoatEndGameView extends PopupView {
  readonly #model = DragonBoatGameViewModel.getInst();
  #awards!: CommIconContainer;

  override holds() {
    return 'moment' as const;
  }

  protected override init(): void {
    super.init();
    this.#awards = CommIconContainer.addContainer(this.grpAward, false);
    this.closesBy(this.btnClose);
  }

  override open(): void {
    super.open();
    turnRays(this.grpRays);
  }

  override close(): void {
    super.close();
    // The turning begins in `open`, so it has to end here, or the tween would run on behind a
    // closed popup.
    stopTweens(this.grpRays);
    this.#awards.clear();
    // The image is reached through the view model and may not be set, hence the test.
    if (this.#model.bgImg) this.#model.bgImg.visible = true;
  }

  /** Catches that were still under way count, too. */
  @observer protected updateAwards(): void {
    // As long as there is no data, the score reads 0 and the row stays empty.
    const { sc = 0, ob = [] } = this.#model.getModel().data ?? {};
    this.labPoint.text = i18n(SCORE, sc);
    showAwardRow(this.#awards, ob, {});
  }
}
