import { EventMgr } from '../../boot/EventMgr.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import '../../ui/events/skinClasses.ts';
import { openTabs } from '../../ui/tabs/openTabs.ts';
import { Fragment } from '../../ui/views/Fragment.ts';
import { packCard } from './packCard.ts';
import { SURGIFT_CLOSE_UPDATE } from './SurGiftMenuModel.ts';
import { SurGiftMenuViewModel } from './SurGiftMenuViewModel.ts';

const SECOND = 1000;

export interface SurGiftMenuView extends Skins.SurGiftMenuViewSkin {}

/** What is on offer for a while: a tab for each menu, a card for each pack. */
@UIDef(['skins.SurGiftMenuViewSkin', 'skins.OfferCardSkin'])
export class SurGiftMenuView extends Fragment {
  readonly #model = SurGiftMenuViewModel.getInst();

  override open(): void {
    super.open();
    EventMgr.inst.on(SURGIFT_CLOSE_UPDATE, this.#openTabs, this);
    this.#openTabs();
  }

  override close(): void {
    EventMgr.inst.remove(SURGIFT_CLOSE_UPDATE, this.#openTabs, this);
    this.#model.cancelRed();
    this.tabView.dispose();
    super.close();
  }

  @observer protected drawPacks(): void {
    const { sureGiftMenuIds } = this.#model;
    const menu = sureGiftMenuIds[this.tabView.currentIndex] ?? sureGiftMenuIds[0];
    if (!menu) return;
    this.offers.showOffers(this.#model.packsOf(menu).map(packCard));
    this.page.showTime(this.#model.leftOf(menu) * SECOND);
  }

  #openTabs() {
    const menus = this.#model.sureGiftMenuIds;
    if (menus.length) openTabs(this, this.tabView, menus.map(({ id, name }) => ({ id, name })), this.tabView.width);
  }
}
