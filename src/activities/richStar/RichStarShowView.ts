/*
 * Shows the dice of several throws in a row with a glow behind them, then hands over what they
 * won. open fills the view and starts the entrance, close stops it and empties the view; both go
 * through #clear, because the images and the clip are borrowed and have to be given back. The
 * awards wait in the view model until close calls showFinalReward, so closing is a necessary step
 * of the throw.
 */
import { MCComponent } from '../../core/clips/MCComponent.ts';
import { ComponentPool } from '../../core/clips/ComponentPool.ts';
import { stopTweens } from '../../engine/animation/tweens.ts';
import type { UiImage } from '../../engine/components/UiImage.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { unfold } from '../../ui/items/unfold.ts';
import { CELEBRATION } from '../../ui/views/celebration.ts';
import { UIView } from '../../ui/views/UIView.ts';
import { RichStarViewModel } from './RichStarViewModel.ts';

const GLOW = { clip: 'zdsl_mc_beigfm', scale: 1.5 };
const GROUND = 562;
const TITLE = -233;
const FACE = { width: 108, height: 116 };

export interface RichStarShowView extends Skins.RichStarShowViewSkin {}

/** What ten throws have come to. Their awards show when it closes. */
@UIDef('skins.RichStarShowViewSkin', 'UI_Popup_Top')
export class RichStarShowView extends UIView {
  #glow: MCComponent | undefined;
  #faces: UiImage[] = [];

  override holds() {
    return 'moment' as const;
  }

  override hasShade(): boolean {
    return true;
  }

  override getShadowConfig() {
    return CELEBRATION;
  }

  /** Its ground and title have an entrance of their own. */
  override popsUp(): boolean {
    return false;
  }

  override open({ showList = [] }: { showList?: readonly number[] } = {}): void {
    super.open();
    // Opening twice without a close between would otherwise overwrite the references to borrowed
    // images before they are released.
    this.#clear();
    // One image for each throw, in the order given, repeated faces included. The size is set each
    // time, since an image from the pool may have served elsewhere.
    this.#faces = showList.map((face) => this.itemGrp.addChild(Object.assign(ComponentPool.getImage(`ev_die_${face}_png`), FACE)));
    this.#glow = MCComponent.obtain(GLOW.clip, -1);
    Object.assign(this.grpEffect.addChild(this.#glow.movieClip), { scaleX: GLOW.scale, scaleY: GLOW.scale });
    const { imgBgTween: ground, imgTitleTween: title, grpEffect: glow, grpUnfold: contents } = this;
    unfold({ ground, title, glow, contents, rest: [this.imgBg, this.imgTitle, this.btnClose] }, GROUND, TITLE);
  }

  override close(): void {
    super.close();
    // Stopped before the parts are emptied, so that the entrance doesn't go on moving a closed
    // view.
    for (const part of [this.imgBgTween, this.imgTitleTween, this.grpEffect]) stopTweens(part);
    this.#clear();
    RichStarViewModel.getInst().showFinalReward();
  }

  protected override init(): void {
    super.init();
    this.closesBy(this.btnClose);
  }

  #clear() {
    for (const face of this.#faces) ComponentPool.release(face);
    // Forgetting the images keeps the next #clear from releasing them a second time.
    this.#faces = [];
    this.itemGrp.removeChildren();
    this.grpEffect.removeChildren();
    MCComponent.release(this.#glow);
    this.#glow = undefined;
  }
}
