import { i18n } from '../../core/i18n.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { observer } from '../../engine/state.ts';
import '../../ui/events/skinClasses.ts';
import { TabbedView } from '../../ui/tabs/TabbedView.ts';
import { ScratchCardPackView } from './ScratchCardPackView.ts';
import { ScratchCardRankView } from './ScratchCardRankView.ts';
import { ScratchCardTaskView } from './ScratchCardTaskView.ts';
import { ScratchCardView } from './ScratchCardView.ts';
import { CardTab, ScratchCardViewModel } from './ScratchCardViewModel.ts';

const Text = { scratch: 3320, tasks: 3301, packs: 3302, rankings: 3303 } as const;

export interface ScratchCardMainView extends Skins.ScratchCardMainViewSkin {}

/** Scratch cards, the tasks and packs that bring them, and who has scored the most. */
@UIDef('skins.ScratchCardMainViewSkin', 'UI_Popup_Top')
export class ScratchCardMainView extends TabbedView {
  override getContainer() {
    return this.contentGrp;
  }

  protected override init(): void {
    super.init();
    const model = ScratchCardViewModel.getInst();
    this.setPages(this.tabView, [
      { id: CardTab.scratch, name: i18n(Text.scratch), page: ScratchCardView, isRed: () => model.isShowScratchCard },
      { id: CardTab.tasks, name: i18n(Text.tasks), page: ScratchCardTaskView, isRed: () => model.isShowTaskRed },
      { id: CardTab.packs, name: i18n(Text.packs), page: ScratchCardPackView },
      { id: CardTab.rankings, name: i18n(Text.rankings), page: ScratchCardRankView },
    ]);
  }

  override open({ index = CardTab.scratch }: { index?: number } = {}): void {
    super.open();
    this.updateTips();
    this.pages.open(index);
  }

  /** Without rules for the chosen rewards there is no help. */
  @observer protected updateTips(): void {
    const { curRule } = ScratchCardViewModel.getInst();
    this.setHelp(curRule ? { desc: i18n(curRule) } : undefined);
  }
}
