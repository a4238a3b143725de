/*
 * Shows the prayer pool of a fort, with a bubble when the player can pray or help there.
 * FortMapView decides the flags and this code only displays them and picks what a tap opens.
 * Unlike the gold buildings, the pool stays open to taps on a visit, because helping happens in
 * another's fort.
 */
import { i18n } from '../../core/i18n.ts';
import { openView } from '../../core/views.ts';
import { stopTweens } from '../../engine/animation/tweens.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { Reddot } from '../../framework/behaviors/Reddot.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { bob } from './bob.ts';

export interface FortPrayBuildData {
  isMe: boolean;
  name: string;
  source: string;
  isRed: boolean;
  /** The player can pray here, or help somebody else. */
  isPray: boolean;
  /**
   * Never true together with isPray: FortMapView sets isPray only for the own fort and isHelp only
   * for a visited one.
   */
  isHelp: boolean;
  isLock: boolean;
  /**
   * The level named in the hint on the own pool; a visitor's hint does not use it.
   */
  lockCondition: number;
}

const Text = { opensAt: 1936, notOpen: 2174 } as const;
const BUBBLE = -45;
/** Beside the name, not on its last letter. */
const DOT = { top: -12, right: -16 };

export interface FortPrayBuildItemRenderer extends Skins.FortPrayBuildItemRendererSkin {}

/** The pool of energy. */
export class FortPrayBuildItemRenderer extends ListRow<FortPrayBuildData> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.rectMask.mask = this.imgMask;
    Object.assign(this.grpName.addComponent(Reddot), DOT, { listener: () => this.data?.isRed });
    this.grpClick.addComponent(Click).trigger = () => this.#visit();
  }

  protected override leftStage(): void {
    super.leftStage();
    stopTweens(this.grpTip);
  }

  protected override dataChanged(): void {
    const { name, source, isPray, isHelp, isLock } = this.data;
    this.labName.text = name;
    this.imgBuild.source = this.imgMask.source = source;
    // A locked pool hides its bubble even if isPray or isHelp is set, as those are worked out
    // without regard to the lock.
    bob(this.grpTip, BUBBLE, !isLock && (isPray || isHelp));
    this.imgPray.visible = isPray;
    this.imgHelp.visible = isHelp;
    this.rectMask.visible = isLock;
    // The dot's listener reads data, so it is asked again now that isRed may differ.
    this.grpName.getComponent(Reddot)?.redUpdate();
  }

  #visit() {
    const { isMe, isLock, lockCondition } = this.data;
    if (!isLock) return openView(isMe ? 'FortPrayPopView' : 'FortPrayHelpPopView');
    return isMe ? ToastUtils.showTipsDownToUp(i18n(Text.opensAt, lockCondition)) : ToastUtils.show(Text.notOpen);
  }
}
