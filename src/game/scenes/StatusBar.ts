/*
 * Fills the bar from the player's data: gold and diamonds change at once, while the score rolls to
 * its new value.
 */
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { fullWidth } from '../../core/screenBorders.ts';
import { user } from '../../core/user.ts';
import { observer } from '../../engine/state.ts';
import { App } from '../../framework/App.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { WindowFit } from '../../framework/behaviors/WindowFit.ts';
import { RollingNumber, SCORE_MS } from '../../ui/effects/RollingNumber.ts';
import { Layer } from '../../ui/views/Layer.ts';
import { UIView } from '../../ui/views/UIView.ts';

/**
 * Merges with the class below, so that the parts of the skin, such as `txtGold`, are typed as its
 * members.
 */
export interface StatusBar extends Skins.StatusBarSkin {}

/** Score, gold and diamonds, in the head of main pages. */
@UIDef('skins.StatusBarSkin', Layer.UI_Top)
export class StatusBar extends UIView {
  readonly #score = new RollingNumber(SCORE_MS);

  protected override init() {
    this.touchEnabled = false;
    this.imgDiamond.source = 'i00001_png';
    this.imgGold.source = 'i00002_png';
    const { above } = App.StageUtils;
    // Grows the back upwards only: with 40 above and a height of 100 it runs from -40 to 100. A
    // second run would add the 40 again.
    Object.assign(this.imgBack, { top: -above, height: this.imgBack.height + above });
    this.addComponent(WindowFit).fit = () => (this.imgBack.width = fullWidth());
  }

  @observer protected update() {
    this.txtGold.text = BigNumUtils.format(user.resource.gold);
    this.txtDiamond.text = BigNumUtils.format(user.resource.diamond);
    this.#score.show(user.userProperty.fightScore ?? 0, (score) => (this.txtScore.text = BigNumUtils.format(score)));
  }
}
