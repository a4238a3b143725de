import { i18n } from '../../core/i18n.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import '../../ui/events/skinClasses.ts';
import { TabbedView } from '../../ui/tabs/TabbedView.ts';
import { SingletonActivityBehavior } from '../framework/SingletonActivityBehavior.ts';
import { PirateTreasureDivineMightyView } from './PirateTreasureDivineMightyView.ts';
import { PirateTreasurePackView } from './PirateTreasurePackView.ts';
import { PirateTreasureTaskView } from './PirateTreasureTaskView.ts';
import { PirateTreasureView } from './PirateTreasureView.ts';
import { PirateTreasureTab, PirateTreasureViewModel } from './PirateTreasureViewModel.ts';

const Text = { rules: 8259, divine: 8263, treasure: 8264, tasks: 8265, packs: 8266 } as const;

export interface PirateTreasureMainView extends Skins.PirateTreasureMainSkin {}

/** The treasure hunt, with the great pack, tasks and packs that bring shovels. */
@UIDef('skins.PirateTreasureMainSkin', 'UI_Popup_Top')
export class PirateTreasureMainView extends TabbedView {
  override getContainer() {
    return this.grpSubView;
  }

  protected override init(): void {
    super.init();
    this.addComponent(SingletonActivityBehavior);
    const model = PirateTreasureViewModel.getInst();
    this.setPages(this.tabButton, [
      { id: PirateTreasureTab.DIVINE_MIGHTY, name: i18n(Text.divine), page: PirateTreasureDivineMightyView },
      { id: PirateTreasureTab.TREASURE, name: i18n(Text.treasure), page: PirateTreasureView, isRed: () => model.hasDrawPropRed },
      { id: PirateTreasureTab.TASK, name: i18n(Text.tasks), page: PirateTreasureTaskView, isRed: () => model.hasCanReceTaskAwardRed },
      { id: PirateTreasureTab.PACK, name: i18n(Text.packs), page: PirateTreasurePackView, isRed: () => model.hasCanRecePackRed },
    ]);
  }

  override open({ index = PirateTreasureTab.DIVINE_MIGHTY }: { index?: number } = {}): void {
    super.open();
    this.setHelp({ desc: i18n(Text.rules) });
    this.pages.open(index);
  }
}
