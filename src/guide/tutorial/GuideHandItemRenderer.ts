import { MCComponent } from '../../core/clips/MCComponent.ts';
import { i18n } from '../../core/i18n.ts';
import { services } from '../../core/services.ts';
import { stopTweens, tween } from '../../engine/animation/tweens.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import type { DisplayObject } from '../../engine/display/DisplayObject.ts';
import { CLIP_END } from '../../engine/events.ts';
import { App } from '../../framework/App.ts';
import { pulseHint, restHint } from '../pulseHint.ts';
import { GuideFinger } from './GuideFinger.ts';
import type { GuideHandData } from './GuideUtils.ts';

const MS_PER_PIXEL = 0.3;
const HELP = 7305;
const HELP_ROUNDS = 3;
const HELP_REST_MS = 2000;
/** On a long button a smaller hand points at its end: its words can be read. */
const LONG = { ratio: 2, end: 0.85, scale: 0.7 };
/** Elsewhere it comes from above and points above the middle: names stand below what they name. */
const MIDDLE = 0.3;
/** It comes from the right, and from the left where that would be beyond the edge. */
const EDGE = 100;

export interface GuideHandItemRenderer extends Skins.GuideHandItemRendererSkin {}

/** The hand: it goes to its target, and stays there. */
export class GuideHandItemRenderer extends ListRow<GuideHandData> {
  #clip: MCComponent | undefined;

  constructor() {
    super();
    this.skinName = 'skins.GuideHandItemRendererSkin';
    Object.assign(this, { anchorOffsetX: this.width / 2, anchorOffsetY: this.height / 2, touchEnabled: false, touchChildren: false });
  }

  /** Where its target is now. */
  follow(): void {
    if (!this.data.target.stage) return;
    Object.assign(this, this.#place());
    const scale = this.#isLong ? LONG.scale : 1;
    Object.assign(this.grpNorClick, { scaleX: this.x > this.parent!.width - EDGE ? -scale : scale, scaleY: this.#isLong ? scale : -scale });
  }

  protected override dataChanged(): void {
    this.#rest();
    const to = this.#place();
    tween<DisplayObject>(this).to(to, Math.hypot(to.x - this.x, to.y - this.y) * MS_PER_PIXEL).call(() => this.#arrive());
  }

  protected override leftStage(): void {
    super.leftStage();
    this.#rest();
  }

  #place() {
    const { target } = this.data;
    const { x, y } = target.toStage(target.width * (this.#isLong ? LONG.end : 0.5), target.height * (this.#isLong ? 0.5 : MIDDLE));
    return this.parent!.fromStage(x, y);
  }

  get #isLong() {
    const { target: { width, height } } = this.data;
    return width > height * LONG.ratio;
  }

  #arrive() {
    if (services.guide.judeGuideShow) this.#help();
    else if (this.data.stepConf.finger !== GuideFinger.Zore) this.#pulse();
    services.guide.isMoveFinish = true;
  }

  /** For who did nothing for a while: every now and then. */
  #help() {
    this.grpBattleClick.visible = true;
    this.labDes.text = i18n(HELP);
    this.#clip = MCComponent.obtain('xszy_mc_dj', HELP_ROUNDS);
    this.#clip.movieClip.once(CLIP_END, this.#pause, this);
    this.grpEff.addChild(this.#clip.movieClip);
  }

  #pause() {
    App.TimerMgr.doTimer(HELP_REST_MS, 1, this.#help, this);
  }

  #pulse() {
    this.grpNorClick.visible = true;
    pulseHint(this.#hint);
  }

  get #hint() {
    return { rings: [this.imgBg1, this.imgBg2], hand: this.grpHand, glow: this.imgHand2 } as const;
  }

  #rest() {
    stopTweens(this);
    this.grpNorClick.visible = this.grpBattleClick.visible = false;
    restHint(this.#hint);
    App.TimerMgr.remove(this.#help, this);
    this.#clip?.movieClip.remove(CLIP_END, this.#pause, this);
    MCComponent.release(this.#clip);
    this.#clip = undefined;
  }
}
