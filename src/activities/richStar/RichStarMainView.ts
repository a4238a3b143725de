import { i18n } from '../../core/i18n.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import '../../ui/events/skinClasses.ts';
import { TabbedView } from '../../ui/tabs/TabbedView.ts';
import { RichStarGiftView } from './RichStarGiftView.ts';
import { RichStarRotaryView } from './RichStarRotaryView.ts';
import { RichStarTaskView } from './RichStarTaskView.ts';
import { RichStarView } from './RichStarView.ts';
import { RichStarViewModel, StarTab } from './RichStarViewModel.ts';

const Text = { board: 3700, treasury: 3701, gifts: 3702, tasks: 3713 } as const;

export interface RichStarMainView extends Skins.RichStarMainViewSkin {}

/** The walk round the board, its treasury, packs and tasks. */
@UIDef('skins.RichStarMainViewSkin', 'UI_Popup_Top')
export class RichStarMainView extends TabbedView {
  override getContainer() {
    return this.contentGrp;
  }

  protected override init(): void {
    super.init();
    const model = RichStarViewModel.getInst();
    this.setPages(this.tabView, [
      { id: StarTab.board, name: i18n(Text.board), page: RichStarView, isRed: () => model.isShowRed },
      { id: StarTab.treasury, name: i18n(Text.treasury), page: RichStarRotaryView, isRed: () => model.isShowRotaryRed },
      { id: StarTab.gifts, name: i18n(Text.gifts), page: RichStarGiftView, isRed: () => model.isShowGiftRed },
      { id: StarTab.tasks, name: i18n(Text.tasks), page: RichStarTaskView, isRed: () => model.isShowTaskRed },
    ]);
  }

  override open({ index = StarTab.board }: { index?: number } = {}): void {
    super.open();
    this.setHelp(() => ({ desc: RichStarViewModel.getInst().rule }));
    this.pages.open(index);
  }
}
