import { i18n } from '../../core/i18n.ts';
import { JigsawSlot } from '../../core/kinds/featureKinds.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import '../../ui/events/skinClasses.ts';
import { TabbedView } from '../../ui/tabs/TabbedView.ts';
import { JigsawDiamHelpView } from './JigsawDiamHelpView.ts';
import { JigsawGiftView } from './JigsawGiftView.ts';
import { JigsawSupriseView } from './JigsawSupriseView.ts';
import { JigsawView } from './JigsawView.ts';
import { JigsawViewModel } from './JigsawViewModel.ts';

const Text = { board: 8357, diamonds: 8358, recharge: 8359, packs: 8360 } as const;

export interface JigsawMainView extends Skins.JigsawMainViewSkin {}

/** The jigsaw, and what brings its pieces. */
@UIDef('skins.JigsawMainViewSkin', 'UI_Popup_Top')
export class JigsawMainView extends TabbedView {
  override getContainer() {
    return this.contentGrp;
  }

  protected override init(): void {
    super.init();
    const model = JigsawViewModel.getInst();
    this.setPages(this.tabView, [
      { id: JigsawSlot.JIGSAW1, name: i18n(Text.board), page: JigsawView, isRed: () => model.jigsawRed },
      { id: JigsawSlot.JIGSAW2, name: i18n(Text.diamonds), page: JigsawDiamHelpView, isRed: () => model.dimaHelpRed },
      { id: JigsawSlot.JIGSAW3, name: i18n(Text.recharge), page: JigsawSupriseView, isRed: () => model.supriseRed },
      { id: JigsawSlot.JIGSAW4, name: i18n(Text.packs), page: JigsawGiftView, isRed: () => model.hasPackFreeCanHad },
    ]);
  }

  override open({ subId = JigsawSlot.JIGSAW1 }: { subId?: number } = {}): void {
    super.open();
    this.setHelp(() => ({ desc: JigsawViewModel.getInst().rule }));
    this.pages.open(subId);
  }
}
