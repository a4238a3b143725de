import type { PopFrame } from '../../framework/widgets/PopFrame.ts';
import { UIView } from '../views/UIView.ts';

/** A pop-up over a shade; a tap beside it closes it. */
export class PopupView extends UIView {
  override hasShade(): boolean {
    return true;
  }

  /** At each opening: a frame forgets what its buttons do when it leaves the stage. */
  protected openFrame(frame: PopFrame & { open(title?: string): void }, title?: string): void {
    frame.open(title);
    frame.setCloseHandler(this.closeWidget);
  }
}
