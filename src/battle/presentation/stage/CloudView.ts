import { isOpenOrComing } from '../../../core/views.ts';
import { stopTweens, tween } from '../../../engine/animation/tweens.ts';
import { UiImage } from '../../../engine/components/UiImage.ts';
import { hasAnswered, hasTappedSince, READ_MS, standsIn } from '../../../engine/display/taps.ts';
import { now } from '../../../engine/loop.ts';
import { App } from '../../../framework/App.ts';
import { UIDef } from '../../../framework/views/UIDef.ts';
import { Layer } from '../../../ui/views/Layer.ts';
import { UIView } from '../../../ui/views/UIView.ts';
import { CLOUDED_MS, underClouds } from './clouds.ts';
import { JetFlight } from './JetFlight.ts';

const WIDE_STAGE = 2048;
const WIDE_SCALE = 1.5;
const OUTSIDE = 750;
/** A bank is piled up from clouds, the lower ones in front: a single one, enlarged to all of it, would look smeared. */
const CLOUD = { source: 'zd_img_yun_png', width: 900, height: 900 };
const PILE = [{ x: 0, y: 0 }, { x: 1500, y: 70, scaleX: -1 }, { x: 900, y: 600, scaleX: -1 }, { x: 600, y: 530 }];
/** While the clouds are closed, the sun shines through them, and jets cross. */
const SUN = { alpha: 0.5, fadeMs: 480, turn: 54, turnMs: 7200 };
const JETS_AFTER_MS = 680;

export interface CloudView extends Skins.CloudViewSkin {}

/** Clouds close over the screen and open again; meanwhile one battlefield takes the place of another. */
@UIDef('skins.CloudViewSkin', Layer.UI_Tips)
export class CloudView extends UIView {
  private readonly jets = new JetFlight();
  /** Each time that they come; nothing as soon as they part. */
  private passing?: symbol;
  #came = -Infinity;

  override holds() {
    return 'travel' as const;
  }

  protected override init() {
    // nobody taps what they can't see, nor what has changed below it
    this.touchEnabled = true;
    this.taps = 'exit';
    this.touchChildren = false;
    const { FIX_TOP } = App.StageUtils;
    const height = App.StageUtils.getHeight() + FIX_TOP;
    Object.assign(this, { width: App.StageUtils.getWidth(), height, y: -FIX_TOP });
    for (const bank of this.clouds) for (const place of PILE) bank.addChild(Object.assign(new UiImage(), CLOUD, place));
    this.addChild(this.jets);
  }

  override open(argument?: unknown) {
    super.open(argument);
    // nor is a tap on them one for anything: who taps there waits for them to go
    standsIn(this, Infinity);
    this.#came = now();
    // a scene that has changed below them has only taken them off for a moment
    if (this.passing) {
      this.reopen();
      return;
    }
    this.playClouds();
    this.playSun();
    this.jets.start(this.width, this.height, JETS_AFTER_MS);
  }

  override reopen() {
    this.playClouds(true);
  }

  override close() {
    super.close();
    void App.TimerMgr.nextFrame().then(() => isOpenOrComing('CloudView') || this.stop());
    // what players have tapped for is there now, such as a fight, though it has come below them: whoever taps on for want of it means nothing in it
    hasAnswered(hasTappedSince(this.#came) ? READ_MS : 0);
  }

  private stop() {
    for (const part of [...this.clouds, this.grpSun]) stopTweens(part);
    this.passing = undefined;
    this.jets.stop();
  }

  private playSun() {
    const { grpSun } = this;
    const { alpha, fadeMs, turn, turnMs } = SUN;
    stopTweens(grpSun);
    Object.assign(grpSun, { alpha: 0, rotation: 0 });
    tween(grpSun).wait(CLOUDED_MS - fadeMs / 2).to({ alpha }, fadeMs);
    tween(grpSun).to({ rotation: turn }, turnMs);
  }

  private get clouds() {
    return [this.wuImg1, this.wuImg2, this.wuImg3, this.wuImg4];
  }

  /** One comes from each corner; they part when what lies below them is there. */
  private playClouds(goOn = false) {
    const width = App.StageUtils.getWidth();
    const height = App.StageUtils.getHeight() + App.StageUtils.FIX_TOP;
    const isWide = width > WIDE_STAGE;
    const scale = isWide ? WIDE_SCALE : 1;
    const way = OUTSIDE * (isWide ? 2.2 : 2);
    const starts = this.clouds.map((cloud, i) => {
      const [isRight, isLow] = [i % 2 === 1, i > 1];
      const start = { x: isRight ? width + OUTSIDE : -OUTSIDE, y: isLow ? height + OUTSIDE : -OUTSIDE };
      const end = { x: start.x + (isRight ? -way : way), y: start.y + (isLow ? -way : way) };
      const isMirrored = i === 1 || i === 2;
      stopTweens(cloud);
      if (!goOn) Object.assign(cloud, start, { scaleX: isMirrored ? -scale : scale, scaleY: scale });
      tween(cloud).to(end, CLOUDED_MS);
      return start;
    });
    const passing = (this.passing = Symbol('passing'));
    const part = async () => {
      await underClouds();
      // a scene that has come with it calls them again
      if (passing !== this.passing || !this.parent) return;
      this.passing = undefined;
      tween(this.grpSun).to({ alpha: 0 }, SUN.fadeMs / 2);
      this.clouds.forEach((cloud, i) => tween(cloud).to(starts[i], CLOUDED_MS));
      tween(this.wuImg1).wait(CLOUDED_MS).call(() => this.closeWidget());
    };
    tween(this.wuImg1).wait(CLOUDED_MS * 2).call(part);
  }
}
