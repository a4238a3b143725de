import { user } from '../../core/user.ts';
import { stopTweens, tween } from '../../engine/animation/tweens.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { Layer } from '../../ui/views/Layer.ts';
import { UIView } from '../../ui/views/UIView.ts';

const SWING = 9;
/** The new level. */
const WRITTEN = { after: 330, ms: 110 };

export interface VipProtEffectView extends Skins.VipProtEffectSkin {}

/** A new VIP level is celebrated for a moment. */
@UIDef('skins.VipProtEffectSkin', Layer.UI_Popup_Top)
export class VipProtEffectView extends UIView {
  override holds() {
    return 'moment' as const;
  }

  override delaysAwards(): boolean {
    return true;
  }

  override open(level?: number): void {
    super.open();
    this.lbsz.text = level ?? user.userVip.vipLevel;
    this.standsIn(WRITTEN.after + WRITTEN.ms);
    this.#play();
  }

  override close(): void {
    for (const part of this.#parts) stopTweens(part);
    super.close();
  }

  protected override init(): void {
    this.rect.taps = 'exit';
    this.rect.addComponent(Click).trigger = () => this.closeWidget();
  }

  get #parts() {
    return [this.imgTip, this.lbsz, this.imgbg, this.imgqz, this.imgcb, this.imgCbz, this.imgCby, this.imgY];
  }

  #play() {
    const { imgTip, lbsz, imgbg, imgqz, imgcb, imgY } = this;
    tween(Object.assign(imgTip, { alpha: 0 })).to({ alpha: 1 }, 220).wait(2000).to({ alpha: 0 }, 200).call(() => this.closeWidget());
    tween(Object.assign(lbsz, { alpha: 0 })).wait(WRITTEN.after).to({ alpha: 1 }, WRITTEN.ms)
      .wait(1780).to({ alpha: 0 }, 200);
    tween(Object.assign(imgbg, { alpha: 0, scaleX: 0.57, scaleY: 0.57 })).wait(260).set({ alpha: 1 }).to({ scaleX: 1, scaleY: 1 }, 180);
    tween(Object.assign(imgqz, { alpha: 0, scaleY: 0.11 })).wait(160).set({ alpha: 1 }).to({ scaleY: 1 }, 220)
      .wait(1840).to({ alpha: 0 }, 220);
    tween(Object.assign(imgcb, { alpha: 1, scaleX: 0 })).to({ alpha: 0, scaleX: 1 }, 220);
    for (const [wing, rotation] of [[this.imgCbz, SWING], [this.imgCby, -SWING]] as const) {
      tween(Object.assign(wing, { alpha: 1, rotation: 0 })).wait(220).to({ rotation }, 110).to({ rotation: 0 }, 110)
        .wait(1760).to({ alpha: 0 }, 200);
    }
    tween(Object.assign(imgY, { alpha: 1 })).wait(3100).to({ alpha: 0 }, 200);
  }
}
