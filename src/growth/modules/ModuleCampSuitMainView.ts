import { i18n } from '../../core/i18n.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { PanelBehavior } from '../../ui/popups/PanelBehavior.ts';
import { fillTabs } from '../../ui/tabs/openTabs.ts';
import { UIView } from '../../ui/views/UIView.ts';
import { HeroModuleViewModel } from './HeroModuleViewModel.ts';
import { SUIT_FRAGMENTS } from './suitPages.ts';

const TITLE = 8011;
const PAGES_KEPT = 2;
const STRIP = 688;

export interface ModuleCampSuitMainView extends Skins.HeroModuleCampMainSkin {}

/** What modules of one camp do together: now, and at all. */
@UIDef('skins.HeroModuleCampMainSkin', 'UI_Main_Top')
export class ModuleCampSuitMainView extends UIView {
  override hasShade(): boolean {
    return true;
  }

  override getContainer() {
    return this.grpSubView;
  }

  protected override init(): void {
    super.init();
    this.addComponent(PanelBehavior).init(i18n(TITLE));
  }

  override open(): void {
    super.open();
    const tabs = HeroModuleViewModel.getInst().campSuitTabData;
    const pages = this.getTransaction();
    pages.setStackSize(PAGES_KEPT);
    for (const { id } of tabs) pages.add(id, SUIT_FRAGMENTS[id]);
    fillTabs(this.tabButton, tabs, STRIP);
    this.tabButton.onButtonClick(0);
    this.changeView();
  }

  override close(): void {
    super.close();
    this.tabButton.closeWith(this.getTransaction());
  }

  @observer protected changeView(): void {
    const { currentId, grpBtn } = this.tabButton;
    if (currentId !== undefined && grpBtn.numChildren) this.getTransaction().show(currentId);
  }
}
