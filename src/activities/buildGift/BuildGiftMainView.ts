import { BuildGiftTab } from '../../core/kinds/featureKinds.ts';
import { i18n } from '../../core/i18n.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import '../../ui/events/skinClasses.ts';
import { TabbedView } from '../../ui/tabs/TabbedView.ts';
import { SingletonActivityBehavior } from '../framework/SingletonActivityBehavior.ts';
import { BuildGiftPackView } from './BuildGiftPackView.ts';
import { BuildGiftPrayView } from './BuildGiftPrayView.ts';
import { BuildGiftShopView } from './BuildGiftShopView.ts';
import { BuildGiftTaskView } from './BuildGiftTaskView.ts';
import { BuildGiftViewModel } from './BuildGiftViewModel.ts';

const Text = { tasks: 8201, pray: 8202, packs: 8203, shop: 8204, rules: 8205 } as const;
const PAGES = 4;

export interface BuildGiftMainView extends Skins.BuildGiftMainSkin {}

/** The works: tasks, the machine, packs and the shop. */
@UIDef('skins.BuildGiftMainSkin', 'UI_Popup_Top')
export class BuildGiftMainView extends TabbedView {
  override getContainer() {
    return this.grpSubView;
  }

  protected override init(): void {
    super.init();
    this.addComponent(SingletonActivityBehavior);
    const model = BuildGiftViewModel.getInst();
    this.setPages(this.tabButton, [
      { id: BuildGiftTab.TASK, name: i18n(Text.tasks), page: BuildGiftTaskView, isRed: () => model.taskReds },
      { id: BuildGiftTab.PRAY, name: i18n(Text.pray), page: BuildGiftPrayView, isRed: () => model.prayReds },
      { id: BuildGiftTab.PACK, name: i18n(Text.packs), page: BuildGiftPackView, isRed: () => model.hasFreeGiftReceReds },
      { id: BuildGiftTab.SHOP, name: i18n(Text.shop), page: BuildGiftShopView, isRed: () => model.shopReds },
    ], PAGES);
  }

  override open({ index = BuildGiftTab.TASK }: { index?: number } = {}): void {
    super.open();
    this.setHelp({ desc: i18n(Text.rules) });
    this.pages.open(index);
  }
}
