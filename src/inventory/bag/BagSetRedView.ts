/*
 * Lets the player turn the red dots of four bag pages on or off. A tap only asks services.bag for
 * the change, while the marks are drawn from user.bag.tabRed.
 */
import { i18n } from '../../core/i18n.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { observer } from '../../engine/state.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';

/** The first page's text; the others follow it. */
const FIRST = 436;
const PAGES = [1, 2, 3, 4] as const;

export interface BagSetRedView extends Skins.BagSetRedViewSkin {}

/** Which pages of the bag never show a red dot. */
@UIDef('skins.BagSetRedViewSkin', 'UI_Popup_Top')
export class BagSetRedView extends PopupView {
  protected override init(): void {
    super.init();
    for (const page of PAGES) {
      // Text ids run with the page numbers: page 1 takes 436 and page 3 takes 438.
      this[`lab${page}`].text = i18n(FIRST + page - 1);
      this[`imgDi${page}`].addComponent(Click).trigger = () => services.bag.reqSetTabEed(page);
    }
  }

  @observer protected showImgDg(): void {
    for (const page of PAGES) this[`imgDg${page}`].visible = Boolean(user.bag.tabRed[page]);
  }
}
