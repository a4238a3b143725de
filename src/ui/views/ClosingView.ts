import { clock } from '../../core/Clock.ts';
import { i18n } from '../../core/i18n.ts';
import type { DisplayObject } from '../../engine/display/DisplayObject.ts';
import type { Group } from '../../engine/components/Group.ts';
import { observer } from '../../engine/state.ts';
import type { Label } from '../../engine/text/Label.ts';
import { UIView } from './UIView.ts';

const COUNTDOWN = 19;

/** A celebration: it closes at a tap anywhere, and by itself after some seconds. While it shows a button for that, only this closes it. */
export abstract class ClosingView extends UIView {
  declare grpTouch: Group;
  declare labClose: Label;
  declare countTime: Label;
  protected readonly seconds: number = 6;
  #spent = 0;

  get #button() {
    return (this as { btnClose?: DisplayObject }).btnClose;
  }

  override hasShade(): boolean {
    return true;
  }

  override holds() {
    return 'moment' as const;
  }

  override delaysAwards(): boolean {
    return true;
  }

  protected override init(): void {
    super.init();
    this.closesAnywhere(() => this.isCounting() && this.closeWidget(), this.#button);
  }

  override close(): void {
    super.close();
    this.#spent = 0;
    // the next one begins without this one's seconds
    this.countTime.text = '';
  }

  /** Overridable: nothing counts yet while something still happens. */
  protected isCounting(): boolean {
    return true;
  }

  @observer protected countDown(): void {
    void clock().passSecond;
    // no way out is named before there is one
    this.labClose.visible = this.isCounting() && !this.#button?.visible;
    if (!this.labClose.visible) {
      this.countTime.text = '';
      return;
    }
    const left = this.seconds - ++this.#spent;
    this.countTime.text = i18n(COUNTDOWN, left);
    if (left <= 0) this.closeWidget();
  }
}
