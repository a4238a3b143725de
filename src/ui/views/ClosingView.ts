import { clock } from '../../core/Clock.ts';
import { i18n } from '../../core/i18n.ts';
import { observer } from '../../engine/state.ts';
import type { Label } from '../../engine/text/Label.ts';
import { UIView } from './UIView.ts';

const COUNTDOWN = 19;

/** A celebration: it closes at a tap anywhere, and by itself after some seconds. */
export abstract class ClosingView extends UIView {
  declare countTime: Label;
  protected readonly seconds: number = 6;
  #spent = 0;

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
    this.closesAnywhere();
  }

  override close(): void {
    super.close();
    this.#spent = 0;
    // the next one begins without this one's seconds
    this.countTime.text = '';
  }

  @observer protected countDown(): void {
    void clock().passSecond;
    const left = this.seconds - ++this.#spent;
    this.countTime.text = i18n(COUNTDOWN, left);
    if (left <= 0) this.closeWidget();
  }
}
