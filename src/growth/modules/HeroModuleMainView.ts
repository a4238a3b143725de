import { i18n } from '../../core/i18n.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { PanelBehavior } from '../../ui/popups/PanelBehavior.ts';
import { fillTabs } from '../../ui/tabs/openTabs.ts';
import { UIView } from '../../ui/views/UIView.ts';
import { HeroModuleViewModel } from './HeroModuleViewModel.ts';
import { FRAGMENTS } from './pages.ts';

const Text = { title: 8000, help: 8001 } as const;
const PAGES_KEPT = 4;
const STRIP = 688;

export interface HeroModuleMainView extends Skins.HeroModuleMainSkin {}

/** The window of the hero modules. */
@UIDef('skins.HeroModuleMainSkin', 'UI_Main_Top')
export class HeroModuleMainView extends UIView {
  readonly #model = HeroModuleViewModel.getInst();

  override hasShade(): boolean {
    return true;
  }

  override getContainer() {
    return this.grpSubView;
  }

  protected override init(): void {
    super.init();
    this.addComponent(PanelBehavior).init(i18n(Text.title)).setTip({ desc: i18n(Text.help) });
  }

  override open(page = 0): void {
    super.open();
    const tabs = this.#model.moduleTabData;
    const pages = this.getTransaction();
    pages.setStackSize(PAGES_KEPT);
    for (const { id } of tabs) pages.add(id, FRAGMENTS[id]);
    fillTabs(this.tabButton, tabs, STRIP);
    this.tabButton.onButtonClick(Number(page) || 0);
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

  @observer protected udpateReds(): void {
    for (const { id, redFlag } of this.#model.moduleTabReds) this.tabButton.updateReddotTab(id, redFlag);
  }
}
