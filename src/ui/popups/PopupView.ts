import type { PopFrame } from '../../framework/widgets/PopFrame.ts';
import { isFrame, PanelBehavior } from './PanelBehavior.ts';
import { UIView } from '../views/UIView.ts';

/** A pop-up over a shade; a tap beside it closes it. Its frame gets the title that the skin gives it, and closes the view. */
export class PopupView extends UIView {
  override hasShade(): boolean {
    return true;
  }

  override open(...given: Parameters<UIView['open']>): void {
    super.open(...given);
    const frame = Object.values(this).find(isFrame);
    if (!frame || this.getComponent(PanelBehavior)) return;
    // read first: the component empties it when it begins
    const { titleStr } = frame;
    this.addComponent(PanelBehavior).init(titleStr);
  }

  /** At each opening: a frame forgets what its buttons do when it leaves the stage. */
  protected openFrame(frame: PopFrame & { open(title?: string): void }, title?: string): void {
    frame.open(title);
    frame.setCloseHandler(this.closeWidget);
  }
}
