import { i18n } from '../../core/i18n.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { observer } from '../../engine/state.ts';
import { App } from '../../framework/App.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import '../../ui/events/skinClasses.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { Layer } from '../../ui/views/Layer.ts';
import { OfferPages } from '../hub/OfferPages.ts';
import { packCard } from './packCard.ts';
import { SurGiftMenuViewModel } from './SurGiftMenuViewModel.ts';

const Text = { ended: 1881 } as const;
const SECOND = 1000;
const PAGE = 716;
/** A short drag to either side goes back, a longer one turns the page. */
const TURNS_AT = PAGE / 6;
const TARGET_AFTER_MS = 200;

export interface SurGiftMenuPopView extends Skins.SurGiftMenuPopViewSkin {}

/** The menus that are on offer, a page each. */
@UIDef(['skins.SurGiftMenuPopViewSkin', 'skins.DailyGiftPackCheckBoxSkin', 'skins.SurGiftMenuPopItemSkin'], Layer.UI_Popup_Top)
export class SurGiftMenuPopView extends PopupView {
  readonly #model = SurGiftMenuViewModel.getInst();
  #pages!: OfferPages;
  #target = 0;

  override open({ index = 0 }: { index?: number } = {}): void {
    super.open();
    this.#target = index;
    this.#model.cancelRed();
    App.TimerMgr.doTimer(TARGET_AFTER_MS, 1, this.#showTarget, this);
  }

  override close(): void {
    App.TimerMgr.remove(this.#showTarget, this);
    super.close();
  }

  protected override init(): void {
    this.closesBy(this.btnClose);
    this.#pages = new OfferPages(this.grpCont, this.grpCheckBox, {
      render: SurGiftMenuPopItem, width: PAGE, leadsOn: (offset) => offset > TURNS_AT || (offset < 0 && offset > -TURNS_AT),
    });
  }

  @observer protected updatePages(): void {
    const menus = this.#model.sureGiftMenuIds;
    const { selected } = this.#pages;
    this.#pages.show(menus);
    // who has bought something stays there
    if (selected > 0 && selected < menus.length) this.#pages.turnTo(selected, 0);
    this.grpCheckBox.visible = menus.length > 1;
  }

  #showTarget() {
    this.#pages.turnTo(this.#target);
  }
}

interface SurGiftMenuPopItem extends Skins.SurGiftMenuPopItemSkin {}

class SurGiftMenuPopItem extends ListRow<Tables['repayshop_surgiftmenu']> {
  constructor() {
    super();
    this.skinName = 'skins.SurGiftMenuPopItemSkin';
  }

  protected override dataChanged(): void {
    const model = SurGiftMenuViewModel.getInst();
    this.page.words = this.data.name;
    this.offers.showOffers(model.packsOf(this.data).map(packCard));
    this.page.showTime(model.leftOf(this.data) * SECOND, () => {
      this.page.labTime.text = i18n(Text.ended);
    });
  }
}
