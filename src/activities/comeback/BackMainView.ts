import { i18n } from '../../core/i18n.ts';
import { user } from '../../core/user.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import '../../ui/events/skinClasses.ts';
import { TabbedView } from '../../ui/tabs/TabbedView.ts';
import { BackGiftView } from './BackGiftView.ts';
import { BackLoginView } from './BackLoginView.ts';
import { BackState } from './BackState.ts';
import { BackShopView } from './BackShopView.ts';
import { BackView } from './BackView.ts';
import { BackTab, BackViewModel } from './BackViewModel.ts';

const Text = { main: 3614, login: 3615, shop: 3616, gifts: 3617 } as const;

export interface BackMainView extends Skins.BackMainViewSkin {}

/** Welcomes a player who was away: their choice, daily rewards, shop and gifts. */
@UIDef('skins.BackMainViewSkin', 'UI_Popup_Top')
export class BackMainView extends TabbedView {
  override getContainer() {
    return this.contentGrp;
  }

  protected override init(): void {
    super.init();
    const model = BackViewModel.getInst();
    this.setPages(this.tabView, [
      { id: BackTab.main, name: i18n(Text.main), page: BackView },
      { id: BackTab.login, name: i18n(Text.login), page: BackLoginView, isRed: () => model.isShowLoginRed },
      { id: BackTab.shop, name: i18n(Text.shop), page: BackShopView },
      { id: BackTab.gifts, name: i18n(Text.gifts), page: BackGiftView, isRed: () => model.isShowGiftRed },
    ]);
  }

  override open({ index = BackTab.main }: { index?: number } = {}): void {
    super.open();
    this.pages.open(index);
  }

  /** While the player still chooses, no time runs out. */
  @observer protected updateTime(): void {
    const { state, ecd = 0 } = user.back;
    if (state === BackState.stays && ecd < 0) this.closeWidget();
  }
}
