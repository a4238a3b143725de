import { i18n } from '../../../core/i18n.ts';
import { UIDef } from '../../../framework/views/UIDef.ts';
import { TabbedView } from '../../../ui/tabs/TabbedView.ts';
import { ToastUtils } from '../../../ui/tips/ToastUtils.ts';
import type { FragmentClass } from '../../../ui/views/FragmentTransaction.ts';
import { ForbidBattleTab } from '../forbidAreaKinds.ts';
import { ForbidAreaViewModel } from '../ForbidAreaViewModel.ts';
import { ForbidBattleAmplificaView } from './ForbidBattleAmplificaView.ts';
import { ForbidBattleView } from './ForbidBattleView.ts';
import { ForbidEmbattleView } from './ForbidEmbattleView.ts';
import { ForbidInheritView } from './ForbidInheritView.ts';

const Text = { nobody: 2812 } as const;
const PAGES: Readonly<Record<number, FragmentClass>> = {
  [ForbidBattleTab.BATTLE]: ForbidBattleView, [ForbidBattleTab.AMPLIFICA]: ForbidBattleAmplificaView,
  [ForbidBattleTab.EMBATTLE]: ForbidEmbattleView, [ForbidBattleTab.INHERIT]: ForbidInheritView,
};
const getBattleFragmentCtor = (tab: number) => PAGES[tab];

export interface ForbidBattleMainView extends Skins.ForbidBattleMainSkin {}

/** The area's own team: how it grows, what strengthens it, who stands where. Without a fighter only the formation opens. */
@UIDef('skins.ForbidBattleMainSkin', 'UI_Main_Top')
export class ForbidBattleMainView extends TabbedView {
  readonly #model = ForbidAreaViewModel.getInst();

  override getContainer() {
    return this.grpSub;
  }

  protected override init(): void {
    super.init();
    this.setPages(this.tabView, this.#model.battleTabData.map((tab) => ({
      ...tab, page: getBattleFragmentCtor(tab.id), isRed: () => this.#model.battleTabReds[tab.id],
    })));
  }

  override open(): void {
    super.open();
    this.pages.open(this.#allows(ForbidBattleTab.BATTLE) ? ForbidBattleTab.BATTLE : ForbidBattleTab.EMBATTLE);
    this.tabView.checkSuccess = (index) => this.#allows(this.tabView.dataList[index].id);
  }

  #allows(tab: number): boolean {
    const isAllowed = tab === ForbidBattleTab.EMBATTLE || this.#model.judeBattleHasHero();
    if (!isAllowed) ToastUtils.showTipsDownToUp(i18n(Text.nobody));
    return isAllowed;
  }
}
