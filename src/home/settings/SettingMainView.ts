import { FunctionID } from '../../boot/FunctionID.ts';
import { platform } from '../../boot/PlatformAdapter.ts';
import { i18n } from '../../core/i18n.ts';
import { services } from '../../core/services.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { PanelBehavior } from '../../ui/popups/PanelBehavior.ts';
import { TabPages } from '../../ui/tabs/TabPages.ts';
import { UIView } from '../../ui/views/UIView.ts';
import { ExchangeSubView, PlayerInfoSubView, ServiceSubView, VoiceSubView } from './settingPages.ts';

const TITLE = 1033;
const PAGES = [
  { id: 0, text: 1014, page: PlayerInfoSubView }, { id: 1, text: 1034, page: VoiceSubView },
  { id: 2, text: 1015, page: ExchangeSubView }, { id: 3, text: 1016, page: ServiceSubView },
];
const SERVICE = 3;

export interface SettingMainView extends Skins.SettingMainViewSkin {}

/** The player's card, volumes, gift codes, and help. */
@UIDef('skins.SettingMainViewSkin', 'UI_Main_Top')
export class SettingMainView extends UIView {
  #pages!: TabPages;

  override hasShade(): boolean {
    return true;
  }

  override getContainer() {
    return this.contentGrp;
  }

  protected override init(): void {
    super.init();
    this.addComponent(PanelBehavior).init(i18n(TITLE));
    const hasService = !platform.checkFuncON(FunctionID.ROLE_KEFU_BTN);
    this.getTransaction().setStackSize(PAGES.length);
    this.#pages = new TabPages(this.tabView, this.getTransaction(), PAGES.filter(({ id }) => hasService || id !== SERVICE).map(
      ({ id, text, page }) => ({ id, name: i18n(text), page, isRed: () => id === 1 && services.setting.isShowNoticeRed }),
    ));
  }

  override open(): void {
    super.open();
    this.#pages.open(0);
  }

  override close(): void {
    this.#pages.close();
    super.close();
  }
}
