import { UIView } from '../views/UIView.ts';

/** A pop-up over a shade; a tap beside it closes it. */
export class PopupView extends UIView {
  override hasShade(): boolean {
    return true;
  }
}
