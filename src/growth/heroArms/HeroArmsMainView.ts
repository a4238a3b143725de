import { i18n } from '../../core/i18n.ts';
import { observer } from '../../engine/state.ts';
import { App } from '../../framework/App.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { PanelBehavior } from '../../ui/popups/PanelBehavior.ts';
import { openTabs } from '../../ui/tabs/openTabs.ts';
import type { FragmentClass } from '../../ui/views/FragmentTransaction.ts';
import { UIView } from '../../ui/views/UIView.ts';
import { HeroArmsIllustratedView } from './HeroArmsIllustratedView.ts';
import { HeroArmsView } from './HeroArmsView.ts';
import { HeroArmsViewModel, MainTab } from './HeroArmsViewModel.ts';

const TITLE = 7520;
const STRIP = 688;
const PAGES: Readonly<Record<number, FragmentClass>> = {
  [MainTab.arms]: HeroArmsView, [MainTab.handbook]: HeroArmsIllustratedView,
};

export interface HeroArmsMainView extends Skins.HeroArmsMainViewSkin {}

/** The heroes' arms, and the handbook of all that exist. */
@UIDef('skins.HeroArmsMainViewSkin', 'UI_Popup_Top')
export class HeroArmsMainView extends UIView {
  readonly #model = HeroArmsViewModel.getInst();

  override hasShade(): boolean {
    return true;
  }

  override getContainer() {
    return this.contentGrp;
  }

  protected override init(): void {
    super.init();
    this.addComponent(PanelBehavior).init(i18n(TITLE));
  }

  override open(): void {
    super.open();
    // the strip of tabs begins at its first: what was asked for is read before
    const wanted = this.#model.curIndex;
    const tabs = this.#model.btnTabDatas;
    const pages = this.getTransaction();
    pages.setStackSize(1);
    pages.push(tabs.map(({ id }) => id), (id) => PAGES[id]);
    openTabs(this, this.tabView, tabs, STRIP, wanted);
  }

  override close(): void {
    super.close();
    App.TimerMgr.removeAll(this);
    this.tabView.closeWith(this.getTransaction());
    this.#model.clearData();
  }

  selectView(index: number): void {
    if (this.isInit()) this.tabView.onButtonClick(index);
  }

  @observer protected changeView(): void {
    const { currentId, currentIndex, grpBtn } = this.tabView;
    if (currentId === undefined || !grpBtn.numChildren) return;
    this.#model.setTargetIndex(currentIndex);
    this.getTransaction().show(currentId);
  }

  @observer protected updateReds(): void {
    for (const { id, redFlag } of this.#model.btnTabReds) this.tabView.updateReddotTab(id, redFlag);
  }
}
