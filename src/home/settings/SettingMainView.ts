import { services } from '../../core/services.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { TabbedView } from '../../ui/tabs/TabbedView.ts';
import { getFragmentCtor } from './settingPages.ts';


export interface SettingMainView extends Skins.SettingMainViewSkin {}

/** The player's card, volumes, gift codes, and help. */
@UIDef('skins.SettingMainViewSkin', 'UI_Main_Top')
export class SettingMainView extends TabbedView {
  override getContainer() {
    return this.contentGrp;
  }

  protected override init(): void {
    super.init();
    const { setting } = services;
    const tabs = setting.tabButtonDatas;
    this.setPages(this.tabView, tabs.map(
      ({ id, name }) => ({ id, name, page: getFragmentCtor(id), isRed: () => setting.tabButtonReds[id].redFlag }),
    ), tabs.length);
  }

  override open(): void {
    super.open();
    this.pages.open(0);
  }
}
