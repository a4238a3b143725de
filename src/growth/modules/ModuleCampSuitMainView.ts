import { UIDef } from '../../framework/views/UIDef.ts';
import { TabbedView } from '../../ui/tabs/TabbedView.ts';
import { HeroModuleViewModel } from './HeroModuleViewModel.ts';
import { SUIT_FRAGMENTS } from './suitPages.ts';

const PAGES_KEPT = 2;

export interface ModuleCampSuitMainView extends Skins.HeroModuleCampMainSkin {}

/** What modules of one camp do together: now, and at all. */
@UIDef('skins.HeroModuleCampMainSkin', 'UI_Main_Top')
export class ModuleCampSuitMainView extends TabbedView {
  override getContainer() {
    return this.grpSubView;
  }

  protected override init(): void {
    super.init();
    const tabs = HeroModuleViewModel.getInst().campSuitTabData;
    this.setPages(this.tabButton, tabs.map(({ id, name }) => ({ id, name, page: SUIT_FRAGMENTS[id] })), PAGES_KEPT);
  }

  override open(): void {
    super.open();
    this.pages.open();
  }
}
