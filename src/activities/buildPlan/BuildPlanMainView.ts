/*
 * Builds the window of the build plan, with a page for missions and one for packs. The pages are
 * set up in init, which open relies on when it turns to the first of them.
 */
import { i18n } from '../../core/i18n.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import '../../ui/events/skinClasses.ts';
import { TabbedView } from '../../ui/tabs/TabbedView.ts';
import { BuildPlanGiftView } from './BuildPlanGiftView.ts';
import { BuildPlanView } from './BuildPlanView.ts';
import { BuildPlanViewModel } from './BuildPlanViewModel.ts';

const Text = { missions: 3100, packs: 3101, rules: 3104 } as const;
const Tab = { missions: 0, packs: 1 } as const;

export interface BuildPlanMainView extends Skins.BuildPlanMainViewSkin {}

/** The plan of a machine: missions with a ladder of points, and packs that players fill themselves. */
@UIDef('skins.BuildPlanMainViewSkin', 'UI_Popup_Top')
export class BuildPlanMainView extends TabbedView {
  override getContainer() {
    return this.grpSubView;
  }

  protected override init(): void {
    super.init();
    const model = BuildPlanViewModel.getInst();
    // The red dot is given as a function, so its state can be asked for again later. Only the
    // missions have one.
    this.setPages(this.tabView, [
      { id: Tab.missions, name: i18n(Text.missions), page: BuildPlanView, isRed: () => model.isShowFirstPageRed },
      { id: Tab.packs, name: i18n(Text.packs), page: BuildPlanGiftView },
    ]);
  }

  override open(): void {
    super.open();
    this.setHelp({ desc: i18n(Text.rules) });
    // Each opening starts with the missions, whichever page was seen last.
    this.pages.open(Tab.missions);
  }
}
