import { i18n } from '../../core/i18n.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { observer } from '../../engine/state.ts';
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

export interface SurGiftMenuPopView extends Skins.SurGiftMenuPopViewSkin {}

/** The menus that are on offer, a page each. */
@UIDef(['skins.SurGiftMenuPopViewSkin', 'skins.DailyGiftPackCheckBoxSkin', 'skins.SurGiftMenuPopItemSkin'], Layer.UI_Popup_Top)
export class SurGiftMenuPopView extends PopupView {
  readonly #model = SurGiftMenuViewModel.getInst();
  #pages!: OfferPages;
  #wanted: number | undefined;

  override open({ index = 0 }: { index?: number } = {}): void {
    super.open();
    this.#wanted = index;
    this.#model.cancelRed();
  }

  protected override init(): void {
    this.closesBy(this.btnClose);
    this.#pages = new OfferPages(this.grpCont, this.grpCheckBox, {
      render: SurGiftMenuPopItem, width: PAGE, leadsOn: (offset) => offset > TURNS_AT || (offset < 0 && offset > -TURNS_AT),
    });
  }

  @observer protected updatePages(): void {
    const menus = this.#model.sureGiftMenuIds;
    this.#pages.show(menus, this.#wanted === undefined ? undefined : menus[this.#wanted]);
    this.#wanted = undefined;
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
