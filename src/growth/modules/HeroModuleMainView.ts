import { i18n } from '../../core/i18n.ts';
import { user } from '../../core/user.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { TabbedView } from '../../ui/tabs/TabbedView.ts';
import { HeroModuleViewModel } from './HeroModuleViewModel.ts';
import { FRAGMENTS } from './pages.ts';

const SYSTEM = 92;
const Text = { help: 8001 } as const;
const PAGES_KEPT = 4;

export interface HeroModuleMainView extends Skins.HeroModuleMainSkin {}

/** The window of the hero modules. */
@UIDef('skins.HeroModuleMainSkin', 'UI_Main_Top')
export class HeroModuleMainView extends TabbedView {
  override getContainer() {
    return this.grpSubView;
  }

  protected override init(): void {
    super.init();
    this.setHelp({ desc: i18n(Text.help) });
    const model = HeroModuleViewModel.getInst();
    this.setPages(this.tabButton, model.moduleTabData.map(({ id, name }) => (
      { id, name, page: FRAGMENTS[id], isRed: () => model.moduleTabReds.find((tab) => tab.id === id)?.redFlag }
    )), PAGES_KEPT);
  }

  override open(page = 0): void {
    super.open();
    user.open.visit(SYSTEM);
    // from then on the part stays that players raise, also while they look at other pages
    HeroModuleViewModel.getInst().setCurSelModulePosiIdx(0);
    this.pages.open(Number(page) || 0);
  }
}
